// Draws the zones, links and minions that supers put into a match. It only reads the state, anew in every frame.
import { Group, type Object3D } from 'three';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { DuelEvent } from '../../../../game/sim';
import { disposeTree, isDrawn } from '../../../kit3d/models/resources';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { minions3dOn, posts3dOn } from '../../../kit3d/switches';
import { ZoneMarkers } from './layers/markers';
import { PortalLayer } from './layers/portals';
import { RopeLayer } from './layers/ropes';
import { SwirlLayer } from './layers/swirls';
import { WallLayer } from './layers/walls';
import { MinionLayer } from './minions/minion-layer';
import { MinionModels } from './minions/minion-models';
import { preloadMinionModels } from './minions/templates';
import { collectZoneItems, ZONE_TIER_CAPS, type ZoneSource } from './zone-items';

/**
 * One collection step per update sorts the state into item lists, and each sub-layer draws its own
 * list. All of them hang under the one group, so adding or removing it moves everything at once.
 */
export class ZoneLayer {
  readonly group = new Group();
  /**
   * The sub-layers receive this object itself, so `update` changes its `value` and must not
   * replace it. Field initialisers run in order, so it has to stand above the layers that take it.
   */
  private readonly clock = { value: 0 };
  /**
   * The switch is read once here. When it is off there is no pool, hence the `?.` at its uses.
   */
  private readonly pool = minions3dOn() ? new MinionModels() : undefined;
  private readonly markers = new ZoneMarkers(this.clock);
  private readonly minions = new MinionLayer(this.clock, this.pool);
  private readonly ropes = new RopeLayer(this.clock);
  private readonly portals = new PortalLayer(this.clock);
  private readonly walls = new WallLayer(this.clock);
  private readonly swirls = new SwirlLayer(this.clock);

  constructor(
    scene: Object3D,
    private tier: QualityTier = 'high',
  ) {
    const { markers, minions, ropes, portals, walls, swirls } = this;
    scene.add(
      this.group.add(
        markers.group,
        minions.group,
        ropes.segments.mesh,
        portals.discs.mesh,
        walls.group,
        swirls.quads.mesh,
      ),
    );
  }

  /** Draw calls of this frame. */
  get calls(): number {
    let calls = 0;
    // Skips the whole subtree of a hidden object, so a layer that hides its meshes adds nothing to
    // the count.
    this.group.traverseVisible((object) => {
      if (isDrawn(object)) calls++;
    });
    return calls;
  }

  /**
   * Rebuilds nothing; the next `update` collects and draws with the new tier.
   */
  setTier(tier: QualityTier): void {
    this.tier = tier;
  }

  /** What these species' supers will bring into the scene, for compiling its shaders ahead of play. */
  async rehearse(species: readonly SpeciesId[]): Promise<Object3D[]> {
    // Held across the awaits, so a `setTier` during loading cannot mix the models of one tier with
    // the rehearsal of another.
    const { tier } = this;
    if (!minions3dOn() && !posts3dOn()) return [];
    await preloadMinionModels(species, tier);
    return [...this.walls.rehearse(species, tier), ...((await this.pool?.rehearse(species, tier)) ?? [])];
  }

  /** `clock` is the view's running time; `yaw` turns cards and portals toward the camera. */
  update(state: ZoneSource, clock: number, dt: number, heroIdx: number, yaw = 0): void {
    const { tier } = this;
    const items = collectZoneItems(state, tier, heroIdx);
    // Set before the layers update, so they see this frame's time.
    this.clock.value = clock;
    this.markers.update(items.markers);
    this.minions.update(items.minions, dt, yaw, tier);
    this.ropes.update(items.ropes, ZONE_TIER_CAPS[tier].ropeSeg);
    this.portals.update(items.portals, yaw);
    this.walls.update(items.posts, items.fences, tier);
    this.swirls.update(items.swirls, items.beams);
  }

  /** Lets minion models act out the attacks among these events. */
  onEvents(events: readonly DuelEvent[]): void {
    for (const event of events) {
      if (event.type === 'fire') this.pool?.noteOwnerFire(event.idx);
      // A `fire` event also ends here, its work being done above.
      if (event.type !== 'atkfx') continue;
      if (event.k === 'mnclaw' && event.id !== undefined) this.pool?.noteClaw(event.id);
      // This event is matched by its place instead of a minion's id.
      if (event.k === 'chain') this.pool?.noteClawAt(event.x, event.y);
    }
  }

  dispose(): void {
    this.pool?.dispose();
    // `removeFromParent` returns the group, so it leaves the scene and is then disposed of.
    disposeTree(this.group.removeFromParent());
    this.walls.dispose();
  }
}
