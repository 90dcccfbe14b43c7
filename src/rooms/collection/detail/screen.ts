// A creature's own page: who it is on the left, itself and its growth in the middle, how it fights on the right.
import { isLowQuality } from '../../../base/ui/feel';
import { times } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import './detail.css';
import './panels.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { type CreatureRecord, creatureByUid, displayName, S } from '../../../base/save';
import { habitatArt } from '../../../base/ui/art/habitat';
import { prismColours } from '../../../base/ui/art/prismatic';
import { html, keyed, type Markup } from '../../../base/ui/html';
import { creatureArtHTML } from '../../../base/ui/markup';
import { go, type Screen } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { slot } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { hatOf } from '../../../game/meta/seasons/cosmetics';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { warmFlashes } from '../../../stage/fx2d/painted';
import { cry, figureHTML } from '../common/looks';
import { trail } from '../common/sections';
import { listenToHolds } from '../training/hold';
import { attackPanelsHTML, specialChipHTML } from './attacks';
import { choicesHTML } from './choices';
import { playEntrance } from './entrance';
import { evolutionPanelHTML } from './evolution-rail';
import { followDemoStrip } from './flat-attacks';
import { actionsHTML, statsHTML } from './growth';
import { headerHTML, rarityPanelHTML } from './identity';
import { followPreviews, PEDESTAL_KEY, preview } from './preview';
import { openShowcase } from './showcase';
import { arriveBySwipe, listenToSwipes } from './swipe';

/**
 * Carries a creature's page through a visit. enter checks the creature, resets the state and
 * attaches the listeners; render builds the three columns from the save; afterRender plays the
 * entrance once and gives the picture to the viewer. The visit record lives outside the screen,
 * because it must outlast single draws and, for the last cry, the visit itself. A creature that
 * has vanished from the save sends the player back to the list from either enter or afterRender.
 */
declare module '../../../base/ui/slots' {
  // Merges into the slots' own interface, so that slot('creatureHero', …) is checked to receive a
  // creature record.
  interface Slots {
    /** Over the corner of the creature's stage. */
    creatureHero: CreatureRecord;
  }
}

const PRISM_MOTES = 8;

/**
 * What was last given to the viewer and what has already been played. Drawing happens often, and
 * without this record each draw would restart the entrance.
 */
const visit: { hasEntered: boolean; art?: Element | null; hat?: string | null; lastCried?: string } = {
  hasEntered: false,
};

export const detailScreen: Screen<string> = {
  enter({ arg: uid, root, lifetime }) {
    const creature = creatureByUid(uid);
    // Leaves before any listener is attached or any state is changed, so an unknown uid has no
    // after-effects.
    if (!creature) return go('creatures');
    // Opening the same creature twice running stays silent the second time. Going from A to B and
    // back to A cries three times, since only the latest uid is remembered.
    if (visit.lastCried !== uid) cry(creature);
    // With art cleared, the picture of the first draw counts as new and is handed to the viewer,
    // even when creature and hat are the same as last time.
    setFields(visit, { hasEntered: false, art: null, lastCried: uid });
    trail.uid = uid;
    warmFlashes('levelup', creature.prism ? 'evolve-prism' : 'evolve-gold');
    listenToSwipes(root, uid, lifetime);
    listenToHolds(root, uid, lifetime);
    followPreviews(creature.sp, lifetime);
    lifetime.add(() => MV.MVPedestal3D?.release(null, PEDESTAL_KEY));
  },

  render({ arg: uid }) {
    const creature = creatureByUid(uid);
    // For a creature that is gone this gives no page, and afterRender recognises that by the
    // missing .detail2.
    return creature && pageHTML(creature);
  },

  afterRender({ arg: uid, root, lifetime }) {
    // Sold in another tab.
    if (!root.querySelector('.detail2')) return go('creatures');
    // The order matters. arriveBySwipe uses up the remembered direction and starts the slide, so
    // it may be asked just once per visit, and the entrance plays only if there was no swipe.
    if (!visit.hasEntered && !arriveBySwipe(root)) playEntrance(root);
    visit.hasEntered = true;
    bringToLife(root, lifetime, uid);
    const creature = creatureByUid(uid);
    if (creature) followDemoStrip({ creature, root, lifetime });
  },

  back: () => go(trail.list),
};

function pageHTML(creature: CreatureRecord): Markup {
  const { sp, prism } = creature;
  const habitat = habitatArt(SPECIES[sp].type);
  const looks = classes(
    isLowQuality() && 'cd2-low',
    preview.isExpected && 'cd2-atk3d',
    preview.running && 'cd2-previewing',
  );
  return html`<img class="cd2-habitat" src=${habitat} alt="">
    <div class="detail2 fills ${looks}" style="--tc:${typeColour(sp)};${prism ? prismColours(sp) : ''}">
      <div class="cd2-left">
        ${headerHTML(creature)}
        <div class="cd2-panels">${rarityPanelHTML(creature)}${evolutionPanelHTML(creature)}</div>
      </div>
      <div class="cd2-middle">${heroHTML(creature)}${specialChipHTML()}${statsHTML(creature)}${actionsHTML(creature)}</div>
      <div class="cd2-right">
        <div class="cd2-panels">${attackPanelsHTML(creature)}</div>
        ${choicesHTML(creature)}
      </div>
    </div>`;
}

function heroHTML(creature: CreatureRecord): Markup {
  // The picture is flipped when it is known to face left, but not while MVStill is active. If the
  // renderer can't tell, it stays as drawn.
  const isMirrored = MV.render?.artFacesLeft?.(creature.sp) && !MV.MVStill?.active();
  const art = creatureArtHTML(creature, {
    className: classes('cd2-art', isMirrored && 'cd2-faceflip'),
    alt: '',
    isEager: true,
  });
  const aura = html`<span class="pz-art cd2-aura"><i class="pz-aura"></i>${times(PRISM_MOTES, (index) => html`<i class="pz-mote" style="--n:${index}"></i>`)}</span>`;
  // Keyed by stage, so an evolution builds the figure's elements afresh instead of reusing them.
  // bringToLife compares elements and thereby notices the new form.
  return html`<div class="cd2-hero">
    <div class="cd2-hwrap">
      <i class="cd2-rays"></i>${Boolean(creature.prism) && aura}<i class="cd2-pedestal"></i><i class="cd2-ring"></i>
      ${keyed(creature.stage, figureHTML(creature, art))}
    </div>
    <button type="button" class="cd2-showcase" aria-label=${displayName(creature)} @click=${() => openShowcase(creature)}></button>
    ${slot('creatureHero', creature)}
  </div>`;
}

/** Again for a new form or hat, but not while its evolution holds the only viewer. */
function bringToLife(root: HTMLElement, lifetime: Lifetime, uid: string): void {
  // The hat picker borrows the viewer.
  const art = document.querySelector('#hatPicker') ? null : root.querySelector('.cd2-art');
  const creature = creatureByUid(uid);
  const hat = creature && askSeasonTwo('isActive') ? hatOf(S, creature) : null;
  // Compares the element itself, not its content. An open hat picker makes art null, which
  // detaches the page's picture; once the picker is gone the element differs from null again and
  // is attached anew.
  const isUnchanged = art === visit.art && hat === visit.hat;
  // Returning before the fields are set is deliberate in effect: a change held up by a running
  // evolution is not marked as done, so a later draw tries it again.
  if (isUnchanged || lifetime.ended || document.querySelector('.evofx:not(.mv-leaving)')) return;
  setFields(visit, { art, hat });
  MV.MVPedestal?.attach(art, { key: PEDESTAL_KEY, hat });
}
