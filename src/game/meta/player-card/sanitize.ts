// The card as other players see it.
import { type FrameId, frameOf } from './frames';
import { badgeInfo, MOST_BADGES, titleInfo } from './items';

/** The field names are sent and stored: frame, badges, title. */
export interface PlayerCardWire {
  f: FrameId;
  b: string[];
  t: string | null;
}

export function plainCard(): PlayerCardWire {
  return { f: 'classic', b: [], t: null };
}

/** A stranger's card, cut down to what the game itself offers. Whether they have earned it is not asked. */
export function sanitizeCard(record: unknown): PlayerCardWire | null {
  if (typeof record !== 'object' || record === null) return null;
  const fields: { f?: unknown; b?: unknown; t?: unknown } = record;
  return { f: frameOf(fields.f).id, b: soundBadges(fields.b), t: titleInfo(fields.t)?.id ?? null };
}

export function soundBadges(ids: unknown): string[] {
  const valid = Array.isArray(ids) ? ids.flatMap((id) => badgeInfo(id)?.id ?? []) : [];
  return [...new Set(valid)].slice(0, MOST_BADGES);
}
