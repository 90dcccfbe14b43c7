// The little that the 3D kit takes from the host page. Any of these modules may be absent.
import { isRecord } from '../../game/core/records';
import { attempt } from '../../game/core/report';
import { hostWindow } from './switches';

/** The host's power state as JSON text, or nothing on a page without a host. */
export function hostPowerJson(): unknown {
  return methodOf(hostWindow(), 'power', 'json')?.();
}

/** Writes a line into the 3D fallback log of this page or, failing that, of its host. */
export function noteToHost(channel: string, text: string): void {
  const note = methodOf(globalThis, 'render3d', 'note') ?? methodOf(hostWindow(), 'render3d', 'note');
  attempt('kit3d.note', () => note?.(channel, text));
}

/** The hint that the app's live coach is showing now, if it has one. */
export function liveCoachHint(): unknown {
  const current =
    methodOf(globalThis, 'liveCoach', 'current') ?? methodOf(hostWindow(), 'liveCoach', 'current');
  return current && attempt('kit3d.liveCoach', current);
}

function methodOf(page: object | undefined, moduleName: string, name: string) {
  const modules: unknown = page && Reflect.get(page, 'MV');
  const module = isRecord(modules) ? modules[moduleName] : undefined;
  const method = isRecord(module) ? module[name] : undefined;
  if (typeof method !== 'function') return undefined;
  return (...values: string[]): unknown => method.apply(module, values);
}
