// @vitest-environment happy-dom
import { afterEach, describe, expect, it } from 'vitest';
import { renderServices } from '../../render-services';
import type { Pen } from '../canvas';
import * as vfx from '.';
import type { FloatOptions } from './draw-floats';

/**
 * Has no `sx` or `sy`, so drawParts has to take its path through whole points.
 */
const asItIs = (x: number, y: number) => ({ x, y });

// The services are one object shared by all tests, and a low quality left behind would thin the
// particles of the next ones.
afterEach(() => delete renderServices.quality);

/** A canvas of 400 x 300 on which every letter is 10 wide. It notes each text, and each opacity that it is given. */
function notingPen() {
  const texts: { x: number; y: number; size: number; colour: unknown }[] = [];
  const opacities: number[] = [];
  // Texts are written at 0, 0 after the pen has been moved, so their place is that of the last
  // translate.
  let at = { x: 0, y: 0 };
  const known: Record<PropertyKey, unknown> = {
    canvas: { width: 400, height: 300 },
    getTransform: () => ({ a: 1 }),
    measureText: (text: string) => ({ width: 10 * text.length }),
    translate: (x: number, y: number) => {
      at = { x, y };
    },
    fillText: () =>
      texts.push({ ...at, size: Number.parseFloat(String(known.font)), colour: known.fillStyle }),
  };
  // Whatever is not known reads as a function that does nothing, `save` and `restore` included.
  // Values that are set can be read back, which is how `fillText` finds the font and the colour.
  const pen = new Proxy({} as Pen, {
    get: (_, name) => known[name] ?? (() => {}),
    set(_, name, value) {
      if (name === 'globalAlpha') opacities.push(value);
      return Reflect.set(known, name, value);
    },
  });
  return { pen, texts, opacities };
}

/**
 * By default half of the life is gone. The pop is over by then, so widths and line heights are the
 * plain ones.
 */
function drawn(floats: Partial<vfx.VfxFloat>[], options?: FloatOptions) {
  const { pen, texts } = notingPen();
  vfx.drawFloats(
    pen,
    floats.map((float) => ({ x: 200, y: 150, txt: 'word', col: 'own', t: 0.5, maxT: 1, ...float })),
    asItIs,
    options,
  );
  return texts;
}

describe('floating texts', () => {
  it.each([
    ['-25', false, 18, 'own'],
    ['-60', false, 22, '#ff7a3c'],
    ['-85', true, 28, '#fbbf24'],
    ['85', false, 26, 'own'],
    ['0', false, 14, 'own'],
  ])('%s (big: %s) has size %d in %s', (txt, big, size, colour) => {
    expect(drawn([{ txt, big }])).toMatchObject([{ size, colour }]);
  });

  it('stack when they are words, and overlap when they are numbers', () => {
    // A word's line is 14 + 4 = 18 high, which is the step between the three words. The numbers
    // stay at 150.
    expect(drawn([{}, {}, {}, { txt: '-5' }, { txt: '-5' }]).map(({ y }) => y)).toEqual([
      150, 168, 186, 150, 150,
    ]);
  });

  it('stay on the canvas and out of the panels, unless they are far off', () => {
    // Half the width is 20 and the margin 10, so -20 is brought in to 30. At -100 the text is more
    // than 60 outside and is left there. The big word is held at the top limit for callouts.
    expect(drawn([{ x: -20 }, { x: -100 }, { y: 5, big: true }])).toMatchObject([
      { x: 30 },
      { x: -100 },
      { y: 64 },
    ]);
    // From a panel at the top the way out is down: its lower edge at 50 plus a line of 18.
    expect(drawn([{ y: 40 }], { avoid: [{ x0: 0, x1: 400, y0: 0, y1: 50, top: true }] })).toMatchObject([
      { x: 200, y: 68 },
    ]);
    // To the left is 190 - 20 - 2 = 168, only 32 away. The right side would be 122 away, and above
    // there is no room.
    expect(drawn([{}], { avoid: [{ x0: 190, x1: 300, y0: 20, y1: 300 }] })).toMatchObject([
      { x: 168, y: 150 },
    ]);
  });
});

describe('particles', () => {
  it.each([
    [false, 80, 87],
    [false, 81, 81],
    [true, 40, 44],
    [true, 41, 41],
  ])('at low quality %s, a burst of 7 makes %d into %d', (low, before, after) => {
    const { parts } = vfx.create();
    // Fills the list before the quality is set, so this first burst is not halved.
    vfx.spawnParticles(parts, 0, 0, [before, 1, 1, 'red', 1]);
    renderServices.quality = { low };
    vfx.spawnParticles(parts, 0, 0, [7, 1, 1, 'red', 1]);
    // A burst is still added at exactly 80 particles, or 40 at low quality, and dropped beyond
    // that. At low quality 7 is halved and rounded up to 4.
    expect(parts).toHaveLength(after);
  });

  it('come from a burning body at their rate, and no faster after a pause', () => {
    const { parts } = vfx.create();
    const burnAt = (seconds: number) =>
      vfx.statusEmit(parts, 'body', 0, 0, 22, { burn: true, wet: false, sleepy: true }, seconds);
    // Frames 0 to 61 cover a little more than a second.
    for (let frame = 0; frame <= 61; frame++) burnAt(frame / 60);
    expect(parts).toHaveLength(22);
    // Almost four seconds have passed since the last call, yet only two particles may come of it.
    burnAt(5);
    expect(parts).toHaveLength(24);
  });

  it('of every kind are drawn within full opacity, and die in time', () => {
    const state = vfx.create();
    for (const element of ['fire', 'water', 'nature', 'storm', 'shadow', 'earth'])
      vfx.koElementBurst(state.parts, 0, 0, element, 'red');
    vfx.magicBurst(state, 0, 0);
    vfx.muzzleFlash(state, 0, 0, 1);
    const { pen, opacities } = notingPen();
    vfx.draw(pen, state, asItIs);
    // Asks for what is not inside the range, so that NaN is caught as well.
    expect(opacities.filter((opacity) => !(opacity >= 0 && opacity <= 1))).toEqual([]);
    // Half of the burst's 0.35 seconds, so its ring has reached half of 120. The text started 40
    // above the point and has risen by 4.9.
    vfx.tick(state, 0.175);
    expect([state.magicBursts[0].r, state.floats[0].y]).toEqual([60, -44.9]);
    // Longer in total than the longest life in the state, so nothing may be left.
    vfx.tick(state, 1.3);
    expect(state).toEqual(vfx.create());
  });
});

describe('what lies over the whole picture', () => {
  it('names a streak', () => {
    // 1 falls back to the plain count, and 7 stands for everything above four.
    const names = [1, 2, 3, 4, 7].map(vfx.killStreakText);
    expect(names).toEqual(['1× KO!', 'DOUBLE KO!', 'TRIPLE KO!', 'QUAD KO!', 'RAMPAGE!']);
  });

  const noPicture = { createRadialGradient: () => ({ addColorStop() {} }) };
  // The test's image never loads, so the properties that tell a loaded picture are set by hand.
  const icon = Object.assign(new Image(), { width: 10 });
  Object.defineProperties(icon, { complete: { value: true }, naturalWidth: { value: 10 } });

  // The icon has used half of its 0.3 seconds at 0.85, so its opacity is 0.5 * 0.5 squared =
  // 0.125. At 0.6 that time is over, although `t` is still above zero. The strong vignette is cut
  // from 0.5 to its limit.
  it.each<[string, (pen: Pen) => void, number | undefined]>([
    [
      'a banner about to go',
      (pen) => vfx.drawStreakBanner(pen, 400, 300, { t: 0.06, maxT: 1, txt: 'KO', col: 'red' }),
      0.465,
    ],
    ['a strong vignette', (pen) => vfx.drawEdgeVignette(pen, 400, 300, 'red', 0.5), 0.35],
    ['a vignette too faint to see', (pen) => vfx.drawEdgeVignette(pen, 400, 300, 'red', 0.004), undefined],
    ['an icon half gone', (pen) => vfx.drawSuperIcon(pen, { img: icon, t: 0.85, maxT: 1 }, 0, 0), 0.125],
    [
      'an icon that is over',
      (pen) => vfx.drawSuperIcon(pen, { img: icon, t: 0.6, maxT: 1 }, 0, 0),
      undefined,
    ],
  ])('%s', (_name, draw, opacity) => {
    const { pen, opacities } = notingPen();
    draw(Object.assign(pen, noPicture));
    // Without an expected opacity the call has to return before it touches the pen's. Otherwise
    // only the first one set is compared.
    if (opacity === undefined) expect(opacities).toEqual([]);
    else expect(opacities[0]).toBeCloseTo(opacity);
  });
});
