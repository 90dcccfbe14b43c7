// The HUD that every mode has. It owns the root's shared parts (viewport, announcer, overlay canvas, buttons),
// which the other layers of the interface borrow.
import { restartAnimation, setStyle } from '../../../../base/ui/dom-writes';
import { cssHex } from '../../../../game/core/colour';
import type { DuelState, Fighter } from '../../../../game/sim';
import type { DeniedAction, InputReader } from '../../input/input-reader';
import type { Game3d } from '../../world/game3d';
import { Overlay2d } from '../overlay/overlay2d';
import {
  add,
  addDrawing,
  addHidden,
  addPicture,
  moveTo,
  setPicture,
  show,
  turnTo,
  typeIconPath,
} from '../screen/dom';
import { arrowDrawing } from '../screen/drawings';
import { type Measured, Viewport } from '../screen/viewport';
import { matchText } from '../texts';
import { ActionButtons } from './action-buttons';
import { Announcer } from './announcer';
import { DamageNumbers, type DamageOptions } from './damage-numbers';
import { FoeFade } from './foe-fade';
import { KnockOutTeller } from './knock-outs';
import { NameTags } from './name-tags';
import { OwnCard } from './own-card';
import { aliveCount, TopBar } from './top-bar';
import './hud.css';
import './fighter-labels.css';

/** A stick is see-through glass from the start, and would be gone where a button is still half there. */
const FADED_STICK = 0.56;

export class Hud {
  readonly viewport: Viewport;
  readonly announcer: Announcer;
  readonly buttons: ActionButtons;
  readonly fade: FoeFade;
  readonly overlay: Overlay2d;
  /** Set by the controller. */
  onPause = (): void => {};
  place = (): number => 0;
  /** Where the storm's arrow points on the screen, while it shows. */
  wayOut: number | undefined;

  private readonly card: OwnCard;
  private readonly topBar: TopBar;
  /** The count of players left. */
  readonly pillBox: Readonly<Measured>;
  private readonly tags: NameTags;
  private readonly numbers: DamageNumbers;
  private readonly knockOuts: KnockOutTeller;
  private readonly stormPill: HTMLElement;
  private readonly stormArrow: HTMLElement;
  private superImage: HTMLImageElement | undefined;
  private readonly hidesFighter = (...place: Parameters<FoeFade['hidesFighter']>): boolean =>
    this.fade.hidesFighter(...place);

  constructor(
    readonly root: HTMLElement,
    private readonly game: Game3d,
    reader: InputReader,
  ) {
    const { state, hero, options } = game;
    const isMe = (slot: number) => !options.net?.spectator && slot === game.heroIdx;
    root.replaceChildren();
    root.classList.add('hud');
    this.viewport = new Viewport(root, game);
    this.tags = new NameTags(root, game, this.viewport, isMe);
    this.numbers = new DamageNumbers(root, this.viewport);
    this.card = new OwnCard(root, hero, state.shardsOn);
    this.topBar = new TopBar(root, options.built.mode, () => this.onPause());
    this.pillBox = this.viewport.watch(this.topBar.pill);
    this.stormPill = addHidden(root, 'storm-pill');
    this.stormArrow = addDrawing(this.stormPill, arrowDrawing());
    add(this.stormPill, 'span', '', matchText('hud.storm'));
    this.buttons = new ActionButtons(root, reader);
    this.overlay = new Overlay2d(
      root,
      this.viewport,
      this.pillBox,
      this.viewport.watch(this.topBar.pauseButton),
      this.viewport.watch(this.card.element),
    );
    this.announcer = new Announcer(root, this.viewport, this.overlay);

    this.fade = new FoeFade(game, this.viewport);
    const medals = Object.values(this.buttons.medals).map(({ element }) => element);
    for (const element of [this.card.element, this.topBar.pill])
      this.fade.watch(element, { yieldsTo: 'nobody' });
    this.fade.watch(this.topBar.pauseButton);
    for (const element of medals) this.fade.watch(element, { isUnderNames: true });
    for (const zone of root.querySelectorAll<HTMLElement>('.zone')) this.watchStick(zone);
    this.fade.watch(this.stormPill, { yieldsTo: 'hero' });
    this.knockOuts = new KnockOutTeller(state.fighters, isMe);
  }

  update(dt: number): void {
    const { state, hero } = this.game;
    this.viewport.followHero();
    this.overlay.clearFeed(this.hidesFighter);
    this.overlay.draw(dt);
    setStyle(this.root, '--hs', String(this.viewport.scale));
    this.root.classList.toggle('spectating', !hero.alive);
    this.root.classList.toggle('top-taken', this.overlay.takesTopRow);
    this.fade.update(dt);
    this.topBar.update(state);
    this.tags.update(this, dt);
    this.card.update(hero, hero.placement || this.place() || aliveCount(state) + 1, dt);
    this.buttons.update(hero, dt);
    this.numbers.update();
    this.announcer.update();
  }

  /** Its zone is half the screen, and holds nothing but the stick. */
  private watchStick(zone: HTMLElement): void {
    const stick = zone.firstElementChild;
    if (stick)
      this.fade.watch(zone, {
        control: stick,
        box: this.viewport.watch(stick),
        fadesTo: FADED_STICK,
        isUnderNames: true,
      });
  }

  /** Whether a name in this place would be cut or crossed by a display. */
  hidesText(left: number, top: number, right: number, bottom: number): boolean {
    return this.fade.hidesText(left, top, right, bottom) || this.overlay.hidesText(left, top, right, bottom);
  }

  /** The same without the bands of words, which pass too soon for a name to move out of their way. */
  hasDisplayAt(left: number, top: number, right: number, bottom: number): boolean {
    return (
      this.fade.hidesText(left, top, right, bottom) || this.overlay.hasKnockOutAt(left, top, right, bottom)
    );
  }

  /** How much a name that stands under its fighter takes there. */
  nameUnder(slot: number): number {
    return this.tags.roomUnder(slot);
  }

  /** For what the app draws over a fighter. It must not give away who hides in a bush. */
  headOf(slot: number): { x: number; y: number } | null {
    const { state, fairVis, heroIdx } = this.game;
    const fighter: Fighter | undefined = state.fighters[slot];
    const isSeen = fighter?.alive && fairVis[slot] !== false && (slot === heroIdx || !fighter.hidden);
    const body = { left: 0, top: 0, right: 0, bottom: 0 };
    return isSeen && this.viewport.bodyOf(slot, body)
      ? { x: (body.left + body.right) / 2, y: body.top }
      : null;
  }

  /** Outside the ring, an arrow shows the way back in. */
  stormUpdate({ ring }: DuelState, hero: Fighter, yaw: number): void {
    if (!ring) return;
    const inStorm = show(this.stormPill, isInStorm(hero, ring));
    this.wayOut = inStorm ? Math.atan2(ring.cy - hero.y, ring.cx - hero.x) + yaw : undefined;
    if (this.wayOut !== undefined) turnTo(this.stormArrow, this.wayOut);
  }

  /** `text` is called only while the box is shown. */
  perf(dt: number, text: () => string): void {
    this.topBar.perf(dt, text);
  }

  toggleFps(): void {
    this.topBar.toggleFps();
  }

  damage(x: number, y: number, amount: number, options: DamageOptions): void {
    if (this.numbers.show(x, y, amount, options) && options.own) this.card.hurt();
  }

  /** The element's emblem bursts from a fighter that casts its super. */
  superIcon(x: number, y: number, height: number, type: string): void {
    const point = this.viewport.project(x, y, height);
    if (!point.ok) return;
    this.superImage ??= addPicture(this.root, 'super-icon');
    setPicture(this.superImage, typeIconPath(type));
    moveTo(this.superImage, point.x, point.y);
    restartAnimation(this.superImage);
  }

  callout(text: string, colour: number, sub?: string): void {
    this.announcer.callout(text, cssHex(colour), sub);
  }

  kill(killer: Fighter | undefined, victim: Fighter): void {
    const knockOut = this.knockOuts.tell(this.game.hero, killer, victim, performance.now() / 1000);
    this.overlay.koPush(knockOut, this.hidesFighter);
    if (knockOut.hero) this.announcer.withdraw();
  }

  count(text: string, sub = ''): void {
    if (text === matchText('hud.fight')) this.overlay.fight();
    else this.announcer.count(text, sub);
  }

  deny(kind: DeniedAction): void {
    if (kind === 'ammo') this.card.denyAmmo();
    else this.buttons.medals[kind].deny();
  }

  dispose(): void {
    this.viewport.dispose();
    this.overlay.dispose();
    this.buttons.dispose();
  }
}

export function isInStorm({ alive, x, y }: Fighter, ring: NonNullable<DuelState['ring']>): boolean {
  return alive && Math.hypot(x - ring.cx, y - ring.cy) > ring.r;
}
