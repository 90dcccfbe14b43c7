// In the tutorial, rings lie under what the lesson is about, and a pointer bobs over the nearest.
import { ConeGeometry, Mesh, MeshStandardMaterial } from 'three';
import type { DuelState, Fighter, Point, TutorialState } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { ObjectiveStage } from './objective-stage';

const GOLD = 0xffce4d;
const FIRST_STEPS = {
  ahead: 150,
  arrivedWithin: 70,
  leftBeyond: 100,
  ringRadius: 46,
  pointerHeight: 120,
} as const;
/**
 * From this step on the bot in `slots.b` is the target.
 */
const TRAINER_STEP = 4;
const INKED = { ink: 0.7 } as const;

export class TutorialMarks {
  /**
   * A cone turned tip down. Without a depth test it shows through whatever stands before it.
   */
  readonly pointer = new Mesh(
    new ConeGeometry(12, 26, 4).rotateX(Math.PI),
    new MeshStandardMaterial({
      color: GOLD,
      emissive: GOLD,
      emissiveIntensity: 0.35,
      flatShading: true,
      depthTest: false,
      depthWrite: false,
      transparent: true,
      opacity: 0.95,
    }),
  );

  constructor(private readonly stage: ObjectiveStage) {
    // As it ignores depth, the drawing order decides what covers it; a higher number is drawn
    // later.
    this.pointer.renderOrder = 7;
    stage.group.add(this.pointer);
  }

  update({ fighters }: DuelState, tutorial: TutorialState, hero: Fighter, clock: number): void {
    // Hidden first on each frame, so every return below leaves no stale pointer; `pointAt` alone
    // brings it back.
    this.pointer.visible = false;
    if (tutorial.done || !hero.alive) return;
    if (tutorial.step === 0) this.showWayToWalk(tutorial, hero, clock);

    let nearest: Fighter | undefined;
    for (const slot of lessonTargets(tutorial)) {
      const target = fighters[slot];
      if (!target?.alive) continue;
      this.ring(target, 1.8 * target.r, clock);
      // At equal distance the earlier slot keeps the pointer.
      if (!nearest || distanceBetween(hero, target) < distanceBetween(hero, nearest)) nearest = target;
    }
    // Step 0 has no targets and ends here, which leaves the pointer where `showWayToWalk` put it.
    if (!nearest) return;
    this.pointAt(nearest, 4.6 * nearest.r, clock);
    this.stage.point(nearest, '#ffce4d', tutorial.step >= TRAINER_STEP ? 'mark.trainer' : 'mark.target');
  }

  /**
   * The goal lies 150 from the start towards smaller y. Walking straight at it, the hint goes
   * after 80, when 70 remain; in other directions it goes beyond 100. Nothing is remembered, so it
   * returns if the hero walks back during this step.
   */
  private showWayToWalk({ sx, sy }: TutorialState, hero: Point, clock: number): void {
    const goal = { x: sx, y: sy - FIRST_STEPS.ahead };
    const walked = distanceBetween(hero, { x: sx, y: sy });
    if (distanceBetween(hero, goal) <= FIRST_STEPS.arrivedWithin || walked > FIRST_STEPS.leftBeyond) return;
    this.ring(goal, FIRST_STEPS.ringRadius, clock);
    this.pointAt(goal, FIRST_STEPS.pointerHeight, clock);
  }

  private ring({ x, y }: Point, radius: number, clock: number): void {
    const pulse = 0.5 + 0.5 * Math.sin(5 * clock);
    this.stage.marks.pen(GOLD, INKED).ring(x, y, radius * (1 + 0.14 * pulse), 6, 0.55 + 0.4 * pulse);
  }

  private pointAt({ x, y }: Point, height: number, clock: number): void {
    this.pointer.visible = true;
    // The scene's y is height, so the arena's y becomes its z.
    this.pointer.position.set(x, height + 8 * Math.sin(5 * clock), y);
    this.pointer.rotation.set(-0.9, 2 * clock, 0);
  }
}

/**
 * Steps 0 and 3 have no targets. From step 4 on the trainer is one, except during the dash phase,
 * when he stays unmarked until the dash is done.
 */
function lessonTargets({ step, slots, dashPhase, dashDone }: TutorialState): readonly number[] {
  if (step === 1) return slots.s;
  if (step === 2) return [slots.m];
  return step >= TRAINER_STEP && (!dashPhase || dashDone) ? [slots.b] : [];
}
