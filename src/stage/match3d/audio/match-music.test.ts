// @vitest-environment happy-dom
// @vitest-environment-options { "url": "https://morvalo.test/" }
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installStandIns } from '../../../base/audio/testing/stand-ins';

type StandIns = ReturnType<typeof installStandIns>;

let standIns: StandIns;

beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers();
  standIns = installStandIns();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Imported here and not at the top, so that loading happens after the stubs of the test at hand.
 */
async function openMusic() {
  const { MatchMusic } = await import('./match-music');
  return new MatchMusic();
}

const playing = () => standIns.elements.filter(({ paused }) => !paused);

it('waits until it is unlocked, and does not restart a track that is asked for twice', async () => {
  const music = await openMusic();
  music.playTrack('a.m4a');
  // The volume is worked out before the unlock, although nothing plays yet.
  expect(music.musicState()).toMatchObject({ paused: true, vol: 0.46 });
  music.unlockAudio();
  const { track } = music;
  music.playTrack('a.m4a');
  expect(music.track).toBe(track);
  expect(music.musicState()).toMatchObject({ paused: false, routed: true });
});

it('ducks for its time, and only ever heats up within a track', async () => {
  const music = await openMusic();
  music.playTrack('a.m4a');
  music.duckMusic(0.5, 1000);
  // The duck closes 35 % of its gap every 40 ms, so it has settled after about 13 ticks, well
  // before its 1000 ms are over: 0.46 * 0.5 = 0.23.
  vi.advanceTimersByTime(900);
  expect(music.appliedVolume).toBeCloseTo(0.23, 2);
  expect([1, 3, 2].map((level) => music.raiseIntensity(level))).toEqual([1, 3, 3]);
  // Heat closes only 4 % of its gap per tick and needs about 5.4 seconds to reach the factor 1.12.
  // The duck has ended long before.
  vi.advanceTimersByTime(20_000);
  expect(music.appliedVolume).toBeCloseTo(0.46 * 1.12, 2);
  music.playTrack('b.m4a');
  expect(music.appliedVolume).toBe(0.46);
});

it('rests in the background and comes back, but not after the match has ended', async () => {
  const music = await openMusic();
  music.unlockAudio();
  music.playTrack('a.m4a');
  music.suspendAudio();
  // Long enough for two rounds of the watchdog, which must not restart the music while the page is
  // away.
  vi.advanceTimersByTime(5000);
  expect(playing()).toEqual([]);
  music.resumeAudio();
  expect(playing()).toHaveLength(1);

  // The fade takes 200 ms, so the track is unloaded by the time the page goes away and comes back.
  music.holdMusic();
  vi.advanceTimersByTime(300);
  music.suspendAudio();
  music.resumeAudio();
  expect([playing(), music.track]).toEqual([[], null]);
});

it('is silenced at once by the app, and stays so', async () => {
  const music = await openMusic();
  music.unlockAudio();
  music.playTrack('a.m4a');
  music.setMusicEnabled(false);
  music.playTrack('b.m4a');
  expect([playing(), music.track]).toEqual([[], null]);
});

it('moves to a fresh, unrouted element when its engine stalls for good', async () => {
  const music = await openMusic();
  music.unlockAudio();
  music.playTrack('a.m4a');
  const [stalled] = playing();
  standIns.engine.state = 'interrupted';
  // The watchdog's first round comes after 2000 ms and finds the engine not running; the rest
  // leaves time for the move to the new element.
  vi.advanceTimersByTime(2000 + 1500);
  expect([stalled.paused, playing()]).toEqual([true, [expect.objectContaining({ volume: 0.46 })]]);
  expect(music.musicState()).toMatchObject({ file: 'a.m4a', paused: false, routed: false });
});

it("plays on the app's bank and element, and gives the element back as it was", async () => {
  const { createMusic } = await import('../../../base/audio/music');
  const { sfx } = await import('../../../base/audio/sfx');
  const app = createMusic({ getSave: () => ({}), random: () => 0 });
  app.armAutoplay();
  window.dispatchEvent(new Event('click'));
  const [started] = playing();
  app.holdForResult();
  await vi.advanceTimersByTimeAsync(500);

  // The frame has modules of its own.
  vi.resetModules();
  // From here on the app's bank and music are found through the parent window, so this must come
  // before the import.
  vi.stubGlobal('parent', { location, MV: { sfx, MVMusic: app } });
  const music = await openMusic();
  music.unlockAudio();
  music.playTrack('battle.m4a');
  expect(playing()).toEqual([started]);
  expect(started).toMatchObject({ src: expect.stringContaining('battle.m4a'), loop: true });
  // The app's duck arrives through the stepBack callback that was handed over with the loan; a
  // depth of 0.5 becomes the level 0.5.
  app.duck(0.5, 1000);
  vi.advanceTimersByTime(900);
  expect(music.appliedVolume).toBeCloseTo(0.23, 2);

  // The frame is removed in the middle of a fade, and nothing that it still does is heard.
  music.fadeOutMusic();
  music.closeAudio();
  expect([started.src, sfx.ctx()?.state]).toEqual(['', 'running']);
  app.endResultHold('lobby');
  await vi.advanceTimersByTimeAsync(1400);
  // The run was given up at the first close, so a second one must leave the app's lobby music
  // alone.
  music.closeAudio();
  expect(playing()).toEqual([started]);
  expect(started.src).toContain('lobby');
  app.dispose();
});
