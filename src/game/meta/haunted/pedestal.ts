// What rises once five friends are free: the pedestal with its seats, then the lantern and the fire bowl.
import { t } from '../../core/texts';
import { RING } from './cast';
import { looks, named, oneOfSeveral, sprite } from './describe';
import { itemDef, medallionOf } from './items';
import { give, say, type Turn, take } from './turn';
import type { HallObject } from './types';

const SEATS = { x: 512, y: 496, radius: 56, width: 34, sinks: 16, ring: '#ffd36a' };

/**
 * The flags open this in a chain: allFreed shows the pedestal and seats, ringDone the lantern and
 * bowl, lanternLit lets the lantern be dragged, and using it on the bowl frees Ashpanther.
 */
export const PEDESTAL: readonly HallObject[] = [
  {
    id: 'pedestal',
    label: named('haunted.thing.pedestal'),
    place: sprite('pedestal', [512, 516, 62]),
    show: ['allFreed'],
    look: looks('haunted.see.pedestal', { ringDone: 'haunted.see.pedestalDone' }),
  },
  ...RING.map((_, index) => seat(index)),
  {
    id: 'lantern_o',
    label: named('haunted.thing.lantern'),
    place: sprite('lantern', [512, 482, 40, 4]),
    show: ['ringDone'],
    dragWhen: ['lanternLit'],
    state: ({ flags }) => (flags.lanternLit ? 'lit' : 'cold'),
    rules: [
      {
        item: ['torch'],
        when: ['!lanternLit'],
        set: ['lanternLit'],
        say: 'haunted.say.lanternLit',
        sound: 'whoosh',
      },
    ],
    look: looks('haunted.see.lantern', { lanternLit: 'haunted.see.lanternLit' }),
    nope: 'haunted.nope.lantern',
  },
  {
    id: 'firebowl',
    label: named('haunted.thing.firebowl'),
    place: sprite('firebowl', [136, 516, 62, 1], { flag: 'free_ashpanther', name: 'firebowl_lit' }),
    show: ['ringDone'],
    rules: [
      { item: ['lantern_o'], when: ['lanternLit', '!free_ashpanther'], sound: 'whoosh', free: 'ashpanther' },
    ],
    look: looks('haunted.see.firebowl', { free_ashpanther: 'haunted.see.firebowlLit' }),
    nope: 'haunted.nope.nothing',
  },
];

/** Seat 0 is at the top, and the numbers rise clockwise. */
function seat(index: number): HallObject {
  // The quarter turn taken off puts seat 0 at the top: its angle is -90 degrees, giving x 512 and
  // y 496 - 56 + 16 = 456. As y grows downwards, rising angles go clockwise, and seat 1 lands at
  // 565, 495.
  const angle = 2 * Math.PI * (index / RING.length - 1 / 4);
  return {
    id: `sock${index}`,
    label: oneOfSeveral('haunted.thing.seat', () => t('haunted.thing.seatNumber', { n: index + 1 })),
    place: {
      x: Math.round(SEATS.x + SEATS.radius * Math.cos(angle)),
      y: Math.round(SEATS.y + SEATS.radius * Math.sin(angle)) + SEATS.sinks,
      width: SEATS.width,
      layer: 3,
      ring: SEATS.ring,
      // An empty seat holds null or nothing, for which itemDef finds no item, so there is no
      // picture.
      picture: ({ sock }) => itemDef(sock[index])?.picture,
    },
    show: ['allFreed'],
    rules: [
      {
        item: RING.map(medallionOf),
        when: [`!s${index}`, '!ringDone'],
        set: [`s${index}`],
        sound: 'click',
        more: (turn) => seatMedallion(turn, index),
      },
      { when: [`s${index}`, '!ringDone'], sound: 'click', more: (turn) => takeBack(turn, index) },
    ],
    look: looks('haunted.see.seat'),
    nope: 'haunted.nope.seat',
  };
}

/**
 * Nothing is judged until every seat is filled; then the player learns how many are right, but not
 * which.
 */
function seatMedallion(turn: Turn, index: number): void {
  const { sock, data, flags } = turn.run;
  sock[index] = turn.used;
  take(turn, turn.used);
  if (!RING.every((_, place) => sock[place])) return;
  // perm gives, for each seat, the place in RING of the friend who belongs there. If perm[0] is 2,
  // seat 0 wants Nightraven's medallion.
  const right = data.ring.perm.filter((friend, place) => sock[place] === medallionOf(RING[friend])).length;
  if (right < RING.length) {
    say(turn, t('haunted.hall.ring-right', { n: right }));
    return;
  }
  // Both seat rules ask for !ringDone, so from here on no medallion can be moved.
  flags.ringDone = 1;
  say(turn, t('haunted.say.ringDone'), 'hum');
}

/**
 * The seat and its flag must be emptied together: with the flag left set, the seat would refuse
 * the next medallion. The medallion goes back into the bag, ready for another seat.
 */
function takeBack(turn: Turn, index: number): void {
  const { sock, flags } = turn.run;
  const medallion = sock[index];
  if (medallion) give(turn, medallion);
  sock[index] = null;
  delete flags[`s${index}`];
}
