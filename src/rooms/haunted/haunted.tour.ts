/*
 * Describes the stops at which a tour shows the haunted house, from the map card and the hall to
 * the locks, the escape and the speed board. A stop pairs a change, which plays a run up to a
 * given step in the save, with an open that calls the real entry points. Some add taps to get
 * deeper and a selector to wait for. The stops share a fixed time and are built from one another
 * by spreading, so a change to a shared piece reaches all that use it.
 */
import { go } from '../../base/ui/navigation';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { setFields } from '../../game/core/records';
import { finish, restart } from '../../game/meta/haunted/runs';
import { playThrough, type Step } from '../../game/meta/haunted/testing';
import type { SaveRecord } from '../../game/meta/save-record';
import { enterHaunted, startHouseRun } from './entry';
import { finishHouseRun } from './escape/finish';
import { openSpeedBoard } from './escape/speed-board';
import { SONG_MS } from './locks/widgets';

const time = '2026-10-20T12:00Z';
/** The first note lasts until it has been seen at every size. */
const HELD_MS = 3_600_000;
/**
 * The primary button of the celebration. Before the last stage it leads on to the next one, so
 * tapping it n times reaches stage n, counted from 0.
 */
const NEXT = '#hauntedEscape .btn.primary';
/**
 * Four rows with times 9.1 seconds apart, from 48.2 to 75.5 seconds. The third is marked as the
 * player's own.
 */
const ROWS = ['Wednesday', 'A Name As Long As They Go', 'Boo', 'Mira'].map((name, index) => ({
  name,
  sp: ['gravemoth', 'voltfox'][index % 2],
  ms: 48_200 + index * 9100,
  isOwn: index === 2,
}));

/**
 * Prepares a save whose run has been played up to the given step. The return type promises a
 * change, so other stops can call it and build on it.
 */
function after(step: Step, isSpeedRun = false): Omit<Stop, 'open'> & { change: NonNullable<Stop['change']> } {
  const change = (save: SaveRecord, now: number) => {
    // The run gets a time 65.3 seconds before now, the same length that the speed result sets by
    // hand.
    const run = restart(save, 7, isSpeedRun, now - 65_300);
    run.flags.introSeen = 1;
    playThrough(run, step);
    // Lifts the trophies to at least 500 and leaves a higher number as it is.
    save.trophies = Math.max(save.trophies, 500);
  };
  return { time, change };
}

/**
 * Finishes the run within the change, so the save already counts as escaped when the screen opens.
 * The speed board needs this, or it would only show a toast.
 */
const ESCAPED = {
  time,
  change(save: SaveRecord, now: number) {
    after('free_ashpanther').change(save, now);
    finish(save);
  },
};
/**
 * Leaves the run won but not finished, because finishHouseRun does that itself and shows nothing
 * when there is no outcome.
 */
const WON = { ...after('free_ashpanther'), open: () => finishHouseRun(startHouseRun) };

/**
 * Goes through the hall: starts the run, taps the thing that is locked and waits for the widget in
 * its panel.
 */
function lock(step: Step, thing: string): Stop {
  return { ...after(step), open: startHouseRun, taps: [`[data-thing=${thing}]`], waitsFor: '.hh-widget' };
}

export const TOUR: Tour = {
  'haunted-map-card': {
    ...after('free_mistviper'),
    open: () => go('world'),
    waitsFor: '[data-enter=haunted]',
  },
  'haunted-entry': { ...ESCAPED, open: enterHaunted },
  'haunted-story': { time, open: startHouseRun, waitsFor: '.hh-story-card' },
  'haunted-hall': { ...after('flue'), open: startHouseRun, taps: ['[data-thing=mistviper]'] },
  'haunted-hall-late': { ...after('lanternLit', true), open: startHouseRun },
  'haunted-notebook': { ...after('free_nightraven'), open: startHouseRun, taps: ['.hh-bar > :last-child'] },
  'haunted-dials': lock('foundTome', 'nightraven'),
  'haunted-song': {
    ...lock('gemsPlaced', 'gravemoth'),
    open() {
      // Must come before the run starts, so that the widget finds the long times when the song
      // begins.
      setFields(SONG_MS, { glow: HELD_MS, perNote: HELD_MS });
      startHouseRun();
    },
    waitsFor: '.hh-crystal.glowing',
  },
  'haunted-keypad': lock('pawDone', 'shadowpanther'),
  'haunted-escape': WON,
  'haunted-escape-frame': { ...WON, taps: [NEXT, NEXT] },
  'haunted-escape-loot': { ...WON, taps: [NEXT, NEXT, NEXT] },
  'haunted-speed-result': {
    ...WON,
    // Plays the same steps as a speed run, then fixes its length, so the card shows the same time
    // at each visit.
    change(save, now) {
      after('free_ashpanther', true).change(save, now);
      if (save.haunted?.run) save.haunted.run.ms = 65_300;
    },
  },
  'haunted-board': {
    ...ESCAPED,
    // Hands over ROWS in place of the backend's board, so the picture needs no connection.
    open: () => openSpeedBoard(undefined, async () => ROWS),
    waitsFor: '.hh-place',
  },
};
