// What the gallery hands to the room that it opens.
import type { SpeciesId, STAGE_KEY } from '../../src/game/rules/creatures';

export interface Visit {
  main: HTMLElement;
  sp: SpeciesId;
  stage: (typeof STAGE_KEY)[number];
  hat: string;
  say(text: string): void;
  offer(label: string, action: () => void): void;
}
