// What the merge draws on its canvas: beams, bolts, rays, and sparks that are drawn into the core or thrown from it.

import { between, chance, pickOne, plusMinus } from '../../../../game/core/chance';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { bolt, bow, type Point } from '../lightning';

export type Phase = 'charge' | 'transfer' | 'crack' | 'implode' | 'fusion' | 'reveal';

/** A creature that is feeding the core. */
export interface Feeder extends Point {
  slot: number;
  size: number;
  /**
   * Sets the strength of the beam while charging; during the transfer strengthOf ignores it.
   */
  litSeconds: number;
}

interface SparkFrame {
  phase: Phase;
  phaseSeconds: number;
  core: Point;
  feeders: readonly Feeder[];
  now: number;
}

interface Spark extends Point {
  /** Thrown sparks have a speed, drawn ones a pull. */
  vx: number;
  vy: number;
  /**
   * The share of the remaining way to the core covered in one step, before move scales it by age.
   * At 0 the core has no effect.
   */
  pull: number;
  age: number;
  life: number;
  radius: number;
  colour: string;
}

/**
 * Once this many are alive, add makes no more and the rest of a request is dropped without notice.
 */
const MOST_SPARKS = 420;
const STEP = 1 / 60;
/**
 * After a long pause, such as a hidden tab, only this many steps are made up for in one frame.
 */
const MOST_STEPS = 4;
const PULL = { slow: 0.055, fast: 0.09 };
/**
 * Applied once per step. After a second, 60 steps, a thrown spark keeps about 12 percent of its
 * speed.
 */
const DRAG = 0.965;
const RAYS = { count: 14, seconds: 1.1 };
const FULL_BEAM_SECONDS = 1.4;
const WHITE = '#ffffff';

/**
 * Holds the living sparks and paints a frame from them and from what it is told about the scene.
 * Throwing and drawing only add to the list; sparks move, age and die in paint alone.
 */
export class Sparks {
  private sparks: Spark[] = [];
  /**
   * The moment up to which the sparks have been moved. The frame's time must come from the same
   * clock.
   */
  private steppedTo = performance.now();

  constructor(
    private readonly pen: CanvasRenderingContext2D,
    private readonly colours: { type: string; prismA: string; all: readonly string[] },
  ) {}

  get isEmpty(): boolean {
    return this.sparks.length === 0;
  }

  clear(): void {
    this.sparks = [];
  }

  /**
   * Speeds run from 200 to 200 plus the spread in pixels a second, so up to 960 by default. The
   * sparks have no pull and slow down through drag.
   */
  throwFrom({ x, y }: Point, count: number, spread = 760): void {
    this.add(count, () => {
      const [angle, speed] = [Math.random() * TAU, 200 + Math.random() * spread];
      return {
        x,
        y,
        vx: Math.cos(angle) * speed,
        vy: Math.sin(angle) * speed,
        life: between(Math.random, 0.8, 2),
        radius: between(Math.random, 1.5, 5),
      };
    });
  }

  /**
   * The sparks start scattered around the middle of the figure, in proportion to its size, and
   * have no speed of their own: only the pull moves them.
   */
  drawFrom({ x, y, size }: Point & { size: number }, count: number): void {
    const near = (centre: number) => centre + plusMinus(Math.random, 0.35 * size);
    this.add(count, () => ({
      x: near(x),
      y: near(y),
      pull: PULL.slow,
      life: between(Math.random, 0.6, 1.3),
      radius: between(Math.random, 1.2, 4),
    }));
  }

  /** Sparks move in steps of a sixtieth of a second, however fast the screen is. */
  paint(frame: SparkFrame): void {
    const { pen } = this;
    // Whole steps only; the remainder is carried over to the next frame. 40 ms after the last step
    // two are due, steppedTo moves on by 33.3 ms, and 6.7 ms are left.
    const due = Math.floor((frame.now - this.steppedTo) / (1000 * STEP));
    // On a fast screen a frame can come before a step is due, and then the last picture simply
    // stays.
    if (due < 1) return;
    // Moves on by all the steps that are due, even those beyond the limit. After a pause of a
    // second 60 are due and 4 are run; the others are dropped and do not pile up for later frames.
    this.steppedTo += due * 1000 * STEP;
    for (let step = 0; step < Math.min(due, MOST_STEPS); step++) this.step(frame);
    pen.clearRect(0, 0, innerWidth, innerHeight);
    // Overlapping light adds up and gets brighter. Set in each frame, because resizing the canvas
    // resets the state of its context.
    pen.globalCompositeOperation = 'lighter';
    for (const feeder of frame.feeders) this.paintBeam(feeder, frame);
    if (frame.phase === 'crack') this.paintCrackling(frame.core);
    if (frame.phase === 'fusion' && frame.phaseSeconds < RAYS.seconds) this.paintRays(frame);
    for (const { x, y, radius, colour, age, life } of this.sparks) {
      // Fades evenly over the spark's life. The alpha stays above 0, since step has removed the
      // sparks that reached their age.
      setFields(pen, { fillStyle: colour, globalAlpha: 1 - age / life });
      pen.beginPath();
      pen.arc(x, y, radius, 0, TAU);
      pen.fill();
    }
  }

  /**
   * New sparks are added before the moving, so they take part in this step already. The chances
   * are per step: a fully charged feeder at 0.35 gives about 21 sparks a second, and one in
   * transfer, at 0.9 with two each, about 108.
   */
  private step({ phase, core, feeders }: SparkFrame): void {
    const isTransfer = phase === 'transfer';
    for (const feeder of feeders) {
      if (chance(Math.random, isTransfer ? 0.9 : 0.35 * strengthOf(feeder, phase)))
        this.drawFrom(feeder, isTransfer ? 2 : 1);
    }
    // The chance grows with the number of feeders and is 0 without any. Four of them in transfer
    // give 0.12 * 4 * 2 = 0.96.
    if (chance(Math.random, 0.12 * feeders.length * (isTransfer ? 2 : 1))) this.drawFromAfar(core, 1);
    if (phase === 'crack' && chance(Math.random, 0.6)) this.throwFrom(core, 2, 260);
    if (phase === 'implode' && chance(Math.random, 0.9)) this.drawFromAfar(core, 6);
    for (const spark of this.sparks) move(spark, core);
    this.sparks = this.sparks.filter(({ age, life }) => age < life);
  }

  /**
   * Starts the sparks on a ring around the core that grows with the longer side of the window: for
   * 1000 pixels, at a distance of 330 to 605.
   */
  private drawFromAfar(core: Point, count: number): void {
    this.add(count, () => {
      const place = around(core, between(Math.random, 0.6, 1.1) * 0.55 * Math.max(innerWidth, innerHeight));
      return {
        ...place,
        pull: PULL.fast,
        life: between(Math.random, 0.9, 1.4),
        radius: between(Math.random, 1.2, 3.7),
      };
    });
  }

  /**
   * The fields from make come last and so replace the defaults; what it leaves out stays at rest,
   * without pull and at age 0. The cap is checked before each spark, so a request can be met in
   * part.
   */
  private add(count: number, make: () => Partial<Spark> & Pick<Spark, 'x' | 'y' | 'life' | 'radius'>): void {
    for (let made = 0; made < count && this.sparks.length < MOST_SPARKS; made++)
      this.sparks.push({
        vx: 0,
        vy: 0,
        pull: 0,
        age: 0,
        colour: pickOne(Math.random, this.colours.all),
        ...make(),
      });
  }

  /**
   * Three strokes lie over each other, each narrower and stronger than the last. At full strength
   * they are 28 pixels wide at 0.22, 14 at 0.6 and 3 at 0.95.
   */
  private paintBeam(feeder: Feeder, { phase, core, now }: SparkFrame): void {
    const strength = strengthOf(feeder, phase);
    // The bend sways with time, by 3 at no strength and up to 10 at full. Adding the slot keeps
    // neighbouring beams from swaying in step.
    const path = bow(feeder, core, 0.2, Math.sin(now / 110 + feeder.slot) * (3 + 7 * strength));
    const colour = feeder.slot % 2 ? this.colours.prismA : this.colours.type;
    // A wide, faint line stands for a blur, which phones draw slowly.
    this.stroke(path, colour, 0.08 + 0.14 * strength, 14 + 14 * strength);
    this.stroke(path, colour, 0.15 + 0.45 * strength, 3 + 11 * strength);
    this.stroke(path, WHITE, 0.3 + 0.65 * strength, 1.2 + 1.8 * strength);
    // Rolled for each painted frame, so the bolts flicker: at full strength they appear in about
    // three frames of four.
    if (chance(Math.random, 0.15 + 0.6 * strength))
      this.paintBolt(feeder, core, 18 + 30 * strength, 1.2 + 1.2 * strength);
  }

  private paintCrackling(core: Point): void {
    for (let count = 0; count < 3; count++)
      this.paintBolt(core, around(core, between(Math.random, 40, 130)), 22, 1.6);
  }

  private paintBolt(from: Point, to: Point, amplitude: number, width: number): void {
    this.stroke(
      bolt(from, to, 9, amplitude / 2),
      pickOne(Math.random, [WHITE, this.colours.prismA]),
      0.9,
      width,
    );
  }

  /**
   * The rays get longer while they turn and fade. At 1.1 seconds they reach 80 + 1100 * 1.1 = 1290
   * pixels, and 0.6 - 0.55 * 1.1 is just below 0, hence the lower bound on the alpha.
   */
  private paintRays({ core, phaseSeconds }: SparkFrame): void {
    for (let ray = 0; ray < RAYS.count; ray++) {
      const end = around(core, 80 + 1100 * phaseSeconds, (ray / RAYS.count) * TAU + 0.6 * phaseSeconds);
      const colour = ray % 2 ? this.colours.prismA : this.colours.type;
      this.stroke(
        `M${core.x} ${core.y}L${end.x} ${end.y}`,
        colour,
        Math.max(0, 0.6 - 0.55 * phaseSeconds),
        3,
      );
    }
  }

  /**
   * Sets everything a stroke depends on, because the context keeps its values from one call to the
   * next. The chained call relies on setFields returning the pen.
   */
  private stroke(path: string, strokeStyle: string, globalAlpha: number, lineWidth: number): void {
    setFields(this.pen, { strokeStyle, globalAlpha, lineWidth, lineCap: 'round' }).stroke(new Path2D(path));
  }
}

/**
 * Rises evenly from 0 to 1 while a creature is charging: 0.7 seconds after lighting up it is 0.5.
 * In the transfer it is full at once, however late the platform was lit.
 */
function strengthOf({ litSeconds }: Feeder, phase: Phase): number {
  return phase === 'transfer' ? 1 : Math.min(1, litSeconds / FULL_BEAM_SECONDS);
}

function around({ x, y }: Point, distance: number, angle = Math.random() * TAU): Point {
  return { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
}

/**
 * Moves a spark by one step, with pull and speed added together. The pull grows with age from 0.5
 * to 1.5 times its value, so a slow spark covers 2.75 percent of the remaining way at first and
 * 8.25 percent at the end.
 */
function move(spark: Spark, core: Point): void {
  spark.age += STEP;
  const pull = spark.pull * (0.5 + Math.min(1, spark.age / spark.life));
  spark.x += (core.x - spark.x) * pull + spark.vx * STEP;
  spark.y += (core.y - spark.y) * pull + spark.vy * STEP;
  spark.vx *= DRAG;
  spark.vy *= DRAG;
}
