// What the sound bank watches of the player's fighter each frame: heartbeat, status sounds, the super's chime.
import type { WatchedFighter } from '../../../base/audio/sfx';
import type { DuelState } from '../../../game/sim';
import { heroRef } from '../../kit3d/page/hero-ref';

export function fighterStatusRecord({ fighters }: DuelState, id: string): WatchedFighter {
  const hero = fighters[heroRef.i];
  const status = {
    b: hero.burnT > 0,
    p: hero.poisonedT > 0,
    f: hero.frozenT > 0,
    s: hero.slowT > 0,
    w: hero.wetT > 0,
    sk: hero.shrunkT > 0,
    bl: hero.blindT > 0,
    dz: hero.dizzyT > 0,
  } satisfies WatchedFighter['st'];
  return {
    id,
    alive: hero.alive,
    hp: hero.hp,
    max: hero.max,
    sr: hero.superReady,
    shield: hero.shield,
    hd: hero.hidden,
    st: status,
  };
}
