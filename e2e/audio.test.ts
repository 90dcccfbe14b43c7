// The built game is heard on localhost, and every file it plays decodes in a browser.
import { expect, it } from 'vitest';
import type {} from '../src/base/audio/music';
import { allTrackFiles, BATTLE_LOOPS, STEM_SAMPLE_RATE, stemFile } from '../src/base/audio/music/tracks';
import type {} from '../src/base/audio/sfx';
import { startFrom } from '../tools/fixed-start';
import { openGame } from './support/game';

const CLIPS = ['assets/audio/fight-voice.mp3', 'assets/audio/evolve-braam.mp3'];

/** By an observer: a timer would race with the request for the lobby's music. */
function markWhenLobbyShows(): void {
  new MutationObserver((_changes, observer) => {
    if (!document.getElementById('lobby')?.checkVisibility()) return;
    performance.mark('lobby');
    observer.disconnect();
  }).observe(document, { subtree: true, childList: true, attributes: true });
}

it('is silent until the first tap, then plays music and sounds', async () => {
  const { page, problems } = await openGame('/?funoff=creature3d', {
    prepare: (opening) =>
      Promise.all([startFrom(opening, { save: 'new' }), opening.addInitScript(markWhenLobbyShows)]),
  });
  await page.waitForFunction(() => window.MV?.sfx?.sampleStatus().pending === 0);
  expect(await page.evaluate(() => window.MV?.sfx?.sampleStatus())).toMatchObject({ loaded: 157, failed: 0 });
  expect(await page.evaluate(() => window.MV?.MVMusic?.isPlaying())).toBe(false);
  const timeline = await page.evaluate(() => performance.getEntries().map(({ name }) => name));
  expect(timeline.find((name) => name === 'lobby' || name.includes('/audio/'))).toBe('lobby');

  await page.keyboard.press('a');
  await page.waitForFunction(
    () => window.MV?.MVMusic?.isPlaying() && window.MV.sfx?.stats().state === 'running',
  );
  await page.evaluate(() => window.MV?.sfx?.play('win_sting'));
  expect(await page.evaluate(() => window.MV?.sfx?.stats().keys.win_sting.started)).toBe(1);
  expect(problems).toEqual([]);
});

it('decodes every track and clip, and each stem is long enough and repeats where the game loops it', async () => {
  const stems = Object.entries(BATTLE_LOOPS).flatMap(([id, loop]) =>
    (['core', 'drive'] as const).map((stem) => ({ path: stemFile(id, stem), loop })),
  );
  const files = [...stems, ...[...allTrackFiles(), ...CLIPS].map((path) => ({ path, loop: 0 }))];
  const { page } = await openGame('/manifest.json');
  for (const file of files) {
    const { length, mismatch } = await page.evaluate(
      async ({ path, loop, rate }) => {
        const bytes = await (await fetch(`/${path}`)).arrayBuffer();
        const left = (await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes)).getChannelData(0);
        // Behind its loop a stem goes on as it began, so the two must agree there.
        const start = left.subarray(0, 1024);
        const energy = start.reduce((total, sample) => total + sample ** 2, 0);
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
