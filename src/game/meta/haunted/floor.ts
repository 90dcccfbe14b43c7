// What stands in the hall from the start: furniture, plates and weights, the window's sockets, the frozen friends.
import { t } from '../../core/texts';
import { lineOf, type RingFriend, speakerName } from './cast';
import { looks, named, oneOfSeveral, sprite } from './describe';
import { CRYSTALS, PLATES, plateText } from './secrets';
import { free, note, say, type Turn } from './turn';
import type { HallObject, HallRule, Point } from './types';
import { OPENS } from './walls';

/**
 * The builders below read these constants while FLOOR is being made at load, so they must stand
 * above it. Plates run rightwards by index: index 2 lies at 392 + 2 * 120 = 632.
 */
const PLATE_ROW = { x: 392, gap: 120, y: 534, width: 70, weightSinks: 6 };
const WEIGHTS = ['crate', 'barrel', 'rock'] as const;
const WEIGHT_PLACES = {
  crate: [86, 548, 72, 1],
  barrel: [962, 552, 64, 1],
  rock: [172, 556, 56, 1],
} as const;
const LEDGE = { x: 548, y: 362, width: 26 };
export const CRYSTAL_COLOURS = { red: '#ff5a4a', blue: '#4a9bff', green: '#4adf7a', purple: '#b06aff' };

export const FLOOR: readonly HallObject[] = [
  {
    id: 'armchair',
    label: named('haunted.thing.armchair'),
    place: sprite('armchair', [735, 482, 92]),
    rules: [{ when: ['!gotKey'], give: ['key'], set: ['gotKey'], say: 'haunted.say.key', sound: 'pickup' }],
    look: looks('haunted.see.armchair'),
  },
  {
    id: 'chest',
    label: named('haunted.thing.chest'),
    place: sprite('chest', [579, 410, 62], { flag: 'chestOpen', name: 'chest_open' }),
    rules: [
      {
        item: ['key'],
        when: ['!chestOpen'],
        give: ['gear', 'scroll'],
        set: ['chestOpen'],
        say: 'haunted.say.chest',
        sound: 'unlock',
        more: noteScroll,
      },
    ],
    look: looks('haunted.see.chest', { chestOpen: 'haunted.see.chestOpen' }),
    nope: 'haunted.nope.lock',
  },
  {
    id: 'lever',
    label: named('haunted.thing.lever'),
    place: sprite('lever', [836, 476, 44], { flag: 'leverGear', name: 'lever_geared' }),
    state: ({ flags }) => (flags.flue ? 'pulled' : ''),
    rules: [
      {
        item: ['gear'],
        when: ['!leverGear'],
        take: 'gear',
        set: ['leverGear'],
        say: 'haunted.say.gear',
        sound: 'unlock',
      },
      { when: ['leverGear', '!flue'], set: ['flue'], say: 'haunted.say.flue', sound: 'lever' },
    ],
    look: looks('haunted.see.lever', {
      leverGear: 'haunted.see.leverReady',
      flue: 'haunted.see.leverPulled',
    }),
    nope: 'haunted.nope.lever',
  },
  ...PLATES.map(plate),
  ...WEIGHTS.map(weight),
  ...CRYSTALS.map(socket),
];

/**
 * Phantomfang has no rule here, because the last right plate frees it in weighDown. A tap on it
 * just shows its line.
 */
export const FROZEN_FRIENDS: readonly HallObject[] = [
  frozen(
    'mistviper',
    { x: 936, y: 438 },
    {
      when: ['flue', '!free_mistviper'],
      give: ['torch', 'gem_red'],
      set: ['gotTorch', 'gotRuby'],
      sound: 'whoosh',
      free: 'mistviper',
    },
  ),
  frozen('phantomfang', { x: 300, y: 528 }),
  frozen('nightraven', { x: 560, y: 112 }, OPENS.chandelier),
  frozen('gravemoth', { x: 584, y: 232 }, OPENS.melody),
  frozen('shadowpanther', { x: 62, y: 128, width: 46 }, OPENS.frame),
];

/**
 * The spread comes after the usual width, so a place may bring its own, as Shadowpanther does with
 * 46 instead of 68. Layer and picture come later and cannot be replaced that way.
 */
function frozen(friend: RingFriend, place: Point & { width?: number }, rule?: HallRule): HallObject {
  return {
    id: friend,
    label: () => speakerName(friend),
    place: { width: 68, ...place, layer: 5, picture: () => ({ friend }) },
    show: [`!free_${friend}`],
    state: () => 'frozen',
    rules: rule && [rule],
    look: (run) => lineOf(run, friend),
  };
}

/**
 * Runs as the chest rule's last step and writes the plate clues of this run into the notebook,
 * joined into one text after the scroll's own opening.
 */
function noteScroll(turn: Turn): void {
  note(turn, 'scroll', [t('haunted.note.scroll'), ...turn.run.data.plates.clues.map(plateText)].join(' '));
}

function plate(sign: (typeof PLATES)[number], index: number): HallObject {
  // The same place draws the plate and tells weighDown where the weight comes to rest, so the two
  // cannot drift apart.
  const place = sprite(`plate_${sign}`, [
    PLATE_ROW.x + PLATE_ROW.gap * index,
    PLATE_ROW.y,
    PLATE_ROW.width,
    -1,
  ]);
  return {
    id: `plate_${sign}`,
    label: oneOfSeveral('haunted.thing.plate', () => t(`haunted.plate.${sign}`)),
    place,
    show: ['!platesDone'],
    rules: [{ item: WEIGHTS, when: ['!platesDone'], more: (turn) => pressPlate(turn, index, place) }],
    look: looks('haunted.see.plate'),
    nope: 'haunted.nope.nothing',
  };
}

/**
 * The number of plates already pressed is the position of the next one in the secret order. With
 * order [2, 0, 1] and pressed [2], the length is 1, so plate 0 is due and plate 1 pops them all.
 */
function pressPlate(turn: Turn, index: number, place: Point): void {
  const { run, result } = turn;
  if (run.pressed.includes(index)) {
    say(turn, t('haunted.say.plateTaken'));
    // The rule has matched, so apply has already set ok to true; a second weight on one plate has
    // to take that back here.
    result.ok = false;
  } else if (index === run.data.plates.order[run.pressed.length]) weighDown(turn, index, place);
  else popPlates(turn);
}

function weighDown(turn: Turn, index: number, { x, y }: Point): void {
  const { run, result, used } = turn;
  run.pressed.push(index);
  // The placed flag ends dragging, which also takes the weight out of withinReach. Each right
  // plate thus uses up one weight, so there must be at least as many weights as plates.
  run.flags[`placed_${used}`] = 1;
  run.pos[used] = { x, y: y + PLATE_ROW.weightSinks };
  result.sounds.push('click');
  if (run.pressed.length < PLATES.length) {
    say(turn, t('haunted.hall.clunk', { n: run.pressed.length }));
    return;
  }
  // This flag hides both plates and weights, so nothing can be pressed after the last one.
  run.flags.platesDone = 1;
  result.sounds.push('rumble');
  free(turn, 'phantomfang');
}

/**
 * The pressed list, the flags and the positions must be cleared together. A placed flag left
 * behind would keep its weight from being dragged again, and the order could no longer be
 * completed.
 */
function popPlates(turn: Turn): void {
  const { run } = turn;
  say(turn, t('haunted.say.plateWrong'), 'buzz');
  run.pressed = [];
  for (const id of WEIGHTS) {
    delete run.flags[`placed_${id}`];
    delete run.pos[id];
  }
}

function weight(id: (typeof WEIGHTS)[number]): HallObject {
  return {
    id,
    label: named(`haunted.thing.${id}`),
    place: sprite(id, WEIGHT_PLACES[id]),
    show: ['!platesDone'],
    dragWhen: [`!placed_${id}`],
    look: looks('haunted.see.weight'),
    nope: 'haunted.nope.nothing',
  };
}

function socket(colour: (typeof CRYSTALS)[number], index: number): HallObject {
  // This id is also the flag that the rule sets, so gs_red names the socket and tells that it is
  // filled.
  const id = `gs_${colour}`;
  const gem = `gem_${colour}` as const;
  const colourWord = () => t(`haunted.color.${colour}`);
  return {
    id,
    label: oneOfSeveral('haunted.thing.socket', colourWord),
    place: {
      ...LEDGE,
      x: LEDGE.x + LEDGE.width * index,
      layer: 2,
      ring: CRYSTAL_COLOURS[colour],
      picture: ({ flags }) => (flags[id] ? gem : undefined),
    },
    show: ['!free_gravemoth'],
    rules: [
      { item: [gem], when: [`!${id}`], take: gem, set: [id], sound: 'click', more: humWhenFull },
      OPENS.melody,
    ],
    look: ({ flags }) => ({
      text: flags.gemsPlaced
        ? t('haunted.see.socketHums')
        : t('haunted.hall.socket-look', { color: colourWord() }),
    }),
    nope: 'haunted.nope.socket',
  };
}

/**
 * Called after each gem. The rule's flags are set before its `more` runs, so the gem just placed
 * already counts, and the fourth colour makes the window hum whatever the order was.
 */
function humWhenFull(turn: Turn): void {
  const { flags } = turn.run;
  if (!CRYSTALS.every((colour) => flags[`gs_${colour}`])) return;
  flags.gemsPlaced = 1;
  say(turn, t('haunted.say.windowHums'), 'hum');
}
