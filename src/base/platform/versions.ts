// Comparing app versions, and deciding whether a newer one is worth offering.
import { isRecord } from '../../game/core/records';
import { HOUR_MS } from '../../game/core/time-units';

export interface StoreLookup {
  version: string;
  /** Empty when unknown. */
  minOS: string;
  /** 0 when unknown. */
  released: number;
}

export interface OfferSituation {
  latest: StoreLookup | null;
  installed: string;
  now: number;
  dismissed: string | null;
  deviceOS: string;
}

/** A release takes a while to reach every store front. */
const RELEASE_SETTLES_MS = HOUR_MS;

export function isNewerVersion(version: string, than: string): boolean {
  const [ours, theirs] = [version, than].map((text) =>
    text.split('.').map((part) => Number.parseInt(part, 10) || 0),
  );
  for (let position = 0; position < Math.max(ours.length, theirs.length); position++) {
    const lead = (ours[position] ?? 0) - (theirs[position] ?? 0);
    if (lead) return lead > 0;
  }
  return false;
}

export function iosVersionFromUA(userAgent: string): string {
  const found = /OS (\d+)[_.](\d+)(?:[_.](\d+))?/.exec(userAgent);
  return found ? `${found[1]}.${found[2]}.${found[3] ?? 0}` : '';
}

export function parseLookup(answer: unknown): StoreLookup | null {
  const entry: unknown = isRecord(answer) && Array.isArray(answer.results) && answer.results[0];
  if (!isRecord(entry)) return null;
  const released = Date.parse(String(entry.currentVersionReleaseDate));
  return asLookup({ version: entry.version, minOS: entry.minimumOsVersion, released });
}

export function asLookup(value: unknown): StoreLookup | null {
  if (!isRecord(value) || typeof value.version !== 'string' || !value.version) return null;
  return {
    version: value.version,
    minOS: typeof value.minOS === 'string' ? value.minOS : '',
    released: Number(value.released) || 0,
  };
}

export function pickOffer({ latest, installed, now, dismissed, deviceOS }: OfferSituation): string | null {
  if (!latest || !isNewerVersion(latest.version, installed) || latest.version === dismissed) return null;
  if (latest.released && now - latest.released < RELEASE_SETTLES_MS) return null;
  return deviceOS && isNewerVersion(latest.minOS, deviceOS) ? null : latest.version;
}

/** An unknown build is never blocked. */
export function belowMin(build: string, minBuild: number): boolean {
  const number = Number.parseInt(build, 10);
  return number > 0 && number < minBuild;
}
