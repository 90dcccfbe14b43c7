// One stage dissolving into the next. Its shaders are patched from the start, so that they can be compiled
// before "play"; its measures are taken at "play", after the last fit.
import type { Group } from 'three';
import { clamp } from '../../../../game/core/numbers';
import { disposeTree } from '../../../kit3d/models/resources';
import type { Figure } from '../figure';
import type { EvolveQuery } from '../query';
import { Dissolve } from './dissolve';
import { Flourish } from './flourish';
import { MorphClock, morphCurves } from './timeline';

const LONGEST_HOLD = 0.5;

export class Evolution {
  state: 'waiting' | 'playing' | 'done' = 'waiting';
  readonly clock: MorphClock;
  private readonly burning: Dissolve;
  private readonly forming: Dissolve;
  private readonly flourish: Flourish;

  constructor(
    private readonly world: Group,
    private readonly from: Figure,
    readonly target: Figure,
    private readonly query: EvolveQuery,
  ) {
    const edge = { color: query.color, seed: Math.random() * 20 };
    this.clock = new MorphClock(query.duration, query.warp);
    this.burning = new Dissolve(from.model, 'burns', edge);
    this.forming = new Dissolve(target.model, 'forms', edge);
    this.flourish = new Flourish(query.color);
    target.root.visible = false;
    world.add(this.flourish.group);
  }

  /** `seconds` of the screen's sequence have passed already. Only the first call counts. */
  play(seconds: number): void {
    if (this.state !== 'waiting') return;
    this.state = 'playing';
    const before = this.from.box();
    const { min, max } = this.target.box().union(before);
    const height = Math.max(max.y - min.y, 0.001);
    for (const dissolve of [this.burning, this.forming]) dissolve.span(min.y, height);
    this.flourish.surround(before, min.y, height);
    this.target.root.visible = true;
    this.seek(seconds / this.query.duration);
  }

  /** Never backwards. */
  catchUp(seconds: number): void {
    if (seconds / this.query.duration > this.clock.u) this.seek(seconds / this.query.duration);
  }

  hold(ms: number): void {
    if (this.state === 'playing') this.clock.hold(clamp(ms / 1000, 0, LONGEST_HOLD));
  }

  /** To a share of the duration, starting the morph if need be. */
  seek(u: number): void {
    this.play(0);
    this.clock.seek(u);
    this.show();
  }

  update(dt: number): void {
    this.target.root.rotation.y = this.from.root.rotation.y;
    this.target.update(dt);
    if (this.state !== 'playing') return;
    this.clock.advance(dt);
    this.show();
  }

  private show(): void {
    if (this.state !== 'playing') return;
    const { progress, isOver } = this.clock;
    const curves = morphCurves(progress);
    this.burning.show(curves.from);
    this.forming.show(curves.to);
    this.flourish.show(progress, curves);
    this.world.scale.setScalar(curves.swell);
    if (isOver) this.finish();
  }

  private finish(): void {
    this.state = 'done';
    this.world.scale.setScalar(1);
    this.from.root.visible = false;
    this.burning.restore();
    this.forming.restore();
    disposeTree(this.flourish.group.removeFromParent());
  }
}
