// `__cv`: a look inside the running viewer, for the console, the tools and the journeys. The game does not use it.
import { drawFrame } from './drawing';
import type { Figure } from './figure';
import { projectBox } from './framing/measuring';
import { hatTop } from './loading';
import { type CreatureView, isRunning } from './view';

export type Inspection = ReturnType<typeof inspectionOf>;

/**
 * The closures look at the view when they are called, so one object serves across loads. While
 * there is no exhibit, those that read it give null, undefined or empty values.
 */
export function inspectionOf(view: CreatureView) {
  const { renderer, scene, camera, world, turntable } = view;
  const podium = () => scene.getObjectByName('podium');
  return {
    projBox: () => ({
      model: screenBox(view, view.exhibit?.figure),
      target: screenBox(view, view.exhibit?.evolution?.target),
      worldScale: world.scale.x,
    }),
    /** The picture as a PNG data address; `bare` leaves out the podium, disc or shadow. */
    snap(bare = false): string {
      const decor = view.exhibit?.framing.decor;
      if (decor) decor.visible = !bare;
      // Drawn in the same task as the read below: the renderer does not preserve its drawing
      // buffer, which may be blank once the browser has shown it.
      renderer.render(scene, camera);
      if (decor) decor.visible = true;
      return view.canvas.toDataURL();
    },
    evoSeek: (u: number) => view.exhibit?.evolution?.seek(u),
    evoState: () => evolutionState(view),
    // Null in tile mode, where `swayAudit` gives the measurements; elsewhere undefined if the
    // framing has no audit or nothing is loaded.
    audit: () => (view.query.mode === 'tile' ? null : view.exhibit?.framing.audit?.()),
    swayAudit: () => (view.query.mode === 'tile' ? view.exhibit?.framing.audit?.() : null),
    pod: () => podium() !== undefined,
    podR: () => podium()?.scale.x ?? 0,
    bench: (frames = 120) => millisecondsPerFrame(view, frames),
    // Draws at once with the given step, without waiting for the scheduler.
    tick: (dt: number) => drawFrame(view, dt),
    yaw: () => turntable.yaw,
    setYaw: (radians: number) => turntable.reset(radians),
    gesture: (name: string) => view.exhibit?.life.gesture(name),
    clips: () => [...(view.exhibit?.figure.actions.keys() ?? [])],
    cur: () => view.exhibit?.figure.clipName,
    running: () => isRunning(view),
    // Copied, because three.js goes on changing these counters with later renders.
    info: () => ({ ...renderer.info.render, ...renderer.info.memory }),
    hats() {
      const { figure, hatPull } = view.exhibit ?? {};
      return {
        hats: figure?.hat ? [{ id: figure.hat.id }] : [],
        pull: hatPull,
        top: figure && hatTop(view, figure),
      };
    },
  };
}

function screenBox({ camera, canvas }: CreatureView, figure?: Figure) {
  if (!figure) return null;
  const { x0, x1, y0, y1 } = projectBox(camera, figure.box());
  // Device coordinates run from 1 at the top to -1 at the bottom: on a canvas 400 high, a y1 of
  // 0.5 gives a top of 100, and a y0 of -0.5 a bottom of 300.
  const [top, bottom] = [y1, y0].map((y) => ((1 - y) / 2) * canvas.clientHeight);
  return { top, bottom, h: bottom - top, w: ((x1 - x0) / 2) * canvas.clientWidth };
}

function evolutionState({ exhibit, world }: CreatureView) {
  if (!exhibit?.evolution) return null;
  const { state, clock, target } = exhibit.evolution;
  const [from, to] = [exhibit.figure, target].map(({ root }) => ({
    visible: root.visible,
    scale: root.scale.x,
  }));
  return { u: clock.u, done: state === 'done', from, to, worldScale: world.scale.x };
}

function millisecondsPerFrame({ exhibit, renderer, scene, camera }: CreatureView, frames: number): number {
  const began = performance.now();
  for (let frame = 0; frame < frames; frame++) {
    // Steps the figure on for real: 120 frames add up to two seconds.
    exhibit?.figure.update(1 / 60);
    renderer.render(scene, camera);
    // Waits for the graphics commands to end; without it the clock would measure little more than
    // handing them over.
    renderer.getContext().finish();
  }
  return (performance.now() - began) / frames;
}
