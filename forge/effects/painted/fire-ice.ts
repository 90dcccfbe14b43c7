// Painted sprites of fire and ice. A white particle shows them as they are.
import { both, dice, Paint, polar, roundNoise, shape, shifted, spike, TAU, union, wobble } from '../paint';
import { cloud, fireball, fireShape, starShape } from '../shapes';
import { cracks, crystal, crystalBurst, droplets, halo, lickRing, TONES } from './parts';

/**
 * Each entry is a function, so a sprite is painted only when it is called, and each call starts
 * from a new `Paint`. Seeds are fixed, which makes the result repeatable.
 */
export const FIRE_AND_ICE = {
  fire_burst: () => {
    // Joined before the tones are laid, so both parts are measured against one deepest place and
    // narrow bits stay in the outer tones.
    const body = union(
      fireball(9, 33, 0.5, 0.9),
      shape((brush) => droplets(brush, 11, 0.76, 0.86, 6, 0.032)),
    );
    return new Paint().cel(body, TONES.fire, { cuts: [0.07, 0.24, 0.46, 0.7], wander: 0.14, waves: 7 });
  },
  fire_ring: () =>
    new Paint().cel(lickRing(15, 0.56, 0.34, 0.11, 12), TONES.fire, {
      cuts: [0.16, 0.38, 0.62, 0.82],
      wander: 0.1,
    }),
  fire_scorch: () => {
    const body = wobble(
      shape((brush) => {
        // Noise from -1 to 1 keeps the radius between 0.54 and 0.78, and `roundNoise` meets itself
        // after a full turn.
        brush.blob(0, 0, (angle) => 0.66 + 0.12 * roundNoise(angle, 2.6, 5));
        const chance = dice(7);
        for (let index = 0; index < 13; index++) {
          // Spikes are 0.48 apart and move by at most 0.2, so they never swap places.
          const angle = (index / 13) * TAU + chance.signed() * 0.2;
          // Starting at 0.5, inside the blob's smallest radius, keeps every spike attached to it.
          brush.stroke([polar(angle, 0.5), polar(angle, chance.between(0.72, 0.92))], spike(0.1));
        }
      }),
      0.025,
      10,
      3,
    );
    // Multiplying by the body keeps the cracks from showing beyond its shaken outline.
    const cracked = both(
      body,
      shape((brush) => cracks(brush, 9, 0.06, 0.78, 0.05, 4)),
    );
    // Later fills lie over earlier ones. Where a crack covers half, the red fill and the orange
    // one after it leave only a quarter of the dark body, so the edges glow red.
    return new Paint()
      .cel(body, ['#4a1a0c', '#2a1210', '#170c0e'], { cuts: [0.12, 0.34] })
      .fill(cracked, '#e2400c')
      .cel(cracked, ['#ff7a1a', '#ffd75a'], { cuts: [0.4], wander: 0 });
  },
  // The lean adds 0.28 * y to the tone level, so the foot is brighter than the tip: a share of 0.4
  // counts as 0.54 at y = 0.5 but as 0.26 at y = -0.5.
  fire_tongue: () =>
    new Paint().cel(
      fireShape(
        [
          [0.02, 1.72, 0.36, 0.12],
          [-0.24, 1.06, 0.22, -0.2],
          [0.28, 1.18, 0.2, 0.16],
        ],
        0.86,
        0.26,
        [
          [-0.34, -0.4],
          [0.36, -0.58],
        ],
      ),
      TONES.fire,
      { cuts: [0.1, 0.3, 0.52, 0.76], lean: [0, 0.28] },
    ),
  fire_embers: () =>
    new Paint().cel(
      shape((brush) => {
        const chance = dice(17);
        for (let index = 0; index < 26; index++) {
          // Steps of 2.4 radians, close to the golden angle, scatter the embers without visible
          // spokes.
          const angle = index * 2.4;
          // The square root spreads them evenly by area instead of crowding the middle. The
          // farthest tip reaches about 0.806 + 1.5 * 0.085 = 0.934, just short of where `pixels`
          // begins to fade.
          const distance = 0.12 + Math.sqrt(index / 26) * 0.7;
          const size = chance.between(0.035, 0.085);
          // The quarter turn added to the angle points the longer tip, 1.5 sizes, away from the
          // centre.
          brush.poly(
            [
              [0, -size * 1.5],
              [size * 0.8, 0],
              [0, size * 1.3],
              [-size * 0.8, 0],
            ],
            ...polar(angle, distance),
            angle + Math.PI / 2,
          );
        }
      }),
      [TONES.fire[1], TONES.fire[2], TONES.fire[3], TONES.fire[4]],
      { cuts: [0.12, 0.36, 0.6], wander: 0 },
    ),
  // The calls run from the inside out: halo, crystals, and last the star, which is therefore in
  // front.
  ice_burst: () =>
    crystalBurst(halo(new Paint(), TONES.ice[2], 0.7, 0.55), 13, TONES.ice, 5).cel(
      starShape(12, 0.36, 0.26, 0.12),
      [TONES.ice[3], TONES.ice[4]],
      { cuts: [0.2] },
    ),
  ice_crack: () => {
    // The radius is 0.81 at each ninth of a turn and 0.64 halfway between; a whole number of
    // corners lets the outline close.
    const plate = wobble(
      shape((brush) =>
        brush.blob(0, 0, (angle) => 0.7 + 0.17 * Math.abs((((angle * 9) / TAU) % 1) - 0.5) * 2 - 0.06),
      ),
      0.015,
      9,
      4,
    );
    const cracked = shape((brush) => cracks(brush, 9, 0, 0.86, 0.045, 8));
    // Each tone is laid at 0.8 over the one before, so opacity grows inwards: 0.8, 0.96, 0.992.
    return new Paint()
      .cel(plate, ['#7cc4ee', '#a9e2fb', '#cdf2ff'], { cuts: [0.16, 0.5], alpha: 0.8 })
      .fill(cracked, '#2f73c0')
      .fill(
        shape((brush) => {
          // Must come before the cracks, as it moves only what follows. White lies up and to the
          // left, which leaves blue showing on the lower right.
          brush.shift(-0.014, -0.018);
          cracks(brush, 9, 0, 0.84, 0.028, 8);
        }),
        '#ffffff',
      );
  },
  ice_shards: () => {
    const paint = new Paint();
    for (const [x, height, width, turn] of [
      [-0.5, 0.86, 0.13, -0.46],
      [0.5, 0.94, 0.14, 0.42],
      [-0.24, 1.3, 0.17, -0.2],
      [0.27, 1.22, 0.16, 0.2],
      [0.02, 1.66, 0.22, 0.02],
      [-0.36, 0.5, 0.12, -0.5],
      [0.36, 0.52, 0.12, 0.5],
      [0.08, 0.6, 0.14, 0.1],
    ])
      crystal(paint, [x * 0.7, 0.82], { height, width, turn, ramp: TONES.ice });
    // Comes last because it measures what is already painted; it fills beneath, so the crystals
    // keep their edges.
    return paint.outline('#1d4f94', 0.02);
  },
  // Three colours, because lobes have just the tones 0, 1 and 2.
  ice_mist: () => new Paint().lobes(cloud(8, 8, 0.5, 0.36, 0.74), ['#8cc6ea', '#bfe6fa', '#effbff'], 5),
  ice_sparkle: () =>
    new Paint()
      .cel(
        shape((brush) => {
          for (let index = 0; index < 6; index++) {
            // The quarter turn back makes the first arm point straight up.
            const angle = (index / 6) * TAU - Math.PI / 2;
            brush.stroke([polar(angle, 0), polar(angle, 0.9)], spike(0.085));
            // Twigs leave the arm at 0.9 radians on both sides, the outer pair shorter to follow
            // its taper.
            for (const side of [-1, 1]) {
              brush.stroke(
                [
                  polar(angle, 0.42),
                  shifted(
                    polar(angle, 0.42),
                    Math.cos(angle + side * 0.9) * 0.26,
                    Math.sin(angle + side * 0.9) * 0.26,
                  ),
                ],
                spike(0.05),
              );
              brush.stroke(
                [
                  polar(angle, 0.64),
                  shifted(
                    polar(angle, 0.64),
                    Math.cos(angle + side * 0.9) * 0.15,
                    Math.sin(angle + side * 0.9) * 0.15,
                  ),
                ],
                spike(0.036),
              );
            }
          }
          // Hides where the blunt ends of the arms meet. It also sets the deepest place at about
          // 0.16, which is why the cuts are low enough for the thin arms to reach the brighter
          // tones.
          brush.disc(0, 0, 0.16);
        }),
        [TONES.ice[1], TONES.ice[2], TONES.ice[4]],
        { cuts: [0.07, 0.2], wander: 0 },
      )
      .glow(
        shape((brush) => brush.disc(0, 0, 0.4)),
        TONES.ice[2],
        0.2,
        0.7,
      ),
};
