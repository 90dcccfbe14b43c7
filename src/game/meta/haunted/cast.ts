// Who is frozen in the hall, and what they say.
import { t } from '../../core/texts';
import type { HauntedRun } from '../save/parts/haunted';

/** The five who give a medallion; clues name them by their place in this list. */
export const RING = ['mistviper', 'phantomfang', 'nightraven', 'gravemoth', 'shadowpanther'] as const;
/**
 * Ashpanther stays out of RING because the fire bowl that frees this friend appears after
 * ringDone, which needs allFreed, which waits for everyone in RING. Adding it there would close
 * that circle and leave the hall without a way to its end.
 */
export const CAST = [...RING, 'ashpanther'] as const;

export type RingFriend = (typeof RING)[number];
export type Friend = (typeof CAST)[number];
/** "hero" is the player. */
export type Speaker = Friend | 'voidwyrm' | 'hero';

export interface HallLine {
  speaker?: Speaker;
  text: string;
}

/** Their own names in this story, the same in every language. */
const NAMES = {
  mistviper: 'Mistviper',
  phantomfang: 'Phantomfang',
  nightraven: 'Nightraven',
  gravemoth: 'Gravemoth',
  shadowpanther: 'Shadowpanther',
  ashpanther: 'Ashpanther',
  voidwyrm: 'Void',
};

export function speakerName(speaker: Speaker): string {
  return speaker === 'hero' ? t('haunted.story.you') : NAMES[speaker];
}

/**
 * No run counts as nobody free. The flag name, such as free_gravemoth, is also written out in the
 * conditions of the hall's objects and in STEPS, so a new pattern must reach those too.
 */
export function isFree(run: HauntedRun | null, friend: Friend): boolean {
  return Boolean(run?.flags[`free_${friend}`]);
}

export function lineOf(run: HauntedRun, friend: Friend): HallLine {
  return {
    speaker: friend,
    text: isFree(run, friend) ? t(`haunted.friend.${friend}`) : frozenText(run, friend),
  };
}

/**
 * Two friends have a second frozen text, for when the flue is open or the gems are placed but the
 * friend is not yet free. The others fall through to the plain line, whatever the flags say.
 */
function frozenText({ flags }: HauntedRun, friend: Friend): string {
  if (friend === 'mistviper' && flags.flue) return t('haunted.frozen.mistviperThawing');
  if (friend === 'gravemoth' && flags.gemsPlaced) return t('haunted.frozen.gravemothThawing');
  return t(`haunted.frozen.${friend}`);
}

export function introStory(): HallLine[] {
  return [
    { speaker: 'voidwyrm', text: t('haunted.story.intro1') },
    { speaker: 'hero', text: t('haunted.story.intro2') },
    { speaker: 'hero', text: t('haunted.story.intro3') },
    { speaker: 'hero', text: t('haunted.story.intro4') },
  ];
}

export function outroStory(): HallLine[] {
  return [
    { speaker: 'ashpanther', text: t('haunted.story.outro1') },
    { speaker: 'voidwyrm', text: t('haunted.story.outro2') },
    { speaker: 'mistviper', text: t('haunted.story.outro3') },
    { speaker: 'voidwyrm', text: t('haunted.story.outro4') },
    { speaker: 'hero', text: t('haunted.story.outro5') },
  ];
}
