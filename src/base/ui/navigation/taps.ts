// What a tap on an element with a data attribute does. One listener on `#screen` serves every screen, so nothing
// is bound again after a render. A tap runs the handlers from the tapped element outward.
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { creatureByUid } from '../../save/roster';
import { save } from '../../save/store';
import { sfxPlay } from '../feel/feedback';
import { toast } from '../overlays/toast';
import { closestTo, findAll } from '../page';
import { TAP_MARKS, TAPPABLE } from './bind-screen';
import { action } from './commands';
import { go, render } from './render';
import { scrollToTop } from './scrolling';
import { speedUpHatch } from './skips';
import { renderFlags, screenState, specialsOn } from './state';

type TapMark = (typeof TAP_MARKS)[number];
/**
 * `value` is the text of the `data-` attribute, always a string, and empty when the attribute
 * stands without one.
 */
type TapHandler = (value: string, control: HTMLElement, event: Event) => unknown;

const MISSION_INFO_MS = 2600;
/** These lie on top of something that is itself tappable, and keep the tap from it. */
const KEEPS_THE_TAP: readonly TapMark[] = ['fav', 'msninfo', 'nxf', 'speedhatch'];
/**
 * `MV.DuelApp` is looked up at the tap and not when this table is built, so it may be registered
 * later. Until then a tap does nothing.
 */
const PILLARS = { ranked: () => MV.DuelApp?.openRankedHome?.(), team: () => MV.DuelApp?.openTeamMode?.() };

/**
 * Typed by `TapMark`, so a mark added to `TAP_MARKS` without a handler here does not compile.
 */
const TAPS: Record<TapMark, TapHandler> = {
  go: (view) => go(view),
  creature: (uid) => go('creature', uid),
  fav: toggleFavourite,
  battle: (mode) => MV.launchShowdown?.(mode),
  pillar: (pillar) => own(PILLARS, pillar)?.(),
  enter: (region) => MV.enterRegion?.(region),
  haunted: () => MV.enterHaunted?.(),
  skin: (aura) => MV.buySkin?.(aura),
  shoptab: (shopTab) => switchTab({ shopTab }),
  'shop-unlock': (sp) => MV.shopUnlockCreature?.(sp),
  'shop-creature-preview': previewShopCreature,
  'shop-preview-skin': previewShopSkin,
  'shop-pass-page': (page) => switchTab({ shopPassPage: Number(page) }),
  // Attribute values are text: `data-season="3"` arrives as '3' and is handed on as the number 3.
  season: (stop, button) => MV.claimSeason?.(Number(stop), button),
  bpclaim: (stop, button) => MV.claimBattlePass?.(Number(stop), button),
  claim: (id, button) => MV.claimMission?.(id, button),
  missionstab: (missionsTab) => switchTab({ missionsTab }),
  claimw: (id, button) => MV.claimWeeklyMission?.(id, button),
  claima: (id, button) => MV.claimAchievement?.(id, button),
  msninfo: (text) => toast(text, MISSION_INFO_MS),
  claimall: claimAllMissions,
  act: (command, control) => action(command, control.dataset.uid),
  sort: (crSort) => switchTab({ crSort }),
  hatch: (egg) => MV.hatchEgg?.(egg),
  breedcombo: (sp) => MV.breedCombo?.(sp),
  nxf: filterRecipes,
  speedhatch: speedUpHatch,
  'pick-special': pickSpecial,
};

export function listenToTaps(screen: HTMLElement): void {
  screen.addEventListener('click', (event) => {
    // The path is taken first, because a handler may draw the screen anew.
    const path = event.composedPath();
    // Stops short of the screen itself: a path of span, button, card, screen, body gives span,
    // button, card. Each marked one runs its handler, so nested controls can both act on one tap.
    for (const control of path.slice(0, path.indexOf(screen))) {
      if (!(control instanceof HTMLElement)) continue;
      // A control with several marks runs just one handler, that of the mark standing last in
      // `TAP_MARKS`, so the order of that list matters.
      const mark = TAP_MARKS.findLast((name) => control.hasAttribute(`data-${name}`));
      if (!mark) continue;
      attempt(`tap.${mark}`, () => TAPS[mark](control.getAttribute(`data-${mark}`) ?? '', control, event));
      // Ends the whole walk, even if the handler found nothing to do: a `data-fav` control inside
      // a `data-creature` card does not also open the creature.
      if (KEEPS_THE_TAP.includes(mark)) return;
    }
  });
  screen.addEventListener('keydown', pressByKey);
}

/**
 * Native buttons turn Enter and Space into clicks themselves; elements with only the role do not.
 * The click made here bubbles to the listener above, so keys and taps share one route. Preventing
 * the default keeps Space from scrolling the page.
 */
function pressByKey(event: KeyboardEvent): void {
  const control = event.target;
  if (event.key !== 'Enter' && event.key !== ' ') return;
  if (!(control instanceof HTMLElement) || !control.matches('[role="button"]') || !control.matches(TAPPABLE))
    return;
  event.preventDefault();
  control.click();
}

/**
 * The choice and the flag must both be in place before `render`, which draws from them. Fields
 * that `choice` leaves out keep their values.
 */
function switchTab(choice: Partial<typeof screenState>): void {
  Object.assign(screenState, choice);
  renderFlags.swap = true;
  render();
}

function toggleFavourite(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  creature.fav = !creature.fav;
  save();
  render();
}

/**
 * The unlock mark does not keep its tap, so a tap on it inside the card reaches this handler too.
 * The early return leaves the preview as it was.
 */
function previewShopCreature(sp: string, _card: HTMLElement, event: Event): void {
  if (closestTo(event, '[data-shop-unlock]')) return;
  screenState.shopCreaturePreview = sp;
  render();
}

function previewShopSkin(aura: string, _card: HTMLElement, event: Event): void {
  if (closestTo(event, '[data-skin]')) return;
  screenState.shopCosmeticSkin = aura;
  sfxPlay('ui_tap');
  render();
}

/**
 * Any kind besides 'daily' and 'weekly' takes the achievements. With no definitions registered,
 * the list of ids is empty.
 */
function claimAllMissions(kind: string, button: HTMLElement): void {
  const listOf = own({ daily: MV.missionDefs, weekly: MV.weeklyMissionDefs }, kind) ?? MV.achievementDefs;
  const ready = MV.msnReady?.(listOf?.() ?? []) ?? [];
  MV.msnClaim?.(
    kind,
    ready.map(({ id }) => id),
    button,
  );
}

/**
 * Changes the drawn elements of this one disc directly, with no `render`, and the choice is not
 * written to `screenState`.
 */
function filterRecipes(filter: string, chosen: HTMLElement): void {
  const disc = chosen.closest<HTMLElement>('.nx-disc');
  if (!disc) return;
  disc.dataset.f = filter;
  for (const chip of findAll('[data-nxf]', disc)) chip.classList.toggle('on', chip === chosen);
  for (const list of findAll('.nx-rcps', disc)) scrollToTop(list);
}

/**
 * The tier is the mark's own value, while the species comes from `data-sp` on the same option. A
 * tap on a `data-act` control inside is left to that control's handler.
 */
function pickSpecial(tier: string, option: HTMLElement, event: Event): void {
  if (closestTo(event, '[data-act]') || !specialsOn()) return;
  MV.selectSpecialAttack?.(option.dataset.sp ?? '', Number(tier));
}
