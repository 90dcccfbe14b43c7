// The way through the hall as a list of flags, each with three hints from vague to exact.
import { t } from '../../core/texts';
import type { HauntedRun } from '../save/parts/haunted';

// biome-ignore format: a row for each friend
export const STEPS = [
  'gotKey', 'chestOpen', 'leverGear', 'flue', 'free_mistviper',
  'free_phantomfang',
  'foundTome', 'free_nightraven',
  'gotGreen', 'gotBlue', 'gemsPlaced', 'free_gravemoth',
  'pawDone', 'free_shadowpanther',
  'ringDone', 'lanternLit', 'free_ashpanther',
] as const;

const DIRECTNESS = [1, 2, 3] as const;

/** Asking again at the same step gives a plainer hint; the plainest repeats. */
export function hint({ flags, hintAt }: HauntedRun): string {
  const step = STEPS.findIndex((flag) => !flags[flag]);
  if (step < 0) return t('haunted.hint.none');
  const asked = hintAt[step] ?? 0;
  hintAt[step] = asked + 1;
  return t(`haunted.hint.${STEPS[step]}.${DIRECTNESS[Math.min(asked, DIRECTNESS.length - 1)]}`);
}

export function stepsDone({ flags }: HauntedRun): number {
  return STEPS.filter((flag) => flags[flag]).length;
}
