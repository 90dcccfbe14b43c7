// The sound design of a fight: what a shot, a hit, a super or a knock-out plays, and when the music ducks.
import { feelNumber } from '../feel';
import { elementOrFire } from './cry-voice';
import { duck } from './duck';
import { stopHeartbeat } from './heartbeat';
import { dipBus } from './mixer';
import type { PlaceOptions } from './placement';
import { type PlayOptions, play } from './play';
import { endWatch, resetWatch } from './player-watch';

/**
 * One bag of options for the fight calls: a method reads the fields it needs, and playAt passes
 * the position, `own` and `mine` on to play.
 */
interface FightSound extends PlaceOptions {
  /** The element. */
  type?: string;
  /** A shot's key. */
  family?: string;
  vol?: number;
  /** The type multiplier of a hit. */
  mult?: number;
  crit?: boolean;
  heavy?: boolean;
  shielded?: boolean;
  /** A pickup's key. */
  key?: string;
}

/**
 * Both limits are strict, so a multiplier of exactly 1.2 or 0.78 is a plain hit. At 0.7 the
 * element's sound drops to 0.55 of its volume and 0.92 of its rate, under an added hit_resist.
 */
const HIT = { strongAbove: 1.2, weakBelow: 0.78, resisted: { vol: 0.55, rate: 0.92 } };
const CAST = { special: { vol: 1.3, rate: 0.85 }, super: { vol: 1.5, rate: 0.75 } };
const SUPER_IMPACT_DELAY = 0.07;
const LAST_TICK_RATE = 1.26;
/** Depths are shares of the tuned duck depth. */
const DUCKS = {
  heavyHit: { depth: 0.4, ms: 250 },
  ownSuper: { depth: 0.7, ms: 450 },
  knockOut: { depth: 1, ms: 500 },
  matchEnd: { depth: 0.8, ms: 900 },
};
/**
 * Depth is the share taken off the bus: 0.45 leaves the combat sounds at 0.55 of their usual
 * level, and `ms` is the time they take to come back.
 */
const COMBAT_DIPS = { ownKnockOut: { depth: 0.45, ms: 700 }, matchEnd: { depth: 0.6, ms: 1200 } };

export const matchSounds = {
  shot(sound: FightSound = {}): void {
    playAt(sound, sound.family ?? 'shot_static', { vol: sound.vol });
    playCast(sound, { vol: sound.vol });
  },

  // The layers add up instead of replacing one another: a shielded, resisted, critical hit plays
  // four sounds. The music ducks just for heavy hits that the player deals or takes part in
  // through `own` or `mine`.
  hit(sound: FightSound = {}): void {
    const { mult = 1 } = sound;
    const isWeak = mult < HIT.weakBelow;
    if (sound.shielded) playAt(sound, 'shield_block');
    if (isWeak) playAt(sound, 'hit_resist');
    playAt(sound, `hit_${elementOrFire(sound.type)}`, isWeak ? HIT.resisted : {});
    if (mult > HIT.strongAbove || sound.crit) playAt(sound, 'hit_crit');
    if (!sound.heavy) return;
    playAt(sound, 'heavy_hit');
    if (sound.own || sound.mine) duckFor('heavyHit');
  },

  dash: (sound: FightSound = {}): void => playAt(sound, 'dash'),

  special(sound: FightSound = {}): void {
    playAt(sound, 'special');
    playCast(sound, CAST.special);
  },

  superWindup: (sound: FightSound = {}): void => playAt(sound, 'super_charge'),

  superCast(sound: FightSound = {}): void {
    playAt(sound, 'super');
    playCast(sound, CAST.super);
    playAt(sound, 'super_impact', { delay: SUPER_IMPACT_DELAY });
    if (sound.own) duckFor('ownSuper');
  },

  // A knock-out ducks the music whoever falls, but the combat bus dips and the heartbeat stops
  // just for the player's own.
  ko(sound: FightSound = {}): void {
    playAt(sound, sound.own ? 'my_death' : 'ko');
    if (sound.own) hushCombat('ownKnockOut');
    duckFor('knockOut');
  },

  // Played as the player's own sound, so any position in `sound` is ignored and it arrives centred
  // at full level.
  pickup: (sound: FightSound = {}): void => play(sound.key ?? 'pickup', { own: true }),

  countdown: (count: number): void => play('countdown_tick', { rate: count <= 1 ? LAST_TICK_RATE : 1 }),

  matchStart(): void {
    resetWatch();
    play('fight_start');
  },

  // endWatch makes watchPlayer ignore further steps of this fighter. Without it, the next step
  // would feed the heartbeat that hushCombat stops here.
  matchEnd(won: boolean): void {
    endWatch();
    play(won ? 'win_sting' : 'defeat_sting');
    hushCombat('matchEnd');
    duckFor('matchEnd');
  },
};

/**
 * The options are spread last, so a value given there wins over the same field of the sound.
 */
function playAt({ x, y, own, mine }: FightSound, key: string, options: PlayOptions = {}): void {
  play(key, { x, y, own, mine, ...options });
}

function playCast(sound: FightSound, options: PlayOptions): void {
  playAt(sound, `cast_${elementOrFire(sound.type)}`, options);
}

/**
 * With a tuned depth of 0.35, a heavy hit ducks by 0.4 * 0.35 = 0.14.
 */
function duckFor(moment: keyof typeof DUCKS): void {
  duck(DUCKS[moment].depth * feelNumber('duckDepth'), DUCKS[moment].ms);
}

function hushCombat(moment: keyof typeof COMBAT_DIPS): void {
  stopHeartbeat();
  dipBus('combat', COMBAT_DIPS[moment].depth, COMBAT_DIPS[moment].ms);
}
