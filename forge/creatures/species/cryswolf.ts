// A pale wolf that chimes as it runs: its ruff and tail are prisms in the colours of the aurora.
import {
  above,
  any,
  below,
  brush,
  build,
  bunch,
  cheekFur,
  chestFur,
  collar,
  type Design,
  ears,
  eyes,
  HEAD,
  jagged,
  legFur,
  mantle,
  muzzle,
  onLimb,
  onTube,
  patch,
  quadruped,
  skull,
  sprout,
  TORSO,
  TRUNK,
  UP,
  WOLF,
} from '../kit';

/**
 * Builds a four-legged wolf and hangs crystals on it in two colourings, ROSE for the collar and
 * forelegs, MINT for the forehead, mantle and tail. One skeleton serves all the stages, and growth
 * comes from larger by values and from added parts. Leg fur and mantle start at stage 1, and the
 * foreleg crystals at stage 2. The body must be built first, and the tail brushed before its
 * crystals are placed.
 */
const FUR = '#cfc6f7';
const DUSK = '#6a58c9';
const WHITE = '#fcfaff';
const ROSE = { kind: 'crystal', color: ['#8f4fe8', '#ff7fd0', '#ffe6f7'] } as const;
const MINT = { kind: 'crystal', color: ['#4f7fe8', '#5ff0dc', '#eafffb'] } as const;

export const cryswolf: Design = (creature) => {
  const body = quadruped(creature, build(creature, WOLF), FUR, {
    kind: 'paw',
    color: WHITE,
    claws: creature.by(undefined, undefined, '#ff7fd0'),
  });
  skull(creature, FUR);
  muzzle(creature, {
    color: WHITE,
    long: creature.by(0.34, 0.62, 0.85),
    wide: 0.32,
    nose: '#3a2a78',
    fangs: creature.by(0, 0.06, 0.14),
  });
  eyes(creature, 'round', {
    iris: ['#7a1f9c', '#ff8fdc'],
    pupil: 'star',
    core: '#ffffff',
    pupilSize: 0.5,
    glint: 0.5,
    ageing: 1.4,
    flick: 0.08,
  });
  ears(creature, {
    shape: 'pointed',
    long: creature.by(0.75, 0.95, 1.1),
    wide: 0.38,
    color: DUSK,
    inner: '#ffb8e6',
  });
  creature.gloss = '#ff7fd0';
  // The dark cap joins two areas, everything more than 0.55 above the head's centre height and a
  // patch on the brow, and roughens them as one shape so that no seam is cut between them.
  creature.mark(
    DUSK,
    HEAD,
    jagged(any(above(creature.head[1] + 0.55), patch(creature.onHead(0, 32).at, [0.18, 0.5, 0.5])), 0.04),
  );
  creature.mark(WHITE, HEAD, below(creature.head[1] - 0.28));
  creature.mark(
    DUSK,
    TORSO,
    jagged(patch(body.back(0.6).at, [body.girth * 1.1, body.girth * 0.75, body.girth * 2]), 0.1, 0.55),
  );
  creature.mark(WHITE, TRUNK, body.bib);
  cheekFur(creature, creature.by(2, 3, 3), creature.by(0.3, 0.48, 0.65), WHITE);
  chestFur(creature, body, WHITE);
  if (creature.stage > 0) legFur(creature, creature.by(0, 0.6, 0.95), DUSK);
  sprout(creature, creature.onHead(0, 44), {
    ...MINT,
    long: creature.by(0.45, 0.85, 1.6),
    wide: creature.by(0.15, 0.17, 0.22),
    comb: UP,
  });

  collar(
    creature,
    body,
    { count: creature.by(4, 5, 6), high: 0.42, droop: creature.by(0.5, 0.3, 0.35) },
    { ...ROSE, long: creature.by(0.55, 1, 1.5) },
  );
  // The empty list is the value for stage 0, which the test already keeps out. Stage 1 passes one
  // position along the back and stage 2 passes two, each with the same three angles.
  if (creature.stage > 0)
    mantle(creature, body, creature.by([], [0.05], [0, 0.3]), [0, 32, 62], {
      ...MINT,
      long: creature.by(0, 1.4, 2.7),
      comb: [0, 0.3, -0.55],
    });
  const tube = brush(creature, body, {
    way: 'flowing',
    long: creature.by(1.5, 2.1, 3),
    wide: creature.by(0.36, 0.45, 0.6),
    color: [DUSK, FUR],
  });
  // The crystals root at 0.62 along the tail but take the direction of its end, so they point the
  // way the tip does. The list holds the one requested sample, hence the index.
  bunch(creature, onTube(tube, 1, 0.62, 0.62).map((spot) => ({ ...spot, out: tube.end.out }))[0], 4, 28, {
    ...MINT,
    long: creature.by(1, 1.4, 2.1),
  });
  if (creature.stage === 2)
    bunch(creature, onLimb(creature, 'front_shin_L', 'front_paw_L', 0.3, [1, 0.4, -0.6]), 2, 30, {
      ...ROSE,
      long: 1.1,
      comb: UP,
    });
};
