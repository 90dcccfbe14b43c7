// The cards and buttons around the stage. Each shows only while there is something behind it; some stand in for
// a room that is not there, so that every way to play can be reached from the lobby.
import { assetUrl } from '../../../base/platform/assets';
import { leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { creatureArtHTML } from '../../../base/ui/markup';
import { followLink, go, hasView } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { featuredEvent } from '../../../game/rules/rotation';
import { mapOfDay } from '../battle-menu/map-of-day';
import { eventEndsIn } from '../battle-menu/modes';
import { openFighterPicker, openMissingCreatures, openMutationEventIntro } from '../on-demand';
import { homeModeList } from './home-modes';

/**
 * What one event-like card needs to be drawn. The event card and the mutation card both fill it in
 * and pass it to cardHTML, so the two share one markup and differ only in these values.
 */
interface EventCard {
  colour: string;
  picture: Content;
  kicker: string;
  title: string;
  note: Content;
  open(): void;
}

/**
 * An upper limit: a player with two creatures gets two faces.
 */
const TEAM_FACES = 3;

/**
 * Tries the link to the creatures screen first and opens the fighter picker when the link was not
 * followed, so the team button leads somewhere either way.
 */
export function openCreatures(): void {
  if (!followLink('creatures')) openFighterPicker();
}

/**
 * Each card function decides for itself whether it has something to show and returns null
 * otherwise. The nulls stay in the array, and the array order is the order on the page.
 */
export function cardsHTML(): Content {
  return [arenaCard(), eventCard(), mutationCard()];
}

/**
 * The conditions are read anew at each drawing. An entry whose condition fails stays in the array
 * as a falsy value instead of a button, while practice has no condition at all.
 */
export function chipsHTML(): Content {
  // The click handler wraps open in a function of its own, so that the click event is not handed
  // to open as an argument.
  const chip = (picture: IconName, label: string, open: () => void) =>
    html`<button type="button" class="btn small plain" @click=${() => open()}>${icon(picture, 24)}${label}</button>`;
  return [
    MV.openRankedHome && chip('crown', t('lobby.modes.ranked'), MV.openRankedHome),
    MV.openTeamMode && chip('friends', t('lobby.modes.friendly'), MV.openTeamMode),
    chip('target', t('home.practice.title'), () => MV.DuelApp?.startPracticeZone()),
    !hasView('creatures') && chip('book', t('lobby.modes.discover'), openMissingCreatures),
  ];
}

/** Takes the place of the navigation tiles while there are none. */
export function teamHTML(): Content {
  // The same test as for the discover chip above: both appear only while the creatures screen is
  // missing.
  if (hasView('creatures')) return null;
  const lead = leadCreature();
  // toSorted returns a new array, so the order of the creatures in the save stays as it is. Powers
  // of 5, 9 and 7 come out as 9, 7, 5. The mark on a face compares objects with the lead creature,
  // so no face is marked when the lead is not among the strongest.
  const strongest = S.creatures.toSorted((one, other) => powerScore(other) - powerScore(one));
  const faces = strongest.slice(0, TEAM_FACES).map(
    (
      creature,
    ) => html`<span class="tile ${creature === lead && 'on'}" style="--tc:${TYPES[speciesOf(creature).type].color}">
      ${creatureArtHTML(creature, { className: '', isThumbnail: true })}</span>`,
  );
  return html`<button type="button" class="lob-team panel" @click=${openCreatures}>${faces}
    <span class="lob-card-words"><span class="title">${t('lobby.team.title')}</span><small>${t('lobby.team.change')}</small></span>
  </button>`;
}

/**
 * Without a map for this moment there is no card. The click opens the battle screen without
 * passing the map along.
 */
function arenaCard(): Content {
  const map = mapOfDay(Date.now());
  if (!map) return null;
  return html`<button type="button" class="lob-arena" data-map3d=${map.id} @click=${() => go('battle')}>
    <img src=${map.art} alt="" data-fb="">
    <span class="countdown pill">${icon('timer', 14)}${map.eta}</span>
    <span class="lob-card-words"><span class="kicker">${t('battle.menu.mapOfDay')}</span><span class="title">${map.name}</span></span>
  </button>`;
}

/**
 * Shown when the rotation flag is on and the featured mode is among the lobby's tiles, from which
 * it takes name, icon and colour. With the flag off tile is false, with the mode not offered it is
 * undefined, and both end in null.
 */
function eventCard(): Content {
  const { mode } = featuredEvent(Date.now());
  const tile = funFlags.on('modeRotation') && homeModeList().find((offered) => offered.mode === mode);
  if (!tile) return null;
  return cardHTML({
    colour: tile.color,
    picture: tile.icon,
    kicker: t('battle.menu.eventLabel'),
    title: tile.name,
    note: eventEndsIn((time) => t('battle.menu.endsIn', { time })),
    // Asks for the featured event again at the click, so a card drawn before the event changed
    // starts the one that is running now.
    open: () => MV.DuelApp?.launchShowdown(featuredEvent(Date.now()).mode),
  });
}

/**
 * Gives way as soon as there is an event hall to open.
 */
function mutationCard(): Content {
  if (MV.openEventHall) return null;
  // Handed to the intro as a callback instead of being run by the click itself. DuelApp is looked
  // up when it is called, and the call does nothing if there is none.
  const enter = () => MV.DuelApp?.startMutationShowdown();
  return cardHTML({
    colour: '#b07cff',
    picture: html`<img class="ico" src=${assetUrl('assets/mutations/fireball.webp')} alt="">`,
    kicker: t('lobby.card.event'),
    title: t('events.def.short.mutationshow'),
    note: MV.showMutationWheel ? t('events.hub.winToSpin') : t('lobby.card.mutations'),
    open: () => openMutationEventIntro({ name: t('events.def.name.mutationshow'), enter }),
  });
}

/**
 * The colour goes in as the custom property --c, so the styles can use it without knowing which
 * card they paint.
 */
function cardHTML({ colour, picture, kicker, title, note, open }: EventCard): Markup {
  return html`<button type="button" class="eventchip" style="--c:${colour}" @click=${open}>${picture}
    <span class="lob-card-words"><span class="kicker">${kicker}</span><span class="title">${title}</span><small>${note}</small></span>
  </button>`;
}
