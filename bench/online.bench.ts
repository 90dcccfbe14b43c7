// Online play over a simulated line: what a guest feels of a poor one, and what guests cost their host.
import { BAD_LINE, playOverBadLine } from '../src/base/net/transport/testing/bad-line';
import { networkClock, Table } from '../src/base/net/transport/testing/table';
import { blankInput } from '../src/game/sim';
import { printFigure, printTiming } from './measure';

type Seen = Awaited<ReturnType<typeof playOverBadLine>>;

const RUNS = { seeds: [1, 2, 3], seconds: 120 };
const SMALL_CORRECTION = 8;
const MOST_GUESTS = 9;
/**
 * `tickBudgetMs` is compared with the median tick; what happens during `warmUpSeconds` is thrown
 * away.
 */
const LOAD = { guests: [1, 4, MOST_GUESTS], warmUpSeconds: 10, seconds: 30, tickBudgetMs: 1 };

/**
 * Each measurement is awaited before the next starts, so no other table's work falls into a timed
 * tick.
 */
export async function run(): Promise<void> {
  await measureBadLine();
  for (const guests of LOAD.guests) await measureLoad(guests);
  // What a guest has heard is older news there, so more has changed since.
  await measureLoad(MOST_GUESTS, BAD_LINE);
}

async function measureBadLine(): Promise<void> {
  const runs: Seen[] = [];
  for (const seed of RUNS.seeds) runs.push(await playOverBadLine(seed, RUNS.seconds));
  const sum = (count: (seen: Seen) => number) => runs.reduce((total, seen) => total + count(seen), 0);
  const ascending = (one: number, other: number) => one - other;
  // The runs are pooled and sorted by number, since `at` reads by position and a plain `sort`
  // would compare the values as text.
  const corrections = runs.flatMap((seen) => seen.corrections).sort(ascending);
  const strides = runs.flatMap((seen) => seen.strides).sort(ascending);
  // With 101 values, a share of 0.99 reads index 99 and a share of 1 the last one. The list must
  // be sorted and hold at least one value.
  const at = (list: number[], share: number) => list[Math.floor(share * (list.length - 1))].toFixed(2);
  const smallShare =
    corrections.filter((distance) => distance < SMALL_CORRECTION).length / corrections.length;
  const { delayMs, jitterMs, lossShare } = BAD_LINE;
  // `delayMs` is for one direction, so it is doubled for the round trip.
  printFigure('the line', `${2 * delayMs} ms round trip, ${jitterMs} ms jitter, ${100 * lossShare} % loss`);
  printFigure(
    'starts answered in the next frame',
    `${sum(({ starts }) => starts.answered)} of ${sum(({ starts }) => starts.made)}`,
  );
  printFigure(
    `corrections under ${SMALL_CORRECTION} units`,
    `${(100 * smallShare).toFixed(2)} % of ${corrections.length}; 99 % under ${at(corrections, 0.99)}`,
  );
  printFigure(
    "another's move in one frame",
    `99 % under ${at(strides, 0.99)}, at most ${at(strides, 1)} times its walk`,
  );
  printFigure(
    'presses played',
    `${sum(({ presses }) => presses.played)} of ${sum(({ presses }) => presses.made)}`,
  );
  printFigure(
    'events heard',
    `${sum(({ events }) => events.heard.length)} of ${sum(({ events }) => events.stepped.length)}`,
  );
}

/** A tick is the host's work for one step: taking the inputs, the step, the snapshot, and sending it. */
async function measureLoad(guests: number, line?: typeof BAD_LINE): Promise<void> {
  const clock = networkClock();
  // The seed follows from the number of guests, so both measurements with `MOST_GUESTS` play with
  // the same parameters and differ only in the line.
  const params = { seed: guests, mapId: 'canyons' as const, shards: true };
  const table = new Table(clock, { maxGuests: MOST_GUESTS, params }, { ...line });
  await table.begin(guests, 10);
  const ticks: number[] = [];
  // The host is ticked by hand in `onFrame`, which lets its tick be timed apart from the guests'
  // work.
  table.paused.add(table.host);
  table.onFrame = () => {
    table.guests.forEach((guest, seat) => {
      // Guests head one radian apart and turn one radian a second by the network's clock, a full
      // circle in about 6.3 seconds. Their inputs are set before the timing starts.
      const heading = seat + clock.now() / 1000;
      guest.setLocalInput({ ...blankInput(), mx: Math.cos(heading), my: Math.sin(heading), fire: true });
    });
    const before = performance.now();
    // A call that returns something falsy adds no sample, so frames without a step do not pull the
    // median down.
    if (table.host.tick()) ticks.push(performance.now() - before);
  };
  await table.play(LOAD.warmUpSeconds * 1000);
  // `sentBytes` is a running total, so traffic is the difference between two readings. Connections
  // that made the offer count as the host's side.
  const bytesSent = (byHost: boolean) =>
    table.network.connections
      .filter(({ isOfferer }) => isOfferer === byHost)
      .reduce((total, connection) => total + connection.channel('game').sentBytes, 0);
  const before = [bytesSent(true), bytesSent(false)];
  // Emptied in place, because `onFrame` goes on pushing into this same array.
  ticks.length = 0;
  await table.play(LOAD.seconds * 1000);
  // `side` pairs each total with its earlier reading, in the order out, in. 3,000,000 more bytes
  // over 30 seconds make 100.0 KB a second, for all guests together.
  const [out, back] = [bytesSent(true), bytesSent(false)].map(
    (bytes, side) => (bytes - before[side]) / LOAD.seconds / 1000,
  );
  table.close();
  printTiming(
    `the host's tick with ${guests} guests${line ? ' on that line' : ''}`,
    ticks,
    LOAD.tickBudgetMs,
  );
  printFigure('  its traffic', `${out.toFixed(1)} KB a second out, ${back.toFixed(1)} in`);
}
