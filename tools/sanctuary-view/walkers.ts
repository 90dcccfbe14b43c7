// Creatures at every kind of work round the buildings of a scene.
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import type { SanctuaryScene, SanctuaryWalker } from '../../src/stage/viewers/protocol/sanctuary';

const ACTIVITIES = ['spar', 'study', 'cast', 'gather', 'hammer', 'rest', 'patrol', 'loot'];
const STAGES = [0, 1, 2] as const;
const EACH = 2;
const WALK_EVERY_MS = 7000;

/**
 * Keeps nothing between calls: places and works follow from the scene and `now` alone, and a
 * creature has the same id each time.
 */
export function busyWalkers({ facilities }: SanctuaryScene, now: number): SanctuaryWalker[] {
  return facilities.flatMap(({ id, x, by, w }, index) =>
    Array.from({ length: EACH }, (_, place): SanctuaryWalker => {
      // Counts on through all buildings, so the building at index 3 has numbers 6 and 7, and
      // neighbours differ in species, stage and work.
      const number = index * EACH + place;
      // Walking and working take turns of seven seconds, shifted by a third of a turn per number.
      // At 7000 ms number 0 works (1 is odd) while number 3 walks (2 is even).
      const isWalking = Math.floor(now / WALK_EVERY_MS + number / 3) % 2 === 0;
      // A walker goes round by one radian in 2.5 seconds; one at work stands at the fixed angle of
      // its number.
      const angle = number + (isWalking ? now / 2500 : 0);
      const at = {
        x: Math.round(x + Math.cos(angle) * w * 0.7),
        y: Math.round(by + 30 + Math.sin(angle) * 40),
      };
      return {
        id: `w${number}-${id}`,
        sp: SPECIES_IDS[number % SPECIES_IDS.length],
        stage: STAGES[number % 3],
        ...at,
        mv: isWalking ? 1 : 0,
        ...(!isWalking && { act: ACTIVITIES[number % ACTIVITIES.length], fx: x, fy: by }),
      };
    }),
  );
}
