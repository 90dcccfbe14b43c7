// @vitest-environment happy-dom
import { Layers, Mesh, PerspectiveCamera, ShaderMaterial, type Vector2, Vector3 } from 'three';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { serveShippedFiles } from '../../kit3d/testing/shipped-files';
import { type DrawnFighter, type FighterSide, FighterView } from './fighter-view';
import { GroundMarks } from './ground-marks';
import { leanAwayFrom } from './lean';
import { FighterMotion } from './motion';

/**
 * Each test starts from this fighter and spreads its changes over it. An `aim` of 0 faces along
 * +x, and the radius of 26 is what the nose, tail and size checks measure against.
 */
const LION: DrawnFighter = {
  sp: 'blazelion',
  stage: 0,
  type: 'fire',
  r: 26,
  vx: 0,
  vy: 0,
  aim: 0,
  dashT: 0,
  flyT: 0,
  alive: true,
  hp: 1,
  max: 1,
  hidden: false,
  revealBushT: 0,
  frozenT: 0,
  dizzyT: 0,
};

// `void` drops the return value, since vitest would take a returned function for a cleanup and
// wait for a returned promise.
beforeEach(() => void serveShippedFiles(/nightraven/));
afterEach(() => vi.unstubAllGlobals());

/**
 * Builds a view and waits until its model is ready or has failed, so a species without a model, or
 * a crate, fails at the first expectation. No update has run yet when this returns.
 */
async function shown(side: FighterSide, fighter = LION) {
  const view = new FighterView(0, fighter, new Vector3(0, 1, 0), side);
  expect(view.modelPending()).toBe(true);
  await vi.waitFor(() => expect(view.modelPending()).toBe(false));
  let t = 0;
  // Plays frames of 10 ms on a clock that goes on from call to call. `changes` hold for this call
  // alone: a later call without them shows the fighter as it was given, alive again for instance.
  // The place's `y` becomes z in the arena.
  const pass = (seconds: number, changes: Partial<DrawnFighter> = {}): void => {
    for (const end = t + seconds; t < end; t += 0.01)
      view.update({ ...fighter, ...changes }, { x: 5, y: 7 }, t, 0.01);
  };
  return { view, pass };
}

/** What casts the shadow stands on a layer of its own. */
function visibleMeshes({ root }: FighterView): number {
  // Fresh layers hold layer 0 alone, as a new camera's do, so a mesh that stands only on another
  // layer isn't counted. `traverseVisible` also skips everything below a hidden parent.
  const camera = new Layers();
  let count = 0;
  root.traverseVisible((object) => {
    if (object instanceof Mesh && object.layers.test(camera)) count++;
  });
  return count;
}

it.each(['foe', 'me'] as const)(
  'as %s costs 3 draw calls, fades out after death and comes back',
  async (side) => {
    // The ground marks, the body and its contour. Another mesh on the default layer would add its
    // draw call for each fighter in the match.
    const calls = 3;
    const { view, pass } = await shown(side);
    pass(0.3);
    expect([visibleMeshes(view), view.root.position.toArray()]).toEqual([calls, [5, 0, 7]]);
    // The root stays visible while `motion.death` is below 1. It still is after half a second and
    // no longer after 0.6 s, so the fade has to end between the two.
    pass(0.5, { alive: false });
    expect(view.root.visible).toBe(true);
    pass(0.1, { alive: false });
    expect(view.root.visible).toBe(false);
    pass(0.1);
    expect(visibleMeshes(view)).toBe(calls);
  },
);

// Only a living foe that is hidden, not spotted and without reveal time is concealed. It loses
// ring and contour, which leaves 1 mesh of 3; an ally keeps all three in the same bush.
it.each([
  ['foe', 0, false, 1],
  ['foe', 1, false, 3],
  ['foe', 0, true, 3],
  ['ally', 0, false, 3],
] as const)(
  'shows ring and contour of a hidden %s, revealed for %i s, spotted: %s, only when it may be seen',
  async (side, revealBushT, spotted, meshes) => {
    const { view, pass } = await shown(side);
    view.spotted = spotted;
    pass(0.3, { hidden: true, revealBushT });
    expect(visibleMeshes(view)).toBe(meshes);
  },
);

it('is drawn after those who stand farther off, and the own one after all', async () => {
  const orders = [];
  // A larger `y` is nearer to the viewer. The own fighter stands farthest off here, at 50, so that
  // only its side can bring it to the end.
  for (const [side, y] of [
    ['foe', 100],
    ['foe', 1900],
    ['me', 50],
  ] as const) {
    const { view } = await shown(side);
    view.update(LION, { x: 5, y }, 0, 0.01);
    const skins = view.root.getObjectsByProperty('isSkinnedMesh', true);
    // The lowest and highest order of each fighter, in the expected sequence. Sorted and without
    // duplicates, they prove that no fighter's range overlaps the next one's, so bodies and
    // contours of two fighters never interleave.
    orders.push(...[Math.min, Math.max].map((end) => end(...skins.map(({ renderOrder }) => renderOrder))));
  }
  expect(orders).toEqual(orders.toSorted((a, b) => a - b));
  expect(new Set(orders).size).toBe(orders.length);
});

it('reaches forward with its nose and backward with its tail, so that its name keeps clear of both', async () => {
  const { view, pass } = await shown('me');
  pass(0.3);
  const [nose, tail] = [new Vector3(), new Vector3()];
  expect(view.reach(nose, tail)).toBe(true);
  expect(nose.x).toBeGreaterThan(5 + LION.r);
  expect(tail.x).toBeLessThan(5 - LION.r);
  expect(tail.y).toBeGreaterThan(0);
});

it.each([-300, 0, 300])(
  'stands straight on the screen and shows its face, %f beside the middle',
  async (aside) => {
    const camera = new PerspectiveCamera(36, 2, 1, 2000);
    const { view, pass } = await shown('foe');
    const { x, z } = view.root.position;
    camera.position.set(x + aside, 500, z + 300);
    camera.lookAt(x + aside, 0, z);
    camera.updateMatrixWorld();
    // The lean is shared by all views and not handed to `update`, so it has to be set before the
    // frames that are measured.
    leanAwayFrom(camera);
    pass(0.3);
    const head = view.placeTag(new Vector3());
    // The point straight above the feet at the tag's height, for comparison. It has to be taken
    // before `head.project`, which overwrites `head` with screen coordinates. The camera looks
    // down at about 59 degrees (500 up, 300 back), where an upright body keeps only about half its
    // height; the lean must win back at least 1.4 times that.
    const upright = view.root.position.clone().setY(head.y).project(camera);
    const feet = view.root.position.clone().project(camera);
    const drawn = head.project(camera);
    expect(drawn.x).toBeCloseTo(feet.x);
    expect(drawn.y - feet.y).toBeGreaterThan(1.4 * (upright.y - feet.y));
  },
);

it('is drawn larger in a wide view, and only the own ring with it', async () => {
  const [me, foe] = [await shown('me'), await shown('foe')];
  const measure = (height: number) => {
    const camera = new PerspectiveCamera(36, 2, 1, 9000);
    camera.position.set(5, height, 7 + height / 2);
    camera.lookAt(5, 0, 7);
    camera.updateMatrixWorld();
    leanAwayFrom(camera);
    return [me, foe].flatMap(({ view, pass }) => {
      pass(0.02);
      // The ground marks are the first mesh directly under the root, for the bodies are added as
      // groups.
      const marks = view.root.children.find((child) => child instanceof Mesh);
      return [view.placeTag(new Vector3()).y, marks?.scale.x ?? 0];
    });
  };
  const [near, wide] = [measure(600), measure(2400)];
  // In order: own tag, own ring, foe's tag, foe's ring. A foe's ring shows where it can be hit, so
  // it must not grow. The precision of 1 allows 0.05 either way, which still tells 1.13 from 1.
  expect(wide.map((size, index) => size / near[index])).toEqual(
    [1.13, 1.13, 1.13, 1].map((growth) => expect.closeTo(growth, 1)),
  );
});

// `face` is never called for a target, so `uAhead` stays at zero, which the shader takes for no
// arrowhead. An aim of a quarter turn gives cos 0 and sin 1.
it.each([
  ['a foe truly faces', undefined, [0, 1]],
  ['a training target faces: nowhere', 'd', [0, 0]],
] as const)('has an arrowhead where %s', async (_, target, ahead) => {
  const { view, pass } = await shown('foe', { ...LION, aim: Math.PI / 2, target });
  pass(0.3);
  const [marks] = view.root.children.filter((child) => child instanceof Mesh);
  expect(marks.material.uniforms.uAhead.value.toArray()).toEqual(ahead.map((part) => expect.closeTo(part)));
});

it.each([-0.6, 0, 0.6])('paints its shadow whole, away from a sun at %f', (sunX) => {
  const marks = new GroundMarks('foe', 0, 10);
  marks.setSun(new Vector3(sunX, 0.8, 0));
  marks.update(0, true, 0, 0.5, false);
  const { position, scale } = marks.mesh;
  const [left, right] = [scale.x - position.x, scale.x + position.x];
  // Adding 0 turns the -0 of a sun overhead into 0, which `toBe` tells apart.
  expect(Math.sign(Math.round(right - left))).toBe(-Math.sign(sunX) + 0);
  expect(Math.min(left, right)).toBeGreaterThan(16);
});

it('gives way to its model slowly where its picture was seen, else at once', async () => {
  const [unseen, seen] = [await shown('foe'), await shown('foe')];
  const renderer = { getSize: (size: Vector2) => size.set(1, 1) };
  const drawing = [renderer, undefined, new PerspectiveCamera()];
  // Nothing is rendered here, so the hooks that a renderer would call are run by hand, on one view
  // only and before its first update, which decides how its picture gives way.
  seen.view.root.traverse((object) => void Reflect.apply(object.onBeforeRender, object, drawing));
  const pictures = [unseen, seen].map(({ view, pass }) => {
    pass(0.01);
    const early = visibleMeshes(view);
    pass(0.3);
    return early - visibleMeshes(view);
  });
  expect(pictures).toEqual([0, 2]);
});

it('is as large as its radius says, also after beginning the match as a giant', async () => {
  const measure = (view: FighterView) => {
    const marks = view.root.children.find((child) => child instanceof Mesh);
    return [view.size, view.placeTag(new Vector3()).y, marks?.scale.x ?? 0];
  };
  const plain = await shown('foe');
  plain.pass(0.1);
  const base = { speed: 1, r: LION.r, projDmg: 1, reload: 1, range: 1, atkDmgMult: 1 };
  // `r` is already that of a giant, while `mods.base.r` keeps the usual radius. Sizes must follow
  // from the latter, or the growth would count twice.
  const { view, pass } = await shown('foe', { ...LION, r: LION.r * 1.6, mods: { base, factors: {} } });
  for (const factor of [1.6, 0.55, 1]) {
    pass(1.5, { r: LION.r * factor });
    expect(measure(view)).toEqual(measure(plain.view).map((usual) => expect.closeTo(usual * factor, 1)));
  }
});

it('drops a model that fails, and lifts its tag above the picture, which leans toward the camera', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { view, pass } = await shown('foe', { ...LION, sp: 'nightraven' });
  pass(0.1);
  expect(view.placeTag(new Vector3()).y).toBeGreaterThan(view.size * 0.95);
});

it('shows a plain body where neither model nor picture can be had', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Has to be in place before the view is built, since that is when the picture starts to load.
  vi.spyOn(HTMLImageElement.prototype, 'decode').mockRejectedValue(new Error('offline'));
  const { view, pass } = await shown('foe', { ...LION, sp: 'nightraven' });
  await vi.waitFor(() => expect(view.isUnknown()).toBe(true));
  pass(0.3);
  expect(visibleMeshes(view)).toBe(3);
});

// Two frames of 0.04 s use up a hold of 0.075 s. The holds asked for in the next two frames are
// refused, and the one at 0.16 s is taken again.
it('freezes during a held hit, lags behind, and ignores a second hold too soon after', () => {
  const motion = new FighterMotion(0);
  const steps = [0, 1, 2, 3, 4].map((step) => {
    motion.hold(0.075);
    motion.step(LION, step * 0.04, 0.04);
    return [motion.dt, motion.lag > 0.03];
  });
  expect(steps).toEqual([
    [0, true],
    [0, true],
    [0.04, false],
    [0.04, false],
    [0, true],
  ]);
});

it('shows a blow in its line, which is dark again soon', async () => {
  const { view, pass } = await shown('foe');
  const redness = () => {
    const line = view.root.getObjectByName('contour');
    return (
      line instanceof Mesh &&
      line.material instanceof ShaderMaterial &&
      line.material.uniforms.uInkTone.value.r
    );
  };
  pass(0.3);
  // A number, not the colour object, so later frames can't change it.
  const dark = redness();
  view.hit(1);
  pass(0.02);
  expect(redness()).toBeGreaterThan(0.3);
  pass(0.3);
  expect(redness()).toBe(dark);
});

// A hit in every frame at 50 frames a second lights the first three, 0.06 s, and then leaves a
// pause that further hits can't cut short.
it('blinks briefly, and keeps its colours most of the time under steady fire', () => {
  const motion = new FighterMotion(0);
  const blinks = Array.from({ length: 100 }, (_, frame) => {
    motion.hit(1);
    motion.hold(0.075);
    motion.step(LION, frame / 50, 1 / 50);
    return motion.blink;
  });
  expect(blinks.slice(0, 5)).toEqual([1, 1, 1, 0, 0]);
  expect(blinks.filter(Boolean).length).toBeLessThan(25);
});

// An aim of 3 radians points left. The picture keeps facing right 0.1 s after the lunge and turns
// by 0.3 s.
it('does not turn its picture round right after a shot', () => {
  const motion = new FighterMotion(0);
  motion.lunge();
  motion.step(LION, 0, 0.05);
  motion.step({ ...LION, aim: 3 }, 0.1, 0.1);
  expect(motion.flip).toBe(1);
  motion.step({ ...LION, aim: 3 }, 0.3, 0.2);
  expect(motion.flip).toBe(-1);
});
