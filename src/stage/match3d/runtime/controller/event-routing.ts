// Hands each event of the simulation to everything that reacts to it.
import { attempt } from '../../../../game/core/report';
import type { DuelEvent, Fighter } from '../../../../game/sim';
import { playAtkFx } from '../../effects';
import { onDash, onElimination, onHit, onSuper, onSuperWindup } from './reactions';
import type { RunningMatch } from './running-match';

/**
 * The effects layer gets its settings first, because the loop below draws with it. Objectives, HUD
 * and zones then take the whole batch, before single events reach the cues, the combat text and
 * the fighters.
 */
export function routeEvents(match: RunningMatch, events: readonly DuelEvent[]): void {
  const { game, layers } = match;
  const { state } = game;
  layers.vfx.powerK = match.powerCaps.particleK;
  layers.vfx.quality = game.stage.quality;
  layers.vfx.state = state;
  layers.objectives.onEvents(events, state);
  layers.matchHud.onEvents(events, state);
  layers.zones?.onEvents(events);
  for (const event of events) {
    match.cues.eventCues(event, state);
    layers.combatText.event(event);
    if (event.type === 'tutStep')
      attempt('match.tutStep', () => match.options.onTutStep?.(Math.trunc(event.step)));
    if (event.type === 'atkfx') playAtkFx(event, state, layers.vfx);
    // An event without an index, or with one that matches no fighter, stops here: -1 finds nothing
    // in the array.
    const fighter = 'idx' in event && state.fighters[event.idx ?? -1];
    if (fighter) react(match, event, fighter);
  }
}

function react(match: RunningMatch, event: DuelEvent, fighter: Fighter): void {
  const { counters } = match;
  const isHero = fighter === match.game.hero;
  switch (event.type) {
    case 'fire':
      counters.fires++;
      if (isHero) counters.heroFires++;
      // `??` keeps an angle of 0, which `||` would replace with the fighter's aim.
      match.prediction.showShot(fighter, event, event.a ?? fighter.aim);
      break;
    case 'hit':
      onHit(match, event, fighter);
      break;
    case 'dash':
      onDash(match, event, fighter);
      break;
    case 'superWindup':
      if (isHero) counters.heroSupers++;
      onSuperWindup(match, fighter);
      break;
    case 'super':
      onSuper(match, event, fighter);
      break;
    case 'eliminate':
      // A clone's end gets no reaction here, though its event has already gone to the cues and the
      // combat text.
      if (!fighter.isClone) onElimination(match, event, fighter);
      break;
  }
}
