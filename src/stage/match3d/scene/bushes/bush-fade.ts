// Bushes duck around the fighters that the player may see, and where they hide the player or an ally.
import { type InstancedMesh, Vector3 } from 'three';
import type { Circle } from '../../../../game/sim';
import { signedDistance } from '../../../kit3d/geometry';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { allyShown, fighterShown } from '../../../kit3d/shown';
import { ballHides } from '../../scenery/sight';
import type { ArenaFighter } from '../../scenery/site';
import type { GateView } from '../walls/gates';
import type { YieldingLeaves } from './yielding-leaves';

/** One instanced mesh of bushes; its geometry has the attribute `aFade`. */
export interface CoverInstances {
  /**
   * Element i of its `aFade` belongs to entry i of `instances`, so the two must keep the same
   * order.
   */
  mesh: InstancedMesh;
  /** By instance: the bush it shows, and the ball that must not hide a fighter. */
  instances: readonly { bush: Circle; at: Vector3; r: number }[];
}

const FADE = {
  rate: 17.26,
  atCentre: 0.18,
  reach: 0.95,
  underGate: 0.45,
  inFront: 0.3,
  sightHeight: 28,
  sightMargin: 18,
  settled: 0.02,
};

/** Leaves that yield to a fighter would bare whoever hides so near to him. */
const HIDDEN_BESIDE = 180;

export class BushFade {
  private readonly shown: ArenaFighter[] = [];
  private readonly allies: ArenaFighter[] = [];
  private readonly sightPoint = new Vector3();

  /**
   * The array of sets is kept, not copied: buildBushes later splices the finer covers into it, and
   * the next update then works on those.
   */
  constructor(
    private readonly sets: readonly CoverInstances[],
    private readonly gates: readonly GateView[],
    private readonly leaves: YieldingLeaves,
  ) {}

  update(fighters: readonly ArenaFighter[], camera: Vector3 | undefined, dt: number): void {
    if (dt <= 0 || this.sets.length === 0) return;
    // Makes the easing independent of the frame rate: at 60 frames a second each step covers about
    // 0.25 of what is left, and two steps of half the time cover just as much.
    const share = 1 - Math.exp(-FADE.rate * dt);
    this.sortFighters(fighters, share);
    for (const { mesh, instances } of this.sets) {
      const attribute = mesh.geometry.getAttribute('aFade');
      for (let index = 0; index < instances.length; index++) {
        // Rounded to 32 bits like the values of a float attribute. Otherwise a goal such as 0.18
        // would never equal what was stored, and settled bushes would be uploaded again on each
        // update.
        const goal = Math.fround(this.goalOf(instances[index], camera));
        const fade = attribute.getX(index);
        if (fade === goal) continue;
        attribute.setX(index, Math.abs(goal - fade) < FADE.settled ? goal : fade + (goal - fade) * share);
        attribute.needsUpdate = true;
      }
    }
  }

  private sortFighters(fighters: readonly ArenaFighter[], share: number): void {
    const hero = fighters[heroRef.i];
    this.shown.length = 0;
    // Both lists are emptied and refilled on each update, and goalOf reads them, so this has to
    // run before any goal is worked out.
    this.allies.length = 0;
    for (let slot = 0; slot < fighters.length; slot++) {
      const fighter = fighters[slot];
      const shown = isShown(fighter, hero);
      if (shown) this.shown.push(fighter);
      const yields = shown && fighter !== hero && !besideHidden(fighter, fighters, hero);
      // Called for every slot, also when the fighter does not yield, so that the leaves learn of
      // that change too; their own update follows once all slots are in.
      this.leaves.follow(slot, fighter, yields, share);
      if (allyShown(fighter, hero, fighter === hero)) this.allies.push(fighter);
    }
    this.leaves.update();
  }

  /** A closed gate would cut through a bush that reaches into it, so the bush lies down. */
  private underGate({ x, y, r }: Circle): boolean {
    // The bush counts as reaching in before its centre does: with r 60, any signed distance above
    // -42 is enough.
    for (const { raised, poly } of this.gates)
      if (raised > 0 && signedDistance(x, y, poly) > -0.7 * r) return true;
    return false;
  }

  private goalOf({ bush, at, r }: CoverInstances['instances'][number], camera: Vector3 | undefined): number {
    const reach = FADE.reach * bush.r;
    let goal = this.underGate(bush) ? FADE.underGate : 1;
    for (const { x, y } of this.shown) {
      const squared = (x - bush.x) ** 2 + (y - bush.y) ** 2;
      // The goal rises in a straight line from 0.18 at the bush's centre to 1 at its reach. With r
      // 100 the reach is 95, and a fighter 47.5 away gives 0.59. The lowest goal wins, so several
      // fighters or a closed gate do not add up.
      if (squared < reach * reach)
        goal = Math.min(goal, FADE.atCentre + ((1 - FADE.atCentre) * Math.sqrt(squared)) / reach);
    }
    if (!camera) return goal;
    for (const { x, y } of this.allies) {
      // One hidden ally settles it, since others could not lower the goal further. A bush already
      // below 0.3 stays there.
      if (ballHides(camera, this.sightPoint.set(x, FADE.sightHeight, y), at, r + FADE.sightMargin))
        return Math.min(goal, FADE.inFront);
    }
    return goal;
  }
}

function isShown(fighter: ArenaFighter, hero: ArenaFighter | undefined): boolean {
  return (fighter.alive && Boolean(fighter.reveal)) || fighterShown(fighter, hero, fighter === hero);
}

function besideHidden(
  { x, y }: ArenaFighter,
  fighters: readonly ArenaFighter[],
  hero: ArenaFighter | undefined,
): boolean {
  // The fighter asked about is himself shown, so he never matches here. The dead do not count, nor
  // does anyone exactly 180 away.
  for (const other of fighters)
    if (other.alive && !isShown(other, hero) && (other.x - x) ** 2 + (other.y - y) ** 2 < HIDDEN_BESIDE ** 2)
      return true;
  return false;
}
