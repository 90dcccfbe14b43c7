// From the loading screen to the first playable frame: the camera opens, the fighters pop in, the count runs.
import { easeOut } from '../../../../game/core/easing';
import { lerp, TAU } from '../../../../game/core/numbers';
import { typeColor } from '../../../kit3d/element-colors';
import { reduceMotionPref } from '../../../kit3d/page/accessibility';
import { battleMusicTrack, seasonMusic } from '../../audio/battle-tracks';
import { matchMusic } from '../../audio/match-music';
import { playOnBank } from '../../audio/sound-bank';
import { matchText } from '../../hud/texts';
import { lookIdOf } from '../../looks';
import type { RunningMatch } from './running-match';

/**
 * Starts three things side by side: the camera's zoom, the fighters' pops and the count.
 * `playIntro` waits for the count alone, then lifts the pause and marks the match as started,
 * which is what lets `playing` become true. After each of its waits it looks at `match.ended`
 * again, because the match may have ended meanwhile. The music track follows the fight voice.
 */
const OPENING = { fromZoom: 0.62, ms: 2700, quickMs: 1100 } as const;
/**
 * Slot 0 pops after 150 ms, slot 5 after 150 + 5 * 160 = 950 ms.
 */
const POPS = { firstMs: 150, everyMs: 160 } as const;
const POP_RING = { from: 10, to: 130, life: 0.5, opacity: 0.9 } as const;
const POP_SPARKS = { count: 10, speed: 180, rise: 160, extraRise: 120 } as const;
/**
 * The part that all sparks share. `popIn` adds place, speed and the end colour, so each spark
 * turns from white to the colour of the fighter's type.
 */
const SPARK = {
  z: 10,
  life: 0.6,
  startSize: 20,
  endSize: 4,
  startColour: 0xffffff,
  startOpacity: 1,
  endOpacity: 0,
  sprite: 'spark_05',
  drag: 2,
  gravity: 420,
} as const;
const COUNT = { from: 3, everyMs: 850, quickMs: 650, backgroundPollMs: 200 } as const;

export async function playIntro(match: RunningMatch): Promise<void> {
  const { game, life, layers } = match;
  const { sp, type, stage } = game.hero;
  match.cues.resetCues(String(Date.now()));
  playOnBank((bank) => bank.cry(sp, 'select', { type, own: true, stage }));
  // Reduced motion leaves out the zoom only; pops and count stay.
  if (!reduceMotionPref()) openCamera(match);
  for (const slot of game.views.keys())
    life.after(POPS.firstMs + POPS.everyMs * slot, () => popIn(match, slot));

  await countDown(match);
  // A match that ended during the count must not be unpaused or marked as started.
  if (match.ended) return;
  layers.hud.count(matchText('hud.fight'));
  playOnBank((bank) => bank.matchStart());
  // The world has been paused since it was built. `playing` needs this and `started` together.
  game.paused = false;
  match.started = true;
  match.options.lifecycle.markMatch(true);

  await matchMusic.playFightVoice();
  const { mode, musicTrack, seed, map } = match.options.request;
  if (!match.ended)
    matchMusic.playTrack(battleMusicTrack(mode, musicTrack, String(seed), seasonMusic(lookIdOf(map))));
}

async function countDown(match: RunningMatch): Promise<void> {
  const { quickIntro, roundLabel } = match.options;
  // The quick intro shows no numbers, it just waits 650 ms.
  if (quickIntro) return waitInForeground(match, COUNT.quickMs);
  // Three counts of 850 ms make at least 2550 ms. The round's label, or the standard text in its
  // place, goes with the 3 alone.
  for (let count: number = COUNT.from; count > 0; count--) {
    match.layers.hud.count(
      String(count),
      count === COUNT.from ? (roundLabel ?? matchText('hud.getReady')) : '',
    );
    playOnBank((bank) => bank.countdown(count));
    await waitInForeground(match, COUNT.everyMs);
  }
}

async function waitInForeground({ life, options }: RunningMatch, ms: number): Promise<void> {
  await life.wait(ms);
  // A count that runs out in the background is held there, so the fight does not begin unseen. The
  // return is noticed within about 200 ms.
  while (options.lifecycle.state === 'background') await life.wait(COUNT.backgroundPollMs);
}

function openCamera(match: RunningMatch): void {
  const duration = match.options.quickIntro ? OPENING.quickMs : OPENING.ms;
  const begin = performance.now();
  const widen = () => {
    // Measured on the clock and not by frames, so a slow display gets fewer steps but the same
    // duration. The cap at 1 makes the last step land on the end and stops the requests.
    const share = Math.min(1, (performance.now() - begin) / duration);
    match.game.rig.zoom = lerp(OPENING.fromZoom, 1, easeOut(share));
    if (share < 1 && !match.ended) requestAnimationFrame(widen);
  };
  // The first step runs at once, without waiting for a frame.
  widen();
}

function popIn({ game, layers: { vfx } }: RunningMatch, slot: number): void {
  const { x, y, type, alive } = game.state.fighters[slot];
  // Every slot's view gets its pop, alive or not; the return below holds back just the ring and
  // the sparks.
  game.views[slot].spawnPop();
  // Slots that a rule keeps for later (clones, the tutorial's targets) must not give themselves away.
  if (!alive) return;
  const colour = typeColor(type);
  vfx.ring(x, y, POP_RING.from, POP_RING.to, POP_RING.life, colour, POP_RING.opacity);
  for (let spark = 0; spark < POP_SPARKS.count; spark++) {
    // Any direction, with the same level speed of 180 for each spark. The upward speed lies
    // between 160 and 280.
    const angle = Math.random() * TAU;
    const vz = POP_SPARKS.rise + Math.random() * POP_SPARKS.extraRise;
    vfx.emit({
      ...SPARK,
      x,
      y,
      vx: Math.cos(angle) * POP_SPARKS.speed,
      vy: Math.sin(angle) * POP_SPARKS.speed,
      vz,
      endColour: colour,
    });
  }
}
