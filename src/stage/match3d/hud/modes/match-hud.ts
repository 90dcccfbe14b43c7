// The part of the HUD that depends on the mode: it picks the panels that the match's rules need, announces their
// events, and runs the pointers at the screen's edge. Only what must be seen at once stands in the top centre;
// what is there all match long hangs under the own card, out of the fight's way.
import { funFlags } from '../../../../game/core/flags';
import type { DuelEvent, DuelEventOf, DuelState } from '../../../../game/sim';
import { MATCH_MODES, ringCloses } from '../../../../game/wire/match-modes';
import { attackerOf } from '../../../kit3d/cues/match-cues';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { Game3d } from '../../world/game3d';
import { liveCoachGhost, TutorialControlCoach } from '../coach/touch-coach';
import type { Hud } from '../main/hud';
import type { ObjectiveMarker } from '../objectives/objective-markers';
import { FighterRoom } from '../pointers/fighter-room';
import { FoeArrows } from '../pointers/foe-arrows';
import { HitDirectionArcs } from '../pointers/hit-arcs';
import { ObjectiveArrow } from '../pointers/objective-arrow';
import { add } from '../screen/dom';
import { fighterLabel, matchText, shardUnlockTexts, upperText } from '../texts';
import { BANNER_COLOURS, bannerFor, santaIntroduction } from './event-words';
import { cloneButton, mutationPanel } from './mutation-panel';
import {
  elementZonePanel,
  mapBuffPanel,
  type Panel,
  respawnPanel,
  santaPanel,
  scorePanel,
  stormPanel,
  teamsLeftPanel,
} from './panels';
import { tutorialPanel } from './tutorial-panel';
import './match-hud.css';

const OVERTIME_BAND_SECONDS = 1.6;
/**
 * A distance in the arena's units. At exactly 900 the unlock is no longer announced.
 */
const UNLOCK_HEARD_WITHIN = 900;
/** Who joins a running match has missed its opening. In seconds. */
const LATEST_OPENING = 1;
/** Santa is introduced when the FIGHT banner, which takes the same place, has left. */
const SANTA_INTRODUCTION = { from: 2.7, until: 5 } as const;

export class MatchHud {
  /**
   * Its signal goes to the listeners that the panels put on the window, so that `dispose` can end
   * them all at once.
   */
  private readonly life = new AbortController();
  private readonly panels: Panel[];
  private readonly objectiveArrow: ObjectiveArrow;
  private readonly foeArrows: FoeArrows | undefined;
  private readonly hitArcs: HitDirectionArcs | undefined;
  private santaIntroduced = false;
  /**
   * Filled by the constructor at most once, and emptied by `openWith` after it was shown or has
   * become too old.
   */
  private openingBanner: ReturnType<typeof bannerFor>;

  constructor(
    private readonly game: Game3d,
    private readonly hud: Hud,
    private readonly markers: readonly ObjectiveMarker[],
  ) {
    const { mode } = game.options.built;
    const tutorial = Boolean(game.state.rules?.tutorial);
    hud.root.classList.toggle('mh-team', MATCH_MODES[mode].teams);
    this.panels = [...this.makeCentrePanels(), ...this.makeSidePanels(), ...this.makeControlPanels()];
    // Keeps the first event that has a banner. Once one is found, `??=` no longer calls
    // `bannerFor`, so later events of the same batch are not shown. Without this the events that
    // came with the finished match would be lost, as the constructor doesn't pass them to
    // `onEvents`.
    for (const event of game.state.events) this.openingBanner ??= bannerFor(event, game.state, game.hero);
    if (funFlags.on('hitDir3d')) this.hitArcs = new HitDirectionArcs(hud, new FighterRoom(game, hud));
    if (funFlags.on('foeArrow3d'))
      this.foeArrows = new FoeArrows(game, hud, tutorial, MATCH_MODES[mode].noEnd);
    // Must come after the foe arrows, whose places it is given. With their flag off it gets
    // undefined.
    this.objectiveArrow = new ObjectiveArrow(hud, game, this.foeArrows?.places);
  }

  banner(text: string, colour?: string, sub?: string): void {
    this.hud.announcer.banner(text, colour, sub);
  }

  /**
   * Each event takes exactly one branch. Hits, shard unlocks and overtime have their own display
   * and so never reach `bannerFor`; everything else may end in a banner.
   */
  onEvents(events: readonly DuelEvent[], state: DuelState): void {
    const { game, hud } = this;
    for (const event of events) {
      if (event.type === 'hit') this.pointAtAttacker(event);
      else if (event.type === 'shardAbility') this.announceUnlock(event);
      else if (event.type === 'overtime')
        hud.overlay.callout(matchText('mh.overtime'), BANNER_COLOURS.alert, OVERTIME_BAND_SECONDS);
      else if (event.type !== 'objTele' || !game.options.request.quietCache) {
        // Cache announcements come here only if the match was not requested with `quietCache`.
        const banner = bannerFor(event, state, game.hero);
        if (banner) this.banner(...banner);
      }
    }
  }

  /**
   * Runs once per frame. The panels read the state afresh each time, so they need no events. The
   * foe arrows move before the objective arrow, which was handed their places.
   */
  update(state: DuelState, dt: number): void {
    const { hero } = this.game;
    for (const panel of this.panels) panel(state, hero);
    this.openWith(state);
    this.introduceSanta(state);
    this.foeArrows?.update(dt);
    this.objectiveArrow.update(this.markers, hero);
    this.hitArcs?.update(hero, dt);
  }

  /**
   * Ends the window listener of the clone button. The panels themselves hold nothing else that is
   * tied to this signal.
   */
  dispose(): void {
    this.life.abort();
  }

  /**
   * Builds the block at the top centre. The panels are pushed in the order in which they should
   * stand in it, since each appends its own element.
   */
  private makeCentrePanels(): Panel[] {
    const { hud } = this;
    const { state, options } = this.game;
    const block = add(hud.root, 'div', 'mh');
    hud.overlay.modeBlock = hud.viewport.watch(block);
    const panels: Panel[] = [];
    if (state.rules?.timed) panels.push(scorePanel(block));
    if (MATCH_MODES[options.built.mode].storm && ringCloses(state.ring))
      panels.push(stormPanel(block, hud.root));
    if (state.rules?.tutorial) panels.push(tutorialPanel(block, hud.announcer));
    if (state.duos || state.rules?.timed) panels.push(respawnPanel(hud.root, state));
    // Score and lessons must be read at once.
    const warning = block.querySelector('.mh-zone:only-child');
    // Has to follow the panels, because `:only-child` is tested once, here. If the storm warning
    // is alone in the block, the fade watches the box of the warning itself; with a score or a
    // lesson beside it, the whole block is watched and yields to the hero.
    hud.fade.watch(block, warning ? { box: hud.viewport.watch(warning) } : { yieldsTo: 'hero' });
    return panels;
  }

  private makeSidePanels(): Panel[] {
    const { state, options } = this.game;
    const { mapMods } = options.built.opts;
    // Without a Santa the index is -1, which no array entry has, so `santa` is undefined and its
    // panel is left out.
    const santa = state.fighters[state.rules?.santa?.idx ?? -1];
    const column = add(this.hud.root, 'div', 'mh-side');
    this.hud.fade.watch(column);
    const panels: Panel[] = [];
    if (state.elemZones) panels.push(elementZonePanel(column));
    // Arena bonuses are shown in ranked matches only, and only if the arena favours an element.
    if (options.built.mode === 'ranked' && mapMods?.bonusType) panels.push(mapBuffPanel(column, mapMods));
    if (state.rules?.mutation) panels.push(mutationPanel(column, this.game));
    if (santa) panels.push(santaPanel(column, state, santa));
    if (state.duos) panels.push(teamsLeftPanel(column));
    return panels;
  }

  private makeControlPanels(): Panel[] {
    const { game, hud } = this;
    const { rules } = game.state;
    const panels: Panel[] = [];
    if (rules?.mutation) panels.push(cloneButton(hud, game, this.life.signal));
    // The pass button follows the hero's entry in each frame. A missing entry counts as -1 and
    // hides the button, while 0 already shows it.
    if (rules?.heist)
      panels.push((state, { idx }) => hud.buttons.showPass((state.rules?.heist?.fs[idx]?.cy ?? -1) >= 0));
    if (rules?.tutorial) {
      const coach = new TutorialControlCoach(hud);
      // The coach is made once and kept for the match, but the rules are read from the state of
      // each frame, so it rests if the tutorial is gone from them.
      panels.push((state) => state.rules?.tutorial && coach.update(state.rules.tutorial));
    } else if (funFlags.on('onbLean') && hud.buttons.touch.lay) {
      // Only for matches without a tutorial, and only if a touch layout exists when the HUD is
      // built. A layout that appears later doesn't add it.
      panels.push(liveCoachGhost(hud));
    }
    return panels;
  }

  /** What is told when a match is made, behind the loading screen, is shown when its fight begins. */
  private openWith({ t }: DuelState): void {
    // At 0 the fight hasn't begun, so the banner is kept. The first frame after that settles it:
    // at 0.02 it is shown, while a player who joins at 12 doesn't see it. Either way it is
    // dropped, so it can't come twice.
    if (!this.openingBanner || t === 0) return;
    if (t < LATEST_OPENING) this.banner(...this.openingBanner);
    this.openingBanner = undefined;
  }

  private introduceSanta({ t, rules, fighters }: DuelState): void {
    if (this.santaIntroduced || !rules?.santa || t < SANTA_INTRODUCTION.from) return;
    // Set before the upper limit is checked. Who joins at 8 seconds thus uses up the introduction
    // unseen, and it isn't tried again.
    this.santaIntroduced = true;
    const santa = fighters[rules.santa.idx];
    if (santa && t < SANTA_INTRODUCTION.until) this.banner(...santaIntroduction(santa, this.game.hero));
  }

  private pointAtAttacker(event: DuelEventOf<'hit'>): void {
    const { hero, state } = this.game;
    // Only hits on the hero count; those on others must not raise an arc.
    if (event.idx !== hero.idx) return;
    const attacker = state.fighters[attackerOf(event, hero)];
    // Dead attackers and team mates are left out, and so are hidden ones, since an arc would give
    // their direction away.
    if (attacker?.alive && attacker.team !== hero.team && !attacker.hidden) this.hitArcs?.hit(hero, attacker);
  }

  private announceUnlock({ idx, ability }: DuelEventOf<'shardAbility'>): void {
    const { hero, state } = this.game;
    const fighter = state.fighters[idx];
    // The hero's own unlock is at distance 0 and so always passes. An index without a fighter is
    // ignored.
    if (!fighter || distanceBetween(fighter, hero) >= UNLOCK_HEARD_WITHIN) return;
    const { title, description } = shardUnlockTexts(fighter.type, ability);
    // The hero learns what the ability does; for anyone else the line says whose it is.
    const sub = fighter === hero ? description : upperText(fighterLabel(fighter.name, fighter.sp));
    this.hud.announcer.callout(title, BANNER_COLOURS.shard, sub);
  }
}
