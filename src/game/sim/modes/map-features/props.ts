// The props that react to a touch (launch pads, braziers, breezes), and the clouds that show who hides in bushes.

import { clearModifier, setModifier } from '../../combat/modifiers';
import { applyKnockback, setStatus } from '../../combat/statuses';
import { tenths } from '../../rounding';
import type { DuelState, Fighter, MapFeaturesState } from '../../types';
import { angleTo, distance } from '../../world/geometry';

/**
 * Lets the props of an arena act on fighters who touch them, and lets clouds reveal fighters from
 * some of those same props. An arena has one kind of prop, and this table gives its trigger
 * distance, cooldown and effect. Cooldowns, boosts and clouds are stored in `config` as match
 * times at which they end, so nothing has to be counted down. A prop is known throughout by its
 * index in `pieces`.
 */
const PROPS = {
  bounce: { trigger: 66, cooldown: 3, react: launch },
  brazier: { trigger: 84, cooldown: 25, react: light },
  breeze: { trigger: 84, cooldown: 12, react: boost },
};
/** This share of a fighter's radius counts towards touching a prop. */
const BODY_SHARE = 0.4;
/** From the very center a fighter is launched along its aim. */
const LAUNCH = { seconds: 0.5, distance: 460, center: 4 };
const FIRE = { reach: 230, buff: 1.25, seconds: 6 };
const BREEZE = { speed: 1.35, seconds: 1.6 };
/** Each burst starts `shift` props further on. */
const CLOUDS = { firstAt: 10, shift: 3, sight: { revealBushT: 0.6 } };

export function workProps(state: DuelState, config: MapFeaturesState): void {
  const kind = config.F.react;
  if (!kind) return;
  const { trigger, cooldown, react } = PROPS[kind];
  config.pieces.forEach((prop, index) => {
    if (state.t < config.cd[index]) return;
    // The first match in fighter order sets the prop off, not the nearest. For a bounce prop and a
    // fighter of radius 20 the distance must be under 66 + 8 = 74. A fighter already in the air
    // does not set off a bounce prop.
    const toucher = state.fighters.find(
      (fighter) =>
        fighter.alive &&
        distance(prop, fighter) < trigger + BODY_SHARE * fighter.r &&
        (kind !== 'bounce' || fighter.flyT <= 0),
    );
    if (!toucher) return;
    config.cd[index] = state.t + cooldown;
    react(state, config, index, toucher);
  });
}

export function endBoosts(state: DuelState, config: MapFeaturesState): void {
  for (const fighter of state.fighters) {
    const running = config.boost[fighter.idx];
    // Death ends a boost early, so it is not carried into a later life.
    if (!running || (fighter.alive && state.t < running.until)) continue;
    clearModifier(fighter, 'boost');
    delete config.boost[fighter.idx];
  }
}

export function workClouds(state: DuelState, config: MapFeaturesState): void {
  const { pieces } = config;
  const { clouds } = config.F;
  if (!clouds || pieces.length === 0) return;
  // Before 10 s the result is negative and so not above the starting value of -1. With `every` at
  // 15, burst 0 comes at 10 s and burst 1 at 25 s.
  const burst = Math.floor((state.t - CLOUDS.firstAt) / clouds.every);
  if (burst > config.burst) {
    config.burst = burst;
    // With 12 props and 3 clouds the spacing is 4: burst 1 uses props 3, 7 and 11, and burst 2
    // uses 6, 10 and 2. The minimum of 1 matters when there are more clouds than props; indices
    // then repeat.
    const spacing = Math.max(1, Math.floor(pieces.length / clouds.count));
    for (let cloud = 0; cloud < clouds.count; cloud++) {
      const i = (CLOUDS.shift * burst + cloud * spacing) % pieces.length;
      config.cl.push({ i, until: state.t + clouds.dur });
      state.events.push({
        type: 'mf',
        k: 'burst',
        i,
        ...pieces[i],
        r: Math.round(clouds.r),
        dur: clouds.dur,
      });
    }
  }
  config.cl = config.cl.filter(({ until }) => state.t < until);
  // The status is set again in each step inside a cloud. Only the fighter's center counts, not its
  // radius.
  for (const fighter of state.fighters) {
    if (fighter.alive && config.cl.some(({ i }) => distance(pieces[i], fighter) < clouds.r))
      setStatus(fighter, CLOUDS.sight);
  }
}

function launch(state: DuelState, config: MapFeaturesState, i: number, fighter: Fighter): void {
  const prop = config.pieces[i];
  // Very close to the center, the direction from prop to fighter would hang on tiny offsets.
  const angle = distance(prop, fighter) <= LAUNCH.center ? fighter.aim : angleTo(prop, fighter);
  setStatus(fighter, { flyT: LAUNCH.seconds });
  applyKnockback(fighter, angle, LAUNCH.distance);
  state.events.push({ type: 'mf', k: 'launch', i, idx: fighter.idx, ...prop, a: tenths(angle) });
}

/** It empowers everyone near, the lighter's foes too. */
function light(state: DuelState, config: MapFeaturesState, i: number, lighter: Fighter): void {
  const prop = config.pieces[i];
  for (const fighter of state.fighters) {
    if (!fighter.alive || distance(prop, fighter) > FIRE.reach) continue;
    // Strength and time are raised separately, and neither is ever lowered: a buff of 1.1 with 8 s
    // left becomes 1.25 for 8 s.
    fighter.buff = Math.max(fighter.buff, FIRE.buff);
    fighter.buffT = Math.max(fighter.buffT, FIRE.seconds);
  }
  // The prop is lit for 6 s but its cooldown is 25 s, so it stays unlit for 19 s before it can be
  // lit again.
  config.lit[i] = state.t + FIRE.seconds;
  state.events.push({ type: 'mf', k: 'light', i, idx: lighter.idx, ...prop, r: FIRE.reach });
}

function boost(state: DuelState, config: MapFeaturesState, i: number, fighter: Fighter): void {
  // A second breeze overwrites the end and does not add to it: caught at 10 s and again at 11 s,
  // the boost ends at 12.6 s.
  config.boost[fighter.idx] = { until: state.t + BREEZE.seconds };
  setModifier(fighter, 'boost', { speed: BREEZE.speed });
  state.events.push({ type: 'mf', k: 'breeze', i, idx: fighter.idx, ...config.pieces[i] });
}
