// How the cards arrive, for each kind of match, and what follows when there is no showcase.
import { haptic } from '../../../../base/ui/feel';
import { findAll } from '../../../../base/ui/page';
import { ritualCardHit, ritualDrone } from '../card';
import { bump, EASE, heavyHit, move, pulse, ringBurst, shine } from './effects';
import type { Slot } from './scene';
import type { Show } from './show';
import { lockIn, spotlight } from './showcase';

const STILL_HOLD_MS = { solo: 1600, other: 1100 };
/** `stagger` is between two cards' flights, `gap` between their landings. */
const CROWD_PACE = {
  brisk: { flight: 340, stagger: 24, gap: 48 },
  usual: { flight: 420, stagger: 50, gap: 105 },
  slow: { flight: 420, stagger: 90, gap: 160 },
};
/**
 * `showcasePlan` counts on these numbers without reading them: the 540 and 680 in its `arrivalMs`
 * are the usual flight of 420 plus `settle`, and `restAfterLocal`. Change them together, or the
 * showcase starts at the wrong moment. The same goes for the times of VERSUS and TEAMS.
 */
const CROWD = {
  settle: 120,
  localLate: 120,
  restAfterLocal: 680,
  rest: 460,
  hold: { solo: 1150, found: 800 },
};
const BRISK = { spot: 760, afterLock: 340 };
const VERSUS = { flight: 420, stagger: 70, hit: 336, pan: 0.6, mark: 60, burst: 200, clash: 220, hold: 1220 };
const TEAMS = { drop: 300, stagger: 75, settle: 340, gap: 36, localLate: 80, rest: 620, hold: 950 };
/**
 * `hitAt` is half of `ms`, which is when the pulse is at its largest, so that sound and size peak
 * together.
 */
const LANDING = {
  local: { scale: 1.22, ms: 560, hitAt: 280, shineAt: 440, bump: 1.1 },
  other: { scale: 1.1, ms: 440, hitAt: 220, shineAt: 340, bump: 1.06 },
};

export function enter(show: Show): void {
  const { kind } = show;
  // Asked first, so that reduced motion keeps every kind of match out of the moving entrances.
  if (show.isStill) standStill(show);
  else if (kind === 'solo' || kind === 'found') enterCrowd(show, kind);
  else if (kind === 'versus') enterVersus(show);
  else enterTeams(show);
}

function standStill(show: Show): void {
  if (!show.plan || !show.isOnline) show.armSkip();
  // A plan has an exit time of its own. Without one, the still cards are held for 1.6 seconds in
  // solo and 1.1 seconds otherwise.
  if (!show.plan) show.at(show.kind === 'solo' ? STILL_HOLD_MS.solo : STILL_HOLD_MS.other, show.exit);
}

function enterCrowd(show: Show, kind: 'solo' | 'found'): void {
  const { slots, plan, isBrisk } = show;
  // The slow pace is left for a found match with no showcase to follow.
  const unhurried = kind === 'solo' || show.wantsShowcase ? CROWD_PACE.usual : CROWD_PACE.slow;
  const { flight, stagger, gap } = isBrisk ? CROWD_PACE.brisk : unhurried;
  const stage = show.part('stage').getBoundingClientRect();
  // A card's box has to be read before its flight starts, because the rectangle includes
  // transforms and the first frame applies at once. Reading them all first also avoids a fresh
  // style calculation between cards.
  const boxes = slots.map(({ el }) => el.getBoundingClientRect());
  for (const [index, slot] of slots.entries())
    dealOut(slot, index, boxes[index], stage, flight, index * stagger);

  const count = slots.length;
  // When the last card has been dealt and has settled. Ten cards at the usual pace give 9 * 50 +
  // 420 + 120 = 990 ms.
  const arrival = (count - 1) * stagger + flight + CROWD.settle;
  const length = plan?.end ?? arrival + (isBrisk ? 48 * count + 1900 : 110 * count + 1800);
  if (kind === 'solo') ritualDrone(length / 1000);
  landAll(show, arrival, gap, CROWD.localLate);
  // From here on the plan's timeline decides; only the arrival is shared.
  if (plan) return;

  const local = slots.find(({ isLocal }) => isLocal);
  // For the ten cards above with a local player: 990 + 9 * 105 + 680 = 2615 ms, the same as the
  // plan's arrival time.
  const restAt = arrival + (count - 1) * gap + (local ? CROWD.restAfterLocal : CROWD.rest);
  if (!isBrisk) {
    holdThenLeave(show, restAt, restAt + CROWD.hold[kind]);
    return;
  }
  // The lock waits for the spotlight on the player's own card, and follows at once when there is
  // no such card.
  const lockAt = restAt + (local ? BRISK.spot : 0);
  if (local) show.at(restAt, () => spotlight(show, local, 0, BRISK.spot));
  show.at(lockAt, () => lockIn(show));
  show.at(lockAt + BRISK.afterLock, show.exit);
}

/** From the middle of the stage, face down, to its place. */
function dealOut(
  { el }: Slot,
  index: number,
  box: DOMRect,
  stage: DOMRect,
  duration: number,
  delay: number,
): void {
  // The way from the card's place to the middle of the stage, since `translate` counts from the
  // place. With the stage's centre at 500 and the card's at 200, it starts 300 to the right and is
  // 30 away at three quarters of the flight.
  const x = stage.x + stage.width / 2 - (box.x + box.width / 2);
  const y = stage.y + stage.height / 2 - (box.y + box.height / 2);
  // Between -8 and 8 degrees, fixed by the index: card 1 gets 37 % 17 - 8 = -5, and so starts at
  // -305 degrees.
  const tilt = ((index * 37) % 17) - 8;
  const frames = {
    translate: [`${x}px ${y}px`, `${x / 10}px ${y / 10}px`, '0 0'],
    scale: [0.35, 1.12, 1],
    rotate: [`${tilt - 300}deg`, `${0.2 * tilt}deg`, '0deg'],
    opacity: [0, 1, 1],
    offset: [0, 0.75, 1],
  };
  move(el, frames, duration, { delay, easing: EASE.fly });
  // The back stays opaque for the first half of the flight and fades during the second, which
  // uncovers the face.
  move(el.querySelector('.pc-back'), { opacity: [1, 1, 0] }, duration, { delay });
}

function enterVersus(show: Show): void {
  const { slots } = show;
  const reach = 0.7 * show.part('stage').clientWidth + 80;
  const leftCount = slots.filter(({ group }) => group === 0).length;
  // The cards nearest the middle fly first. With three on the left, places 0, 1 and 2 wait 140, 70
  // and 0 ms; on the right it is 0, 70 and 140.
  const delays = slots.map(
    ({ group, place }) => (group === 0 ? leftCount - 1 - place : place) * VERSUS.stagger,
  );
  for (const [index, slot] of slots.entries()) {
    const side = sideOf(slot);
    // Every pose has the same functions in the same order, so the browser blends them one by one.
    // `side` mirrors the movement, and a negative `x` means beyond the place, towards the other
    // team.
    const pose = (x: number, turn: number, skew: number, scale: number) =>
      `perspective(700px) translateX(${side * x}px) rotateY(${side * turn}deg) skewX(${side * skew}deg) scale(${scale})`;
    const transform = [pose(reach, 80, 14, 0.9), pose(-14, 0, 0, 1.08), pose(0, 0, 0, 1)];
    const options = { delay: delays[index], easing: 'cubic-bezier(.15,.8,.3,1)' };
    move(slot.el, { transform, opacity: [0, 1, 1], offset: [0, 0.78, 1] }, VERSUS.flight, options);
    // The sound comes just after the card passes its furthest point, at 0.78 of 420 ms, and is
    // panned to the card's side.
    show.at(delays[index] + VERSUS.hit, () => ritualCardHit(index, side * VERSUS.pan));
    show.at(delays[index] + VERSUS.flight, () => {
      shine(slot);
      bump(slot, LANDING.other.bump);
    });
  }
  const arrival = Math.max(...delays) + VERSUS.flight;
  landVersusMark(show, arrival);
  show.at(arrival + VERSUS.clash, () => clash(show));
  if (!show.plan) holdThenLeave(show, arrival + VERSUS.clash, arrival + VERSUS.hold);
}

function landVersusMark({ overlay }: Show, arrival: number): void {
  const frames = {
    scale: [3, 0.9, 1],
    rotate: ['-12deg', '0deg', '0deg'],
    opacity: [0, 1, 1],
    offset: [0, 0.7, 1],
  };
  const landing = { delay: arrival + VERSUS.mark, easing: 'cubic-bezier(.3,.7,.3,1.4)' };
  move(overlay.querySelector('.pci-vs > b'), frames, 320, landing);
  const burst = { scale: [0.3, 7], opacity: [0.9, 0] };
  // Without `fill: 'none'`, the default of `move` would show the burst's first frame, nearly
  // opaque, during the whole delay.
  move(overlay.querySelector('.pci-vs > i'), burst, 520, { delay: arrival + VERSUS.burst, fill: 'none' });
}

function clash({ part, slots }: Show): void {
  heavyHit();
  move(part('flash'), { opacity: [0.55, 0] }, 220);
  pulse(part('stage'), 1.035, 300);
  for (const slot of slots) {
    // The cards recoil 10 pixels away from the middle. This uses `translate`, which adds to the
    // `transform` of the flight instead of replacing it.
    move(slot.el, { translate: ['0', `${sideOf(slot) * 10}px`, '0'] }, 260);
    if (slot.isLocal) ringBurst(slot);
  }
}

function enterTeams(show: Show): void {
  const boxes = findAll('.pci-group', show.overlay);
  const frames = { translate: ['0 -40px', '0 0'], scale: [0.85, 1], opacity: [0, 1] };
  for (const [index, box] of boxes.entries())
    move(box, frames, TEAMS.drop, { delay: index * TEAMS.stagger, easing: 'cubic-bezier(.2,.9,.3,1.2)' });
  const arrival = (boxes.length - 1) * TEAMS.stagger + TEAMS.settle;
  landAll(show, arrival, TEAMS.gap, TEAMS.localLate);
  // The late landing of the player's own card is not counted separately: its 80 ms fall within the
  // rest of 620.
  const restAt = arrival + TEAMS.gap * (show.slots.length - 1) + TEAMS.rest;
  if (!show.plan) holdThenLeave(show, restAt, restAt + TEAMS.hold);
}

/** The player's own card lands last, and a little late. */
function landAll(show: Show, from: number, gap: number, localLate: number): void {
  // Sorted into a copy, because the order of `slots` also decides the fly-out. The others keep
  // their order among themselves.
  const inOrder = show.slots.toSorted((one, other) => Number(one.isLocal) - Number(other.isLocal));
  for (const [index, slot] of inOrder.entries()) {
    const landing = slot.isLocal ? LANDING.local : LANDING.other;
    const landsAt = from + index * gap + (slot.isLocal ? localLate : 0);
    show.at(landsAt, () => pulse(slot.el, landing.scale, landing.ms, 0.5));
    show.at(landsAt + landing.hitAt, () => {
      ritualCardHit(index, 0);
      if (!slot.isLocal) return;
      ringBurst(slot);
      haptic('light');
    });
    show.at(landsAt + landing.shineAt, () => {
      shine(slot);
      bump(slot, landing.bump);
    });
  }
}

function holdThenLeave(show: Show, skipFrom: number, exitAt: number): void {
  show.at(skipFrom, show.armSkip);
  show.at(exitAt, show.exit);
}

function sideOf({ group }: Slot): number {
  return group === 0 ? -1 : 1;
}
