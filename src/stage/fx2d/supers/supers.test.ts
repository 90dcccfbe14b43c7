/*
 * Plays the supers on a bare stage whose clock the tests turn by hand, and checks the sprites they
 * put there. A played super registers its frame callback with the host, pass calls that callback
 * in steps of a sixtieth of a second, and the helpers then read positions, scales and alphas from
 * the container tree. Art is told apart by the texture label, which the mocked atlas sets to the
 * frame name. Running effects and ground marks are kept outside the scenes, so they are cleared
 * before every test.
 */
import { Container, Rectangle, Sprite, Texture } from 'pixi.js';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { clearDecals, FRAMES, type FrameName } from '../engine';
import { type EffectHost, endEffects, runningEffects } from '../player/host';
import { type PlayOptions, playSuper } from '../player/play-super';
import { SUPERS } from '.';
import { flicker } from './parts';

// The renderer asks who the browser is as soon as it is loaded.
vi.hoisted(() => vi.stubGlobal('navigator', { userAgent: '' }));

/**
 * Vitest hoists the mock below above this constant, so the map may be touched only inside
 * frameTexture, when a sprite asks for art, and not while modules load.
 */
const textures = new Map<FrameName, Texture>();

// The frames have their sizes and names, without the pictures.
vi.mock('../engine/atlas', () => ({
  artReady: () => true,
  frameTexture(frame: FrameName) {
    // The orig rectangle gives the texture the real size of its frame although the source is plain
    // white, so scales worked out from sizes come out as with real art.
    const [width, height] = FRAMES[frame];
    const kept = textures.get(frame);
    const texture =
      kept ??
      new Texture({ source: Texture.WHITE.source, orig: new Rectangle(0, 0, width, height), label: frame });
    textures.set(frame, texture);
    return texture;
  },
}));

const STEP = 1 / 60;

/** A stage whose time a test moves on. */
function newStage() {
  const stage = new Container();
  const work = new Set<(dt: number) => void>();
  const host: EffectHost = {
    stage,
    width: 800,
    height: 600,
    onFrame(advance) {
      work.add(advance);
      return () => work.delete(advance);
    },
  };
  const pass = (seconds: number, afterStep = () => {}) => {
    // Rounding keeps floating point from adding or losing a step: 0.15 s is 9 steps.
    for (let frame = 0; frame < Math.round(seconds / STEP); frame++) {
      // The copy lets a callback remove itself or add another during the step; one added now waits
      // for the next step.
      for (const advance of [...work]) advance(STEP);
      afterStep();
    }
  };
  return { stage, host, pass };
}

function play(sp: SpeciesId, options: PlayOptions = {}) {
  const scene = newStage();
  // The fixed seed makes the random parts repeat from run to run. The options come last, so a test
  // can override the part or the seed.
  const started = playSuper(scene.host, SUPERS[sp], { x: 0, y: 0 }, { part: 'whole', seed: 5, ...options });
  expect(started, sp).toBe(true);
  return scene;
}

function everythingOn(stage: Container): Container[] {
  return [stage, ...stage.children.flatMap((child) => everythingOn(child))];
}

function visibleSprites(stage: Container): Sprite[] {
  return everythingOn(stage).filter((part): part is Sprite => part instanceof Sprite && part.alpha > 0.05);
}

/** Where the visible art of some kind lies, in the effect's own pixels. */
function placesOf(stage: Container, frame: FrameName): { x: number; y: number }[] {
  return visibleSprites(stage)
    .filter(({ texture }) => texture.label === frame)
    .map(({ x, y }) => ({ x, y }));
}

beforeEach(() => {
  endEffects();
  clearDecals();
});

describe('every super', () => {
  it.each(SPECIES_IDS)('%s plays to its end in both directions and leaves nothing', (sp) => {
    for (const aim of [0, Math.PI]) {
      const { stage, pass } = play(sp, { aim, stage: 2 });
      let most = 0;
      // Two steps before the end the effect must still run; four more steps carry it past. A super
      // of 1.2 s has 72 steps, checked after 70 and again after 74.
      pass(SUPERS[sp].duration - 2 * STEP, () => {
        most = Math.max(most, visibleSprites(stage).length);
        for (const { x, y, alpha, rotation, scale } of everythingOn(stage))
          expect([x, y, alpha, rotation, scale.x, scale.y].every(Number.isFinite)).toBe(true);
      });
      expect(runningEffects().size).toBe(1);
      expect(most).toBeGreaterThan(8);
      pass(4 * STEP);
      expect(runningEffects().size).toBe(0);
      // Ground marks may outlive their super, so they go first; whatever is still on the stage
      // then was left behind by the effect itself.
      clearDecals();
      expect(stage.children).toHaveLength(0);
    }
  });
});

describe('where supers happen', () => {
  it('a dash comes from where its power gathered, or else from behind the target', () => {
    const fromBehind = play('cinderfox', { part: 'blow' });
    expect(placesOf(fromBehind.stage, 'fire_burst')).toContainEqual({ x: -220, y: expect.closeTo(0) });

    const { stage, host } = newStage();
    playSuper(host, SUPERS.cinderfox, { x: -300, y: 0 }, { part: 'gathering', caster: 'fox' });
    // The same host and caster link the two parts: the blow sets out from -300, where the
    // gathering was, and not from the default -220.
    playSuper(host, SUPERS.cinderfox, { x: 0, y: 0 }, { part: 'blow', caster: 'fox' });
    expect(placesOf(stage, 'fire_burst')).toContainEqual({ x: -300, y: expect.closeTo(0) });
  });

  it('the charging head stops where its reach ends', () => {
    const { stage, pass } = play('magmabull');
    let farthest = 0;
    pass(1.3, () => {
      for (const { x } of placesOf(stage, 'fire_burst')) farthest = Math.max(farthest, x);
    });
    expect(farthest).toBeCloseTo(271.5);
  });

  it.each([
    ['voidwyrm', 190],
    ['voidgale', 160],
  ] as const)('%s opens ahead of its caster, gathering included', (sp, distance) => {
    const { stage, pass } = play(sp, { aim: Math.PI / 2 });
    pass(0.15);
    expect(placesOf(stage, 'sha_rune')[0]).toEqual({ x: expect.closeTo(0), y: expect.closeTo(distance) });
  });

  it.each([
    ['tidewolf', 'water_crest'],
    ['phantomfang', 'sha_crest'],
  ] as const)('the wave of %s turns round instead of standing on its head', (sp, frame) => {
    // An aim to the left must mirror the crest sideways. Turning it by half a circle would put it
    // upside down, which the positive vertical scale rules out.
    for (const [aim, facing] of [
      [0, 1],
      [Math.PI, -1],
    ]) {
      const { stage, pass } = play(sp, { aim });
      pass(0.5);
      const crests = visibleSprites(stage).filter(({ texture }) => texture.label === frame);
      expect(crests.length).toBeGreaterThan(1);
      for (const { x, scale } of crests) {
        expect(Math.sign(x)).toBe(facing);
        expect(Math.sign(scale.x)).toBe(facing);
        expect(scale.y).toBeGreaterThan(0);
      }
    }
  });

  it('ice covers its circle with 60 cells and leaves the middle free', () => {
    const { stage, pass } = play('glacieraptor');
    pass(0.66);
    const cells = visibleSprites(stage).filter((part) => part.renderable && part.texture === Texture.WHITE);
    expect(cells).toHaveLength(60);
    // The nearest cell centres lie 38.1 px up and down, flattened by 0.9 to 34.3, so 30 leaves a
    // little room while a cell in the middle would fail.
    expect(Math.min(...cells.map(({ x, y }) => Math.hypot(x, y)))).toBeGreaterThan(30);
  });
});

it.each([30, 60, 120])('lightning changes as often at %i frames a second', (rate) => {
  const changes = flicker(0.055);
  let changed = 0;
  for (let frame = 0; frame / rate < 0.98; frame++) changed += Number(changes(frame / rate));
  // Slots of 0.055 s begin at 0, 0.055 and so on up to 0.935, which makes 18 with the first one
  // counted. Even at 30 frames a second a frame is shorter than a slot, so none is skipped.
  expect(changed).toBe(18);
});
