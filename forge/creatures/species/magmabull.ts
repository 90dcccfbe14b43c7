// A calf of cooling lava. A volcano rises on its shoulders, and at last it rears up on two hooves.
import {
  above,
  add,
  all,
  arms,
  type BipedBody,
  BRUTE,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  cracks,
  cuff,
  type Design,
  dots,
  ears,
  either,
  eyes,
  fan,
  GIANT,
  HEAD,
  hoop,
  horn,
  muzzle,
  onLimb,
  patch,
  quadruped,
  skull,
  TRUNK,
  tail,
  UP,
  type V3,
  volcano,
} from '../kit';

/**
 * Builds a bull of cracked lava that walks on four legs until stage 2, when it stands on two and
 * gains arms. Either way the result is held as one body, so the head, glow and tail steps below
 * are written once. Only the volcano at the end needs to ask again how the body stands, because
 * its seat is found differently. Fire colours are shared by the flames, horns and crater, which
 * ties the parts together.
 */
const CRUST = '#523c46';
const SOOT = '#2c2028';
const SNOUT = '#e8a488';
const LAVA = '#ff8a1f';
const HOT = ['#e8401c', '#ff9a24', '#fff08a'];
const FIRE = { kind: 'flame', color: ['#ff5a1c', '#ff8a24'], core: '#ffe566' } as const;

export const magmabull: Design = (creature) => {
  const hooves = { kind: 'hoof', color: '#e8561f' } as const;
  // The upright branch passes through goliath, which adds the arms and returns the same body, so
  // they exist before the head is started and the arm cracks are painted.
  const body =
    creature.stage < 2
      ? quadruped(
          creature,
          build(creature, BRUTE, { legs: creature.by<V3>([0.4, 0.28, 0.33], [0.64, 0.36, 0.43], [0, 0, 0]) }),
          CRUST,
          hooves,
        )
      : goliath(
          creature,
          biped(
            creature,
            build(creature, GIANT, { legs: [0.9, 0.5, 0.65], neck: [1.85, 1.3], chest: 1.6, hips: 1.15 }),
            CRUST,
            hooves,
          ),
        );
  // Passing undefined leaves the size to skull's own default on four legs.
  skull(creature, CRUST, { size: creature.stage === 2 ? [1.15, 1, 1.05] : undefined });
  muzzle(creature, {
    color: SNOUT,
    long: creature.by(0.3, 0.45, 0.55),
    wide: 0.56,
    smile: creature.by(1.2, 0.3, -0.5),
    lip: '#5a2020',
  });
  eyes(creature, 'fierce', {
    iris: ['#e8401c', '#ffd23c'],
    white: '#fff3d6',
    top: creature.by(0.16, 0.25, 0.25),
    high: 12,
    apart: 33,
    size: 0.92,
  });
  creature.mark(SNOUT, /^head/, patch(add(creature.head, [0, -0.42, 1.25]), [0.82, 0.5, 0.62]));
  ears(creature, { shape: 'leaf', long: 0.6, wide: 0.25, color: CRUST, inner: SNOUT, root: 82, lean: 100 });
  // Runs out first, then up and a little forward, the curve of a bull's horn.
  horn(creature, creature.onHead(85, 42), {
    way: [
      [0.45, 0.05, 0],
      [0.85, 0.3, 0.15],
      [0.85, 0.8, 0.35],
    ],
    size: creature.by(0.65, 1.4, 2),
    radius: creature.by(0.22, 0.32, 0.42),
    color: HOT,
    glow: true,
  });
  fan(creature, creature.onHead(0, 70), 3, 60, {
    ...FIRE,
    long: creature.by(0.6, 0.7, 0.9),
    toward: [0, 1, 0.4],
  });
  // The ring's distance forward follows the snout: 1.42 goes with a length of 0.45 and 1.52 with
  // 0.55. A longer muzzle needs the same added here.
  if (creature.stage > 0)
    creature.add(
      'head',
      hoop(add(creature.head, [0, -0.52, creature.by(0, 1.42, 1.52)]), [0, 0.3, 1], 0.22, 0.055, [
        '#e8901c',
        '#ffe27a',
      ]),
    );
  // Cut to a disc at the back of the head, so the cracks leave the face clear.
  creature.shine(LAVA, HEAD, all(cracks(0.75, 0.04), dots([creature.onHead(180, 40)], 1)));
  // The height limit of three quarters of the hips keeps the glow off the lower legs. Wider
  // spacing goes with thicker lines on larger bodies.
  creature.shine(
    LAVA,
    either(TRUNK, /leg_|^arm/),
    all(cracks(creature.by(0.75, 1, 1.5), creature.by(0.04, 0.05, 0.065)), above(body.hips[1] * 0.75)),
  );
  // The tail is built inside the call because only its end is needed, as the root of the flames.
  bunch(
    creature,
    tail(creature, body, 'raised', creature.by(1.3, 2, 2.6), [0.16, 0.11, 0.11], SOOT).end,
    3,
    35,
    {
      ...FIRE,
      long: creature.by(0.7, 1, 1.3),
      toward: UP,
    },
  );

  // On four legs the seat is a place along the back. Upright, it is looked up on the spine from
  // the chest, towards up and behind, then moved 0.2 further back so the cone clears the head.
  const hump =
    creature.stage < 2
      ? body.back(creature.by(0.85, 0.3, 0))
      : beside(creature.spot(/spine/, body.chest, [0, 1, -0.9]), [0, 0, -0.2]);
  volcano(creature, hump, creature.by(0.5, 1.05, 1.45), [SOOT, '#5f444a'], HOT);
};

/**
 * Adds heavy arms, cuffs and shoulder shards to the upright body and returns that body unchanged
 * in identity, so the call can sit inside the choice of body. The shards start at share 0 of the
 * upper arm, right at the shoulder.
 */
function goliath(creature: Creature, body: BipedBody): BipedBody {
  arms(creature, body, {
    elbow: [1, -1.1, 0],
    hand: [0.1, -1.1, 0.8],
    radii: [0.98, 0.72, 0.82],
    color: CRUST,
    hands: SOOT,
  });
  cuff(creature, 'forearm_L', 'hand_L', 0.55, ['#e8901c', '#ffe27a'], 0.3);
  bunch(creature, onLimb(creature, 'arm_L', 'forearm_L', 0, [0.8, 1, 0]), 2, 40, {
    kind: 'shard',
    long: 1.2,
    color: [SOOT, '#8a3a2c', LAVA],
  });
  return body;
}
