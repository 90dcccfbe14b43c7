// Bushes duck around the fighters that the player may see, and where they hide the player or an ally.
import { type InstancedMesh, Vector3 } from 'three';
import type { Circle } from '../../../../game/sim';
import { signedDistance } from '../../../kit3d/geometry';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { allyShown, fighterShown } from '../../../kit3d/shown';
import { ballHides } from '../../scenery/sight';
import type { ArenaFighter } from '../../scenery/site';
import type { GateView } from '../walls/gates';

/** One instanced mesh of bushes; its geometry has the attribute `aFade`. */
export interface CoverInstances {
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

export class BushFade {
  private readonly shown: ArenaFighter[] = [];
  private readonly allies: ArenaFighter[] = [];
  private readonly sightPoint = new Vector3();

  constructor(
    private readonly sets: readonly CoverInstances[],
    private readonly gates: readonly GateView[],
  ) {}

  update(fighters: readonly ArenaFighter[], camera: Vector3 | undefined, dt: number): void {
    if (dt <= 0 || this.sets.length === 0) return;
    this.sortFighters(fighters);
    const share = 1 - Math.exp(-FADE.rate * dt);
    for (const { mesh, instances } of this.sets) {
      const attribute = mesh.geometry.getAttribute('aFade');
      for (let index = 0; index < instances.length; index++) {
        const goal = Math.fround(this.goalOf(instances[index], camera));
        const fade = attribute.getX(index);
        if (fade === goal) continue;
        attribute.setX(index, Math.abs(goal - fade) < FADE.settled ? goal : fade + (goal - fade) * share);
        attribute.needsUpdate = true;
      }
    }
  }

  private sortFighters(fighters: readonly ArenaFighter[]): void {
    const hero = fighters[heroRef.i];
    this.shown.length = 0;
    this.allies.length = 0;
    for (const fighter of fighters) {
      const revealed = fighter.alive && fighter.reveal;
      if (revealed || fighterShown(fighter, hero, fighter === hero)) this.shown.push(fighter);
      if (allyShown(fighter, hero, fighter === hero)) this.allies.push(fighter);
    }
  }

  /** A closed gate would cut through a bush that reaches into it, so the bush lies down. */
  private underGate({ x, y, r }: Circle): boolean {
    for (const { raised, poly } of this.gates)
      if (raised > 0 && signedDistance(x, y, poly) > -0.7 * r) return true;
    return false;
  }

  private goalOf({ bush, at, r }: CoverInstances['instances'][number], camera: Vector3 | undefined): number {
    const reach = FADE.reach * bush.r;
    let goal = this.underGate(bush) ? FADE.underGate : 1;
    for (const { x, y } of this.shown) {
      const squared = (x - bush.x) ** 2 + (y - bush.y) ** 2;
      if (squared < reach * reach)
        goal = Math.min(goal, FADE.atCentre + ((1 - FADE.atCentre) * Math.sqrt(squared)) / reach);
    }
    if (!camera) return goal;
    for (const { x, y } of this.allies) {
      if (ballHides(camera, this.sightPoint.set(x, FADE.sightHeight, y), at, r + FADE.sightMargin))
        return Math.min(goal, FADE.inFront);
    }
    return goal;
  }
}
