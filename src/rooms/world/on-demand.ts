// What lies behind the map. Each part is loaded at its first use.
import { onDemand } from '../../base/ui/on-demand';

export const walkCode = onDemand('walk', () => import('./walk'));
export const regionCode = onDemand('region', () => withWalk(import('./region/enter')));
export const hallCode = onDemand('hall', () => withWalk(import('./hall/hall')));
export const wheelCode = onDemand('wheel', () => import('./wheel/wheel'));

/** So that the face can be asked for the walk as soon as there is one. */
async function withWalk<Module>(loading: Promise<Module>): Promise<Module> {
  const [module] = await Promise.all([loading, walkCode.load()]);
  return module;
}
