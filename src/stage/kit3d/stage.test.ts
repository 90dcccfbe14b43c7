// @vitest-environment happy-dom
import {
  BoxGeometry,
  Mesh,
  MeshBasicMaterial,
  Scene,
  ShaderChunk,
  SkinnedMesh,
  Texture,
  Vector3,
  WebGLRenderTarget,
} from 'three';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ShaderCompileGate } from './compile-gate';
import { pinResource } from './models/resources';
import { QualityGovernor } from './quality/governor';
import { type GovernorMode, pickPageTier, rememberAutoTier } from './quality/tier-choice';
import { QUALITY_TIERS, type QualityTier, tierPixels } from './quality/tiers';
import { installSoftShoulder } from './renderer/tone-curve';
import { Stage } from './stage';
import { nullRenderer } from './testing/null-renderer';

beforeEach(() => {
  vi.useFakeTimers();
  // The stage is built for this window, so a test that wants another size must set it before
  // calling `setUp`.
  Object.assign(window, { innerWidth: 1000, innerHeight: 600, devicePixelRatio: 2 });
  // Tiers saved or remembered by one test would otherwise decide where the next one starts.
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

function setUp(tier: QualityTier = 'high') {
  const renderer = nullRenderer();
  const stage = new Stage(document.createElement('canvas'), tier, {}, renderer);
  // A frame is 16 ms of fake time, so tests count waits in frames: 20 are 320 ms and 23 are 368
  // ms.
  const draw = (frames: number): void => {
    for (let frame = 0; frame < frames; frame++) {
      vi.advanceTimersByTime(16);
      stage.render(0);
      // Stands in for the shadow target that three's own renderer creates when it first draws a
      // shadow.
      stage.sun.shadow.map ??= new WebGLRenderTarget();
    }
  };
  return { renderer, stage, draw };
}

describe('the stage', () => {
  it('applies a power cap after 350 ms, lifts it again, and draws nothing while held', () => {
    const { stage, renderer, draw } = setUp();
    stage.setPowerPolicy(1.25, 2);
    draw(20);
    // After 320 ms the cap is known to the stage, but the renderer still has its old ratio; three
    // more frames cross the 350 ms.
    expect([stage.maxPR, renderer.pixelRatio]).toEqual([1.25, 2]);
    draw(3);
    expect(renderer.pixelRatio).toBe(1.25);
    stage.setPowerPolicy(0, 1);
    stage.hold = true;
    draw(40);
    // The lifted cap changes the stage's ratio, but while held the renderer keeps 1.25 and the
    // frame count stays at 20 + 3.
    expect([stage.pixelRatio, renderer.pixelRatio, stage.frameNo]).toEqual([2, 1.25, 23]);
  });

  it('draws a phone at the ratio it can bear, and enlarges that to a finer screen', async () => {
    Object.assign(window, { innerWidth: 844, innerHeight: 390, devicePixelRatio: 3 });
    const { stage, renderer, draw } = setUp();
    const sizes = () => [
      stage.pixelRatio,
      renderer.pixelRatio,
      stage.post?.scene.width,
      stage.post?.scene.height,
    ];
    // The scene target is the window times the stage's ratio, 844 * 1.5 = 1266 by 390 * 1.5 = 585,
    // while the renderer's canvas is finer.
    expect(sizes()).toEqual([1.5, 2, 1266, 585]);
    stage.calm = true;
    stage.setPixelRatio(1.2);
    stage.render(0);
    // The canvas keeps its lead of 4/3 over the scene, 1.2 * 4/3 = 1.6, and the width of 1012.8 is
    // rounded down.
    expect(sizes()).toEqual([1.2, expect.closeTo(1.6), 1012, 468]);
    stage.setTier('medium');
    expect(sizes()).toEqual([1.5, 1.5, 1266, 585]);
    stage.setTier('high');
    // The same change made live has to end at the same sizes as the direct one above.
    stage.setTier('medium', true);
    await vi.runAllTimersAsync();
    draw(30);
    expect(sizes()).toEqual([1.5, 1.5, 1266, 585]);
  });

  it('draws a still shadow once per grid cell, also in the frame that changes the pixel ratio', () => {
    const { stage, renderer, draw } = setUp();
    const drawsAt = (x: number): number => {
      stage.follow(new Vector3(x, 0, 0));
      draw(10);
      return renderer.shadowDraws;
    };
    // The counter runs on over all calls: ten frames at 0 draw the shadow once, and 40 still lies
    // in the same cell.
    expect([0, 40].map(drawsAt)).toEqual([1, 1]);
    stage.calm = true;
    stage.setPixelRatio(1);
    // A new cell and a new pixel ratio fall together here, and still cost a single draw.
    expect(drawsAt(60)).toBe(2);
    // A skinned caster can move without the view moving, so its shadow has to be drawn again and
    // again, even in the same cell.
    stage.scene.add(Object.assign(new SkinnedMesh(), { castShadow: true }));
    expect(drawsAt(60)).toBeGreaterThan(4);
    expect(stage.dynamicShadows).toBe(true);
  });

  it('installs only the last of two live changes, and fades shadows out until the tier is settled', async () => {
    const { stage, renderer, draw } = setUp();
    stage.setTier('medium', true);
    stage.setTier('low', true);
    // Nothing is swapped at once: right after both calls the post chain of the high tier is still
    // in place.
    expect(stage.post?.options.msaa).toBe(4);
    await vi.runAllTimersAsync();
    draw(30);
    // The shadow map stays enabled at intensity 0 until `settleTier` is called, and only then is
    // it switched off.
    expect([stage.post, renderer.pixelRatio, renderer.shadowMap.enabled, stage.sun.shadow.intensity]).toEqual(
      [undefined, 1.25, true, 0],
    );
    stage.settleTier();
    expect(renderer.shadowMap.enabled).toBe(false);
  });

  it('frees uploads after a match, but not what is pinned or belongs to a target', () => {
    const { stage } = setUp();
    // None of these is added to the scene, so being freed can't depend on being found there.
    const resources = [
      new BoxGeometry(),
      new Texture(),
      pinResource(new BoxGeometry()),
      new WebGLRenderTarget().texture,
    ];
    const freed: number[] = [];
    // Each listener notes its own position, so the list shows which were freed and, after the
    // second release, that none was freed twice.
    for (const [i, resource] of resources.entries())
      resource.addEventListener('dispose', () => freed.push(i));
    stage.releaseGpu();
    stage.releaseGpu();
    expect(freed).toEqual([0, 1]);
  });

  it("finds the places in the library's shaders that it patches", () => {
    installSoftShoulder();
    // The chunks are the library's plain text, so a version of three that words them differently
    // shows up here.
    expect(ShaderChunk.tonemapping_pars_fragment).toContain('step(0.6, color)');
    expect(ShaderChunk.lights_physical_pars_fragment).toContain(
      'vec3 irradiance = dotNL * directLight.color;',
    );
  });

  it('hides late objects until their shaders are compiled, for three seconds at most', () => {
    const late = new Mesh(new BoxGeometry(), new MeshBasicMaterial());
    const scene = new Scene().add(late);
    const gate = new ShaderCompileGate();
    // The waits add up to 0, 2900 and 3100 ms. The compile promise never resolves, so only the
    // time limit can bring the object back.
    const maskAfter = (ms: number): number => {
      vi.advanceTimersByTime(ms);
      gate.step(
        scene,
        () => false,
        () => new Promise(() => {}),
      );
      return late.layers.mask;
    };
    // Bit 31 is layer 31 alone, which a default camera doesn't render; 1 is the default layer.
    expect([0, 2900, 200].map(maskAfter)).toEqual([2 ** 31, 2 ** 31, 1]);
  });
});

describe('quality', () => {
  it.each([
    ['high', 1.457, 2],
    ['medium', 1.242, 0],
    ['low', 1, 0],
  ] as const)('fits a large sharp screen into the %s budget', (tier, pr, msaa) => {
    // Over 1920 by 1080, a ratio of 1.457 makes about 4.4 million pixels and 1.242 about 3.2
    // million; all three stay below the screen's own 2.
    expect(tierPixels(1920, 1080, 2, QUALITY_TIERS[tier])).toMatchObject({
      pixelRatio: expect.closeTo(pr, 3),
      msaa,
    });
  });

  it('starts from the address, the saved tier, the remembered tier or high', () => {
    // Joins the fields in the order they were set. A field present but undefined would leave a
    // trailing space and fail the comparison.
    const pick = (query: string, setting?: string): string =>
      Object.values(pickPageTier(new URLSearchParams(query), setting)).join(' ');
    rememberAutoTier('low');
    // The order matters, as all four share one storage: the first saves its tier, the second finds
    // it, and after the reset the remembered tier counts again.
    expect(['q=medium&save=1', '', 'q=auto', 'q=reset'].map((query) => pick(query))).toEqual([
      'medium fixed url',
      'medium fixed saved',
      'high auto auto',
      'low auto cached-auto',
    ]);
    // 31 days later the remembered tier has lapsed.
    vi.advanceTimersByTime(31 * 86_400_000);
    expect([pick(''), pick('', 'low')]).toEqual(['high auto auto', 'low auto auto low']);
  });

  it('starts low where the browser draws in software', () => {
    const context = { getExtension: () => null, getParameter: () => 'llvmpipe (256 bits)' };
    const spy = vi.spyOn(document, 'createElement');
    // The argument is evaluated before the one-time answer is queued, so the inner call still
    // makes a real canvas and the next call gets the altered one.
    spy.mockReturnValueOnce(Object.assign(document.createElement('canvas'), { getContext: () => context }));
    expect(pickPageTier(new URLSearchParams())).toMatchObject({ tier: 'low', mode: 'auto' });
    spy.mockRestore();
  });

  // Without a tier the stage starts at the default of `setUp`, high.
  function governed(mode: GovernorMode, tier?: QualityTier) {
    const { stage } = setUp(tier);
    const governor = new QualityGovernor(stage, mode);
    governor.thermalAware = true;
    const play = async (seconds: number, fps: number): Promise<void> => {
      for (let frame = 0; frame < seconds * fps; frame++) {
        governor.update(1 / fps);
        // Lets waiting promise callbacks run between frames, as they would in a browser.
        await Promise.resolve();
      }
    };
    return { stage, governor, play };
  }

  it('steps down to the floor in fixed mode, and on to lower tiers in auto mode, never returning to one that failed', async () => {
    const fixed = governed('fixed');
    await fixed.play(40, 20);
    expect([fixed.stage.quality, fixed.stage.pixelRatio]).toEqual(['high', 1.5]);
    const auto = governed('auto');
    await auto.play(40, 20);
    await auto.play(200, 60);
    // 200 seconds at a smooth 60 frames don't lead back to medium, because it is on the list of
    // failed tiers.
    expect([auto.stage.quality, auto.stage.pixelRatio, [...auto.governor.failed]]).toEqual([
      'low',
      1.25,
      ['medium'],
    ]);
  });

  it.each([10, 4])('is down on low within seven seconds at %i frames a second', async (fps) => {
    const { stage, play } = governed('auto');
    // That is 70 updates at 10 frames a second but only 28 at 4, so the fall can't wait for a
    // large number of frames.
    await play(7, fps);
    expect(stage.quality).toBe('low');
  });

  it('bears single stalls, and never climbs above the tier that the player chose', async () => {
    const { stage, governor, play } = governed('auto', 'medium');
    governor.ceiling = 'medium';
    for (let round = 0; round < 4; round++) {
      await play(30, 60);
      // One frame of 20 seconds, as after a hidden tab. The empty log shows that neither the
      // stalls nor the smooth play between them changed anything.
      governor.update(20);
    }
    expect([stage.quality, stage.pixelRatio, governor.log]).toEqual(['medium', 1.5, []]);
  });

  it('lowers the ratio while hot, and climbs back to a higher tier when cool', async () => {
    const { stage, governor, play } = governed('auto', 'medium');
    governor.setThermal(2.6);
    await play(60, 60);
    // Heat takes the ratio below 1.5 * 0.75 + 0.05 = 1.175 but leaves the tier alone.
    expect([stage.quality, stage.pixelRatio < 1.5 * 0.75 + 0.05]).toEqual(['medium', true]);
    governor.setThermal(0);
    await play(110, 60);
    // No ceiling is set here, unlike in the test above, so the climb may pass the starting tier.
    expect(stage.quality).toBe('high');
  });
});
