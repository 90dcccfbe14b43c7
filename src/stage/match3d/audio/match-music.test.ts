// @vitest-environment happy-dom
// @vitest-environment-options { "url": "https://morvalo.test/" }
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MatchMusic } from './match-music';

let music: MatchMusic;
let context: TestContext;

/** An audio context that runs until a test stalls it; a stalled one refuses to resume. */
class TestContext {
  state = 'running';
  currentTime = 0;
  readonly node = {
    connect: () => this.node,
    disconnect() {},
    gain: { value: 1, cancelScheduledValues() {}, setTargetAtTime() {} },
  };
  constructor() {
    context = this;
  }
  createGain = () => this.node;
  createMediaElementSource = () => this.node;
  resume = () => new Promise(() => {});
  suspend = async () => {};
  close = async () => {};
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('AudioContext', TestContext);
  music = new MatchMusic();
});
afterEach(() => {
  vi.restoreAllMocks();
  music.closeAudio();
  vi.useRealTimers();
});

it('waits for a gesture, and does not restart a track that is asked for twice', () => {
  music.playTrack('a.m4a');
  const { track } = music;
  expect(music.musicState()).toMatchObject({ paused: true, vol: 0.46 });
  music.unlockAudio();
  music.playTrack('a.m4a');
  expect(music.track).toBe(track);
  expect(music.musicState()).toMatchObject({ paused: false, routed: true });
});

it('begins at its own level, also where an element always says that its volume is 1', () => {
  vi.spyOn(HTMLMediaElement.prototype, 'volume', 'get').mockReturnValue(1);
  music.unlockAudio();
  music.playTrack('a.m4a');
  expect(context.node.gain.value).toBe(0.46);
});

it('ducks for its time, and only ever heats up within a track', () => {
  music.playTrack('a.m4a');
  music.duckMusic(0.5, 1000);
  vi.advanceTimersByTime(900);
  expect(music.appliedVolume).toBeCloseTo(0.23, 2);
  expect([1, 3, 2].map((level) => music.raiseIntensity(level))).toEqual([1, 3, 3]);
  vi.advanceTimersByTime(20_000);
  expect(music.appliedVolume).toBeCloseTo(0.46 * 1.12, 2);
  music.playTrack('b.m4a');
  expect(music.appliedVolume).toBe(0.46);
});

it('rests in the background and comes back, but not after the match has ended', () => {
  music.unlockAudio();
  music.playTrack('a.m4a');
  const element = music.track?.element;
  music.suspendAudio();
  vi.advanceTimersByTime(5000);
  expect(element?.paused).toBe(true);
  music.resumeAudio();
  expect(element?.paused).toBe(false);

  music.holdMusic();
  vi.advanceTimersByTime(300);
  music.suspendAudio();
  music.resumeAudio();
  expect([element?.paused, music.track]).toEqual([true, null]);
});

it('is silenced at once by the app, and stays so', () => {
  music.unlockAudio();
  music.playTrack('a.m4a');
  const element = music.track?.element;
  music.setMusicEnabled(false);
  music.playTrack('b.m4a');
  expect([element?.paused, music.track]).toEqual([true, null]);
});

it('moves to a fresh, unrouted element when its context stalls for good', () => {
  music.unlockAudio();
  music.playTrack('a.m4a');
  const stalled = music.track?.element;
  context.state = 'interrupted';
  vi.advanceTimersByTime(2000 + 1500);
  expect(stalled?.paused).toBe(true);
  expect(music.musicState()).toMatchObject({ file: 'a.m4a', paused: false, routed: false, vol: 0.46 });
});
