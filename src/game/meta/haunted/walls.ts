// What is painted on the map: the furniture along the walls, and the paw prints on the stairs.
import { t, tk } from '../../core/texts';
import type { HauntedRun } from '../save/parts/haunted';
import { looks, named, oneOfSeveral } from './describe';
import { note, say, type Turn } from './turn';
import type { HallObject, HallRule, Point } from './types';

/** Bottom stair first. */
export const PAW_PRINTS: readonly Point[] = [
  { x: 132, y: 436 },
  { x: 168, y: 392 },
  { x: 208, y: 346 },
  { x: 254, y: 300 },
];
/**
 * Side of the square around a print, whose point is its middle: x 132 gives a left edge of 132 -
 * 32 = 100. It has to stand above `WALLS`, because `pawPrint` reads it while that list is being
 * built.
 */
const PRINT_SIZE = 64;

/**
 * Each lock stops opening once its friend is free, and the melody also waits for the gems. The
 * objects below share these rules, so a condition changed here changes what a tap on them does.
 */
export const OPENS = {
  chandelier: { when: ['!free_nightraven'], puzzle: 'chandelier' },
  melody: { when: ['gemsPlaced', '!free_gravemoth'], puzzle: 'melody' },
  frame: { when: ['!free_shadowpanther'], puzzle: 'frame' },
} as const satisfies Record<string, HallRule>;

/**
 * The ids are the names that moves use, as in `benchL` or `bookshelfR`, so renaming one breaks the
 * tour. A rule that gives something asks that its own flag be unset and then sets it, so it pays
 * out once; after that the object falls back on `nope` or `look`.
 */
export const WALLS: readonly HallObject[] = [
  {
    id: 'chandelier',
    label: named('haunted.thing.chandelier'),
    place: [470, 0, 175, 112],
    rules: [OPENS.chandelier],
    look: looks('haunted.see.chandelier', { free_nightraven: 'haunted.see.chandelierFree' }),
  },
  {
    id: 'windowC',
    label: named('haunted.thing.window'),
    place: [535, 128, 100, 218],
    rules: [OPENS.melody],
    look: looks('haunted.see.window', {
      gemsPlaced: 'haunted.see.windowHums',
      free_gravemoth: 'haunted.see.windowFree',
    }),
  },
  {
    id: 'fireplace',
    label: named('haunted.thing.fireplace'),
    place: [858, 238, 160, 214],
    // The style class stays until the `flue` flag is set, the same flag that changes the text of
    // `look`.
    state: ({ flags }) => (flags.flue ? '' : 'smoky'),
    look: looks('haunted.see.fireplace', { flue: 'haunted.see.fireplaceOpen' }),
  },
  {
    id: 'benchL',
    label: named('haunted.thing.littleChest'),
    place: [428, 372, 64, 48],
    rules: [
      {
        item: ['key'],
        when: ['!gotBlue'],
        give: ['gem_blue'],
        set: ['gotBlue'],
        say: 'haunted.say.sapphire',
        sound: 'unlock',
      },
    ],
    look: looks('haunted.see.littleChest', { gotBlue: 'haunted.see.littleChestOpen' }),
    nope: 'haunted.nope.lock',
  },
  {
    id: 'benchR',
    label: named('haunted.thing.stool'),
    place: [660, 380, 44, 40],
    look: looks('haunted.see.stool'),
  },
  {
    id: 'knight',
    label: named('haunted.thing.armor'),
    place: [768, 284, 62, 152],
    look: looks('haunted.see.armor'),
  },
  {
    id: 'bookshelfL',
    label: named('haunted.thing.bookshelf'),
    place: [304, 300, 102, 136],
    rules: [
      {
        item: ['torch'],
        when: ['!foundTome'],
        give: ['tome'],
        set: ['foundTome'],
        say: 'haunted.say.tome',
        sound: 'pickup',
        more: noteRiddles,
      },
    ],
    look: looks('haunted.see.darkShelf', { foundTome: 'haunted.see.darkShelfRead' }),
    nope: 'haunted.nope.nothing',
  },
  {
    id: 'bookshelfR',
    label: named('haunted.thing.bookshelf'),
    place: [822, 248, 48, 190],
    rules: [
      {
        when: ['!gotGreen'],
        give: ['gem_green'],
        set: ['gotGreen'],
        say: 'haunted.say.emerald',
        sound: 'pickup',
      },
    ],
    look: looks('haunted.see.cookbooks'),
  },
  {
    id: 'frameL',
    label: named('haunted.thing.portrait'),
    place: [28, 44, 68, 122],
    rules: [OPENS.frame],
    look: looks('haunted.see.portrait', { free_shadowpanther: 'haunted.see.portraitFree' }),
  },
  {
    id: 'frameS',
    label: named('haunted.thing.portrait'),
    place: [180, 98, 48, 94],
    look: looks('haunted.see.aunt'),
  },
  {
    id: 'frameR',
    label: named('haunted.thing.portrait'),
    place: [920, 62, 62, 152],
    look: looks('haunted.see.count'),
  },
  {
    id: 'banner',
    label: named('haunted.thing.banner'),
    place: [780, 86, 70, 140],
    look: looks('haunted.see.banner'),
  },
  {
    id: 'stairs',
    label: named('haunted.thing.stairs'),
    place: [60, 262, 236, 190],
    look: looks('haunted.see.stairs', { free_ashpanther: 'haunted.see.stairsOpen' }),
  },
  ...PAW_PRINTS.map(pawPrint),
];

/**
 * The index of the print ties everything together: for stair 2 the object is `mark2`, the flag
 * `m2`, the note `paw2` and the digit `data.paw[2]`, while the player is shown number 3. The order
 * of `PAW_PRINTS` therefore decides which digit lies on which stair.
 */
function pawPrint({ x, y }: Point, stair: number): HallObject {
  const found = `m${stair}`;
  const inscription = ({ data }: HauntedRun) => t('haunted.hall.paw-say', { n: data.paw[stair] });
  // Runs as the rule's last effect. The note's id is what the tour searches for when it fills in
  // the frame, and `note` ignores an id that it already has.
  const read = (turn: Turn) => {
    const n = turn.run.data.paw[stair];
    note(turn, `paw${stair}`, tk('haunted.hall.paw-note', { i: stair + 1, n }));
    say(turn, inscription(turn.run));
  };
  return {
    id: `mark${stair}`,
    label: oneOfSeveral('haunted.thing.paw', () => String(stair + 1)),
    place: [x - PRINT_SIZE / 2, y - PRINT_SIZE / 2, PRINT_SIZE, PRINT_SIZE],
    show: ['!free_shadowpanther'],
    needsLight: true,
    // Blank until the torch has found the print, so the digit is not given away beforehand.
    inscription: ({ flags, data }) => (flags[found] ? String(data.paw[stair]) : ''),
    rules: [{ item: ['torch'], when: [`!${found}`], set: [found], sound: 'pickup', more: read }],
    look: looks('haunted.see.paw'),
    // Once the flag is set the rule no longer answers the torch, so a second try ends up here and
    // hears the digit again without a new note. Any other item gets the refusal.
    nope: (run, used) => (used === 'torch' ? inscription(run) : t('haunted.nope.paw')),
  };
}

/**
 * `WALLS` refers to this before its definition, which works because function declarations are
 * hoisted; a `const` arrow here would throw when the module loads.
 */
function noteRiddles(turn: Turn): void {
  // The riddles follow the order of the dials and are numbered from 1. The tour finds that order
  // by searching for each riddle's exact text, so the texts must go in unaltered.
  const riddles = turn.run.data.dials.map(
    (symbol, index) => `(${index + 1}) ${t(`haunted.riddle.${symbol}`)}`,
  );
  note(turn, 'tome', [t('haunted.note.tome'), ...riddles].join('  '));
}
