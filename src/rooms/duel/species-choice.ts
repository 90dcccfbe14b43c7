// `MV.mesh3d`: picks bots' species. It favours those that have a model on this device, and keeps a line-up varied.
import { pickOne, shuffled } from '../../game/core/chance';
import { funFlags } from '../../game/core/flags';
import { MV, register } from '../../game/core/registry';
import { randomStream } from '../../game/core/rng';
import { SPECIES_IDS, type SpeciesId } from '../../game/rules/creatures';
import { wants3d } from '../../stage/gate/preference';
import { lowDevice } from '../../stage/gate/restraint';
import { hasModel } from '../../stage/kit3d/models/catalog';

/**
 * Draws one species, or orders a whole list, with weights that depend on which models are at hand.
 * Both ways first try to narrow the list to installed species, and otherwise ask `modelWeights`
 * for a share per species. For a single draw, `varied` then lowers species that the line-up
 * already has. Null in place of weights means a uniform choice.
 */
interface LineUpSoFar {
  taken?: readonly string[];
  /** The player's species. */
  own?: string;
}

const MODEL_SHARE = { highest: 0.85, highestFrom: 6, base: 0.5, each: 0.06 };
const FEWEST_INSTALLED = 3;
/**
 * `factor` is small but not 0, so that a list in which every species is avoided still has a sum to
 * divide by.
 */
const AVOID = { afterUses: 2, ownAfterUses: 1, factor: 1e-6 };
const SMALLEST_DRAW = 1e-12;

const mesh3d = { active, species, pick, order, seeded };

declare module '../../game/core/registry' {
  interface Modules {
    mesh3d: typeof mesh3d;
  }
}
register('mesh3d', mesh3d);

/** When false, every choice is uniform. */
export function active(): boolean {
  return funFlags.on('mesh3dBots') && funFlags.on('render3d') && wants3d() && !lowDevice();
}

/** The species whose models are at hand. */
function species(): string[] {
  const installed = installedSpecies();
  return installed.length ? installed : SPECIES_IDS.filter(hasModel);
}

export function pick(list: readonly SpeciesId[], rng = Math.random, lineUp: LineUpSoFar = {}): SpeciesId {
  const candidates = narrowed(list) ?? list;
  const weights = active() ? varied(candidates, modelWeights(candidates), lineUp) : null;
  if (!weights) return pickOne(rng, candidates);
  let rest = rng();
  // The weights add up to 1 and lie end to end; the draw falls into one of them. Rounding can
  // leave a rest of 0 or more after the last, and then the last candidate is taken.
  const index = weights.findIndex((weight) => {
    rest -= weight;
    return rest < 0;
  });
  return candidates[index < 0 ? candidates.length - 1 : index];
}

export function order(list: readonly SpeciesId[], rng = Math.random): SpeciesId[] {
  const first = narrowed(list);
  const others = list.filter((sp) => !first?.includes(sp));
  if (first) return [...shuffled(rng, first), ...shuffled(rng, others)];
  const weights = active() ? modelWeights(list) : null;
  if (!weights) return shuffled(rng, list);
  // A weighted shuffle: each key is a draw to the power of 1 / weight, and the highest comes
  // first. A draw of 0.5 gives 0.25 at weight 0.5, but only 0.0625 at 0.25. A draw of 0 would give
  // 0 at any weight, hence the floor.
  return list
    .map((sp, index) => ({ sp, key: Math.max(SMALLEST_DRAW, rng()) ** (1 / weights[index]) }))
    .sort((one, other) => other.key - one.key)
    .map(({ sp }) => sp);
}

export function seeded(seed: number): () => number {
  // `Math.imul` keeps the low 32 bits exact, which a plain product could lose, and `>>> 0` makes
  // the sum unsigned. Seed 0 gives 1013904223.
  return randomStream((Math.imul(seed, 2654435761) + 1013904223) >>> 0);
}

function installedSpecies(): string[] {
  return SPECIES_IDS.filter((sp) => hasModel(sp) && MV.packs?.creature.state(sp) === 'have');
}

/** With enough creature packs installed, only their species play. */
function narrowed(list: readonly SpeciesId[]): SpeciesId[] | null {
  const installed = installedSpecies();
  const candidates = list.filter((sp) => installed.includes(sp));
  return candidates.length >= FEWEST_INSTALLED && active() ? candidates : null;
}

function modelWeights(list: readonly string[]): number[] | null {
  const modelled = new Set(species());
  const count = list.filter((sp) => modelled.has(sp)).length;
  // With none or all modelled there is nothing to weigh, and one of the divisions below would be
  // by 0.
  if (count === 0 || count === list.length) return null;
  const { highest, highestFrom, base, each } = MODEL_SHARE;
  // With 2 modelled of 10 the share is 0.62: 0.31 for each of them and 0.38 / 8 = 0.0475 for each
  // other.
  const share = count >= highestFrom ? highest : base + each * count;
  return list.map((sp) => (modelled.has(sp) ? share / count : (1 - share) / (list.length - count)));
}

function varied(
  list: readonly string[],
  weights: number[] | null,
  { taken, own }: LineUpSoFar,
): number[] | null {
  if (!taken || !funFlags.on('rosterVariety')) return weights;
  const raw = list.map((sp, index) => {
    const uses = taken.filter((other) => other === sp).length;
    const isAvoided = uses >= (sp === own ? AVOID.ownAfterUses : AVOID.afterUses);
    return (weights?.[index] ?? 1) * (isAvoided ? AVOID.factor : 1);
  });
  const sum = raw.reduce((total, weight) => total + weight, 0);
  return raw.map((weight) => weight / sum);
}
