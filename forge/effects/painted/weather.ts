// Painted sprites of storm and water, with the plain shock ring and smoke.
import {
  both,
  dice,
  drop,
  formula,
  type Lobe,
  lens,
  lerp,
  noise,
  Paint,
  type Point,
  polar,
  roundNoise,
  shape,
  smoothstep,
  TAU,
  wobble,
} from '../paint';
import { cloud } from '../shapes';
import { droplets, halo, TONES } from './parts';

/**
 * Each entry builds its Paint anew. Most shapes here are drawn with one brush first and painted
 * after, so jets, drops and rings melt into one body and get no borders between them.
 */
export const STORM_AND_WATER = {
  shock_ring: () => {
    const radius = 0.88;
    const body = shape((brush) => {
      brush.blob(0, 0, () => radius);
      // The outer edge stays a plain circle; only the hole is ragged. Where both noises are 0 its
      // radius is 0.88 - 0.3 = 0.58.
      brush.cut(() =>
        brush.blob(
          0,
          0,
          (angle) => radius - 0.3 * (1 + 0.45 * roundNoise(angle, 4, 2) + 0.3 * roundNoise(angle, 11, 3)),
        ),
      );
    });
    // Three layers, each brighter and narrower: the whole ring, then from about 0.68 outwards,
    // then from about 0.78. The steps are only 0.01 wide, so the tones meet in a hard edge, and
    // the noise keeps that edge uneven. Cutting with the body keeps the brighter layers out of the
    // hole.
    return new Paint()
      .fill(body, '#b9bdd0', 0.55)
      .fill(
        both(
          body,
          formula((x, y) =>
            smoothstep(radius - 0.2, radius - 0.19, Math.hypot(x, y) + 0.03 * noise(x * 8, y * 8, 5)),
          ),
        ),
        '#dfe3f0',
      )
      .fill(
        both(
          body,
          formula((x, y) =>
            smoothstep(radius - 0.1, radius - 0.09, Math.hypot(x, y) + 0.02 * noise(x * 8, y * 8, 7)),
          ),
        ),
        '#ffffff',
      );
  },
  smoke_a: () => new Paint().lobes(cloud(44, 7, 0.44, 0.4), ['#9b98a6', '#c9c7d0', '#f6f5f8'], 7),
  storm_bolt: () => {
    const body = shape((brush) => {
      // The main bolt has to come first, since both branches start from its joints.
      const joints = brush.bolt([-0.92, 0.02], [0.92, 0], 0.13, 0.2, 6, 8);
      // Only x follows the joint; the end height is fixed. This branch goes down to 0.5, the other
      // up to -0.52.
      brush.bolt(joints[2], [joints[2][0] + 0.4, 0.5], 0.06, 0.08, 9, 4);
      brush.bolt(joints[5], [joints[5][0] + 0.34, -0.52], 0.055, 0.08, 12, 4);
    });
    return new Paint()
      .cel(body, [TONES.storm[1], TONES.storm[2], TONES.storm[4]], { cuts: [0.2, 0.48], wander: 0 })
      .glow(body, TONES.storm[2], 0.1, 0.5);
  },
  storm_orb: () => {
    // The order is the depth: glow, arcs, ball, then the blue sparks on its face. The arcs start
    // at 0.3, inside the ball of radius 0.5, so their roots are hidden.
    const paint = halo(new Paint(), TONES.storm[2], 0.9, 0.55);
    const arcs = shape((brush) => {
      for (let index = 0; index < 9; index++)
        brush.bolt(
          polar((index / 9) * TAU, 0.3),
          polar((index / 9) * TAU + 0.25, index % 2 ? 0.7 : 0.92),
          0.085,
          0.1,
          index + 3,
          4,
        );
    });
    paint.cel(arcs, [TONES.storm[1], TONES.storm[2], TONES.storm[3]], { cuts: [0.15, 0.4], wander: 0 });
    return paint
      .cel(
        wobble(
          shape((brush) => brush.disc(0, 0, 0.5)),
          0.03,
          9,
          3,
        ),
        TONES.storm,
        { cuts: [0.06, 0.18, 0.4, 0.66] },
      )
      .draw('#5fd4ff', (brush) => {
        brush.bolt([-0.32, -0.12], [0.06, -0.34], 0.03, 0.05, 3, 3);
        brush.bolt([0.08, 0.36], [0.36, 0.06], 0.03, 0.05, 5, 3);
      });
  },
  storm_ring: () => {
    const body = shape((brush) => {
      const chance = dice(11);
      // A positive and a negative step take turns round 0.7, so the number of points has to be
      // even for the zigzag to close. Both calls share one dice, so the second line gets other
      // jags than the first; swapping the calls changes both.
      const jagged = (jag: number): Point[] =>
        Array.from({ length: 30 }, (_, index) =>
          polar((index / 30) * TAU, 0.7 + (index % 2 ? 1 : -1) * 0.055 * jag * chance.between(0.4, 1.3)),
        );
      brush.line(jagged(1), 0.1, true);
      brush.line(jagged(1.5), 0.045, true);
      // Even sparks jump inwards to 0.46 and odd ones outwards to 0.92.
      for (let index = 0; index < 8; index++)
        brush.bolt(
          polar((index / 8) * TAU + 0.2, 0.68),
          polar((index / 8) * TAU + 0.34, index % 2 ? 0.92 : 0.46),
          0.05,
          0.04,
          index + 8,
          3,
        );
    });
    return new Paint()
      .cel(body, [TONES.storm[1], TONES.storm[2], TONES.storm[4]], { cuts: [0.2, 0.5], wander: 0 })
      .glow(body, TONES.storm[2], 0.08, 0.5);
  },
  water_crest: () => {
    const body = wobble(
      shape((brush) => {
        for (let index = 0; index < 5; index++) {
          const angle = (index / 5) * TAU;
          // The spine of a wave climbs from 0.3 to 0.79, then falls to 0.54 while its angle turns
          // back from 1.5 to 1.46. That last step makes the crest curl over.
          brush.stroke(
            [
              polar(angle, 0.3),
              polar(angle + 0.5, 0.62),
              polar(angle + 1.05, 0.79),
              polar(angle + 1.5, 0.7),
              polar(angle + 1.46, 0.54),
            ],
            drop(0.19, 0.55),
          );
        }
        // The ring joins the roots of the five waves, which start at 0.3, into one body.
        brush.ring(0, 0, 0.36, 0.16);
      }),
      0.01,
      9,
      2,
    );
    return new Paint().cel(body, TONES.water, { cuts: [0.12, 0.34, 0.62, 0.84], lean: [-0.08, -0.12] });
  },
  water_crown: () => {
    const body = wobble(
      shape((brush) => {
        const chance = dice(9);
        for (let index = 0; index < 9; index++) {
          // Runs from -1 at the left jet over 0 in the middle to 1 at the right.
          const across = (index - 4) / 4;
          // The middle jet is about twice as high as the outer ones. With a factor of 1 its tip
          // lies at 0.72 - 1.3 = -0.58, that of an outer one at 0.1.
          const height = lerp(1.3, 0.62, Math.abs(across)) * chance.between(0.82, 1.08);
          // The factors on `across` grow from 0.4 to 0.86, so the jets fan out as they rise. The
          // width shrinks towards the tip, but the last 14% gets a swelling of up to 0.03, like a
          // drop about to leave. It starts and ends at zero, so the edge has no step.
          brush.stroke(
            [
              [across * 0.4, 0.72],
              [across * 0.58, 0.3],
              [across * 0.72, 0.72 - height * 0.8],
              [across * 0.86, 0.72 - height],
            ],
            (along) =>
              lerp(0.17, 0.035, along) +
              (along > 0.86 ? 0.03 * Math.sin(((along - 0.86) / 0.14) * Math.PI) : 0),
          );
          // A loose drop, 0.06 above the tip.
          brush.disc(across * 0.86 + chance.signed() * 0.03, 0.66 - height, chance.between(0.035, 0.06));
        }
        // The flat pool joins the feet of the jets. Its hollow is cut last, so it also goes
        // through the feet that stand in it.
        brush.disc(0, 0.66, 0.62, 0.2);
        brush.cut(() => brush.disc(0, 0.6, 0.36, 0.075));
      }),
      0.012,
      9,
      6,
    );
    return new Paint().cel(body, TONES.water, { cuts: [0.1, 0.3, 0.58, 0.82], lean: [-0.1, -0.16] });
  },
  water_foam: () => {
    const lobes: Lobe[] = [];
    const chance = dice(3);
    // Thrown from another dice than the droplets, so changing one leaves the other as it is.
    for (let index = 0; index < 22; index++)
      lobes.push([...polar((index / 22) * TAU, 0.68 + chance.signed() * 0.04), chance.between(0.1, 0.19)]);
    const body = wobble(
      shape((brush) => {
        brush.ring(0, 0, 0.56, 0.18);
        // The drops lie inside the ring and point outwards to it.
        droplets(brush, 12, 0.3, 0.4, 4, 0.04);
      }),
      0.04,
      8,
      3,
    );
    // The foam goes over the water, and the outline comes last to run round both.
    return new Paint()
      .cel(body, [TONES.water[1], TONES.water[2], TONES.water[3]], { cuts: [0.25, 0.6] })
      .lobes(lobes, [TONES.water[3], '#d5f7ff', '#ffffff'], 2)
      .outline(TONES.water[1], 0.018);
  },
  water_spray: () => {
    const body = wobble(
      shape((brush) => {
        const chance = dice(15);
        brush.disc(0, 0, 0.4);
        for (let index = 0; index < 13; index++) {
          const angle = (index / 13) * TAU + chance.signed() * 0.1;
          // Long and short jets take turns. There are 13, so the long ones 12 and 0 stand side by
          // side.
          const length = index % 2 ? chance.between(0.52, 0.66) : chance.between(0.7, 0.82);
          // The jets start at 0.2, within the disc of 0.4, so they grow out of it without a seam.
          // As in a crown, the tip swells, here over the last 20% and by up to 0.035.
          brush.stroke(
            [polar(angle, 0.2), polar(angle + 0.04, length * 0.66), polar(angle, length)],
            (along) =>
              lerp(0.15, 0.032, along ** 0.8) +
              (along > 0.8 ? 0.035 * Math.sin(((along - 0.8) / 0.2) * Math.PI) : 0),
          );
          // The drop flies 0.11 ahead of its jet. The limit of 0.88 acts on jets longer than 0.77
          // and keeps their drops inside the sprite.
          brush.disc(
            ...polar(angle + chance.signed() * 0.06, Math.min(0.88, length + 0.11)),
            chance.between(0.025, 0.05),
          );
        }
      }),
      0.01,
      9,
      2,
    );
    return new Paint().cel(body, TONES.water, { cuts: [0.07, 0.22, 0.5, 0.74], lean: [-0.06, -0.1] });
  },
  water_swirl: () => {
    const disc = wobble(
      shape((brush) => brush.disc(0, 0, 0.82)),
      0.03,
      7,
      2,
    );
    // Four arms wind inwards by 3.1 radians, almost half a turn. They start at 0.84, just outside
    // the disc.
    const arms = (width: number, turn: number) =>
      shape((brush) => {
        for (let index = 0; index < 4; index++)
          brush.arcStroke(
            {
              from: (index / 4) * TAU + turn,
              to: (index / 4) * TAU + turn + 3.1,
              fromRadius: 0.84,
              toRadius: 0.06,
            },
            lens(width, 0.75),
          );
      });
    // Both sets of arms are cut to the disc, so they end at its wobbling edge and not beyond it.
    // The thin bright ones are turned back by 0.12 against the broad ones, which puts the light
    // along one side.
    return new Paint()
      .cel(disc, [TONES.water[1], TONES.water[0]], { cuts: [0.5], alpha: 0.85 })
      .fill(both(disc, arms(0.12, 0)), TONES.water[2])
      .fill(both(disc, arms(0.05, -0.12)), TONES.water[4]);
  },
};
