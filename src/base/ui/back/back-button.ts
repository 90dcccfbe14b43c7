// The phone's Back button. It presses the topmost way out that a screen drew, so that the screen tidies up as for
// a tap. It never closes the app: at home it only minimises it.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { nativeBridge } from '../../platform/native-bridge';
import { go } from '../navigation/render';
import { nav } from '../navigation/state';
import { overlayHasContent } from '../overlays/host';
import { findAll } from '../page';
import { isUncovered, isVisible, mapMayBeLeft } from './sight';

export type BackDecision<Control> =
  { act: 'click'; el: Control } | { act: 'none' | 'home' | 'sanctuary' | 'minimize' };

/** What the decision reads of the page. A question that fails counts as "no". */
export interface BackSituation<Control> {
  matchBusy(): boolean;
  /** The uncovered close controls, in document order. */
  closers(): Control[];
  /** Something is up whose only way out is its own button. */
  blocked(): boolean;
  inGame(): boolean;
  view(): string | null;
  mapMayBeLeft(): boolean;
}

export const CLOSE_SEL =
  'button.back, .mv-back-sprite, [aria-label="Back"], .modal-x, .pcX, .mxX, .mvt-x, .sxb-dx, .hhg-close, [data-mx-close], [data-evh-close], [data-mvt-close], [data-sxb-x]';
const REVEALS = '.clm-rv, #rankUpScreen, #mvPassScreen';
const GAME_LAYERS = '#game, #battle, #sdIntro, #teamIntro';
const PROBES = [0.5, 0.25, 0.75];

const THE_PAGE: BackSituation<HTMLElement> = {
  matchBusy: () => MV.match3d?.busy() ?? false,
  closers: () =>
    findAll(CLOSE_SEL).filter(
      (control) => !control.matches(':disabled') && isVisible(control) && isUncovered(control, PROBES),
    ),
  blocked: () => overlayHasContent() || findAll(REVEALS).some(isVisible),
  inGame: () => Boolean(MV.explore?.active()) || findAll(GAME_LAYERS).some(isVisible),
  view: () => nav.view,
  mapMayBeLeft,
};

export function decideBack<Control>(situation: BackSituation<Control>): BackDecision<Control> {
  const ask = <Answer>(question: () => Answer) => attempt('back.question', question);
  // A live match hears the button itself.
  if (ask(situation.matchBusy)) return { act: 'none' };
  const topmost = ask(situation.closers)?.at(-1);
  if (topmost) return { act: 'click', el: topmost };
  if (ask(situation.blocked) || ask(situation.inGame)) return { act: 'none' };
  const view = ask(situation.view) ?? 'home';
  if (view === 'sanctuarymap') return { act: ask(situation.mapMayBeLeft) ? 'sanctuary' : 'none' };
  return { act: view === 'home' ? 'minimize' : 'home' };
}

export function installBackButton(): void {
  const app = nativeBridge()?.app;
  if (!app) return;
  const goBack = () => {
    const decision = decideBack(THE_PAGE);
    if (decision.act === 'click') decision.el.click();
    else if (decision.act === 'minimize') app.minimize();
    else if (decision.act !== 'none') go(decision.act);
  };
  app.onBackButton(() => attempt('back.button', goBack));
  Object.assign(window, { __mvAndroidBack: goBack });
}
