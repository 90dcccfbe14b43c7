// The bushes that fighters hide in: sprites first, then at most one solid upgrade that takes their place.
import { Vector3 } from 'three';
import { lerp } from '../../../../game/core/numbers';
import { attempt, report } from '../../../../game/core/report';
import { contactShadowMesh } from '../../dressing';
import type { ArenaSite } from '../site';
import { fadeAttribute, resizeSprite, spriteMesh } from '../sprites';
import { BushFade, type CoverInstances } from './bush-fade';
import { type BushLayout, bushLayout } from './bush-layout';
import { modelCovers, proceduralBushes } from './solid-bushes';

/** Without a shade at its foot a solid bush seems to float over the painted ground. */
const SHADE = { reach: 1.4, opacity: 0.8 };
const SPRITE_STYLE = { lean: 0.55, alphaTest: 0.4, sway: 1 };
/** The sprites of a clump duck to tufts: dissolved one over another, they would bury a fight in speckles. */
const DUCKED_SIZE = 0.3;

export function buildBushes(site: ArenaSite): BushFade {
  const layout = bushLayout(site);
  const sets = spriteSets(site, layout);
  if (sets.length === 0) return new BushFade(sets);
  site.group.add(...sets.map((set) => set.mesh));

  const replace = (solids: CoverInstances[] | undefined): boolean => {
    if (!solids) return false;
    for (const { mesh } of sets) mesh.visible = false;
    sets.splice(0, sets.length, ...solids);
    const feet = solids
      .flatMap((set) => set.instances)
      .map(({ at, r }) => ({ x: at.x, y: at.z, r: SHADE.reach * r }));
    site.group.add(...solids.map((set) => set.mesh), contactShadowMesh(feet, SHADE.opacity));
    return true;
  };
  const procedural = replace(attempt('arena.procBushes', () => proceduralBushes(site, layout)));
  if (!procedural && layout.covers && !layout.borrowed && site.painted && site.quality !== 'low') {
    modelCovers(site, layout)
      .then(replace)
      .catch((error) => report('arena.coverModels', error));
  }
  return new BushFade(sets);
}

function spriteSets(site: ArenaSite, { lists, covers }: BushLayout): CoverInstances[] {
  return lists
    .filter(({ items }) => items.length > 0)
    .map(({ path, items }) => {
      const mesh = spriteMesh(site, path, items, { ...SPRITE_STYLE, tint: site.amb, fade: covers });
      const instances = items.map(({ x, y, w, bush }) => ({
        bush,
        at: new Vector3(x, 0.42 * w, y),
        r: 0.36 * w,
      }));
      if (covers) return { mesh, instances };
      mesh.geometry.setAttribute('aFade', fadeAttribute(items.length));
      const onFade = (index: number, fade: number) =>
        resizeSprite(mesh, index, items[index], lerp(DUCKED_SIZE, 1, fade * fade));
      return { mesh, instances, onFade };
    });
}
