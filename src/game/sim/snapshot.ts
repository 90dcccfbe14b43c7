// Everything a viewer needs to draw a match and nothing it would need to simulate one. Rounded, to be small and alike everywhere.
import { setFields } from '../core/records';
import { powerOf, SHARDS } from '../rules/combat';
import { phaseLength } from './attacks/phased';
import { teamsLeft } from './combat/elimination';
import { countAlive } from './combat/foes';
import { addRuleFields } from './hooks/rules';
import { kitOf } from './hooks/super-kit';
import { pacingDigest } from './pacing/director';
import { bit, hundredths, tenths } from './rounding';
import type {
  DuelEffect,
  DuelSnapshot,
  DuelState,
  EffectRow,
  Fighter,
  FighterRow,
  Projectile,
  ProjectileRow,
  StatusBits,
  ZoneEffect,
  ZoneRow,
} from './types';
import { powerCratesOf, shownHealth } from './world/breakables';

const { round } = Math;

/**
 * The optional keys are written when their condition holds, so an absent key means off. `ev` is
 * the state's own array, not a copy. That holds up between steps because `step` puts a new array
 * in `state.events` rather than emptying the old one; clearing it in place would also wipe
 * pictures already taken.
 */
export function snapshot(state: DuelState): DuelSnapshot {
  // Without a kit no minion rows are made. With one they follow the effect rows in the same `fx`
  // list, so a reader has to tell them apart by their content and not by their position.
  const kit = kitOf(state);
  const picture: DuelSnapshot = {
    tick: state.tick,
    t: hundredths(state.t),
    seed: state.seed,
    f: state.fighters.map(fighterRow),
    p: state.projectiles.map(projectileRow),
    fx: [
      ...state.effects.map(effectRow),
      ...(kit ? state.minions.map((minion) => kit.snapMinion(minion)) : []),
    ],
    ring: { r: round(state.ring.r) },
    w: state.W,
    h: state.H,
    na: countAlive(state),
    over: bit(state.over),
    winner: state.winner,
    winningTeam: state.winningTeam ?? -1,
    mapId: state.mapId,
    duos: bit(state.duos),
    ev: state.events,
  };
  if (state.arenaKind) picture.ak = state.arenaKind;
  if (state.me0) picture.me0 = 1;
  if (state.bp0) picture.bp0 = 1;
  if (state.ca0) picture.ca0 = 1;
  if (state.duos) picture.teamsLeft = teamsLeft(state);
  if (state.elemZones) picture.elemZones = state.elemZones;
  if (state.pacing) picture.pace = pacingDigest(state, state.pacing);
  addGround(state, picture);
  addRuleFields(state, picture);
  return picture;
}

/**
 * Time left is rounded to tenths while `mt` stays exact, so a viewer can work out progress from
 * the pair. The default branch serves the cones, such as the `firebreath` and `poisonmist` of the
 * classic supers; a new kind without `coneLen` and `half` needs a case of its own.
 */
function effectRow(effect: DuelEffect): EffectRow {
  const { o } = effect;
  const t = tenths(effect.t);
  switch (effect.kind) {
    case 'zone':
      return zoneRow(effect);
    case 'link':
      return { k: 'link', o, b: effect.b, md: effect.mode, t, mt: effect.maxT, len: effect.len };
    case 'prismfield':
      return {
        k: 'prismfield',
        o,
        t,
        mt: effect.maxT,
        x: round(effect.x),
        y: round(effect.y),
        r: effect.r,
        ty: effect.type,
      };
    default:
      return { k: effect.kind, o, t, len: effect.coneLen, ha: effect.half };
  }
}

function zoneRow(zone: ZoneEffect): ZoneRow {
  // `dl` is what remains of the delay: the time already lived is `maxT - t`, and that is taken
  // off. With maxT 1.1, delay 0.6 and t 0.9, 0.2 has passed and `dl` is 0.4; once the delay is
  // over it stays 0. `vt` wins over the zone's own type.
  const row: ZoneRow = {
    k: 'zone',
    md: zone.mode,
    o: zone.o,
    t: tenths(zone.t),
    mt: zone.maxT,
    x: round(zone.x),
    y: round(zone.y),
    r: zone.r,
    ty: zone.vt ?? zone.type,
    dl: tenths(Math.max(0, zone.delay - (zone.maxT - zone.t))),
    dt: zone.delay,
  };
  // Rounded up, so that a weak zone of 0.3 is sent as 1 and not as a harmless 0.
  if (zone.dps > 0) row.dps = Math.ceil(zone.dps);
  // Spread into new objects, because the zone lives on in the simulation and the row must not
  // change with it.
  if (zone.status) row.status = { ...zone.status };
  if (zone.ex) row.ex = { ...zone.ex };
  // A fence has a second end. If that is missing, the first end stands in for it and the line has
  // no length.
  if (zone.mode === 'fence')
    setFields(row, { x2: round(zone.x2 ?? zone.x), y2: round(zone.y2 ?? zone.y), w: zone.w });
  return row;
}

function projectileRow(shot: Projectile): ProjectileRow {
  const row: ProjectileRow = {
    id: shot.id,
    x: round(shot.x),
    y: round(shot.y),
    vx: round(shot.vx),
    vy: round(shot.vy),
    type: shot.type,
    r: shot.r,
    shape: shot.shape,
    o: shot.ownerIdx,
    w: bit(shot.wave),
  };
  // Sent when the hit circle is larger than the drawn one. An undefined `hitR` fails the
  // comparison too, so the key stays away.
  if (shot.hitR > shot.r) row.hitR = shot.hitR;
  if (shot.link) row.lk = 1;
  if (shot.chain) row.ch = 1;
  return row;
}

function addGround(state: DuelState, picture: DuelSnapshot): void {
  const crates = powerCratesOf(state.arena);
  // Crates go out as bare health values, so the place in the list is the one link to the crate
  // itself. Filtering or sorting here would give viewers the wrong health.
  if (state.shardsOn) {
    picture.shards = state.shards.map(({ id, x, y }) => [id, round(x), round(y)]);
    picture.crates = crates.map(shownHealth);
  }
  // Three answers: no key before the rally crate has spawned, its position and health while it is
  // in the list, and null when it has spawned but is not found there.
  if (state.rallySpawned) {
    const rally = crates.find((crate) => crate.rally);
    picture.rally = rally ? [rally.x, rally.y, shownHealth(rally)] : null;
  }
  // A wall that is neither broken nor has hp of its own becomes null instead of being dropped,
  // which keeps the indexes in step with this filtered list.
  const walls = state.arena.obstacles.filter(
    (obstacle) => obstacle.kind === 'wall' && obstacle.hw === undefined,
  );
  if (walls.length > 0)
    picture.walls = walls.map((wall) => (wall.broken || wall.hp !== undefined ? shownHealth(wall) : null));
}

function fighterRow(fighter: Fighter): FighterRow {
  const attack = fighter._atk;
  // `hp` is rounded and floored at 0, so a fighter on 0.4 is sent with 0 and may still be alive;
  // `alive` decides that. In `atk`, `u` is the share of the phase that has passed, at most 1, and
  // a phase of length 0 is divided by 1 to avoid NaN. Without an attack the empty value of `_atk`
  // passes through.
  const row: FighterRow = {
    idx: fighter.idx,
    sp: fighter.sp,
    type: fighter.type,
    r: fighter.r,
    max: fighter.max,
    shield: fighter.shield,
    buff: fighter.buff,
    name: fighter.name,
    x: roundTo(8, fighter.x),
    y: roundTo(8, fighter.y),
    vx: round(fighter.vx),
    vy: round(fighter.vy),
    aim: roundTo(256, fighter.aim),
    hp: Math.max(0, round(fighter.hp)),
    pw: round(powerOf(fighter.max, fighter.atk, fighter.lvl)),
    ammo: tenths(fighter.ammo),
    sc: hundredths(fighter.superCharge),
    smax: fighter.superMax,
    scd: tenths(fighter.specialCd),
    dcd: tenths(fighter.dashCd),
    swu: tenths(fighter.superWindupT),
    rt: tenths(Math.max(0, fighter.respawnT)),
    dsh: bit(fighter.dashT > 0),
    sr: bit(fighter.superReady),
    sa: bit(fighter.superActiveT > 0),
    alive: bit(fighter.alive),
    hf: bit(fighter.hitFlash > 0),
    bot: bit(fighter.isBot),
    hd: bit(fighter.hidden),
    el: bit(fighter.eliminated),
    rvs: bit(fighter.reviveShieldT > 0),
    st: statusBits(fighter),
    pl: fighter.placement,
    bi: fighter.inBushIdx,
    tm: fighter.team,
    lv: fighter.lvl,
    stage: fighter.stage,
    sh: Math.min(SHARDS.NET_MAX, fighter.shards),
    atk: attack && {
      sh: attack.shape,
      ph: attack.phase,
      u: Math.min(1, attack.t / (phaseLength(attack) || 1)),
    },
    dd: round(fighter.dmgDealt),
    dtk: round(fighter.dmgTaken),
    mh: round(fighter.maxHit),
    mnhp: Math.max(0, round(fighter.minHp)),
    ko: fighter.kos,
    lhk: fighter.lastHitKind,
    fbk: fighter.finalBlowKind,
  };
  if (fighter.refillSec) row.am = fighter.ammoMax;
  if (fighter.mechanic === 'surge') row.cur = fighter.cur;
  if (fighter.prism) setFields(row, { pz: 1, pzo: bit(fighter.pzOverT > 0) });
  return row;
}

/**
 * Timers shrink to 0 or 1, so how long a status still lasts is not told. `ns` is the exception: it
 * reads a multiplier, where 1 is the plain shot.
 */
function statusBits(fighter: Fighter): StatusBits {
  return {
    b: bit(fighter.burnT > 0),
    p: bit(fighter.poisonedT > 0),
    f: bit(fighter.frozenT > 0),
    s: bit(fighter.slowT > 0),
    w: bit(fighter.wetT > 0),
    iv: bit(fighter.invincibleT > 0),
    dr: bit(fighter.damageReductionT > 0),
    ns: bit(fighter.nextShotMult > 1),
    ph: bit(fighter.phaseT > 0),
    fl: bit(fighter.flyT > 0),
    sk: bit(fighter.shrunkT > 0),
    bl: bit(fighter.blindT > 0),
    dz: bit(fighter.dizzyT > 0),
    rv: bit(fighter.revealBushT > 0),
  };
}

/**
 * Rounds to the nearest 1/parts: with 8, 100.3 becomes 802.4, then 802, then 100.25. Both callers
 * pass a power of two, so the division adds no binary error of its own.
 */
function roundTo(parts: number, value: number): number {
  return round(value * parts) / parts;
}
