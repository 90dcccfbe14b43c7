// A stage that shows nothing and moves on when it is told to, for tests and benches of the effects.
import { Container, ViewContainer } from 'pixi.js';
import type { EffectHost } from '../player/host';

const FAINTEST = 0.02;

interface QuietStage extends EffectHost {
  frame(dt: number): void;
  /** How many things still wait for a frame. */
  readonly waiting: number;
}

export function quietStage(): QuietStage {
  const work = new Set<(dt: number) => void>();
  return {
    stage: new Container(),
    width: 480,
    height: 360,
    get waiting() {
      return work.size;
    },
    onFrame(advance) {
      work.add(advance);
      return () => work.delete(advance);
    },
    frame(dt) {
      for (const advance of [...work]) advance(dt);
    },
  };
}

/** All that can be seen. */
export function shownPieces(parent: Container, parentAlpha = 1): Container[] {
  return parent.children.flatMap((child) => {
    const alpha = parentAlpha * child.alpha;
    if (!child.visible || !child.renderable || alpha < FAINTEST) return [];
    return child instanceof ViewContainer ? [child] : shownPieces(child, alpha);
  });
}
