// Two people and eight bots play over a poor line. This measures what the guest would feel of it.

import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { makeRng, rng } from '../../../../game/core/rng';
import { blankInput, type DuelEvent, type DuelInput, type DuelState } from '../../../../game/sim';
import type { DuelGuest } from '..';
import { networkClock, Table } from './table';

export const BAD_LINE = { delayMs: 75, jitterMs: 30, lossShare: 0.05 };

const HAND_MS = { turnEvery: 700, pressEvery: 2300, restEvery: 5000, restFor: 1200 };
/** After a knock, or near another fighter, nothing could have been foreseen. */
const DISTURBED = { forMs: 600, withinRadii: 2 };

export async function playOverBadLine(seed: number, seconds: number) {
  const clock = networkClock();
  const seen = {
    /** In arena units, for each snapshot that found the guest running free. */
    corrections: [] as number[],
    /** For each frame in which the host's fighter ran free: how far the guest saw it move, in frames of its walk. */
    strides: [] as number[],
    presses: { made: 0, played: 0 },
    /** How often the guest set off from a standstill, and was seen to move in the very next frame. */
    starts: { made: 0, answered: 0 },
    events: { stepped: [] as DuelEvent[], heard: [] as DuelEvent[] },
  };
  const disturbedAt = [0, 0];
  const isFree = (seat: number) => clock.now() - disturbedAt[seat] > DISTURBED.forMs;
  const table = new Table(
    clock,
    {
      params: { seed, mapId: 'canyons', shards: true, ring: { shrinkStart: 1e9 } },
      onEvent: (event) => seen.events.stepped.push(event),
      onReplayTick(_tick, _own, { fire }) {
        seen.presses.played += Number(fire);
        for (const seat of [0, 1]) if (isDisturbed(table.state, seat)) disturbedAt[seat] = clock.now();
      },
    },
    { ...BAD_LINE, seed },
  );
  const guest = await table.seat({
    onEvent: (event) => seen.events.heard.push(event),
    onCorrection: (distance) => isFree(1) && seen.corrections.push(distance),
  });
  await table.begin(1, 10);
  // Bots would never leave two who cannot fall, so half way they go.
  clock.after(seconds * 500, () =>
    table.state.fighters.slice(2).map((bot) => setFields(bot, { hp: 0, alive: false })),
  );

  const [ownHand, guestHand] = [wanderingHand(seed), wanderingHand(seed + 1)];
  const watchGuest = watcherOf(guest, table.state, seen, isFree);
  let pressAt = clock.now();
  let isPressing = false;
  table.paused.add(guest);
  table.onFrame = () => {
    const now = clock.now();
    isPressing ||= now >= pressAt;
    const input = { ...guestHand(now), fire: isPressing };
    table.host.setLocalInput(ownHand(now));
    watchGuest(input, now);
    guest.setLocalInput(input);
    // As on the match page, a press waits until it has been sent.
    if (!guest.tick() || !isPressing) return;
    seen.presses.made += 1;
    isPressing = false;
    pressAt = now + HAND_MS.pressEvery;
  };
  await table.play(seconds * 1000);
  pressAt = Number.POSITIVE_INFINITY;
  await table.play(1000);
  table.paused.add(table.host);
  await table.play(500);
  table.close();
  return seen;
}

function watcherOf(
  guest: DuelGuest,
  state: DuelState,
  seen: { strides: number[]; starts: { made: number; answered: number } },
  isFree: (seat: number) => boolean,
) {
  let last: { at: number; x: number; y: number; wasResting: boolean; isSettingOff: boolean } | undefined;
  return (input: DuelInput, now: number): void => {
    const [other, own] = guest.getRenderState()?.fighters ?? [];
    const isResting = input.mx === 0 && input.my === 0;
    if (last && isFree(0)) {
      const walk = (state.fighters[0].speed * (now - last.at)) / 1000;
      seen.strides.push(Math.hypot(other.x - last.x, other.y - last.y) / walk);
    }
    if (last?.isSettingOff && isFree(1)) {
      seen.starts.made += 1;
      seen.starts.answered += Number(own.vx * input.mx + own.vy * input.my > 0);
    }
    last = {
      at: now,
      x: other.x,
      y: other.y,
      wasResting: isResting,
      isSettingOff: Boolean(last?.wasResting) && !isResting,
    };
  };
}

function wanderingHand(seed: number): (now: number) => DuelInput {
  const chance = makeRng(seed);
  let [heading, turnAt] = [0, 0];
  return (now) => {
    if (now % HAND_MS.restEvery < HAND_MS.restFor) return blankInput();
    if (now >= turnAt) [heading, turnAt] = [rng(chance) * TAU, now + HAND_MS.turnEvery];
    return { ...blankInput(), mx: Math.cos(heading), my: Math.sin(heading), aim: heading };
  };
}

function isDisturbed({ fighters, events }: DuelState, seat: number): boolean {
  const fighter = fighters[seat];
  const isNear = (other: typeof fighter) =>
    other !== fighter &&
    Math.hypot(other.x - fighter.x, other.y - fighter.y) < DISTURBED.withinRadii * (fighter.r + other.r);
  const isHindered =
    fighter.frozenT + fighter.slowT + fighter.dizzyT + fighter.chargeT > 0 || fighter._atk !== null;
  return (
    isHindered || fighters.some(isNear) || events.some((event) => event.type === 'hit' && event.idx === seat)
  );
}
