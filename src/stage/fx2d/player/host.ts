// Where effects are drawn, and the list of those that run. Everything an effect makes belongs to its
// lifetime, so that its end, however it comes, leaves nothing behind.
import { Container } from 'pixi.js';
import { type End, Lifetime } from '../../../base/platform/lifetime';
import { attempt, report } from '../../../game/core/report';

export interface EffectHost {
  readonly stage: Container;
  readonly width: number;
  readonly height: number;
  /** Calls `work` before every picture with the seconds since the last, at most a twentieth. */
  onFrame(work: (dt: number) => void): End;
}

interface RunningEffect {
  root: Container;
  lifetime: Lifetime;
  /** Who makes the move, for a gathering that its blow replaces. */
  gathersFor?: string;
  /** Only goes along with a move. */
  isDrama?: boolean;
  /** Draws the next moment. False when the effect is over. */
  step(dt: number): boolean;
}

const running = new Set<RunningEffect>();

/** `build` ends with `runEffect`. One that fails is reported and takes away what it had made: then false. */
export function startEffect(tag: string, build: (root: Container, lifetime: Lifetime) => void): boolean {
  const lifetime = new Lifetime(tag);
  const root = new Container();
  try {
    build(root, lifetime);
    return true;
  } catch (error) {
    report(tag, error);
    lifetime.end();
    root.destroy({ children: true });
    return false;
  }
}

/** The root is on the stage already. Whoever takes it off again ends the effect. */
export function runEffect(host: EffectHost, effect: RunningEffect): void {
  const { root, lifetime } = effect;
  running.add(effect);
  lifetime.add(() => running.delete(effect));
  lifetime.add(
    host.onFrame((dt) => {
      const goesOn = root.parent !== null && attempt('fx2d.frame', () => effect.step(dt));
      if (!goesOn) lifetime.end();
    }),
  );
  lifetime.add(() => root.destroy({ children: true }));
}

export function runningEffects(): ReadonlySet<Readonly<RunningEffect>> {
  return running;
}

export function endEffects(which: (effect: Readonly<RunningEffect>) => boolean = () => true): void {
  for (const effect of [...running]) if (which(effect)) effect.lifetime.end();
}
