// The little that the 3D kit takes from the app's registry. Any of these modules may be absent.
import { hostWindow } from '../../base/platform/address';
import { type Modules, MV, type Registry } from '../../game/core/registry';
import { attempt } from '../../game/core/report';

/** The host's power state as JSON text, or nothing on a page without a host. */
export function hostPowerJson(): string | undefined {
  return hostWindow()?.MV?.power?.json();
}

/** Writes a line into the 3D fallback log of this page or, failing that, of its host. */
export function noteToHost(channel: string, text: string): void {
  attempt('kit3d.note', () => ownOrHosts('render3d')?.note(channel, text));
}

/** The hint that the app's live coach is showing now, if it has one. */
export function liveCoachHint(): string | null | undefined {
  return attempt('kit3d.liveCoach', () => ownOrHosts('liveCoach')?.current());
}

function ownOrHosts<Name extends keyof Modules>(name: Name): Registry[Name] | undefined {
  return MV[name] ?? hostWindow()?.MV?.[name];
}
