// Short ways to write the hall's things.
import { type PlainTextKey, t } from '../../core/texts';
import type { HallObject, Sprite } from './types';

export function named(key: PlainTextKey): HallObject['label'] {
  return () => t(key);
}

/** Tells apart things of one name, for those who hear the hall read aloud. */
export function oneOfSeveral(key: PlainTextKey, which: () => string): HallObject['label'] {
  return () => t('haunted.thing.which', { name: t(key), which: which() });
}

/** `later` gives other looks by flag; the last one whose flag is set holds. */
export function looks(first: PlainTextKey, later: Record<string, PlainTextKey> = {}): HallObject['look'] {
  return ({ flags }) => {
    const reached = Object.keys(later).filter((flag) => flags[flag]);
    return { text: t(reached.map((flag) => later[flag]).at(-1) ?? first) };
  };
}

/** `changed` is the picture that it has once a flag is set. */
export function sprite(
  name: string,
  [x, y, width, layer]: readonly [x: number, y: number, width: number, layer?: number],
  changed?: { flag: string; name: string },
): Sprite {
  return {
    x,
    y,
    width,
    layer,
    picture: ({ flags }) => (changed && flags[changed.flag] ? changed.name : name),
  };
}
