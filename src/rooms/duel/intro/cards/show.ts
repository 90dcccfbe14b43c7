// One running intro, as its entrances and its showcase see it.
import type { CardIntroKind } from '../types';
import type { ShowcasePlan } from './plan';
import type { Scene } from './scene';

export interface Show extends Scene {
  kind: CardIntroKind;
  isStill: boolean;
  isStorybook: boolean;
  /** The storybook's quicker pace, for matches that no peer waits for. */
  isBrisk: boolean;
  isOnline: boolean;
  /** The showcase was asked for, even if the brisk pace leaves it out. */
  wantsShowcase: boolean;
  /** Only where the showcase runs. */
  plan?: ShowcasePlan;
  /** Milliseconds from the start; every step is scheduled then. */
  at(ms: number, step: () => void): void;
  armSkip(): void;
  exit(): void;
}
