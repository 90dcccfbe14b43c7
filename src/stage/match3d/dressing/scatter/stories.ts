// Traces of someone who was here: a camp, a lost cart, a fallen drone, a cairn.
import type { GroundPoint } from '../../../kit3d/geometry';
import { around } from '../ground-shapes';
import type { Composer } from './composer';
import type { StoryKind } from './compositions';
import { pointIn, TURN } from './draft';

/**
 * What a story gets to work with. The stories destructure it, so `prop` and `rng` must work
 * without `this`.
 */
interface Vignette {
  site: GroundPoint;
  angle: number;
  rng(): number;
  /** Stands the first of `letters` that the map has. */
  prop(letters: string, at: GroundPoint, scale: number, rot?: number): void;
}

const COVER_GAP = 50;
/**
 * The relaxed set gives up space to cover, spawns and free arms, for maps where the strict one
 * finds no room.
 */
const DEMANDS = {
  strict: { edgeWeight: 0.15, coverGap: 90, spawnGap: 260, arm: 70 },
  relaxed: { edgeWeight: 0.15, coverGap: 60, spawnGap: 230, arm: 40 },
};

const STORIES: Record<StoryKind, (vignette: Vignette) => void> = {
  cart({ site, angle, prop }) {
    prop('w', site, 1.05, angle);
    prop('j', around(site, angle, 120, 100), 0.45);
  },
  ritual({ site, angle, prop, rng }) {
    prop('z', site, 1.1);
    for (let i = 0; i < 4; i++) prop('m', around(site, (i / 4) * TURN + angle, 130, 110), 0.4 + 0.15 * rng());
  },
  drone({ site, angle, prop }) {
    prop('d', site, 1.2, angle);
    prop('j', around(site, angle, 115, 95), 0.5);
    prop('b', around(site, angle, -95, -80), 0.6, angle + 0.6);
  },
  banner({ site, angle, prop }) {
    prop('q', site, 1.2, angle);
    // Letters are listed by preference: a drum where the map has one, otherwise pebbles.
    prop('fj', around(site, angle, 100, 80), 0.5);
  },
  cairn({ site, angle, prop }) {
    prop('u', site, 1.1, angle);
    prop('j', around(site, angle, 95, 80), 0.4);
  },
  camp({ site, angle, prop }) {
    prop('y', site, 1.15, angle);
    prop('z', around(site, angle, 125, 105), 0.85);
    prop('gfj', around(site, angle, -110, -90), 0.8, angle + 1.1);
  },
};

export function tellStories(composer: Composer, matchSeed: number): void {
  const { story, story2, stories } = composer.composition;
  // With three stories in the list, seed 7 picks index 1. A map without a list tells the same
  // story in each match.
  tell(composer, stories ? stories[matchSeed % stories.length] : story);
  if (story2) tell(composer, story2);
}

function tell(composer: Composer, story: StoryKind): void {
  const { draft } = composer;
  const site = composer.anchor({
    tries: 700,
    relaxFrom: 300,
    draw: () => pointIn(draft, 0.12, 0.76, 0.3, 0.5),
    score(site, relaxed) {
      const demands = relaxed ? DEMANDS.relaxed : DEMANDS.strict;
      if (!composer.suits(site, demands) || draft.field.freeArms(site, demands.arm, 0.85 * demands.arm) < 4)
        return undefined;
      // Prefers sites far from the other anchors, but beyond 700 units more distance earns
      // nothing.
      return Math.min(composer.toNearestAnchor(site), 700);
    },
  });
  // Without a site the story is left out, and no angle is drawn.
  if (!site) return;
  STORIES[story]({
    site,
    angle: draft.rng() * TURN,
    rng: draft.rng,
    prop(letters, at, scale, rot) {
      // The order of `letters` decides, not that of the map: 'gfj' on a map with both f and j
      // stands the f.
      const letter = [...letters].find((candidate) => composer.letters.includes(candidate));
      // When the map has none of the letters, code 0 is used, so something still stands there.
      composer.landmark(at, letter ? composer.code(letter) : 0, scale, rot, COVER_GAP);
    },
  });
}
