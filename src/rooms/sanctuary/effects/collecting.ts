// Emptying one store or all of them: saved in one step, then shown where the player is.
import { mvNow } from '../../../base/platform/clock';
import { commit } from '../../../base/save';
import { collectAll, collectFacility } from '../../../game/meta/sanctuary/collecting';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import { announceHarvest, announceLevels, showChange } from '../actions';
import { mapState } from '../map/state';
import { tellLayers } from '../map-layers';
import { hasEarners, openEarnings } from './earnings';
import { flyToWallet, manyIcons, middleOf } from './fly-ups';

/** The bubble bursts first. */
const FLY_AFTER_MS = 320;

/** `from` is what the player pressed. */
export function collectFrom(facilityId: number, from: Element | Point): void {
  const outcome = commit((save) => collectFacility(save, facilityId, mvNow(), Math.random));
  if (outcome.ok) {
    const isButton = from instanceof Element;
    flyToWallet(outcome.totals, isButton ? middleOf(from) : from, { delayMs: isButton ? 0 : FLY_AFTER_MS });
    announceLevels(outcome.leveled);
    tellLayers((layer, map) => layer.collected?.(map, outcome.harvests, outcome.streak));
  }
  showChange();
}

/** Over the map the buildings show what they gave; elsewhere a dialog tells it. */
export function collectEverything(from: Element): void {
  const outcome = commit((save) => collectAll(save, mvNow(), Math.random));
  if (outcome.ok && mapState()) {
    flyToWallet(outcome.totals, middleOf(from), { iconsFor: manyIcons });
    announceLevels(outcome.leveled);
    tellLayers((layer, map) => layer.collected?.(map, outcome.harvests, outcome.streak));
  } else if (outcome.ok && hasEarners(outcome)) {
    openEarnings(outcome);
  } else if (outcome.ok) {
    flyToWallet(outcome.totals, middleOf(from));
    announceHarvest(outcome.totals);
  }
  showChange();
}
