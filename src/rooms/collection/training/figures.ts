// The numbers that a creature's page shows. A training is saved at once, but its numbers wait for its coins to land.
import type { CreatureRecord } from '../../../base/save';
import { atkStat, maxHp, powerScore } from '../../../game/rules/combat';
import { patchableParts } from '../common/patched';

export interface Figures {
  lvl: number;
  xp: number;
  hp: number;
  atk: number;
  power: number;
}

export const COUNT_MS = { stat: 650, xp: 520 };

/** What training changes on the page: the pills, the stats, the two buttons with their wallets, the sale's price. */
export const growthParts = patchableParts();

let held: { uid: string; figures: Figures } | undefined;

export function figuresOf(creature: CreatureRecord): Figures {
  const { lvl, xp } = creature;
  return { lvl, xp, hp: maxHp(creature), atk: atkStat(creature), power: powerScore(creature) };
}

export function shownFigures(creature: CreatureRecord): Figures {
  return held?.uid === creature.uid ? held.figures : figuresOf(creature);
}

/** Gives the way to show other figures, or none for the true ones. It does nothing once a later training has begun. */
export function holdFigures(uid: string, figures: Figures): (next?: Figures) => void {
  const own = { uid, figures };
  held = own;
  return (next) => {
    if (held !== own) return;
    if (next) own.figures = next;
    else held = undefined;
    growthParts.patch();
  };
}

export function releaseFigures(): void {
  held = undefined;
}
