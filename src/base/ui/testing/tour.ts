// The tour of screens: a `*.tour.ts` beside a screen exports `TOUR`, the states of it that are worth seeing.
// `npm run tour` opens each in a browser (tools/tour). No tour file is part of the game.
import type { SaveRecord } from '../../../game/meta/save-record';
import type { FixtureName } from '../../../game/meta/testing/fixtures';

export interface Stop {
  /** The stored save that the page starts from; "week" unless given. */
  save?: FixtureName;
  /** Changes that save before the page starts. `now` is the stop's time. */
  change?(save: SaveRecord, now: number): void;
  /** As in "2026-12-15T12:00Z"; the fixtures' own day unless given. */
  time?: string;
  /** More address switches, as in "funon=specials". */
  switches?: string;
  /** Runs in the page, with the lobby showing. A promise is waited for. */
  open(): unknown;
  /** Selectors that are tapped one after the other. */
  taps?: readonly string[];
  /** A selector that shows once the state is reached. */
  waitsFor?: string;
}

export type Tour = Readonly<Record<string, Stop>>;
