// Decides when the match is over for this page, takes its result, shows the end and hands back.
import { attempt } from '../../../../game/core/report';
import { MATCH_MODES } from '../../../../game/wire/match-modes';
import type { EndedBy, MatchResult } from '../../../../game/wire/match-result';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { matchMusic } from '../../audio/match-music';
import { playOnBank } from '../../audio/sound-bank';
import { resultsCard } from '../../hud/results-card';
import { formatInt, matchText } from '../../hud/texts';
import { buildMatchResult } from './build-result';
import type { RunningMatch } from './running-match';

/** Seconds of view time. */
const HERO_OUT_DELAY = 2.4;
const HEIST_END_HOLD = 1.9;
/**
 * Milliseconds, unlike the delays above.
 */
const HAND_BACK_MS = 1350;
/**
 * Bursts start at 0, 220 and so on up to 1100 ms, so the last one comes before the hand-back at
 * 1350.
 */
const VICTORY_BURSTS = { count: 6, everyMs: 220, spread: 150 } as const;
const BANNERS = {
  won: { text: 'res.bannerVictory', colour: '#ffd86b' },
  draw: { text: 'res.bannerDraw', colour: '#cbd5e1' },
  lost: { text: 'res.bannerDefeat', colour: '#ff6d7c' },
} as const;

/**
 * Runs in steps: check tells the host once that the match is decided, waits out the heist banner
 * or the hero's fall, then calls finish. finish can also be called directly, as for a quit, and
 * `match.ended` lets it through once.
 */
export class MatchEnding {
  private heroDownAt: number | undefined;
  private overAt: number | undefined;
  private stamped = false;
  private toldDecided = false;

  constructor(private readonly match: RunningMatch) {}

  /** At the end of every frame's work. */
  check(): void {
    const { game, clock, started, ended, options } = this.match;
    // Keeps the time of the first frame the hero was down, and forgets it as soon as he is alive
    // again, so a respawn restarts the count.
    this.heroDownAt = game.hero.alive ? undefined : (this.heroDownAt ?? clock);
    if (!started || ended) return;
    this.tellWhenDecided();
    if (game.state.over) {
      if (!this.endHold()) this.finish('over');
    } else if (!options.net && this.heroIsOut()) {
      // Not reached in a networked match, which goes on after the hero is out until the state
      // itself is over.
      this.finish('eliminated');
    }
  }

  finish(endedBy: EndedBy): void {
    const { match } = this;
    if (match.ended) return;
    // Set before the work below, so a second call returns at once.
    match.ended = true;
    match.options.lifecycle.markMatch(false);
    // Taken before dispose, while the state and the hints can still be read.
    const result = this.takeResult(endedBy);
    match.result = result;
    const handBack = () => {
      attempt('match.dispose', () => match.dispose());
      match.onDone(result);
    };
    // Quitting hands back at once, with no stamp or pose. Other endings leave time for the show.
    if (endedBy === 'quit') {
      match.options.net?.leave();
      handBack();
    } else {
      match.life.after(HAND_BACK_MS, handBack);
      this.showEnd(result.card.win);
    }
  }

  stamp(kind: 'victory' | 'ko'): void {
    this.match.layers.hud.overlay.finale(kind);
    this.stamped = true;
    playOnBank((bank) => bank.play('super_impact', { vol: 1 }));
    hapticPulse('heavy');
  }

  private tellWhenDecided(): void {
    const { game, options } = this.match;
    if (this.toldDecided || !(game.state.over || this.heroStaysDown())) return;
    // Set before the callback, so that it is not called again on the next frame, whatever it does.
    this.toldDecided = true;
    const endedBy = game.state.over ? 'over' : 'eliminated';
    attempt('match.decided', () =>
      options.onDecided?.(buildMatchResult(game.state, options.request, endedBy, game.heroIdx)),
    );
  }

  private heroStaysDown(): boolean {
    const { game, modeId } = this.match;
    const { respawn, outEnds } = MATCH_MODES[modeId];
    // Without respawn any death is final. With it, the hero is out only where `outEnds` is true
    // and he is eliminated.
    return !game.hero.alive && (!respawn || (outEnds === true && game.hero.eliminated));
  }

  private heroIsOut(): boolean {
    const { clock } = this.match;
    // A hero who fell at 10 is out once the clock passes 12.4. With no time of falling the
    // difference is 0, so he is not out.
    return this.heroStaysDown() && clock - (this.heroDownAt ?? clock) > HERO_OUT_DELAY;
  }

  /** A finished heist keeps its banner up for a moment. */
  private endHold(): boolean {
    const { game, clock, modeId, layers } = this.match;
    if (modeId !== 'heist') return false;
    // The first call notes the time and raises the banner; later frames merely compare. An end at
    // 60 is held until 61.9.
    if (this.overAt === undefined) {
      this.overAt = clock;
      const { win, draw, score } = resultsCard(game.state, modeId, false, game.heroIdx);
      const banner = win ? BANNERS.won : BANNERS[draw ? 'draw' : 'lost'];
      layers.matchHud.banner(
        matchText(banner.text),
        banner.colour,
        score ? `${formatInt(score.mine)} - ${formatInt(score.theirs)}` : '',
      );
    }
    return clock - this.overAt < HEIST_END_HOLD;
  }

  private takeResult(endedBy: EndedBy): MatchResult {
    const { game, layers, options } = this.match;
    // The hints must give their result before they are disposed of, and the null keeps the layer
    // from being used again.
    const hintsSeen = layers.hints?.result();
    layers.hints?.dispose();
    layers.hints = null;
    return {
      ...buildMatchResult(game.state, options.request, endedBy, game.heroIdx),
      ...(hintsSeen && { hintsSeen }),
    };
  }

  private showEnd(won: boolean): void {
    const { game, layers, life, modeId, options, pause } = this.match;
    const { hero } = game;
    pause.closeSheet();
    matchMusic.holdMusic();
    // A heist has already shown its banner, a spectator has no victory or defeat of his own, and
    // an earlier call to stamp must not be repeated.
    if (!this.stamped && modeId !== 'heist' && !options.net?.spectator) this.stamp(won ? 'victory' : 'ko');
    if (!won) {
      game.views[hero.idx].defeat();
      return;
    }
    game.views[hero.idx].victory();
    game.rig.event('win');
    // An offset from -150 to 150, drawn separately for each axis and burst.
    const scatter = () => (Math.random() * 2 - 1) * VICTORY_BURSTS.spread;
    for (let burst = 0; burst < VICTORY_BURSTS.count; burst++) {
      life.after(burst * VICTORY_BURSTS.everyMs, () =>
        layers.vfx.superBurst(hero.x + scatter(), hero.y + scatter(), hero.type),
      );
    }
  }
}
