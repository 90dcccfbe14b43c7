// @vitest-environment happy-dom
import { Group, PerspectiveCamera, Scene, Vector3 } from 'three';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { collectVertices, projectBounds } from '../../kit3d/still-light';
import { serveShippedFiles } from '../../kit3d/testing/shipped-files';
import type { MessageFields } from '../protocol/envelope';
import { drawFrame, viewerFrameMode } from './drawing';
import { MorphClock, parseWarp } from './evolve/timeline';
import { hatTop, requestLoad } from './loading';
import { hear } from './messages';
import { readQuery } from './query';
import { Turntable } from './turntable';
import type { CreatureView } from './view';

// Without void, Vitest would treat a returned function as a teardown. The files of krakling are
// the ones that a test below expects to be missing.
beforeAll(() => void serveShippedFiles(/krakling/));

/** The viewer with the shipped models and a renderer that draws nothing. */
async function open(search: string) {
  const query = readQuery(search);
  const sent: MessageFields[] = [];
  // Object.create returns any, which lets this partial object pass as a whole view. A test that
  // reaches a field not set here finds undefined.
  const view: CreatureView = Object.assign(Object.create(null), {
    ...query,
    query,
    scene: new Scene(),
    world: new Group(),
    camera: new PerspectiveCamera(),
    awakeUntil: 0,
    canvas: { clientWidth: 300, clientHeight: 300 },
    renderer: { setSize: vi.fn(), render: vi.fn(), compileAsync: async () => {} },
    turntable: new Turntable(0, false),
    // The sequence number is read at the time of sending, so a message carries the number of the
    // request then current, unless its fields bring their own.
    send: (type: string, fields?: MessageFields) => sent.push({ type, seq: view.request.seq, ...fields }),
    // Leaves awakeUntil at 0, so a frame mode of "full" can come only from something that moves.
    keepAwake() {},
  });
  await requestLoad(view, query.request);
  // Looked up anew at each call, since a load replaces the exhibit. When there is none, the
  // messages sent so far say why.
  const shown = () => {
    if (!view.exhibit) throw new Error(JSON.stringify(sent));
    return view.exhibit;
  };
  return {
    view,
    sent,
    shown,
    tell: (type: string, fields?: MessageFields) => hear(view, { type, ...fields }),
    // In the camera's normalised coordinates, where the frame runs from -1 to 1 and is therefore 2
    // wide.
    outline: (figure = shown().figure) => projectBounds(view.camera, collectVertices(figure.normaliser, 3)),
    pass(seconds: number, afterFrame?: () => void) {
      // Twenty frames to the second, drawn without waiting: pass(12) draws 240 frames at once.
      for (let frame = 0; frame < seconds * 20; frame++) {
        drawFrame(view, 1 / 20);
        afterFrame?.();
      }
    },
  };
}

it('cleans its address', () => {
  // Stray characters are dropped from the species, a lone "x" is no hat, and a spin of 900 comes
  // out as 60. A platform with two of its four numbers and a colour of two digits do not get
  // through as given.
  expect(readQuery('?sp=../bl<az-a&hat=x&tl=0,1,0,0&plat=1,2&spin=900&tc=ff')).toMatchObject({
    request: { sp: 'blaz-a', stage: 1, hat: '' },
    tile: { sx: 1 },
    platform: { rx: 0.36 },
    spin: 60,
    glowColor: null,
    evolve: null,
  });
  expect(readQuery('?stage=x&to=7&dur=.2')).toMatchObject({
    request: { stage: 0 },
    evolve: { to: 2, duration: 1 },
  });
});

// "constructor" is a name that plain objects inherit, so a careless lookup in a table of models
// would find something for it.
it.each([
  ['', 'no species'],
  ['sp=constructor', 'no model of constructor'],
  ['sp=krakling', expect.stringMatching(/krakling.*: 404$/)],
])('tells its host why "%s" cannot be shown', async (search, why) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect((await open(search)).sent).toMatchObject([{ type: 'error', why }]);
});

describe('a creature on a tile', () => {
  it('stands where its still does: 88 % of the art square, a little raised', async () => {
    const { outline } = await open('sp=blazelion-a&tile=1&calm=1&tl=.5,.5,.2,-.1');
    const { x0, x1, y0, y1 } = outline();
    // Half of a frame 2 wide is 1, so 88 % of that art square is 0.88. A precision of 1.5 digits
    // allows an error of about 0.016.
    expect(Math.max(x1 - x0, y1 - y0)).toBeCloseTo(0.88, 1.5);
    expect((x0 + x1) / 2).toBeCloseTo(0.2, 1.5);
    expect((y0 + y1) / 2).toBeCloseTo(-0.1 + 0.02, 1.5);
  });

  it('breathes and blinks at the idle rate; a tap gets every frame and stays inside the frame', async () => {
    const { view, shown, tell, pass, outline } = await open('sp=voltfox&tile=1&calm=1&tl=.735,.735,0,0');
    const lids: number[] = [];
    const clips = new Set<string>();
    pass(12, () => {
      // If no lid is found the value stays 1, and the check for a blink below 0.9 fails.
      lids.push(shown().figure.model.getObjectByName('lid_L')?.scale.z ?? 1);
      clips.add(`${shown().figure.clipName} ${viewerFrameMode(view)}`);
    });
    // The set keeps its order of insertion, so this also proves that "idle" came first and that no
    // frame was drawn at the full rate.
    expect([Math.min(...lids) < 0.9, [...clips]]).toEqual([true, ['idle idle', 'idle2 idle']]);

    shown().life.gesture('idle2');
    tell('gesture', { name: 'happy' });
    tell('gesture', { name: 'greet' });
    // "happy" replaces the idle variation, but "greet" does not interrupt "happy".
    expect([shown().figure.clipName, viewerFrameMode(view)]).toEqual(['happy', 'full']);
    pass(3.5, () => expect(Math.max(...Object.values(outline()).map(Math.abs))).toBeLessThan(1));
    expect(shown().figure.isIdle).toBe(true);
    expect(shown().figure.actions.get('happy')?.getEffectiveWeight()).toBe(0);
  });

  it('of three loads in a row shows the first and the last, and keeps nothing of the others', async () => {
    const { view, sent, shown, tell } = await open('sp=blazelion&tile=1&calm=1');
    // The loads are not awaited, so each arrives while an earlier one may still be running.
    // Numbers start at 1 because the opening load had 0.
    for (const [i, sp] of ['voltfox', 'frostbear', 'thornstag'].entries())
      tell('load', { seq: i + 1, sp, calm: true });
    await vi.waitUntil(() => !view.isLoading, { timeout: 50_000 });
    expect(sent.map(({ type, seq }) => `${type} ${seq}`)).toEqual(['ready 0', 'ready 1', 'ready 3']);
    // A figure or decor left behind by an earlier load would be an extra child here.
    expect(new Set(view.world.children)).toEqual(new Set([shown().figure.root, shown().framing.decor]));
  });
});

it('shrinks a creature whose hat would leave the frame, and no other', async () => {
  const tight = await open('sp=glacieraptor-a&tile=1&calm=1&hat=santa&tl=.75,.75,0,0');
  expect(tight.shown().hatPull).toBeLessThan(1);
  // The edge of the frame is at 1, so the shrunken creature's hat ends just below it. A pull of
  // exactly 1 means no shrinking, as in the roomier tile.
  expect(hatTop(tight.view, tight.shown().figure)).toBeCloseTo(0.985, 2);
  expect((await open('sp=glacieraptor-a&tile=1&calm=1&hat=santa&tl=.5,.5,0,0')).shown().hatPull).toBe(1);
});

it('keeps a creature on its platform however it is turned', async () => {
  const { view, shown } = await open('sp=blazelion&stage=2&calm=1&plat=.4,.8,.3,.3');
  let farthest = 0;
  // Steps of 0.3 up to about 6.3 radians cover a full turn.
  for (let yaw = 0; yaw < 6.3; yaw += 0.3) {
    shown().figure.root.rotation.y = yaw;
    for (const point of collectVertices(shown().figure.normaliser, 9)) {
      const { x, y } = point.setY(0).project(view.camera);
      // The platform as an ellipse in the frame: .4 across becomes -0.2, .8 down becomes -0.6, and
      // a half-width of .3 becomes 0.6, flattened by .3 to 0.18. A result of 1 is the rim.
      farthest = Math.max(farthest, Math.hypot((x + 0.2) / 0.6, (y + 0.6) / 0.18));
    }
  }
  expect(farthest).toBeLessThan(0.97);
  // Rules out passing by making the creature needlessly small.
  expect(farthest).toBeGreaterThan(0.75);
});

it('stands taller at each stage, even where wide wings leave an elder less room', async () => {
  const heights = await Promise.all(
    [0, 1, 2].map(async (stage) => {
      const { y0, y1 } = (await open(`sp=gravemoth&stage=${stage}&plat=.5,.84,.34,.3`)).outline();
      return y1 - y0;
    }),
  );
  expect(heights[1] / heights[0]).toBeGreaterThan(1.05);
  expect(heights[2] / heights[1]).toBeGreaterThan(1.05);
});

describe('an evolution', () => {
  it('ends with a taller creature than it began with', async () => {
    const { shown, outline } = await open('sp=voltstag&stage=1&to=2&ib=.12,.04,.76,.76');
    const [before, after] = [outline(), outline(shown().evolution?.target)];
    expect((after.y1 - after.y0) / (before.y1 - before.y0)).toBeGreaterThan(1.05);
  });

  it('grows to the height of the art, keeps its sparks and ring in the picture, and leaves the new stage alone', async () => {
    const { view, shown, tell, pass, outline } = await open(
      'sp=aquaserpent&stage=0&to=1&dur=4&ib=.25,.3,.5,.5',
    );
    const { evolution, figure } = shown();
    const grown = outline(evolution?.target);
    // Halving turns a height in a frame of 2 into a share of the canvas, to compare with 88 % of
    // the art's .5.
    expect((grown.y1 - grown.y0) / 2).toBeCloseTo(0.88 * 0.5, 1);
    tell('play', { at: 1.6 });
    tell('hold', { ms: 2000 });
    // 1.6 of 4 seconds is 0.4. The hold of 2000 ms is cut to 0.5 s, and these nine frames last
    // 0.45 s, so the clock has not moved on.
    pass(0.45);
    expect(evolution?.clock.u).toBe(0.4);
    const flourish = view.world.children[2];
    const sparks = flourish.children[0].localToWorld(new Vector3());
    const bounds = projectBounds(view.camera, [sparks, ...collectVertices(flourish)]);
    expect(Math.max(...Object.values(bounds).map(Math.abs))).toBeLessThan(1);
    tell('finish');
    expect([
      figure.root.visible,
      evolution?.target.root.visible,
      flourish.parent,
      view.world.scale.x,
    ]).toEqual([false, true, null, 1]);
  });

  it('follows its warp, and ends even when that falls short', () => {
    // One point alone, two points at the same time, an unreadable time and a point without a value
    // are all refused.
    expect(['0:0', '0:0;0:1', '0:0;x:1', '0:0;1'].map(parseWarp)).toEqual([null, null, null, null]);
    const clock = new MorphClock(8, parseWarp('0:0;2.4:.1;8:.9'));
    clock.advance(2.4);
    expect(clock.progress).toBeCloseTo(0.1);
    // 2.4 + 6 is past the 8 seconds, so time ends the morph although the warp stops at .9.
    clock.advance(6);
    expect(clock.isOver).toBe(true);
  });
});

it.each([
  [100, true],
  [130, false],
])('let go %i ms after the last move, it coasts: %s', (ms, coasts) => {
  const turntable = new Turntable(0, true);
  turntable.drag(10, 0);
  turntable.drag(10, 16);
  turntable.release(16 + ms);
  turntable.update(0.1);
  expect(turntable.yaw > 0.23).toBe(coasts);
  // Ten seconds, enough to come to rest exactly at the starting yaw of 0, whether or not it
  // coasted.
  for (let frame = 0; frame < 100; frame++) turntable.update(0.1);
  expect([turntable.yaw, turntable.isTurning]).toEqual([0, false]);
});
