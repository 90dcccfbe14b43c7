// One field in 3D. It keeps no state of the game: where things are comes with every frame.
import { isPool, type Spot } from '../../../game/meta/world/field';
import type { ExploreViewFrame, ExploreViewInit } from '../protocol/explore';
import { wadingIn } from '../protocol/explore-relief';
import { ExploreActor, keyOf } from './actor';
import { layDusk } from './dusk';
import { layGround, layPools } from './ground';
import { PickupFigure } from './pickups';
import { standObstacles } from './props';
import type { StageSet } from './stage-set';

/**
 * The constructor builds what stays put; `update` then brings the actors, pickups, pools and dusk
 * into line with one frame.
 */
export class ExploreWorld {
  /** The walker first. */
  readonly actors: ExploreActor[] = [];
  private readonly pickups: PickupFigure[];
  private readonly pulsePools: () => void;
  private readonly moveDusk: ReturnType<typeof layDusk>;
  private readonly isWading: (spot: Spot) => boolean;

  constructor(
    private readonly set: StageSet,
    init: ExploreViewInit,
  ) {
    const { region, obstacles, chests, uses } = init;
    // Made before the obstacles stand, because `standObstacles` uses it, as does every actor's
    // step later.
    this.isWading = wadingIn({ ...init, id: region.id });
    layGround(set, init);
    this.moveDusk = layDusk(set, region.id);
    this.pulsePools = layPools(set, obstacles.filter(isPool), uses.liquids);
    standObstacles(
      set,
      obstacles.filter((obstacle) => !isPool(obstacle)),
      init,
      this.isWading,
    );
    // A pickup is known by its place in `chests`. `taken` in each frame is read by the same index,
    // so both lists have to keep one order.
    this.pickups = chests.map((pickup, index) => new PickupFigure(set, pickup, index, uses.pickups));
  }

  /** The size is that of the view. */
  update({ cam, me, roamers, taken }: ExploreViewFrame, dt: number, width: number, height: number): void {
    const { set, actors } = this;
    const states = [me, ...roamers];
    // Cuts off the actors beyond the number of states: with five actors and three states, the last
    // two are disposed of. With fewer actors than states nothing is cut, and the loop below adds
    // the rest.
    for (const gone of actors.splice(states.length)) gone.dispose();
    for (const [index, state] of states.entries()) {
      // An empty slot has no key, so this covers new actors as well as changed ones. Slots go by
      // index: when a roamer leaves the middle of the list, those behind it move up, and each slot
      // whose key differs is built anew.
      if (actors[index]?.key !== keyOf(state)) {
        actors[index]?.dispose();
        actors[index] = new ExploreActor(set, state, index === 0);
      }
      actors[index].step(state, dt, set.time.value, this.isWading(state));
    }
    for (const [index, pickup] of this.pickups.entries()) pickup.update(set.time.value, taken[index]);
    this.pulsePools();
    this.moveDusk(cam, width, height);
  }
}
