// The heartbeat of a fighter low on health: faster and louder the less is left.
import { lerp } from '../../../game/core/numbers';
import { play } from './play';

const LOW_HEALTH = 0.3;
const BEAT_MS = { first: 60, fastest: 620, slowest: 1150 };
const BEAT_VOLUME = { softest: 0.75, perHealthLost: 1.6 };
/** A paused or ended match stops feeding us, and the beat must not go on without it. */
const STALE_AFTER_MS = 600;

let health = 1;
let fedAt = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

/** `healthShare` is 0 for a fighter that is out. */
export function feedHeartbeat(healthShare: number): void {
  health = healthShare;
  fedAt = performance.now();
  if (isLow()) timer ??= setTimeout(beat, BEAT_MS.first);
}

export function stopHeartbeat(): void {
  health = 0;
  clearTimeout(timer);
  timer = undefined;
}

function beat(): void {
  timer = undefined;
  if (!isLow() || performance.now() - fedAt > STALE_AFTER_MS) return;
  timer = setTimeout(beat, lerp(BEAT_MS.fastest, BEAT_MS.slowest, health / LOW_HEALTH));
  play('lowhp_beat', {
    own: true,
    vol: BEAT_VOLUME.softest + (LOW_HEALTH - health) * BEAT_VOLUME.perHealthLost,
  });
}

function isLow(): boolean {
  return health > 0 && health < LOW_HEALTH;
}
