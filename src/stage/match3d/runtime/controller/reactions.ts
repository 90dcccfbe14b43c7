// How hits, dashes, supers and knock-outs are felt: effects, poses, camera and time. The numbers here decide the feel.
import { Color } from 'three';
import { clamp } from '../../../../game/core/numbers';
import { typeMult } from '../../../../game/rules/combat';
import type { DuelEventOf, Fighter, Point } from '../../../../game/sim';
import { MATCH_MODES } from '../../../../game/wire/match-modes';
import { attackerOf } from '../../../kit3d/cues/match-cues';
import { elementColor, typeColor } from '../../../kit3d/element-colors';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { FighterView } from '../../fighters/fighter-view';
import { matchupOf } from '../../hud/matchup';
import { fighterLabel, matchText, superLabel, upperText } from '../../hud/texts';
import type { Game3d } from '../../world/game3d';
import type { RunningMatch } from './running-match';

/** Distances from the hero within which things are felt. */
const NEAR = { knockOut: 420, superBlast: 700, readable: 900, inSight: 1100 } as const;
/** Shares of the victim's full health. */
const BLOW = { heavyShare: 0.15, holdShare: 0.12 } as const;
/**
 * `leastOffset` and `fullRecoilAt` are distances in the plane of the match: a blow from 60 to the
 * side gives half recoil, one from 120 or more gives all of it.
 */
const HIT = {
  stop: 0.033,
  punch: 0.5,
  fringe: 0.3,
  leastOffset: 2,
  fullRecoilAt: 120,
  numberSide: 44,
} as const;
/**
 * A blow of 5% of full health flinches by 0.35 + 3 × 0.05 = 0.5. The cap of 0.75 is reached a
 * little above 13%; a big hit skips this sum and takes 1.
 */
const FLINCH = { least: 0.35, perHealthShare: 3, most: 0.75 } as const;
/**
 * `from` and `to` are multiples of the fighter's radius, so a radius of 20 gives 22 and 38.
 */
const SHIELD_RING = { from: 1.1, to: 1.9, life: 0.22, colour: 0x9fd8ff, opacity: 0.7 } as const;
/**
 * Eight trail puffs with a gap of 14 put the last one 98 behind the dasher.
 */
const DASH = { kick: 3, puffs: 5, spread: 70, trail: 8, trailGap: 14 } as const;
const DASH_TRAIL = {
  z: 22,
  life: 0.3,
  startSize: 40,
  endSize: 10,
  startOpacity: 0.5,
  endOpacity: 0,
  sprite: 'circle_05',
} as const;
const WINDUP_PUSH = { own: 1, other: 0.5, seconds: 0.45 } as const;
/**
 * The stage adds to the shake and the punch: stage 2 shakes by 3 + 2 = 5 and punches by 1.8 + 2 ×
 * 0.3 = 2.4.
 */
const OWN_SUPER = {
  shake: 3,
  shakeSeconds: 0.2,
  punch: 1.8,
  punchPerStage: 0.3,
  kick: 4,
  blur: 0.8,
  fringe: 0.4,
  dim: 0.38,
} as const;
const OTHER_SUPER = { punch: 0.8, dim: 0.24 } as const;
const KNOCK_OUT = {
  burstSize: 0.42,
  punch: 1,
  stop: 0.055,
  slowMotion: 0.28,
  fringe: 0.45,
  blur: 0.5,
} as const;
const CALLOUT_GOLD = 0xffce4d;
const WHITE = new Color(0xffffff);

/**
 * Grades the blow first, by critical flag, type matchup and share of full health, and lets that
 * grade drive effect, pose, number and camera. 150 damage to a fighter with 1000 health is a share
 * of 0.15, which is just heavy and therefore big.
 */
export function onHit(match: RunningMatch, event: DuelEventOf<'hit'>, victim: Fighter): void {
  const { game, layers } = match;
  const view = game.views[victim.idx];
  // An index outside the list gives undefined, which is why the type says so and later uses allow
  // for it.
  const attacker: Fighter | undefined = game.state.fighters[attackerOf(event, victim)];
  const factor = typeMult(event.dtype, victim.type);
  const share = event.dmg / victim.max;
  const strong = matchupOf(factor) === 'strong';
  const heavy = share >= BLOW.heavyShare;
  const big = Boolean(event.crit) || strong || heavy;
  const own = victim === game.hero;
  const felt = own || attacker === game.hero;

  layers.vfx.hit({ x: event.x, y: event.y, type: event.dtype, big, damage: event.dmg });
  // A hit placed on the victim itself has no side, so the attacker's place decides. With no
  // attacker the victim is measured against itself and the recoil is 0.
  const dirX =
    Math.abs(victim.x - event.x) > HIT.leastOffset ? victim.x - event.x : victim.x - (attacker ?? victim).x;
  view.hit(clamp(dirX / HIT.fullRecoilAt, -1, 1));
  // The same fallback as for the recoil, but by full distance, since a flinch has a direction in
  // the plane. With neither a usable hit point nor an attacker there is no flinch.
  const source = distanceBetween(event, victim) > HIT.leastOffset ? event : attacker;
  const strength = big ? 1 : Math.min(FLINCH.most, FLINCH.least + FLINCH.perHealthShare * share);
  if (source) view.flinch(victim.x - source.x, victim.y - source.y, strength);
  // The limit for holding lies below the one for heavy: a plain blow of 13% holds the pose without
  // counting as big.
  if (event.crit || strong || share >= BLOW.holdShare) view.hold();
  if (victim.shield > 0 || victim.invincibleT > 0 || victim.damageReductionT > 0) showShield(match, victim);

  // Damage to the hero gets its number at any distance; damage to others only within the readable
  // range.
  if (own || isNear(game, event, NEAR.readable)) {
    const resist = matchupOf(factor) === 'weak';
    const look = {
      h: numberHeight(view),
      color: damageColor(event.dtype),
      side: strong || resist ? HIT.numberSide : 0,
    };
    layers.hud.damage(victim.x, victim.y, event.dmg, {
      key: victim.idx,
      big,
      crit: event.crit,
      own,
      resist,
      dirX,
      ko: victim.hp <= 0,
      ...look,
    });
  }
  if (heavy) match.time.hitStop(HIT.stop);
  if (heavy && felt) game.rig.punch(HIT.punch);
  // Taking the larger value keeps a stronger fringe that is already showing, such as the 0.45 of a
  // knock-out.
  if (big && felt) game.fxFringes = Math.max(game.fxFringes, HIT.fringe);
}

export function onDash(
  { game, layers: { vfx } }: RunningMatch,
  { a }: DuelEventOf<'dash'>,
  dasher: Fighter,
): void {
  if (dasher === game.hero) game.rig.kick(DASH.kick);
  vfx.dust(dasher.x, dasher.y, DASH.puffs, 0, 0, DASH.spread);
  // Laid backwards against the dash angle, beginning at the dasher's own place.
  for (let puff = 0; puff < DASH.trail; puff++) {
    const behind = puff * DASH.trailGap;
    vfx.emit({
      ...DASH_TRAIL,
      x: dasher.x - Math.cos(a) * behind,
      y: dasher.y - Math.sin(a) * behind,
      startColour: typeColor(dasher.type),
    });
  }
}

export function onSuperWindup({ game, work }: RunningMatch, caster: Fighter): void {
  if (isNear(game, caster, NEAR.inSight))
    game.rig.push(caster === game.hero ? WINDUP_PUSH.own : WINDUP_PUSH.other, WINDUP_PUSH.seconds);
  // Distance limits only the camera push; the wind-up itself starts for every caster.
  work.startWindup(caster.idx);
  game.views[caster.idx].windup();
}

/**
 * Works in widening circles around the hero: punch and dimming within 700, the name within 900,
 * the camera's event within 1100. The hero's own super passes all three, being at distance 0.
 */
export function onSuper(
  { game, layers: { vfx, hud } }: RunningMatch,
  event: DuelEventOf<'super'>,
  caster: Fighter,
): void {
  const view = game.views[caster.idx];
  const own = caster === game.hero;
  view.lunge();
  vfx.supers.cast(event, caster);
  if (isNear(game, caster, NEAR.superBlast)) {
    if (own) feelOwnSuper(game, clamp(caster.stage, 0, 2));
    else game.rig.punch(OTHER_SUPER.punch);
    // Of two overlapping supers the deeper dimming wins, so another fighter's 0.24 cannot lighten
    // the hero's 0.38.
    vfx.dimTarget = Math.max(vfx.dimTarget, own ? OWN_SUPER.dim : OTHER_SUPER.dim);
  }
  if (isNear(game, caster, NEAR.readable)) {
    const name = upperText(superLabel(caster.sp, event.name || matchText('hud.super'), game.state.sr2));
    hud.superIcon(caster.x, caster.y, view.size / 2, caster.type);
    hud.callout(
      name,
      typeColor(caster.type, CALLOUT_GOLD),
      own ? undefined : upperText(fighterLabel(caster.name)),
    );
  }
  if (isNear(game, caster, NEAR.inSight)) game.rig.event('super');
}

export function onElimination(match: RunningMatch, event: DuelEventOf<'eliminate'>, victim: Fighter): void {
  const { game, layers, time } = match;
  const { hero, state } = game;
  // Undefined when `by` is no fighter's index; the knock-out is then nobody's and `mine` stays
  // false.
  const killer: Fighter | undefined = state.fighters[event.by];
  const own = victim === hero;
  const mine = killer === hero;
  // Clones do not count. The victim must already be marked as not alive here, because the hero's
  // place is taken from this number: three survivors make the fallen hero fourth.
  const survivors = state.fighters.filter(({ alive, isClone }) => alive && !isClone).length;
  const { x, y } = game.shownPlace(victim.idx);

  layers.vfx.death(x, y, victim.type, game.views[victim.idx].size * KNOCK_OUT.burstSize);
  // Once the hero is out, knock-outs nearby no longer move the camera unless they are the hero's
  // own doing.
  if (own || mine || (hero.alive && isNear(game, victim, NEAR.knockOut))) game.rig.punch(KNOCK_OUT.punch);
  time.hitStop(KNOCK_OUT.stop);
  time.slowMotion(KNOCK_OUT.slowMotion);
  if (own || mine) {
    game.fxFringes = Math.max(game.fxFringes, KNOCK_OUT.fringe);
    game.fxBlur = Math.max(game.fxBlur, KNOCK_OUT.blur);
  }
  if (own) match.place = survivors + 1;
  layers.hud.kill(killer, victim);
  // Only for a hero who is out for good while others fight on: with one survivor or none the match
  // is decided, and in a respawning mode the hero returns.
  if (own && survivors > 1 && !MATCH_MODES[match.modeId].respawn) match.ending.stamp('ko');
  if (own || survivors <= 1) {
    game.rig.event(own ? 'koOwn' : 'ko', victim);
    time.startFinale();
  }
}

function feelOwnSuper(game: Game3d, stage: number): void {
  game.rig.shake(OWN_SUPER.shake + stage, OWN_SUPER.shakeSeconds);
  game.rig.punch(OWN_SUPER.punch + OWN_SUPER.punchPerStage * stage);
  game.rig.kick(OWN_SUPER.kick);
  game.fxBlur = OWN_SUPER.blur;
  game.fxFringes = OWN_SUPER.fringe;
}

function showShield({ layers }: RunningMatch, { x, y, r }: Fighter): void {
  layers.vfx.ring(
    x,
    y,
    r * SHIELD_RING.from,
    r * SHIELD_RING.to,
    SHIELD_RING.life,
    SHIELD_RING.colour,
    SHIELD_RING.opacity,
  );
}

/**
 * The limit itself is already too far. The hero is always near to itself.
 */
function isNear(game: Game3d, at: Point, distance: number): boolean {
  return distanceBetween(game.hero, at) < distance;
}

/** A little above the head, wherever the picture's feet are. */
function numberHeight({ size, bottom }: FighterView): number {
  // For a size of 100, feet at the very bottom (`bottom` 1) give a height of 117; a `bottom` of
  // 0.8 gives 107.
  return size * (0.95 - (1 - bottom) * 0.5 + 0.22);
}

function damageColor(element: string): string {
  // `lerp` writes into the colour it is called on, so this relies on `elementColor` handing out
  // one that may be changed. `WHITE` is only read.
  return `#${elementColor(element).lerp(WHITE, 0.3).getHexString()}`;
}
