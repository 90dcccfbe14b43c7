// Which grown prop stands for an obstacle, and how it is tinted.
import { own } from '../../../game/core/own';
import { type PropForm, type PropTheme, propIds, propKindOf } from '../../kit3d/props/themes';

interface PropLook {
  /**
   * Factors on the prop's own colour, not a colour in themselves. Above 1 they brighten a channel.
   */
  tint: readonly [red: number, green: number, blue: number];
  /**
   * From 0 for grey to 1 for the full colour, applied before the tint. Absent means 1.
   */
  saturation?: number;
  /** The material's own when absent. */
  glow?: number;
}

/** Asked before the forms that a match uses. */
const FORMS: Record<string, PropForm> = {
  crystal: { kind: 'crystal', theme: 'void' },
  molten_bush: { kind: 'coral', theme: 'ember' },
  reef_coral: { kind: 'coral', theme: 'ember' },
  frost_shards: { kind: 'crystal', theme: 'frost' },
  reef_rock: { kind: 'boulder', theme: 'storm' },
  cactus: { kind: 'cactus', theme: 'desert' },
  agave: { kind: 'agave', theme: 'desert' },
  molten_stump: { kind: 'stump', theme: 'ember' },
  frost_shrub: { kind: 'bush', theme: 'frost' },
};

/** The plain kinds take on the colours of these regions. */
const PLAIN_KINDS = ['rock', 'tree', 'bush', 'log', 'stump'];
/**
 * Only the theme is swapped, so a rock in `thunder` keeps its form's kind and grows as `storm`.
 * Regions not listed leave the form as it is.
 */
const REGION_THEMES: Record<string, PropTheme> = {
  thunder: 'storm',
  stormcolosseum: 'storm',
  stonepeak: 'storm',
  primaljungle: 'jungle',
};

/** Ready-made props that suit a region better than the plain one of their kind. */
const REGION_PROPS: Record<string, Record<string, string>> = {
  emberwild: { molten_bush: 'ember_tree', molten_rock_cluster: 'ember_tree' },
  stonepeak: { rock: 'ridge_boulder', crystal: 'ridge_crystal' },
  thunder: { rock: 'mesa', crystal: 'storm_crystal' },
};

/**
 * A glow of 0 is a setting of its own and differs from leaving it out.
 */
const FROST_ROCK: PropLook = { tint: [0.5, 0.58, 0.8], glow: 0 };
const MOLTEN_ROCK: PropLook = { tint: [1, 0.7, 0.55] };
const CACTUS: PropLook = { tint: [0.62, 0.7, 0.4] };
/**
 * Keyed by the obstacle's kind, not by the form it grows from, so a `rock` in a storm region still
 * takes the `rock` row and not `storm_rock`. As an example, that row turns pure red (1, 0, 0)
 * first into about (0.41, 0.16, 0.16) at saturation 0.25, then into about (0.28, 0.12, 0.13) by
 * its tint.
 */
const LOOKS: Record<string, PropLook> = {
  rock: { tint: [0.68, 0.73, 0.82], saturation: 0.25, glow: 0 },
  storm_rock: { tint: [0.7, 0.78, 0.95], glow: 0.6 },
  frost_rock: FROST_ROCK,
  frost_rock_cluster: FROST_ROCK,
  frost_shards: { tint: [0.45, 0.72, 1.2], glow: 0.5 },
  frost_shrub: { tint: [0.55, 0.75, 0.65], glow: 0 },
  molten_rock: MOLTEN_ROCK,
  molten_rock_cluster: MOLTEN_ROCK,
  molten_shard: { tint: [1, 0.8, 0.6] },
  molten_bush: { tint: [1.3, 0.85, 0.65] },
  molten_stump: { tint: [0.8, 0.65, 0.55] },
  void_rock: { tint: [0.4, 0.36, 0.5] },
  void_spire: { tint: [0.6, 0.5, 0.75] },
  void_crystal_cluster: { tint: [0.9, 0.45, 1.25] },
  void_bush: { tint: [0.4, 0.22, 0.65] },
  crystal: { tint: [0.95, 0.5, 1.25], glow: 1 },
  reef_rock: { tint: [0.72, 0.95, 0.72], saturation: 0.3, glow: 0 },
  reef_coral: { tint: [1.3, 0.55, 0.5] },
  log: { tint: [2.2, 1.3, 0.7], glow: 0 },
  stump: { tint: [0.9, 0.85, 0.8], glow: 0 },
  tree: { tint: [0.5, 0.8, 0.45], glow: 0 },
  bush: { tint: [0.38, 0.68, 0.34], glow: 0 },
  cactus: CACTUS,
  cactus_saguaro: CACTUS,
  cactus_cluster: CACTUS,
  cactus_branching: CACTUS,
  agave: { tint: [0.45, 0.62, 0.6] },
  rock_desert: { tint: [0.9, 0.78, 0.6], glow: 0 },
};

/** Nothing for crates, pools and clutter: no recipe grows those. */
export function grownFormOf(kind: string, regionId: string): PropForm | undefined {
  // The table wins over the shared recipes. The list of ids is checked first, so `propKindOf` is
  // only asked about kinds it lists.
  const form = own(FORMS, kind) ?? (propIds().includes(kind) ? propKindOf(kind) : undefined);
  // False for a kind that is not plain, undefined for a region without a theme. Either way the
  // form is returned unchanged.
  const theme = PLAIN_KINDS.includes(kind) && own(REGION_THEMES, regionId);
  // Spread into a new object, because the form may be the shared entry in FORMS, which other
  // regions use too.
  return form && theme ? { ...form, theme } : form;
}

/**
 * `rock` becomes `ridge_boulder` in `stonepeak` and stays `rock` where the region has no row for
 * it. The name returned may have no ready-made prop behind it; the caller has to check.
 */
export function readyMadeNameOf(kind: string, regionId: string): string {
  return own(own(REGION_PROPS, regionId) ?? {}, kind) ?? kind;
}

export function lookOf(kind: string): PropLook {
  // White at full saturation leaves the prop's own colours untouched.
  return own(LOOKS, kind) ?? { tint: [1, 1, 1] };
}
