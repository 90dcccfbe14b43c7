// Loads one creature at a time, measures and frames it, and tells the host when its first picture is drawn.

import { Box3 } from 'three';
import { funFlags } from '../../../game/core/flags';
import { messageOf, report } from '../../../game/core/report';
import { removeModel } from '../../kit3d/models/model-loader';
import { disposeTree } from '../../kit3d/models/resources';
import { USUAL_FEET } from '../protocol/framing';
import { cancelPreview, planPreviewsAhead } from './attack/requests';
import { Evolution } from './evolve/evolution';
import { type Figure, formOf, loadFigure } from './figure';
import { largestPassing, projectBox } from './framing/measuring';
import { frameOnPlatform } from './framing/platform-framing';
import { frameAsShowcase } from './framing/showcase-framing';
import { frameAsTile } from './framing/tile-framing';
import { IdleLife } from './idle-life';
import type { CreatureRequest } from './query';
import { type CreatureView, type Exhibit, type Framing, fitViewer } from './view';

/**
 * `highest` is a device coordinate, 1 being the top edge; `leastPull` is the lower end of the
 * search for a scale.
 */
const HAT = { highest: 0.985, leastPull: 0.8, steps: 10 };

/** Of the requests that come during a load, only the last is loaded after it. */
export async function requestLoad(view: CreatureView, request: CreatureRequest): Promise<void> {
  view.pending = request;
  // The loop already running picks the request up once its current load has ended.
  if (view.isLoading) return;
  view.isLoading = true;
  while (view.pending) {
    takeDown(view);
    // `send` stamps messages with this request's `sp` and `seq`, so it has to change before the
    // load can report anything.
    view.request = view.pending;
    // Cleared before the load, so whatever stands here afterwards came in meanwhile.
    view.pending = null;
    // A failed load is told to the host and the loop goes on; a throw would leave `isLoading` set
    // and block later requests.
    await loadCreature(view).catch((error) => view.send('error', { why: messageOf(error) }));
  }
  view.isLoading = false;
}

/** In device coordinates; null without a hat. */
export function hatTop({ camera }: CreatureView, { hat, root }: Figure): number | null {
  if (!hat) return null;
  // After a fit the matrices still hold the old scale, since no render has updated them.
  root.updateWorldMatrix(true, true);
  return projectBox(camera, new Box3().setFromObject(hat.group)).y1;
}

async function loadCreature(view: CreatureView): Promise<void> {
  const { query, request, renderer, scene, camera } = view;
  // With `seq` 0, as the page's own request has, the marks count from the opening of the page;
  // otherwise from the start of this load.
  const began = request.seq === 0 ? 0 : performance.now();
  const marks: Record<string, number> = {};
  const mark = (name: string): void => {
    marks[name] = Math.round(performance.now() - began);
  };

  const form = formOf(request.sp, request.stage);
  const forms = query.evolve ? [form, formOf(form.sp, query.evolve.to)] : [form];
  // Keeps the order of `forms`: the figure shown first, then the one it evolves into.
  const figures = await Promise.all(forms.map(loadFigure));
  mark('glb');
  const exhibit = await exhibitOf(view, figures);
  mark('sample');
  // Handed over directly, because `view.exhibit` stays null until the first picture is drawn.
  fitViewer(view, exhibit);
  if (query.mode !== 'showcase') fitHatPull(view, exhibit);
  mark('frame');
  // A failed compile is reported but does not end the load: the render below compiles what it
  // still needs.
  if (query.compilesAhead || (query.evolve && funFlags.on('noHitch3d'))) {
    await renderer.compileAsync(scene, camera).catch((error) => report('viewer.compile', error));
    mark('compileAsync');
  }
  renderer.render(scene, camera);
  mark('render');

  view.exhibit = exhibit;
  // The host may have spoken while the shaders compiled.
  fitViewer(view);
  view.keepAwake();
  planPreviewsAhead(view);
  mark('draw');
  view.send('ready', {
    marks,
    feet: exhibit.framing.feet ?? USUAL_FEET,
    pod: query.mode === 'podium' && exhibit.framing.decor !== null,
    clips: [...exhibit.figure.actions.keys()],
    ms: Math.round(performance.now()),
  });
}

/** Figures are measured bare and outside the scene; only then are they dressed and put on show. */
async function exhibitOf(view: CreatureView, figures: readonly Figure[]): Promise<Exhibit> {
  const { query, request, world } = view;
  const [figure, target] = figures;
  const life = new IdleLife(figure, request.calm);
  const framing = await framingOf(view, figures, life);
  for (const shown of figures) {
    if (query.glowColor) shown.glow(query.glowColor);
    if (request.hat) shown.wearHat(request.hat);
    shown.root.rotation.y = view.turntable.yaw;
    world.add(shown.root);
  }
  // Null without an `evolve` query, and then `target` is undefined too.
  const evolution = query.evolve && new Evolution(world, figure, target, query.evolve);
  return { figure, life, framing, evolution, hatPull: 1 };
}

function framingOf(view: CreatureView, figures: readonly Figure[], life: IdleLife): Promise<Framing> {
  if (view.query.mode === 'showcase') return frameAsShowcase(view, figures[0], life);
  if (view.query.mode === 'tile') return frameAsTile(view, figures[0], life);
  return frameOnPlatform(view, figures, life);
}

function fitHatPull(view: CreatureView, exhibit: Exhibit): void {
  if (!exhibit.figure.hat) return;
  const fitsWith = (pull: number): boolean => {
    exhibit.hatPull = pull;
    fitViewer(view, exhibit);
    return (hatTop(view, exhibit.figure) ?? 0) <= HAT.highest;
  };
  // Full size is tried first. The search leaves `hatPull` and the fit at its last trial, which
  // need not be the pull it found, so the outer call applies that one.
  if (!fitsWith(1)) fitsWith(largestPassing(HAT.leastPull, 1, HAT.steps, fitsWith));
}

function takeDown(view: CreatureView): void {
  if (!view.exhibit) return;
  const { figure, framing } = view.exhibit;
  // Goes first, while the view still holds its exhibit.
  cancelPreview(view);
  view.exhibit = null;
  view.reportedSize = '';
  view.turntable.reset();
  figure.dispose();
  removeModel(figure.form.url);
  if (framing.decor) disposeTree(framing.decor.removeFromParent());
}
