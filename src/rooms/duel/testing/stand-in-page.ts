// Stands in for the match page in a test document: the real request check and the real simulation, nothing drawn.
// The test moves it by hand, so that every moment between PLAY and the result can be stopped at.

import { onTestFinished, vi } from 'vitest';
import { setFields, withFields } from '../../../game/core/records';
import { blankInput, createDuel, type DuelState, step } from '../../../game/sim';
import { kill } from '../../../game/sim/combat/elimination';
import { makeHandoff } from '../../../game/wire/match-handoff';
import { MATCH_MODES } from '../../../game/wire/match-modes';
import type { MatchStartOptions } from '../../../game/wire/match-page';
import {
  type MatchRequest,
  requestFromLive,
  simOptionsFromRequest,
  validateRequest,
} from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import { buildMatchResult } from '../../../stage/match3d/runtime/controller/build-result';

interface Start {
  request: MatchRequest;
  options: MatchStartOptions;
  state: DuelState;
  resolve(result: MatchResult): void;
  reject(error: unknown): void;
}

const LONGEST_MATCH_STEPS = 30 * 60 * 10;

export class StandInPage {
  readonly element = document.createElement('div');
  isLoaded = false;
  isReady = true;
  progress = 1;
  isDrawing = true;
  wasReleased = false;
  wasDisposed = false;
  private begun: Start | undefined;
  private frames = 0;
  /** Of an online match: a player who stands still. */
  private readonly remote = { input: blankInput, feed() {}, consume() {} };

  get start(): Start {
    if (!this.begun) throw new Error('no match was started in this frame');
    return this.begun;
  }

  get address(): string {
    return String(Reflect.get(this.element, 'src'));
  }

  /** The frame's load event; `broken` is a page whose script never ran. */
  load({ broken = false } = {}): void {
    this.isLoaded = true;
    const defaultView = broken ? {} : { MV3D: this.face() };
    withFields(this.element, { contentDocument: { defaultView, querySelector: () => null } });
    this.element.dispatchEvent(new Event('load'));
  }

  /** Plays until the hero's outcome is certain, and says so. */
  decide({ heroWins = false } = {}): void {
    const { state, request, options } = this.start;
    const [hero] = state.fighters;
    const { respawn } = MATCH_MODES[request.mode];
    const isDecided = () => state.over || (!hero.alive && !respawn);
    if (heroWins) for (const foe of state.fighters.filter(({ team }) => team !== hero.team)) kill(state, foe);
    for (let steps = 0; steps < LONGEST_MATCH_STEPS && !isDecided(); steps++) {
      step(state, []);
      // Idle to the end, it would win now and then, and several foes can fall in one step.
      if (!heroWins && !respawn && !state.over && isHalfOver(state)) kill(state, hero);
    }
    if (!isDecided()) throw new Error(`${request.mode} did not end`);
    options.onDecided?.(this.result());
  }

  handBack(): void {
    this.start.resolve(this.result());
  }

  quit(): void {
    const { state, request, resolve } = this.start;
    resolve(buildMatchResult(state, request, 'quit'));
  }

  fault(kind: string, { midMatch = false } = {}): void {
    const handoff = midMatch ? this.snapshot() : null;
    const { reject } = this.start;
    this.begun = undefined;
    reject({ name: 'Match3dFault', message: 'it broke', kind, handoff });
  }

  private result(): MatchResult {
    const { state, request } = this.start;
    return buildMatchResult(state, request, state.over ? 'over' : 'eliminated');
  }

  private snapshot() {
    return this.begun
      ? makeHandoff(this.begun.state, this.begun.request.mode, this.begun.request.seed, 'live')
      : null;
  }

  private face() {
    return {
      requestFromLive,
      startMatch: (request: MatchRequest, options: MatchStartOptions) =>
        new Promise<MatchResult>((resolve, reject) => {
          const problems = validateRequest(request);
          if (problems.length) throw new Error(problems.join('; '));
          const state = request.resume
            ? JSON.parse(request.resume)
            : createDuel(simOptionsFromRequest(request));
          this.begun = { request, options, state, resolve, reject };
        }),
      ready: () => this.isReady,
      headOf: () => null,
      hero: () => ({ x: 0, y: 0, alive: true, ready: false, fires: 0, supers: 0, up: this.isReady }),
      progress: () => ({ frac: this.progress, label: '', done: this.isReady }),
      beat: () => ({ frames: this.isDrawing ? ++this.frames : this.frames, paused: false }),
      snapshot: () => this.snapshot(),
      remote: () => (this.begun?.options.remote ? this.remote : null),
      pending: () => 0,
      pace: () => null,
      unlock() {},
      go: () => setFields<StandInPage>(this, { wasReleased: true }),
      dispose: () => setFields<StandInPage>(this, { wasDisposed: true }),
    };
  }
}

/** Every frame that the host makes during this test, in order. */
export function standInForFrames(): StandInPage[] {
  const pages: StandInPage[] = [];
  const createElement = document.createElement.bind(document);
  const spy = vi.spyOn(document, 'createElement').mockImplementation((tag: string) => {
    if (tag !== 'iframe') return createElement(tag);
    const page = new StandInPage();
    pages.push(page);
    return page.element;
  });
  onTestFinished(() => spy.mockRestore());
  return pages;
}

/** Clones fight, but compete for no place. */
function isHalfOver({ fighters }: DuelState): boolean {
  const entrants = fighters.filter(({ cloneOwner }) => cloneOwner === undefined);
  return entrants.filter(({ alive }) => alive).length <= Math.max(2, entrants.length / 2);
}
