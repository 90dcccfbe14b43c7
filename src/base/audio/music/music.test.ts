// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { installStandIns } from '../testing/stand-ins';
import type { MusicChoices } from './playlists';

async function playerWith(choices: MusicChoices = {}, files: Parameters<typeof installStandIns>[0] = {}) {
  const standIns = installStandIns(files);
  const { createMusic } = await import('.');
  const player = createMusic({ getSave: () => choices, random: () => 0 });
  onTestFinished(player.dispose);
  const sounding = () => standIns.elements.filter((element) => !element.paused);
  /** What media elements are heard once every fade is over. */
  async function heard() {
    // This is longer than a scene's fade-out and the fade-in after it, 450 + 800 = 1250 ms.
    await vi.advanceTimersByTimeAsync(1400);
    return sounding().map(({ src }) => src.replace(/^.*\/|\.m4a$/g, ''));
  }
  return { ...standIns, player, heard, sounding };
}

/**
 * Setting the property alone tells nobody, so the event follows it. It must be configurable, or
 * the second call in a test would throw.
 */
function setHidden(hidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
}

// Modules keep values such as the latest player and the cached stems, so each test needs them
// loaded anew. The storage flag is there because `musicOn` refuses to play on a development page
// without it.
beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers({ now: new Date('2026-06-01') });
  localStorage.clear();
  localStorage.setItem('mvMusicDev', '1');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('begins at the first tap, moves through the playlist and follows scene and mode', async () => {
  const { player, heard, sounding } = await playerWith({}, { missing: /stems/ });
  player.armAutoplay();
  expect(await heard()).toEqual([]);
  window.dispatchEvent(new Event('click'));
  expect(await heard()).toEqual(['lobby-crossing-the-chasm']);
  const [element] = sounding();
  // The element is paused by hand before it reports its end, because `advance` does nothing while
  // the deck still plays.
  element.pause();
  element.dispatchEvent(new Event('ended'));
  expect(await heard()).toEqual(['lobby-heroic-age']);
  player.setScene('forge');
  expect(await heard()).toEqual(['scene-forge-prism-facets']);
  // No time passes between these three switches, so the fades of the first two are cut short and
  // only the last mode may be heard.
  player.setMode('santa');
  player.setMode('lobby');
  player.setMode('battle');
  expect(await heard()).toEqual(['battle-banners-of-ash']);
});

it('goes on with the kept track of its kind when the network gives none', async () => {
  const keep = async (type: string) => new Response('', { headers: { 'Content-Type': type } });
  vi.stubGlobal('caches', { match: keep });
  vi.spyOn(URL, 'createObjectURL').mockImplementation((file) => `blob:${Reflect.get(file, 'type')}`);
  const { player, heard, sounding } = await playerWith({ battleTrack: 'emberclash' });
  const lose = () => sounding()[0].dispatchEvent(new Event('error'));
  player.setScene('forge');
  player.refresh();
  lose();
  expect(await heard()).toEqual(['lobby-crossing-the-chasm']);
  player.setMode('battle');
  await heard();
  // Both errors arrive before any awaited work can finish, and still just one track may sound.
  // Emberclash is no menu track, so the kept one is that for fights.
  lose();
  lose();
  expect(await heard()).toEqual(['battle-banners-of-ash']);
});

it('fades out the end of a track in a list, and the next one in', async () => {
  const { player, heard, sounding } = await playerWith();
  player.refresh();
  await heard();
  const [element] = sounding();
  const volumeAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return element.volume;
  };
  const playTo = (currentTime: number) =>
    Object.assign(element, { duration: 90, currentTime }).dispatchEvent(new Event('timeupdate'));
  // Ten seconds are left, more than the three of `FADE_MS.trackEnd`, so the volume stays.
  playTo(80);
  expect(volumeAfter(1000)).toBe(0.5);
  playTo(88);
  // With 2000 ms left the fade takes 50 steps of 40 ms. After 1000 ms 25 are done, which halves
  // 0.5 to 0.25.
  expect([volumeAfter(1000), volumeAfter(1000)]).toEqual([0.25, 0]);
  element.pause();
  element.dispatchEvent(new Event('ended'));
  // The next track starts from 0 and takes 800 ms, so it is halfway after 400.
  expect([volumeAfter(0), volumeAfter(400), volumeAfter(400)]).toEqual([0, 0.25, 0.5]);
});

it('fades the next track in, ducks it to a fifth at most, and recovers', async () => {
  const { player, heard, sounding } = await playerWith();
  player.setMode('battle');
  player.setMode('lobby');
  await heard();
  player.duck(0.9, 100);
  // A depth of 0.9 would leave 0.1, but the floor is 0.2, and 0.5 × 0.2 = 0.1.
  expect(sounding()[0].volume).toBeCloseTo(0.1);
  // 100 ms make 2.5 steps, rounded to 3, so the recovery ends at 120 ms and not at 100.
  vi.advanceTimersByTime(120);
  expect(sounding()[0].volume).toBeCloseTo(0.5);
});

it('holds for a result, and a late end of that hold leaves the next match alone', async () => {
  const { player, heard } = await playerWith();
  player.holdForResult();
  player.setMode('battle');
  expect(await heard()).toEqual([]);
  player.endResultHold('lobby');
  player.setMode('battle');
  await heard();
  // This second end comes when no hold is left, so it must not bring the lobby back.
  player.endResultHold('lobby');
  expect(await heard()).toEqual(['battle-banners-of-ash']);
});

it('is silent while hidden, whatever is asked of it, and goes on after', async () => {
  const { player, heard, sounding } = await playerWith();
  player.setMode('lobby');
  const [startedByTap] = sounding();
  setHidden(true);
  // A switch made while hidden only loads its track and sets `wasPlaying`, which `resume` acts on
  // later.
  player.setScene('sanctuary');
  expect(await heard()).toEqual([]);
  setHidden(false);
  expect(await heard()).toEqual(['scene-sanctuary-meadow-hours']);
  setHidden(true);
  // Leaving a hidden page has no grace time, so the element is already emptied here. It has to be
  // the same one that plays again below, since a browser may tie its permission to the element
  // that a tap started.
  expect(startedByTap.src).toBe('');
  setHidden(false);
  expect(await heard()).toEqual(['scene-sanctuary-meadow-hours']);
  expect(sounding()[0]).toBe(startedByTap);
});

// A lead-in counts from 256 silent samples on: 300 are skipped, while 200 are taken as part of the
// music and the loop starts at 0.
it.each([
  [300, 300],
  [200, 0],
])(
  'loops stems with %i silent samples from sample %i, and falls back when the engine sleeps',
  async (silentSamples, lead) => {
    const { player, heard, started, engine } = await playerWith({}, { silentSamples });
    player.previewBattle('emberclash');
    // The first preview plays the plain file while its stems load; the second finds them ready.
    expect(await heard()).toEqual(['battle-emberclash']);
    engine.state = 'suspended';
    player.previewBattle('emberclash');
    await vi.advanceTimersByTimeAsync(200);
    const loop = { loopStart: lead / 44100, loopEnd: expect.closeTo((lead + 4384799) / 44100, 6) };
    expect(started).toMatchObject(
      ['core', 'drive'].map((stem) => ({ file: `battle-emberclash-${stem}`, ...loop })),
    );
    // The elements stay silent while the engine has its 1500 ms to wake. The second wait outlasts
    // that, and the plain file takes over.
    expect(await heard()).toEqual([]);
    expect(await heard()).toEqual(['battle-emberclash']);
  },
);

it.each([
  ['assets/audio/lobby-heroic-age.m4a', ['lobby-heroic-age']],
  ['https://elsewhere.example/track.m4a', []],
])('carries %s over from the address only when it is ours', async (src, expected) => {
  const { player, heard } = await playerWith();
  history.replaceState(null, '', `/?a=1&ms=${encodeURIComponent(JSON.stringify({ src, playing: true }))}`);
  player.restore();
  // The parameter leaves the address even when its track is turned down, and the others stay.
  expect([await heard(), location.search]).toEqual([expected, '?a=1']);
});

// The cases are an unpicked default, the same on a winter map, a default picked on purpose, and
// shuffle, where the winter track comes second and fifth.
it.each([
  [{ battleTrack: 'banners-of-ash' }, 'hollow', 'banners zizadeduv'],
  [{ battleTrack: 'banners-of-ash' }, 'canyons', 'zizadeduv'],
  [{ battleTrack: 'banners-of-ash', battleTrackPicked: true }, 'canyons', 'banners'],
  [{ battleTrack: 'shuffle' }, 'hollow', 'banners zizadeduv emberclash sunspear zizadeduv hollowstorm where'],
])('in winter, %j on %s hears: %s', async (choices, mapId, expected) => {
  vi.setSystemTime('2026-12-05');
  const { battleTracksFor } = await import('./playlists');
  expect(battleTracksFor(choices, mapId).map((id) => id.split('-')[0])).toEqual(expected.split(' '));
});
