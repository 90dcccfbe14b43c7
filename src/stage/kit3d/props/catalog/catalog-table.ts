// The ready-made prop models under /models/props3/. The forge shapes every model to its `h` and `rad`.

export interface PropRecord {
  /**
   * The `arena` records are the ones paired in `ARENA_COVERS`. The fitting functions don't look at
   * this field: `fitExploreProp` sizes an `obstacle` pillar by the same rule as an `explore` rock.
   */
  use: 'arena' | 'explore' | 'obstacle';
  /** A model with a front turns only a little. */
  yaw: 'front' | 'free';
  /**
   * The default strength for `propMaterial`, which a caller can override. Any value above 0 adds
   * the glow code to the shader and changes the program key, while 0 leaves both out. The strength
   * itself travels as a uniform, so 0.3 and 0.9 can share one program.
   */
  glow: number;
  /** Height and footprint radius, where the footprint's longer side is 1. */
  h: number;
  /**
   * `fitExploreProp` divides by this, so a larger value makes a smaller prop. For `rock` at an
   * obstacle radius of 10 the scale is 1.1 * 10 / 0.4866 = 22.6 and the height 21.8. At radius 60
   * the scale would be 135.6, but the height limit of 130 holds it at 130 / 0.9656 = 134.6. It can
   * exceed 0.5, since the corners of a footprint reach further than half its longer side. Arena
   * covers are fitted by `h` alone.
   */
  rad: number;
}

/**
 * Each key is also the model's file name, because `propModelPath` builds the path from it, so a
 * key and its file must be renamed together. The fits scale by the numbers here and never measure
 * the loaded geometry; a model whose shape changes needs new values, or it will stand too large or
 * too small. `satisfies` checks every record while `as const` keeps the literal values.
 */
export const PROP_CATALOG = {
  hollow_cover_0: { use: 'arena', yaw: 'front', glow: 0.7, h: 0.6779, rad: 0.4559 },
  hollow_cover_2: { use: 'arena', yaw: 'front', glow: 0.5, h: 0.8369, rad: 0.4583 },
  rubble_cover_1: { use: 'arena', yaw: 'free', glow: 0.7, h: 0.7708, rad: 0.493 },
  rubble_cover_4: { use: 'arena', yaw: 'free', glow: 0.8, h: 0.6249, rad: 0.4724 },
  bramble_cover_1: { use: 'arena', yaw: 'front', glow: 0, h: 0.4709, rad: 0.4534 },
  bramble_cover_2: { use: 'arena', yaw: 'front', glow: 0, h: 0.7111, rad: 0.4508 },
  coliseum_cover_2: { use: 'arena', yaw: 'free', glow: 0, h: 0.7994, rad: 0.5148 },
  coliseum_cover_6: { use: 'arena', yaw: 'free', glow: 0, h: 0.6039, rad: 0.4829 },
  canyons_cover_0: { use: 'arena', yaw: 'front', glow: 0, h: 0.6495, rad: 0.4556 },
  canyons_cover_1: { use: 'arena', yaw: 'front', glow: 0, h: 0.7371, rad: 0.4713 },
  mirror_cover_1: { use: 'arena', yaw: 'free', glow: 0, h: 0.9249, rad: 0.4593 },
  mirror_cover_2: { use: 'arena', yaw: 'free', glow: 0, h: 0.4847, rad: 0.5205 },
  passes_cover_3: { use: 'arena', yaw: 'front', glow: 0, h: 0.6255, rad: 0.4632 },
  passes_cover_7: { use: 'arena', yaw: 'front', glow: 0, h: 0.775, rad: 0.4606 },
  crystal: { use: 'explore', yaw: 'free', glow: 0.25, h: 1.2216, rad: 0.4694 },
  void_spire: { use: 'explore', yaw: 'free', glow: 0.8, h: 1.399, rad: 0.4894 },
  rock: { use: 'explore', yaw: 'free', glow: 0, h: 0.9656, rad: 0.4866 },
  void_crystal_cluster: { use: 'explore', yaw: 'free', glow: 0.35, h: 1.0099, rad: 0.4687 },
  void_rock: { use: 'explore', yaw: 'free', glow: 0.9, h: 0.6588, rad: 0.5279 },
  molten_rock: { use: 'explore', yaw: 'free', glow: 0.9, h: 0.8599, rad: 0.4973 },
  molten_rock_cluster: { use: 'explore', yaw: 'free', glow: 0.9, h: 0.6722, rad: 0.5007 },
  bush: { use: 'explore', yaw: 'free', glow: 0, h: 0.5908, rad: 0.4684 },
  tree: { use: 'explore', yaw: 'free', glow: 0, h: 1.0471, rad: 0.4483 },
  frost_rock: { use: 'explore', yaw: 'free', glow: 0, h: 0.7825, rad: 0.5054 },
  frost_rock_cluster: { use: 'explore', yaw: 'free', glow: 0.3, h: 0.6707, rad: 0.5761 },
  frost_shards: { use: 'explore', yaw: 'free', glow: 0.15, h: 1.067, rad: 0.4801 },
  log: { use: 'explore', yaw: 'free', glow: 0, h: 0.4078, rad: 0.5289 },
  molten_bush: { use: 'explore', yaw: 'free', glow: 1, h: 0.8834, rad: 0.4404 },
  molten_shard: { use: 'explore', yaw: 'free', glow: 1, h: 0.9723, rad: 0.4897 },
  reef_coral: { use: 'explore', yaw: 'free', glow: 0, h: 0.905, rad: 0.4326 },
  reef_rock: { use: 'explore', yaw: 'front', glow: 0, h: 0.6766, rad: 0.4944 },
  storm_rock: { use: 'explore', yaw: 'free', glow: 0.9, h: 0.6617, rad: 0.5116 },
  storm_shards: { use: 'explore', yaw: 'free', glow: 0.7, h: 1.0695, rad: 0.4502 },
  void_bush: { use: 'explore', yaw: 'front', glow: 0.3, h: 0.9254, rad: 0.4256 },
  stump: { use: 'explore', yaw: 'free', glow: 0, h: 0.4532, rad: 0.5198 },
  ruin_pillar_round: { use: 'obstacle', yaw: 'free', glow: 0, h: 2.4114, rad: 0.4996 },
  ruin_pillar_square: { use: 'obstacle', yaw: 'free', glow: 0, h: 2.4321, rad: 0.6249 },
  ruin_corner_heavy: { use: 'obstacle', yaw: 'free', glow: 0, h: 0.8174, rad: 0.551 },
  ruin_wall_low: { use: 'obstacle', yaw: 'free', glow: 0, h: 0.6711, rad: 0.4987 },
  cactus_saguaro: { use: 'explore', yaw: 'free', glow: 0, h: 1.906, rad: 0.5245 },
  cactus_cluster: { use: 'explore', yaw: 'free', glow: 0, h: 1.4114, rad: 0.5212 },
  cactus_branching: { use: 'explore', yaw: 'free', glow: 0, h: 1.5474, rad: 0.5564 },
  rock_desert: { use: 'explore', yaw: 'free', glow: 0, h: 0.5489, rad: 0.533 },
  ember_tree: { use: 'explore', yaw: 'free', glow: 0.5, h: 1.32, rad: 0.45 },
  mesa: { use: 'explore', yaw: 'free', glow: 0, h: 1.05, rad: 0.48 },
  ridge_boulder: { use: 'explore', yaw: 'free', glow: 0, h: 0.54, rad: 0.46 },
  ridge_crystal: { use: 'explore', yaw: 'free', glow: 0.3, h: 1.36, rad: 0.46 },
  storm_crystal: { use: 'explore', yaw: 'free', glow: 0.9, h: 1.5, rad: 0.47 },
} as const satisfies Record<string, PropRecord>;

/**
 * With this union the compiler rejects a cover pair that names a missing model, and
 * `fitArenaCover` can index the table without a check. Keys that arrive as plain strings go
 * through `propRecord` instead, which may return undefined. The map names in `ARENA_COVERS` are
 * plain strings, so a misspelt one is not caught.
 */
export type PropKey = keyof typeof PROP_CATALOG;

/** The two bush models of each painted map. */
export const ARENA_COVERS: Record<string, { a: PropKey; b: PropKey }> = {
  hollow: { a: 'hollow_cover_0', b: 'hollow_cover_2' },
  rubble: { a: 'rubble_cover_1', b: 'rubble_cover_4' },
  bramble: { a: 'bramble_cover_1', b: 'bramble_cover_2' },
  coliseum: { a: 'coliseum_cover_2', b: 'coliseum_cover_6' },
  canyons: { a: 'canyons_cover_0', b: 'canyons_cover_1' },
  mirror: { a: 'mirror_cover_1', b: 'mirror_cover_2' },
  passes: { a: 'passes_cover_3', b: 'passes_cover_7' },
};
