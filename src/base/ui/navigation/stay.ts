// One stay on a screen: its element, the wait for its body, its drawing and its end.
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { assetUrl } from '../../platform/assets';
import { Lifetime } from '../../platform/lifetime';
import { fitLabels } from '../feel/fit-labels';
import { type Content, renderInto } from '../html';
import { findAll, pageElement } from '../page';
import { bodyOf } from './bodies';
import { faceOf } from './rooms';
import { brokenScreenHTML, failedLoadHTML, waitingHTML } from './stand-ins';
import type { Screen, ScreenFace, ViewName, Views, Visit } from './types';

export interface Stay {
  root: HTMLElement;
  /** Settles when the body is drawn, or has failed to come. */
  ready: Promise<void>;
  start(): void;
  draw(): void;
  /** False when the screen has no way back of its own. */
  back(): boolean;
  end(): void;
}

const keptRoots = new Map<ViewName, HTMLElement>();
const lastFocus = new WeakMap<HTMLElement, HTMLElement>();
/** A text field would bring up the phone's keyboard. */
const LEADS_ON = 'button, a[href], [role="button"]';
/** By screen, the button that led away from it; the button itself is gone by the time the player comes back. */
const waysOn = new Map<ViewName, { index: number; className: string }>();

export function createStay<View extends ViewName>(
  view: View,
  arg: Views[View],
  goHome: () => void,
  isReturn = false,
): Stay {
  const face = faceOf(view);
  const root = keptRoots.get(view) ?? newRoot(view);
  const visit: Visit<Views[View]> = { arg, root, lifetime: new Lifetime(`screen.${view}`) };
  const coming = attempt(`screen.${view}.load`, () => bodyOf(view));
  let body: Screen<Views[View]> | undefined;
  let standIn: Content = waitingHTML();
  if (face.isKept) keptRoots.set(view, root);

  function draw(): void {
    const screen = body;
    if (visit.lifetime.ended) return;
    try {
      renderInto(root, screen ? screen.render(visit) : standIn);
    } catch (error) {
      report(`screen.${view}`, error);
      renderInto(root, brokenScreenHTML(goHome));
      return;
    }
    fitLabels(root);
    attempt(`screen.${view}.after`, () => screen?.afterRender?.(visit));
  }

  function arrive(screen: Screen<Views[View]> | undefined): void {
    if (visit.lifetime.ended) return;
    body = screen;
    standIn = failedLoadHTML(goHome);
    attempt(`screen.${view}.enter`, () => screen?.enter?.(visit));
    if (visit.lifetime.ended) return;
    draw();
    if (isReturn) focusWayOn(view, root);
    placeFocus(root);
  }

  function reportLoad(error: unknown): undefined {
    report(`screen.${view}.load`, error);
  }

  return {
    root,
    ready: coming instanceof Promise ? coming.catch(reportLoad).then(arrive) : Promise.resolve(),
    start() {
      root.hidden = false;
      dressPage(view, face);
      if (coming instanceof Promise) draw();
      else arrive(coming);
    },
    draw,
    back() {
      body?.back?.(visit);
      return body?.back !== undefined;
    },
    end() {
      visit.lifetime.end();
      root.hidden = true;
      if (face.isKept) return;
      keepWayOn(view, root);
      renderInto(root, null);
      root.remove();
    },
  };
}

function newRoot(view: ViewName): HTMLElement {
  const root = setFields(document.createElement('div'), { className: 'wrap', tabIndex: -1 });
  root.dataset.view = view;
  root.addEventListener(
    'focusin',
    ({ target }) => target instanceof HTMLElement && lastFocus.set(root, target),
  );
  return pageElement('screen').appendChild(root);
}

function dressPage(view: ViewName, { backdrop, music }: Pick<ScreenFace, 'backdrop' | 'music'>): void {
  document.body.dataset.view = view;
  const picture = backdrop ? `url("${new URL(assetUrl(backdrop), location.href)}")` : null;
  pageElement('app').style.setProperty('--backdrop', picture);
  attempt('nav.music', () => MV.MVMusic?.setScene(music ?? null));
}

/** Where it was when the player left, else on the screen itself, so that a reader starts at its heading. */
function placeFocus(root: HTMLElement): void {
  const before = lastFocus.get(root);
  before?.focus({ preventScroll: true });
  if (!root.contains(document.activeElement)) root.focus({ preventScroll: true });
}

function keepWayOn(view: ViewName, root: HTMLElement): void {
  const button = lastFocus.get(root);
  const index = button ? findAll(LEADS_ON, root).indexOf(button) : -1;
  if (button && index >= 0) waysOn.set(view, { index, className: button.className });
  else waysOn.delete(view);
}

function focusWayOn(view: ViewName, root: HTMLElement): void {
  const way = waysOn.get(view);
  const button = way && findAll(LEADS_ON, root)[way.index];
  const isFree = !root.contains(document.activeElement);
  if (isFree && button?.className === way?.className) button?.focus({ preventScroll: true });
}
