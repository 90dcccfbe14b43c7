// How many documents a long list has, in a time that does not grow with the game. The first thousand are counted. Beyond
// them a list is measured out, in small slices and only while somebody asks: every thousandth document is a mark. A count is
// then the marks that it passes, and the few documents after the last of them.
import { setImmediate as nextRound, setTimeout as pause } from 'node:timers/promises';
import { workFor } from '../guard/payers';
import type { Sql } from './driver';
import { orderOf, type Search, whereOf } from './search';

const MARK_EVERY = 1000;
const RENEWED_AFTER_MS = 60_000;

interface Mark {
  id: string;
  value: number;
}

interface Measure {
  marks: readonly Mark[];
  total: number;
}

interface Kept {
  measure: Promise<Measure>;
  /** Since it was made. */
  isAsked: boolean;
}

type ListSearch = Search & { index: NonNullable<Search['index']> };

export class Measures {
  private readonly kept = new Map<string, Kept>();

  constructor(
    private readonly sql: Sql,
    private readonly now: () => number,
  ) {}

  async count(search: ListSearch): Promise<number> {
    const first = await this.countSome(search);
    if (first < MARK_EVERY) return first;
    const { above } = search.index;
    const { marks, total } = await this.measure(search);
    if (above === undefined) return total;
    const passed = marks.filter(({ value }) => value > above).length;
    return passed * MARK_EVERY + (await this.countSome(startingAfter(search, marks[passed - 1])));
  }

  private measure(search: ListSearch): Promise<Measure> {
    const whole = { ...search, index: { ...search.index, above: undefined, after: undefined } };
    const key = JSON.stringify(whole);
    const known = this.kept.get(key);
    if (known) {
      known.isAsked = true;
      return known.measure;
    }
    // It is made for all who ask, so nobody has to pay for it.
    return workFor(undefined, () => {
      const kept = { measure: this.measureOut(whole), isAsked: true };
      this.kept.set(key, kept);
      const forget = () => void this.kept.delete(key);
      this.renew(kept, whole).then(forget, forget);
      return kept.measure;
    });
  }

  /** As long as somebody asks. Whoever does so meanwhile gets the last one. */
  private async renew(kept: Kept, whole: ListSearch): Promise<void> {
    await kept.measure;
    while (kept.isAsked) {
      kept.isAsked = false;
      await pause(RENEWED_AFTER_MS, undefined, { ref: false });
      if (kept.isAsked) kept.measure = Promise.resolve(await this.measureOut(whole));
    }
  }

  private async measureOut(whole: ListSearch): Promise<Measure> {
    const marks: Mark[] = [];
    for (;;) {
      const rest = startingAfter(whole, marks.at(-1));
      const { where, values } = whereOf(rest, this.now());
      const [next] = await this.sql<Mark>(
        `SELECT id, number_${whole.index.column} AS value FROM documents WHERE ${where}
          ORDER BY ${orderOf(rest)} LIMIT 1 OFFSET ${MARK_EVERY - 1}`,
        values,
      );
      if (!next) return { marks, total: marks.length * MARK_EVERY + (await this.countSome(rest)) };
      marks.push(next);
      await nextRound();
    }
  }

  private async countSome(search: Search): Promise<number> {
    const { where, values } = whereOf(search, this.now());
    const some = `SELECT 1 FROM documents WHERE ${where} LIMIT ${MARK_EVERY}`;
    const [{ found }] = await this.sql<{ found: number | string }>(
      `SELECT count(*) AS found FROM (${some}) AS those LIMIT 1`,
      values,
    );
    return Number(found);
  }
}

function startingAfter(search: ListSearch, after: Mark | undefined): ListSearch {
  return { ...search, index: { ...search.index, after } };
}
