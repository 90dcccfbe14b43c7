// Draws what `HintsState` wants shown: plates beside the things they explain, and a ring around a crate.
// One hint speaks at a time, and the app's coach, who teaches the controls, goes first.
import { clamp } from '../../../../game/core/numbers';
import { typeMult } from '../../../../game/rules/combat';
import type { ArenaObstacle, Circle } from '../../../../game/sim';
import type { MatchHints } from '../../../../game/wire/match-request';
import type { HintsSeen } from '../../../../game/wire/match-result';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { liveCoachHint } from '../../../kit3d/host-modules';
import { reduceMotionOn } from '../../../kit3d/switches';
import { isCache, isStandingCrate } from '../../crates/crate-state';
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import { FloorMarks } from '../marks/floor-marks';
import { hasEdge } from '../matchup';
import { add, addDrawing, moveTo, setLines, setOpacity } from '../screen/dom';
import { advantageDrawing, shardDrawing } from '../screen/drawings';
import { type Box, type Measured, overlaps, type Viewport } from '../screen/viewport';
import { matchText } from '../texts';
import { type HintsOutput, HintsState } from './hints-state';
import './hints-coach.css';

/**
 * Turns the hints of a match into page elements and rings on the floor. On each frame `update`
 * gathers what the player can see, a foe with the weaker type and the nearest crate, and passes it
 * to `HintsState`, which answers with what to show. The drawing methods then set opacities and
 * positions, and `place` keeps a plate on the screen and away from the controls. Elements are
 * built once and hidden by opacity; `dispose` removes them together with the rings.
 */
interface Plate {
  element: HTMLElement;
  size: Readonly<Measured>;
}

/**
 * Sizes for a crate of radius `RINGED_RADIUS`. They grow with the crate: with the 8 added in
 * `drawRing`, the inner ring has radius 48.5 around a crate of 30 and 72.75 around one of 45.
 */
const RINGS = [
  { radius: 40.5, width: 5, strength: 1 },
  { radius: 47.5, width: 3, strength: 0.6 },
] as const;
const RINGED_RADIUS = 30;
const SHARD_VIOLET = 0xc084fc;
const MOST_TAGS = 6;
/**
 * `side` also serves as the margin at the bottom.
 */
const SCREEN_MARGIN = { side: 8, top: 52 } as const;
/** Pixels between a thing and its plate; a fighter's name tag needs room above it. */
const GAP = { below: 22, aboveCrate: 22, aboveFighter: 52, payoff: 40 } as const;

export class HintsCoach {
  private readonly state: HintsState;
  private readonly viewport: Viewport;
  private readonly layer: HTMLElement;
  /**
   * Collected once, in the constructor, but compared afresh on each call of `isTaken`. A box that
   * moves is noticed only if the same object is updated.
   */
  private readonly avoided: readonly Box[];
  private readonly marks: FloorMarks;
  private readonly advantage: Plate;
  private readonly shardPlate: Plate;
  private readonly payoff: HTMLElement;
  /**
   * Grows as tags are needed, up to `MOST_TAGS`, and is then reused. A tag belongs to a slot and
   * not to a crate, so it may stand at another crate on the next frame.
   */
  private readonly tags: HTMLElement[] = [];
  private readonly tagsOn: boolean;
  private clock = 0;

  constructor(
    private readonly game: Game3d,
    { root, viewport }: Hud,
    hints: MatchHints,
  ) {
    const tutorial = game.options.built.mode === 'tutorial';
    this.state = new HintsState(hints, { shardsOn: game.state.shardsOn, tutorial });
    this.tagsOn = game.state.shardsOn && !tutorial;
    this.viewport = viewport;
    this.avoided = [viewport.hero, ...viewport.watchAll('.hud-card, .hud-left, .pausebtn, .btn.ctl, .stick')];
    this.marks = new FloorMarks(game.stage.scene, RINGS.length);
    // The layer and the viewport must be set before the first `addPlate`, which uses both.
    this.layer = add(root, 'div', 'hud-layer hints');
    this.advantage = this.addPlate('hplate-adv', advantageDrawing(), matchText('hint.typeAdv'));
    this.shardPlate = this.addPlate('hplate-coach', shardDrawing(), matchText('hint.shards'));
    this.payoff = add(this.layer, 'div', 'hpay');
    setLines(this.payoff, matchText('hint.stronger'), matchText('hint.shardGain'));
  }

  update(dt: number): void {
    const { hero, state } = this.game;
    // While the app's coach speaks, no foe is offered and the shard plate stays hidden. The ring,
    // the payoff and the tags can still show.
    const isTaught = Boolean(liveCoachHint());
    this.clock += dt;
    const { adv, ring, payoff } = this.state.frame({
      dt,
      heroAlive: hero.alive,
      over: state.over,
      shards: hero.shards,
      advFoe: isTaught ? undefined : this.weakFoeInView(),
      crate: this.nearestCrateInView(),
    });
    this.drawAdvantage(adv);
    this.drawRing(ring, !isTaught && !adv);
    this.drawPayoff(payoff);
    // Needs this frame's ring, so that the crate which has it gets no tag as well.
    if (this.tagsOn) this.tagCaches(ring);
  }

  result(): HintsSeen | undefined {
    return this.state.result();
  }

  dispose(): void {
    this.layer.remove();
    this.marks.dispose();
  }

  /**
   * `size` is kept as the viewport's own object and read only when the plate is placed, because
   * the text has no known size yet. `bdi` keeps the direction of a translated text apart from its
   * surroundings.
   */
  private addPlate(className: string, drawing: string, text: string): Plate {
    const element = add(this.layer, 'div', `hplate ${className}`);
    addDrawing(element, drawing);
    add(element, 'bdi', '', text);
    return { element, size: this.viewport.watch(element) };
  }

  /**
   * The first match in the order of the fighters, not the nearest. A foe without an entry in
   * `fairVis` counts as visible; only an explicit `false` rules it out.
   */
  private weakFoeInView(): number | undefined {
    const { game, viewport } = this;
    const { hero } = game;
    if (!hero.alive) return undefined;
    return game.state.fighters.find(
      (foe) =>
        foe.alive &&
        !foe.hidden &&
        !foe.target &&
        foe.team !== hero.team &&
        game.fairVis[foe.idx] !== false &&
        hasEdge(typeMult(hero.type, foe.type)) &&
        viewport.contains(viewport.project(foe.x, foe.y), 40),
    )?.idx;
  }

  private nearestCrateInView(): ArenaObstacle | undefined {
    const { viewport } = this;
    const { hero, state } = this.game;
    let nearest: ArenaObstacle | undefined;
    for (const crate of state.arena.obstacles) {
      if (!isStandingCrate(crate) || !viewport.contains(viewport.project(crate.x, crate.y), 50, 60)) continue;
      if (!nearest || distanceBetween(hero, crate) < distanceBetween(hero, nearest)) nearest = crate;
    }
    return nearest;
  }

  private drawAdvantage(adv: HintsOutput['adv']): void {
    setOpacity(this.advantage.element, adv?.opacity ?? 0);
    if (!adv) return;
    // The plate stays where a foe fell, and does not follow one into a bush.
    const { alive, hidden, r } = this.game.state.fighters[adv.idx];
    // Taken from the drawn model, so the plate moves with what is on the screen. The scene's z is
    // the arena's y.
    const { x, z } = this.game.views[adv.idx].root.position;
    if (alive && !hidden) this.place(this.advantage, { x, y: z, r }, GAP.aboveFighter);
  }

  private drawRing(crate: Circle | undefined, isExplained: boolean): void {
    setOpacity(this.shardPlate.element, crate && isExplained ? 1 : 0);
    if (crate) {
      // Swings between 0.55 and 1, about once a second, since the absolute value doubles the pace
      // of the sine. With reduced motion it rests at 0.85.
      const pulse = reduceMotionOn() ? 0.85 : 0.55 + 0.45 * Math.abs(Math.sin(3.2 * this.clock));
      const scale = crate.r / RINGED_RADIUS;
      for (const { radius, width, strength } of RINGS)
        this.marks
          .pen(SHARD_VIOLET)
          .ring(crate.x, crate.y, (radius + 8) * scale, width * scale, pulse * strength);
      // Placed even while it is transparent, so it is already beside the crate when it appears.
      this.place(this.shardPlate, crate, GAP.aboveCrate);
    }
    // Runs without a crate too, so that a frame with no ring is also committed.
    this.marks.commit();
  }

  private drawPayoff(opacity = 0): void {
    const { hero, scale } = this.viewport;
    setOpacity(this.payoff, opacity);
    if (opacity > 0) moveTo(this.payoff, (hero.left + hero.right) / 2, hero.top - GAP.payoff * scale);
  }

  /** Under its target or, where that is taken, over it. */
  private place({ element, size }: Plate, target: Circle, gapAbove: number): void {
    const { width, height, scale, safe } = this.viewport;
    // At least 10 pixels, so the plate keeps some distance from a thing that looks tiny.
    const radius = Math.max(10, this.viewport.radiusAt(target.x, target.y, target.r));
    const { x, y } = this.viewport.project(target.x, target.y);
    // On a screen 800 wide without safe insets, a plate 200 wide stays between 8 and 592: for a
    // thing at x = 50 it would start at -50, and is moved to 8.
    const left = clamp(
      x - size.width / 2,
      SCREEN_MARGIN.side + safe.left,
      width - SCREEN_MARGIN.side - safe.right - size.width,
    );
    const lowest = height - size.height - SCREEN_MARGIN.side;
    const isTaken = (top: number) => this.isTaken(left, top, size);
    const below = y + radius + GAP.below * scale;
    const above = y - radius - gapAbove * scale - size.height;
    // With a height of 400 and a plate of 60, `lowest` is 332. A crate at y = 330 with radius 20
    // and scale 1 would put the plate at 372, so it goes above, to 330 - 20 - 22 - 60 = 228.
    const top = clamp(below > lowest || isTaken(below) ? above : below, SCREEN_MARGIN.top, lowest);
    moveTo(element, left, top);
    // Asked again for the final place, since the spot above was not tested and the clamp may have
    // moved it.
    element.classList.toggle('shy', isTaken(top));
  }

  /** By the own fighter, or by what has to be read or pressed. */
  private isTaken(left: number, top: number, { width, height }: Pick<Measured, 'width' | 'height'>): boolean {
    return this.avoided.some((box) => overlaps(box, left, top, left + width, top + height));
  }

  /** The ringed crate already has its plate. */
  private tagCaches(ringed: Circle | undefined): void {
    const { viewport } = this;
    let used = 0;
    for (const crate of this.game.state.arena.obstacles) {
      // At the cap the remaining crates are passed over. The first six in the arena's order that
      // qualify get the tags, not the nearest six.
      if (used === MOST_TAGS || crate === ringed || !isStandingCrate(crate) || !isCache(crate)) continue;
      const radius = viewport.radiusAt(crate.x, crate.y, crate.r);
      const point = viewport.project(crate.x, crate.y);
      if (!viewport.contains(point)) continue;
      this.tags[used] ??= this.addPlate('htag', shardDrawing(), matchText('hint.breakForShards')).element;
      const tag = this.tags[used++];
      const size = viewport.watch(tag);
      const { width, height } = size;
      const left = clamp(point.x - width / 2, 6, viewport.width - width - 6);
      const top = Math.max(SCREEN_MARGIN.top, point.y + 1.9 * radius + 8 - height / 2);
      moveTo(tag, left, top);
      // A tag whose width is still zero has not been measured, and would be centred wrongly, so it
      // stays hidden until it has a size.
      setOpacity(tag, width > 0 ? 1 : 0);
      tag.classList.toggle('shy', this.isTaken(left, top, size));
    }
    // Hides the slots left over from a frame with more crates in view.
    for (; used < this.tags.length; used++) setOpacity(this.tags[used], 0);
  }
}
