// What the open hall remembers beside the run, which lives in the save; and its messages that go by themselves.
import type { End } from '../../../base/platform/lifetime';
import type { Layer } from '../../../base/ui/overlays';
import type { Friend, HallLine } from '../../../game/meta/haunted/cast';
import type { Point } from '../../../game/meta/haunted/types';
import type { Reward } from '../../../game/meta/save-record';

export interface Exits {
  startOver(isSpeedRun: boolean): void;
  /** Called once a won run's ending has been shown. */
  finish(): void;
}

export interface Play {
  layer: Layer;
  exits: Exits;
  /** Chosen by a tap or a key, to be used on the next thing; empty for none. */
  selected: string;
  dragged: string;
  isPointerDown: boolean;
  /** To which side a carried thing draws the hall: -1, 0 or 1. */
  pull: number;
  /** Until the next press: the click that ends a drag is no tap. */
  hasJustDropped: boolean;
  /** Where the torch shines, in map units. */
  light?: Point;
  isEnding: boolean;
  hasUnreadNotes: boolean;
  /** The items that came last. */
  fresh: readonly string[];
  passing: {
    line?: HallLine;
    caption?: string;
    shimmer?: true;
    banner?: { friend: Friend; reward?: Reward };
  };
  timers: Partial<Record<keyof Play['passing'], End>>;
}

const SPEECH_MS = { least: 2000, perLetter: 42, most: 7500 };

/** Takes the place of the last message of its kind. */
export function showFor<Kind extends keyof Play['passing']>(
  play: Play,
  kind: Kind,
  message: Play['passing'][Kind],
  ms: number,
  next?: () => void,
): void {
  play.timers[kind]?.();
  play.passing[kind] = message;
  play.timers[kind] = play.layer.lifetime.after(ms, () => {
    play.passing[kind] = undefined;
    next?.();
    play.layer.redraw();
  });
  play.layer.redraw();
}

/** `then` follows the last line, unless somebody else speaks before. */
export function speak(play: Play, [line, ...rest]: readonly HallLine[], then?: () => void): void {
  if (!line) {
    then?.();
    return;
  }
  const ms = Math.min(SPEECH_MS.most, SPEECH_MS.least + SPEECH_MS.perLetter * line.text.length);
  showFor(play, 'line', line, ms, () => speak(play, rest, then));
}

/** Whatever the player asks about now takes the word from whoever speaks. */
export function describe(play: Play, caption: string, ms: number): void {
  play.timers.line?.();
  play.passing.line = undefined;
  showFor(play, 'caption', caption, ms);
}
