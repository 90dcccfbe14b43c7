// `go` changes the screen and `render` draws it again. A screen is plain markup; its taps are data attributes.
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { MVFunnel } from '../../backend/funnel';
import { S } from '../../save/store';
import { fitNickLabels, mvFitNicks } from '../feel/fit-labels';
import { renderNav } from '../frame/bottom-nav';
import { paintHomeStage } from '../frame/home-stage';
import { renderPwaTip } from '../frame/install-tip';
import { renderTop } from '../frame/top-bar';
import { icon } from '../icons';
import { emptyState } from '../markup/headers';
import { iconizeCurrency } from '../markup/icon-images';
import { byId, classes, pageElement, rootHasClass, showElement } from '../page';
import { bindScreen } from './bind-screen';
import { menusAreShown } from './lobby';
import { playSwapIn, rememberScroll, scrollToTop } from './scrolling';
import { forgeViewOn, NAV_TAB_VIEWS, nav, renderFlags, screenState, VIEWS } from './state';

/**
 * Holds the central path of every screen change: `go` updates the shared `nav` state, then
 * `render` draws the surroundings, the frame and the view's markup, and finally wakes what needs
 * the finished page. `drawn` tells a redraw of the same visit from a new one, which decides on
 * scroll position and fading. Flags in `renderFlags` are one-time requests, set before a draw and
 * spent during it. The separate steps run through `attempt`, so that one failing part does not
 * take the rest of the screen with it.
 */
const DEFERRED_TOP_MS = 2700;
const SANCTUARY_WARM_MS = 5000;
const TOKEN_ICON_SIZE = 14;
const NEVER_FADED = ['missions', 'shop'];
const WRAP_CLASSES = { nursery: 'nxwrap', sanctuary: 'sxwrap', creatures: 'crxwrap' };

/** What some views need once their markup is in the page. */
const AFTER_DRAW: Record<string, (screen: HTMLElement) => void> = {
  home: paintHomeStage,
  creatures: () => MV.cd2WarmDemo?.(),
  sanctuary: () => MV.smWarmGlyphs?.(),
  battle: (screen) => attachPedestal(screen, '#pcArt img', 'battle-menu'),
  creature: (screen) => attachPedestal(screen, '.cd2-hwrap img.cd2-art', 'creature-detail'),
};

/** What the last render drew; `go` forgets it, so that the next one counts as a new screen. */
let drawn: { view: string; viewArg: unknown } | undefined;
/**
 * Set by `go` and spent by the next creature screen drawn, so that plain redraws do not play the
 * entrance again.
 */
let entranceIsDue = false;
let deferredTop: ReturnType<typeof setTimeout> | undefined;

export function go(view: string, viewArg: unknown = null): void {
  // Calls off a pending handover to the lobby, which only goes through while this number is
  // unchanged.
  nav.NAV_GEN += 1;
  if (view === 'creature' && !renderFlags.creatureSwipe) entranceIsDue = true;
  // Has to be read before `nav` is overwritten below. Coming back from a creature keeps the chosen
  // tab; coming from another view or from the forge returns to the collection.
  const comesFromOutside = !['creatures', 'creature'].includes(nav.view) || forgeViewOn();
  if (view === 'creatures' && !renderFlags.crTabHold && comesFromOutside) screenState.crTab = 'collection';
  // Both flags hold for one navigation only, whichever view it leads to.
  renderFlags.creatureSwipe = false;
  renderFlags.crTabHold = false;
  if (view !== 'creatures') screenState.crFrom = '';
  if (view !== 'nursery') screenState.nxFrom = '';
  attempt('funnel.view', () => MVFunnel.view(view));
  Object.assign(nav, { view, viewArg });
  drawn = undefined;
  render();
  scrollToTop(pageElement('screen'));
}

/** Drawing the same view again keeps its scroll position, unless `renderFlags.swap` asks for a fresh one. */
export function render(): void {
  const { view, viewArg } = nav;
  const screen = pageElement('screen');
  // `viewArg` is compared by identity, which works for objects too, because redraws reuse the one
  // that `go` stored.
  const sameView = drawn?.view === view && drawn.viewArg === viewArg;
  const swaps = sameView && renderFlags.swap;
  // The position must be taken before the markup is replaced, and is put back only once the new
  // markup stands.
  const restoreScroll = sameView && !swaps ? rememberScroll(screen) : undefined;
  renderFlags.swap = false;
  drawn = { view, viewArg };
  document.body.dataset.view = view;

  prepareSurroundings(view);
  drawFrame(view);
  const markup = markupOf(view);
  // The sanctuary map fills the screen without a wrapper. If it fails to draw, its markup is
  // undefined and the wrapped error card below takes over.
  if (view === 'sanctuarymap' && markup !== undefined) {
    screen.innerHTML = markup;
  } else {
    // Only undefined brings up the error card; the empty string that home returns while it hands
    // over to the lobby is a valid, blank screen.
    screen.innerHTML = `<div class="${wrapClasses(view, sameView)}">${markup ?? errorCard()}</div>`;
    if (view === 'shop') attempt('nav.shopSnow', () => MV.render?.seasonFx?.attachShop());
    restoreScroll?.();
    if (swaps) playSwapIn(screen);
    mvFitNicks(screen);
  }
  showFrameFor(view);
  markDetailLayout(screen);
  wakeScreen(screen, view, restoreScroll !== undefined);
}

/** Redraws the top bar a little later; a new request replaces the pending one. */
export function trnDeferTop(): void {
  clearTimeout(deferredTop);
  deferredTop = setTimeout(() => attempt('nav.top', renderTop), DEFERRED_TOP_MS);
}

function prepareSurroundings(view: string): void {
  // While the root carries this class, the music stays as it is, whatever view is drawn.
  if (!rootHasClass('nav-tour-lock')) attempt('nav.music', () => MV.MVMusic?.setScene(musicSceneOf(view)));
  if (view === 'home' && S.sancMap?.facilities?.length)
    attempt('nav.sancWarm', () => MV.MVSanct3D?.warm(SANCTUARY_WARM_MS));
}

function musicSceneOf(view: string): 'sanctuary' | 'forge' | null {
  if (view === 'sanctuary' || view === 'sanctuarymap') return 'sanctuary';
  return view === 'creatures' && screenState.crTab === 'merge' ? 'forge' : null;
}

function drawFrame(view: string): void {
  // The request to delay is spent only by a creature screen; other views draw the top bar at once
  // and leave it standing.
  if (renderFlags.topDefer && view === 'creature') {
    renderFlags.topDefer = false;
    trnDeferTop();
  } else {
    attempt('nav.top', renderTop);
  }
  attempt('nav.tiles', renderNav);
  // Another view has just drawn the bar itself, so a delayed redraw is no longer needed.
  if (view !== 'creature') clearTimeout(deferredTop);
}

/** Nothing when the screen failed to draw itself. */
function markupOf(view: string): string | undefined {
  // A name without a view of its own draws home.
  return attempt(`nav.view.${view}`, () =>
    iconizeCurrency((own(VIEWS, view) ?? VIEWS.home)(), TOKEN_ICON_SIZE),
  );
}

function wrapClasses(view: string, sameView: boolean): string {
  const still = sameView || renderFlags.noFadeOnce || NEVER_FADED.includes(view);
  // Spent here, so that the next new screen fades in again.
  renderFlags.noFadeOnce = false;
  return classes(
    'wrap fadein',
    still && 'nofade',
    view !== 'home' && NAV_TAB_VIEWS.includes(view) && 'tight',
    own(WRAP_CLASSES, view),
  );
}

function errorCard(): string {
  const words = emptyState({
    icon: icon('warning', 42),
    title: t('nav.error.title'),
    description: t('nav.error.body'),
  });
  const wayOut = `<button type="button" class="btn primary" data-act="online">${t('nav.error.home')}</button>`;
  return `<div class="panel screen-message" role="alert">${words}${wayOut}</div>`;
}

/**
 * Must run after the view's markup is made, because drawing home is what sets `homeHandoff`.
 * During a handover the top bar stays hidden; without one, home shows it.
 */
function showFrameFor(view: string): void {
  const isTab = NAV_TAB_VIEWS.includes(view);
  const app = pageElement('app');
  // While the menus are hidden the bar is the match application's, which keeps it away from matches and results.
  if (menusAreShown()) showElement(byId('bottomnav'), isTab);
  showElement(app.querySelector('.topbar'), view === 'home' && !renderFlags.homeHandoff);
  renderFlags.homeHandoff = false;
  app.style.paddingBottom = isTab ? 'var(--appclear)' : '0';
}

/**
 * The class on the screen outlives a redraw and so is toggled both ways. The wrapper is new each
 * time and only needs it added.
 */
function markDetailLayout(screen: HTMLElement): void {
  const wrap = screen.querySelector('.wrap > .detail.detail2')?.parentElement;
  screen.classList.toggle('screen--detail2', Boolean(wrap));
  wrap?.classList.add('wrap--detail2');
}

function wakeScreen(screen: HTMLElement, view: string, refresh: boolean): void {
  if (view === 'creature' && entranceIsDue) {
    // Lowered before the call, so that an entrance that fails is not tried again on the next
    // redraw.
    entranceIsDue = false;
    attempt('nav.entrance', () => MV.playCreatureDetailEntrance?.());
  }
  attempt('nav.bind', bindScreen);
  if (view === 'creatures' || view === 'creature') fitNickLabels(screen);
  attempt('nav.list3d', () => MV.MVList3D?.mount(screen, { refresh }));
  attempt('nav.afterDraw', () => own(AFTER_DRAW, view)?.(screen));
  renderPwaTip();
  attempt('nav.demo', () => MV.cd2HandleAutoDemo?.());
}

function attachPedestal(screen: HTMLElement, selector: string, key: string): void {
  const image = screen.querySelector<HTMLImageElement>(selector);
  if (image) MV.MVPedestal?.attach(image, { key });
}
