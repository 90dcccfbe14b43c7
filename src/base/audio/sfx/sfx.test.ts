// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { installStandIns } from '../testing/stand-ins';

async function loadedBank(missing?: RegExp, broken?: RegExp) {
  const { started, decoded } = installStandIns({ missing, broken });
  const { sfx, startSfx, duckMusicWith } = await import('.');
  const ducks = vi.fn();
  duckMusicWith(ducks);
  startSfx();
  await vi.advanceTimersByTimeAsync(2000);
  started.length = 0;
  const heard = async () => {
    await vi.advanceTimersByTimeAsync(0); // most sounds are decoded when they are wanted
    // Taking the entries out means that each call reports just what started since the last one.
    // Only the suffix of the first variant is cut, so another variant still shows, as in
    // cry_water_super_2.
    return started.splice(0).map(({ file }) => file.replace(/_0$/, ''));
  };
  return { sfx, started, decoded, heard, ducks };
}

beforeEach(() => {
  // The bank keeps its engine, samples and last starts in module variables. Without the reset, the
  // next import would hand over the state of the test before.
  vi.resetModules();
  vi.useFakeTimers();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

describe('the bank', () => {
  it('lets a quick second shot wait, and drops a quick second hit', async () => {
    const { sfx, started } = await loadedBank();
    expect(sfx.sampleStatus()).toEqual({ loaded: 157, failed: 0, pending: 0, total: 157 });
    // `constructor` exists on every plain object by inheritance, so it proves that the manifest is
    // searched for its own keys alone.
    for (const key of ['shot_streak', 'hit_fire', 'constructor']) sfx.play(key);
    vi.advanceTimersByTime(20);
    for (const key of ['shot_streak', 'hit_fire']) sfx.play(key);
    expect(started.map(({ file }) => file)).toEqual(['shot_streak_0', 'hit_fire_0', 'shot_streak_0']);
    // The second shot was asked for after 20 ms but starts about 28 ms after the first: it waited
    // out the rest of its gap.
    expect(started[2].at - started[0].at).toBeCloseTo(0.028);
  });

  it('gives the last of 20 voices to what matters most', async () => {
    const { sfx } = await loadedBank();
    const middling = Object.keys(sfx.SAMPLE_VARIANTS).filter((key) =>
      [2, 3].includes(sfx.MANIFEST[key].prio),
    );
    // That makes 21 sounds for 20 voices, so one voice is taken over. The shot that follows finds
    // none it may take and is dropped.
    for (const key of ['shot_pulse', ...middling.slice(0, 19), 'fight_start']) sfx.play(key);
    await vi.advanceTimersByTimeAsync(0);
    sfx.play('shot_orbit');
    expect(sfx.stats()).toMatchObject({ voices: 20, stolen: 1, keys: { shot_orbit: { dropped: 1 } } });
  });

  it('culls what is far away, unless it is important or the player caused it', async () => {
    const { sfx, heard } = await loadedBank();
    sfx.setListener(0, 0, 400);
    // 1200 over a span of 400 is a distance of 3, beyond the 2.6 at which ordinary sounds are
    // culled.
    const far = { x: 1200, y: 0 };
    sfx.play('special', far);
    sfx.play('super', far);
    sfx.play('hit_ice', { ...far, mine: true });
    // This one has no position, so it is its level that culls it and not the distance.
    sfx.play('crate', { vol: 0.01 });
    expect(await heard()).toEqual(['super', 'hit_ice']);
  });

  it('falls back from a file to its alias, then to a synthesized sound, then to silence', async () => {
    const { sfx, started } = await loadedBank(/forge_bond|forge_place|shard|cast_fire/);
    // Without jitter the rates are exact and can be compared. Three calls lead to two starts,
    // since the last fallback is silence.
    for (const key of ['forge_bond', 'forge_place', 'terrain_ignite']) sfx.play(key, { pitchJitter: 0 });
    await vi.advanceTimersByTimeAsync(0);
    expect(started).toMatchObject([
      { file: 'pickup_0', rate: 0.7 },
      { file: 'synthesized', rate: 1 },
    ]);
  });

  it('synthesizes what the browser cannot decode', async () => {
    const { sfx, heard } = await loadedBank(undefined, /./);
    for (const key of ['hit_fire', 'shard']) sfx.play(key);
    expect(await heard()).toEqual(['synthesized', 'synthesized']);
    const { failed, pending } = sfx.sampleStatus();
    // The exact number of failures isn't fixed here: files that are decoded when wanted count as
    // loaded until somebody asks for them.
    expect({ failed: failed > 0, pending }).toEqual({ failed: true, pending: 0 });
  });

  it('lets go of sounds that were heard long ago, and decodes them again when they are wanted', async () => {
    const { sfx, decoded, heard } = await loadedBank();
    // These keys are among those decoded when wanted, the ones that can be let go again.
    const calm = Object.keys(sfx.SAMPLE_VARIANTS).filter((key) => /^(cry|intro|result)_/.test(key));
    const timesDecoded = async (keys: string[]) => {
      decoded.length = 0;
      for (const key of keys) {
        // A fixed variant, so that a replay needs the same file and a second decoding can't come
        // from a different choice.
        sfx.play(key, { variant: 0 });
        expect(await heard()).toEqual([key]);
        vi.advanceTimersByTime(3000);
      }
      return decoded.length;
    };
    // Seven plays but six decodings: the first sound is still kept when it returns, and hearing it
    // again makes it the latest.
    expect(await timesDecoded([...calm.slice(0, 6), calm[0]])).toBe(6);
    // The seventh sound exceeds the spare room and pushes out the oldest. That is now calm[1], not
    // the refreshed calm[0], so both plays here need a decoding.
    expect(await timesDecoded([calm[6], calm[1]])).toBe(2);
  });

  it('follows the stored sound switch', async () => {
    localStorage.setItem('morvalo-save-v1', '{"sfxOn":false}');
    const { sfx, heard } = await loadedBank();
    sfx.ui();
    localStorage.clear();
    // A browser sends this event to other windows, not to the one that made the change, so the
    // test has to send it itself.
    window.dispatchEvent(new Event('storage'));
    sfx.play('dash');
    expect(await heard()).toEqual(['dash']);
  });
});

describe('a fight', () => {
  it.each([
    [{ mult: 1.3 }, ['hit_water', 'hit_crit']],
    [{ mult: 1.2 }, ['hit_water']],
    [{ mult: 0.7 }, ['hit_resist', 'hit_water']],
    [{ shielded: true, heavy: true, own: true }, ['shield_block', 'hit_water', 'heavy_hit']],
  ])('a hit %j', async (hit, expected) => {
    const { sfx, heard, ducks } = await loadedBank();
    sfx.hit({ type: 'water', ...hit });
    expect(await heard()).toEqual(expected);
    // Of these cases just the heavy hit is the player's own and ducks the music, by 0.14 for 250
    // ms.
    expect(ducks.mock.calls).toEqual('heavy' in hit ? [[expect.closeTo(0.14), 250]] : []);
  });

  it('voices what changes on the player, and nothing at first sight', async () => {
    const { sfx, heard } = await loadedBank();
    const fighter = { id: 'match', alive: true, hp: 50, max: 100, st: { w: true } };
    // The same object is changed in place at every step, as a game loop might do. The comparison
    // works because watchPlayer keeps a copy of what it saw.
    const next = (change: object) => {
      // 200 ms is longer than the 150 ms kept between two status sounds, so that gap doesn't hide
      // any result here.
      vi.advanceTimersByTime(200);
      sfx.watchPlayer(Object.assign(fighter, change));
      return heard();
    };
    expect(await next({})).toEqual([]);
    // Both are new, but burn stands before poison in the order of urgency and is heard alone.
    expect(await next({ st: { w: true, p: true, b: true } })).toEqual(['status_burn']);
    // 5 of 100 in 0.2 s is 0.25 of full health per second, below the 0.3 of a real heal. The next
    // step gains 15, which is 0.75 per second and more than the least total of 0.08.
    expect(await next({ hp: 55 })).toEqual([]);
    expect(await next({ hp: 70, sr: true })).toEqual(['heal', 'super_ready']);
    expect([...(await next({ hp: 10 })), ...(await next({}))]).toEqual(['lowhp_beat']);
    sfx.matchEnd(false);
    // The shield grows from frame to frame and would sound each time, but these are late frames of
    // a fighter whose match has ended. What is left is the sting, heard with the first.
    for (let frame = 0; frame < 10; frame++)
      expect(await next({ shield: frame })).toEqual(frame ? [] : ['defeat_sting']);
  });

  it('gives each species its own cry, one at a time, lower when grown', async () => {
    const { sfx, heard } = await loadedBank();
    sfx.cry('tidewolf', 'super');
    await vi.advanceTimersByTimeAsync(200);
    // Comes 200 ms after the first cry, while that one still holds the floor, so it isn't heard.
    sfx.cry('blazelion', 'ko');
    await vi.advanceTimersByTimeAsync(10);
    expect(await heard()).toEqual(['cry_water_super_2']);
    const [young, grown] = [0, 2].map((stage) => sfx.cryVoice('blazelion', 'fire', 'select', stage));
    expect([grown.rate / young.rate, grown.lp / young.lp]).toEqual([
      expect.closeTo(0.8),
      expect.closeTo(0.76),
    ]);
  });
});

it('an evolution quickens, and skipping brings its reveal forward', async () => {
  // Set before loadedBank imports the modules, so that they find it in the address from the start.
  history.replaceState(null, '', '/?sound=1');
  const { started } = await loadedBank();
  const { evolveSeq } = await import('../evolve');
  // The pauses shrink from beat to beat: 900, 729, 609, 513 and so on down to 313 ms.
  expect(evolveSeq.heartbeats('wow')).toEqual([400, 1300, 2029, 2638, 3151, 3585, 3953, 4266]);
  expect(['wow', 'calm', 'other'].map((mode) => evolveSeq.cues(mode).length)).toEqual([36, 3, 1]);
  const score = evolveSeq.play({ mode: 'wow' });
  vi.advanceTimersByTime(2000);
  // Forgets what the first 2 s played, so that the earliest start below belongs to the skip.
  started.length = 0;
  score?.skip();
  // The audio clock counts seconds and performance.now() milliseconds. The reveal is expected 40
  // ms after the skip.
  expect(Math.min(...started.map(({ at }) => at))).toBeCloseTo(performance.now() / 1000 + 0.04);
  expect(evolveSeq.play({ mode: 'classic' })).toBeNull();
});
