// The built game is heard on localhost, and every file it plays decodes in a browser.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type {} from '../src/base/audio/music';
import { allTrackFiles, BATTLE_LOOPS, STEM_SAMPLE_RATE, stemFile } from '../src/base/audio/music/tracks';
import type {} from '../src/base/audio/sfx';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { startFrom } from '../tools/fixed-start';
import '../tools/match-page';
import { openGame } from './support/game';

/**
 * Touch is needed for the tap, which is sent as touch events and not as a mouse click.
 */
const PHONE = { hasTouch: true, isMobile: true };
const PATIENCE = { timeout: 120_000 };
const CLIPS = ['assets/audio/fight-voice.mp3', 'assets/audio/evolve-braam.mp3'];

/** A finger, and questions that lend the page no gesture, as `page.evaluate` would. */
async function finger(page: Page) {
  const browser = await page.context().newCDPSession(page);
  async function ask<Answer, Value>(
    question: (value: Value) => Answer,
    value?: Value,
  ): Promise<Awaited<Answer>> {
    // The question travels as source text and its value as JSON, so it cannot use variables from
    // around it. Without a value the text ends in `(undefined)`.
    const expression = `(${question})(${JSON.stringify(value)})`;
    // `returnByValue` brings the answer itself instead of a handle to it, and `awaitPromise` lets
    // a question be asynchronous.
    const asked = { expression, awaitPromise: true, returnByValue: true, userGesture: false };
    return (await browser.send('Runtime.evaluate', asked)).result.value;
  }
  async function tap(): Promise<void> {
    await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 420, y: 60 }] });
    // The end of a touch lists the fingers still down, so the list must be empty for the tap to be
    // complete.
    await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  return { ask, tap };
}

/** By an observer: a timer would race with the request for the lobby's music. */
function markWhenLobbyShows(): void {
  new MutationObserver((_changes, observer) => {
    // The lobby may be missing or still hidden, and both count as not shown. Attributes are
    // observed too, because an element can become visible without being added.
    if (!document.getElementById('lobby')?.checkVisibility()) return;
    performance.mark('lobby');
    observer.disconnect();
  }).observe(document, { subtree: true, childList: true, attributes: true });
}

it('is silent until a finger taps, then plays music and sounds', async () => {
  const { page, problems } = await openGame('/?funoff=creature3d', {
    ...PHONE,
    // Both must be in place before the page loads: the save it starts from, and the observer that
    // has to see the lobby's first appearance.
    prepare: (opening) =>
      Promise.all([startFrom(opening, { save: 'new' }), opening.addInitScript(markWhenLobbyShows)]),
  });
  const { ask, tap } = await finger(page);
  // Until the game has set up its sounds the answer is undefined, which does not match, so the
  // poll goes on. The exact counts are checked only when nothing is pending.
  await expect.poll(() => ask(() => window.MV?.sfx?.sampleStatus()), PATIENCE).toMatchObject({ pending: 0 });
  expect(await ask(() => window.MV?.sfx?.sampleStatus())).toMatchObject({ loaded: 157, failed: 0 });
  expect(await ask(() => window.MV?.MVMusic?.isPlaying())).toBe(false);
  const timeline = await ask(() => performance.getEntries().map(({ name }) => name));
  // The entries come in order of their start time. If an audio file had been requested before the
  // lobby showed, its name would be found first and the check would fail.
  expect(timeline.find((name) => name === 'lobby' || name.includes('/audio/'))).toBe('lobby');

  await tap();
  const heard = () => ask(() => [window.MV?.MVMusic?.isPlaying(), window.MV?.sfx?.stats().state]);
  await expect.poll(heard, PATIENCE).toEqual([true, 'running']);
  await ask(() => window.MV?.sfx?.play('win_sting'));
  const played = () => ask(() => window.MV?.sfx?.stats().keys.win_sting?.started);
  await expect.poll(played, PATIENCE).toBe(1);
  expect(problems).toEqual([]);
});

it('plays the music of a match from the first tap on', async () => {
  const { page, problems } = await openGame('/3d/embed.html?q=low&govern=0', PHONE);
  const { ask, tap } = await finger(page);
  await expect.poll(() => ask(() => 'MV3D' in window), PATIENCE).toBe(true);
  // `void` drops the promise, so the question returns at once instead of waiting for the match to
  // start. The poll on `ready` does the waiting.
  await ask(
    (request) => void MV3D.startMatch(request, { quickIntro: true, guard: {} }),
    sampleRequest('practice'),
  );
  await expect.poll(() => ask(() => MV3D.ready()), PATIENCE).toBe(true);
  // Drawing in software would keep the page from hearing the finger.
  await ask(() => __session.loop.stop());
  const music = () => ask(() => MV3D.info().music);
  // Before the tap the match must already want its music and yet be paused. Otherwise the change
  // after the tap would prove nothing.
  await expect.poll(music, PATIENCE).toMatchObject({ wanted: true, paused: true });
  await tap();
  await expect.poll(music, PATIENCE).toMatchObject({ paused: false, routed: true, ctx: 'running' });
  expect(problems).toEqual([]);
});

it('decodes every track and clip, and each stem is long enough and repeats where the game loops it', async () => {
  const stems = Object.entries(BATTLE_LOOPS).flatMap(([id, loop]) =>
    (['core', 'drive'] as const).map((stem) => ({ path: stemFile(id, stem), loop })),
  );
  // Tracks and clips have no loop point to check. Their 0 only demands that something was decoded.
  const files = [...stems, ...[...allTrackFiles(), ...CLIPS].map((path) => ({ path, loop: 0 }))];
  // A plain file of the same origin is enough to fetch and decode from, without the game running.
  const { page } = await openGame('/manifest.json');
  for (const file of files) {
    const { length, mismatch } = await page.evaluate(
      async ({ path, loop, rate }) => {
        const bytes = await (await fetch(`/${path}`)).arrayBuffer();
        // Decoding resamples to the context's rate, so `loop`, which counts samples, points at the
        // right place. The context never renders, so a length of 1 will do.
        const left = (await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes)).getChannelData(0);
        // Behind its loop a stem goes on as it began, so the two must agree there.
        const start = left.subarray(0, 1024);
        const energy = start.reduce((total, sample) => total + sample ** 2, 0);
        // The squared difference is set against the energy of the start. Samples 0.5 and -0.5 that
        // return as 0.4 and -0.4 give 0.02 / 0.5 = 0.04, well under the limit of 0.25. A stem that
        // ends within these 1024 samples gives NaN, which fails the comparison too.
        const error = start.reduce((total, sample, index) => total + (sample - left[loop + index]) ** 2, 0);
        return { length: left.length, mismatch: error / energy };
      },
      { ...file, rate: STEM_SAMPLE_RATE },
    );
    expect(length, file.path).toBeGreaterThan(file.loop);
    // A drive stem is mostly hiss, which the coder replaces by other hiss.
    if (file.path.includes('-core')) expect(mismatch, file.path).toBeLessThan(0.25);
  }
});
