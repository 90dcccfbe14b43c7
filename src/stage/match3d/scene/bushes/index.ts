// The bushes that fighters hide in: modelled on the spot, until the map's finer covers arrive and take their place.
import { attempt, report } from '../../../../game/core/report';
import type { ArenaSite } from '../site';
import type { GateView } from '../walls/gates';
import { BushFade, type CoverInstances } from './bush-fade';
import { modelCovers, plainBushes, proceduralBushes } from './solid-bushes';
import { YieldingLeaves } from './yielding-leaves';

/** Without a shade at its foot a bush seems to float over the painted ground. */
const SHADE = { reach: 1.4, opacity: 0.8 };

export function buildBushes(site: ArenaSite, gates: readonly GateView[]): BushFade {
  const { bushes } = site.state.arena;
  const leaves = new YieldingLeaves(bushes);
  if (bushes.length === 0) return new BushFade([], gates, leaves);
  const procedural = attempt('arena.procBushes', () => proceduralBushes(site));
  const sets = procedural ?? plainBushes(site, leaves);
  const feet = sets
    .flatMap((set) => set.instances)
    .map(({ at, r }) => ({ x: at.x, y: at.z, r: SHADE.reach * r }));
  site.group.add(...sets.map((set) => set.mesh));
  site.contactShadows.push(...feet.map((foot) => ({ ...foot, opacity: SHADE.opacity })));

  const replace = (models: CoverInstances[] | undefined) => {
    if (!models) return;
    for (const { mesh } of sets) mesh.visible = false;
    sets.splice(0, sets.length, ...models);
    site.group.add(...models.map((set) => set.mesh));
  };
  if (!procedural)
    modelCovers(site, leaves)
      .then(replace)
      .catch((error) => report('arena.coverModels', error));
  return new BushFade(sets, gates, leaves);
}
