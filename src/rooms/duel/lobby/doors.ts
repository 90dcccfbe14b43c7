// The cards and buttons around the stage. Each shows only while there is something behind it; some stand in for
// a room that is not there, so that every way to play can be reached from the lobby.
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { creatureLabel, leadCreature, S } from '../../../base/save';
import { artStageFor, artThumbFor } from '../../../base/ui/art/creature-pictures';
import { setHtml } from '../../../base/ui/dom-writes';
import { type IconName, icon } from '../../../base/ui/icons';
import { go, hasView, showMenus } from '../../../base/ui/navigation';
import { byId, classes, closestTo } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { featuredEvent, formatEndsIn } from '../../../game/rules/rotation';
import { homeModeList } from './home-modes';
import { openModePicker } from './play-buttons';

const TEAM_FACES = 3;

/** By the `data-m` of a card or chip. */
const DOORS = {
  arena: () => leaveLobbyFor('battle'),
  // The event is looked up at the click, so a card painted before a rotation still opens the event
  // that is on now.
  event: () => MV.launchShowdown?.(featuredEvent(mvNow()).mode),
  mutation: openMutationEvent,
  ranked: () => MV.DuelApp?.openRankedHome?.(),
  rooms: () => MV.DuelApp?.openTeamMode?.(),
  practice: openPractice,
  discover: () => MV.openMissingCreatures?.(),
  team: openCreatures,
};

type Door = keyof typeof DOORS;

/**
 * Works from the nearest data-m around the click, so one listener can serve doors that are painted
 * again and again. A click outside a door, or on a name without an entry, does nothing.
 */
export function followDoor(event: Event): void {
  own(DOORS, closestTo(event, '[data-m]')?.dataset.m ?? '')?.();
}

/**
 * Builds all three slots anew from the current state. A slot that is not on the page is skipped.
 */
export function paintDoors(): void {
  // Read before the markup is written, because replacing the focused button would drop the focus.
  // It is given back by name below, if that door is still shown.
  const focused = document.querySelector<HTMLElement>('#lobby [data-m]:focus')?.dataset.m;
  const slots = {
    lobCards: arenaCard() + eventCard() + mutationCard(),
    mpchips: chipsHTML(),
    lobTeam: teamHTML(),
  };
  for (const [id, markup] of Object.entries(slots)) {
    const slot = byId(id);
    if (slot) setHtml(slot, markup);
  }
  if (focused) document.querySelector<HTMLElement>(`#lobby [data-m="${focused}"]`)?.focus();
}

export function leaveLobbyFor(view: string, argument?: unknown): void {
  showMenus();
  go(view, argument);
}

/**
 * Without a creatures view the fighter picker stands in. With one, the way is open unless MVFtue2
 * is there and refuses; when it is absent, the fallback to true lets the player through.
 */
export function openCreatures(): void {
  if (!hasView('creatures')) MV.openFighterPicker?.();
  else if (MV.MVFtue2?.navAllowed('creatures') ?? true) leaveLobbyFor('creatures');
}

/** The practice ground is entered from a creature's own screen, where there is one. */
function openPractice(): void {
  // Practice starts directly only with a lead creature, a practice zone to start and no creature
  // view. In the other cases the mode picker opens.
  const lead = leadCreature();
  if (lead && MV.startPracticeZone && !hasView('creature')) MV.startPracticeZone(lead.uid);
  else openModePicker();
}

function openMutationEvent(): void {
  MV.openMutationEventIntro?.({
    name: t('events.def.name.mutationshow'),
    // Looked up when the player enters, not when the introduction opens.
    enter: () => MV.startMutationShowdown?.(),
  });
}

/**
 * Gives an empty string when there is no map of the day, which leaves the card out of the joined
 * markup.
 */
function arenaCard(): string {
  const map = MV.BattleMenuView?.mapOfDay(mvNow());
  if (!map) return '';
  return `<button type="button" class="lob-arena" data-m="arena" data-map3d="${esc(map.id)}">
    <img src="${esc(map.art)}" alt="" data-fb="">
    <span class="countdown pill">${icon('timer', 14)}${map.eta}</span>
    <span class="lob-card-words"><span class="kicker">${t('battle.menu.mapOfDay')}</span><span class="title">${esc(map.name)}</span></span>
  </button>`;
}

function eventCard(): string {
  const { mode, endsAt, msLeft } = featuredEvent(mvNow());
  // Needs both the rotation flag and a tile of the same mode in the home list; the tile then lends
  // its colour, icon and name.
  const tile = funFlags.on('modeRotation') && homeModeList().find((offered) => offered.mode === mode);
  if (!tile) return '';
  const prefix = esc(t('battle.menu.endsIn', { time: '' }));
  // The moment of the end and the prefix are also kept as data attributes, next to the text for
  // the time left at painting.
  const ends = `<span class="mv-event-ends" data-ends-at="${endsAt}" data-prefix="${prefix}">${prefix}${formatEndsIn(msLeft)}</span>`;
  return cardHTML('event', tile.color, tile.icon, [t('battle.menu.eventLabel'), tile.name, ends]);
}

function mutationCard(): string {
  // Stands in for the event hall, so it is left out as soon as there is one, and also when the
  // mutation showdown can't be started.
  if (!MV.startMutationShowdown || MV.openEventHall) return '';
  const picture = `<img class="ico" src="${esc(assetUrl('assets/mutations/fireball.webp'))}" alt="">`;
  const name = t('events.def.short.mutationshow');
  return cardHTML('mutation', '#b07cff', picture, [
    t('lobby.card.event'),
    name,
    MV.showMutationWheel ? t('events.hub.winToSpin') : t('lobby.card.mutations'),
  ]);
}

/**
 * The picture and the words go in as finished markup, because the event's note is itself a span
 * with attributes. The door name must be a key of DOORS, which the type checks, so that followDoor
 * finds it.
 */
function cardHTML(door: Door, colour: string, picture: string, [kicker, title, note]: string[]): string {
  return `<button type="button" class="eventchip" data-m="${door}" style="--c:${colour}">${picture}
    <span class="lob-card-words"><span class="kicker">${kicker}</span><span class="title">${title}</span><small>${note}</small></span>
  </button>`;
}

function chipsHTML(): string {
  const chip = (door: Door, picture: IconName, label: string) =>
    `<button type="button" class="btn small plain" data-m="${door}"${door === 'ranked' ? ' id="rankedBtn"' : ''}>${icon(picture, 24)}${label}</button>`;
  // Entries whose condition fails are false or undefined and are filtered out before joining.
  // Practice has no condition, so the row is never empty.
  const chips = [
    MV.DuelApp?.openRankedHome && chip('ranked', 'crown', t('lobby.modes.ranked')),
    MV.DuelApp?.openTeamMode && chip('rooms', 'friends', t('lobby.modes.friendly')),
    chip('practice', 'target', t('home.practice.title')),
    !hasView('creatures') && chip('discover', 'book', t('lobby.modes.discover')),
  ];
  return chips.filter(Boolean).join('');
}

/** Takes the place of the navigation tiles while there are none. */
function teamHTML(): string {
  // The panel shows only if the navTiles element exists and is hidden. When the element is
  // missing, hidden reads as undefined and the panel stays away too.
  if (hasView('creatures') || !byId('navTiles')?.hidden) return '';
  const lead = leadCreature();
  // toSorted makes a copy, so the order of the creatures in the save is not changed.
  const strongest = S.creatures.toSorted((one, other) => powerScore(other) - powerScore(one));
  // Up to three faces, strongest first. The lead is marked if it is among them; a weaker lead is
  // neither added nor marked.
  const faces = strongest.slice(0, TEAM_FACES).map(
    (
      creature,
    ) => `<span class="${classes('tile', creature === lead && 'on')}" style="--tc:${TYPES[speciesOf(creature).type].color}">
      <img src="${esc(artThumbFor(creature.sp, artStageFor(creature)))}" alt="${esc(creatureLabel(creature))}" data-fb=""></span>`,
  );
  return `<button type="button" class="lob-team panel" data-m="team">${faces.join('')}
    <span class="lob-card-words"><span class="title">${t('lobby.team.title')}</span><small>${t('lobby.team.change')}</small></span>
  </button>`;
}
