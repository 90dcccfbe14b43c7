// Who plays in the scripted tutorial, and where: a foe that the starter's element beats, and another starter as target.
import { type ElementId, SPECIES, type SpeciesId } from '../../rules/creatures';

/**
 * Check `use3d` before reading on: `rules` and `biome` exist only on the true side, and the false
 * side carries just a reason.
 */
type Casting =
  | { use3d: true; why: 'ok'; rules: Record<'foeSp' | 'staticSp' | 'moverSp', SpeciesId>; biome: string }
  | { use3d: false; why: string };

const STARTER_SP: readonly SpeciesId[] = ['blazelion', 'aquaserpent', 'thornstag'];
const FOE_FOR_TYPE: Partial<Record<ElementId, readonly SpeciesId[]>> = {
  fire: ['thornstag', 'thornwolf', 'irongrove'],
  nature: ['aquaserpent', 'krakling', 'mistviper'],
  water: ['blazelion', 'magmabull', 'emberveil'],
};
const STAND_INS: Record<'foe' | 'standing' | 'moving', readonly SpeciesId[]> = {
  foe: ['thornwolf', 'magmabull', 'krakling'],
  standing: ['mudgolem', 'irongrove'],
  moving: ['voltfox', 'celestdragon', 'mistviper'],
};
const BIOME_FOR_TYPE: Record<ElementId, string> = {
  fire: 'rubble',
  nature: 'bramble',
  water: 'mirror',
  ice: 'mirror',
  storm: 'canyons',
  earth: 'coliseum',
  shadow: 'hollow',
};

/** `models` lists the species that have a 3D model. */
export function castTutorial(hero: SpeciesId, models: readonly unknown[]): Casting {
  const firstWithModel = (candidates: readonly SpeciesId[]) => candidates.find((sp) => models.includes(sp));
  if (!models.includes(hero)) return { use3d: false, why: 'hero-has-no-mesh' };
  const { type } = SPECIES[hero];
  const foeSp = firstWithModel(FOE_FOR_TYPE[type] ?? STAND_INS.foe);
  const otherStarter = firstWithModel(STARTER_SP.filter((sp) => sp !== hero && sp !== foeSp));
  const staticSp = otherStarter ?? firstWithModel(STAND_INS.standing);
  const moverSp = otherStarter ?? firstWithModel(STAND_INS.moving);
  if (!foeSp) return { use3d: false, why: 'no-mesh-for-foeSp' };
  if (!staticSp) return { use3d: false, why: 'no-mesh-for-staticSp' };
  if (!moverSp) return { use3d: false, why: 'no-mesh-for-moverSp' };
  return { use3d: true, why: 'ok', rules: { foeSp, staticSp, moverSp }, biome: BIOME_FOR_TYPE[type] };
}
