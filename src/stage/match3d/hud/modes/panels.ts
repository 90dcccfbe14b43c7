// The small panels that a mode adds. Each is made only for a match that needs it and answers with its per-frame update.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import { icon } from '../../../../base/ui/icons';
import { cssHex } from '../../../../game/core/colour';
import { clockTime } from '../../../../game/core/durations';
import { clamp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { EW_BONUS } from '../../../../game/rules/combat';
import type { DuelState, Fighter, MapMods } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { isInStorm } from '../main/hud';
import { teamCount } from '../results-card';
import {
  add,
  addDrawing,
  addHidden,
  addPicture,
  flash,
  onChange,
  setFill,
  setOpacity,
  setPicture,
  show,
  typeIconPath,
} from '../screen/dom';
import { stormPhase } from '../storm-phase';
import { countText, formatFixed, formatInt, matchText, typeLabel, upperText } from '../texts';
import { santaName } from './event-words';

const POP_MS = 400;

/**
 * The update that `MatchHud` calls in every frame. It must cope with states in which the rules it
 * shows are absent.
 */
export type Panel = (state: DuelState, hero: Fighter) => void;

const MAP_BUFFS = [
  ['atk', 'mh.atk'],
  ['def', 'mh.hp'],
  ['spd', 'mh.spd'],
] as const;

export function scorePanel(parent: HTMLElement): Panel {
  const panel = add(parent, 'div', 'mh-score');
  const showOurs = scoreBox(add(panel, 'b', 'us'));
  const clock = add(panel, 'span', 'clk');
  const showTheirs = scoreBox(add(panel, 'b', 'them'));
  const label = add(panel, 'small', 'lbl');
  // Heist matches name the captures needed to win. Other timed matches give undefined here and are
  // labelled as counting knockouts.
  const showGoal = onChange((captures?: number) =>
    setText(label, captures === undefined ? matchText('res.teamKos') : countText('mh.capsTo', captures)),
  );
  return ({ rules }, hero) => {
    if (!rules?.timed) return;
    const { score, timeLeft, ot } = rules.timed;
    // The team is used as an index and must come out as 0 or 1, so that `1 - team` is the other
    // side. The hero's side is thus on the left whichever team it is.
    const team = Number(hero.team);
    showOurs(Math.trunc(score[team] ?? 0));
    showTheirs(Math.trunc(score[1 - team] ?? 0));
    setText(clock, clockTime(timeLeft));
    clock.classList.toggle('ot', ot);
    showGoal(rules.heist?.capsToWin);
  };
}

/** The warning before the ring shrinks, and the red screen edge outside it. */
export function stormPanel(parent: HTMLElement, root: HTMLElement): Panel {
  const chip = addHidden(parent, 'hud-chip mh-zone');
  addDrawing(chip, icon('timer'));
  const text = add(chip, 'span');
  const vignette = addHidden(root, 'mh-vig');
  // Moves the vignette to the front of the root, so that parts which follow it at the same
  // stacking level are drawn over it.
  root.prepend(vignette);
  return ({ t, ring, over }, hero) => {
    const { phase, secs, banner, alpha } = stormPhase(t, ring);
    // Set before the early return below, because the red edge must also show when there is no
    // warning to read.
    show(vignette, !over && isInStorm(hero, ring));
    if (!show(chip, banner && !over)) return;
    setOpacity(chip, alpha);
    setText(text, phase === 'warn' ? countText('mh.zoneIn', secs) : matchText('mh.zone'));
  };
}

/** What the strip of an element war that the hero stands in does to its damage. */
export function elementZonePanel(parent: HTMLElement): Panel {
  const chip = new ElementChip(parent);
  // Zone and element of the last text written. While both stay the same, the chip isn't rewritten.
  let shownFor = '';
  return ({ elemZones, W }, hero) => {
    if (!show(chip.element, hero.alive) || !elemZones) return;
    // The strips are equally wide. With 4 strips and a width of 4000, `x` 2500 gives 2.5 and so
    // index 2. The clamp is for the edge: `x` 4000 would give 4, one past the last strip.
    const zone = elemZones[clamp(Math.floor((hero.x * elemZones.length) / W), 0, elemZones.length - 1)];
    if (shownFor === zone + hero.type) return;
    shownFor = zone + hero.type;
    // A pair that the table doesn't list leaves damage as it is, with a factor of 1.
    const factor = own(own(EW_BONUS, zone) ?? {}, hero.type)?.d ?? 1;
    const values = { type: upperText(typeLabel(zone)), x: formatFixed(factor) };
    // Factors from 0.99 to 1.01 count as neutral and get the plain chip.
    if (factor > 1.01) chip.describe(zone, 'boost', matchText('mh.zoneBoost', values));
    else if (factor < 0.99) chip.describe(zone, 'penalty', matchText('mh.zonePenalty', values));
    else chip.describe(zone, '', matchText('mh.zoneChip', values));
  };
}

/** What a ranked arena gives the fighters of its element. */
export function mapBuffPanel(parent: HTMLElement, mods: MapMods): Panel {
  // Values of exactly 1 change nothing and are left out. The sign is a text of its own, so the
  // number goes in without one: 1.25 gives plus 25, 0.75 gives minus 25.
  const changes = MAP_BUFFS.filter(([stat]) => mods[stat] !== 1).map(([stat, key]) =>
    matchText(key, { sign: mods[stat] > 1 ? '+' : '-', pct: formatInt(Math.abs(mods[stat] - 1) * 100) }),
  );
  const chip = new ElementChip(parent);
  chip.describe(mods.bonusType, 'boost', [upperText(mods.name ?? ''), ...changes].join('  ').trim());
  // The bonus holds for the whole match, so the text is written once and only the visibility is
  // updated.
  return ({ over }) => show(chip.element, !over);
}

export function santaPanel(parent: HTMLElement, { fighters }: DuelState, santa: Fighter): Panel {
  const panel = add(parent, 'div', 'hud-chip mh-santa');
  addDrawing(panel, icon('gift'));
  const column = add(panel, 'div');
  const title = add(column, 'span');
  const fill = add(add(column, 'span', 'hpbar'), 'i');
  const row = add(column, 'span', 'dots');
  // One dot for each fighter but Santa, fixed when the panel is made. The fighters are held as
  // objects, so the state must keep updating the same ones.
  const hunters = fighters
    .filter((fighter) => fighter !== santa)
    .map((fighter) => ({ fighter, dot: add(row, 'i') }));
  // The title depends only on whether the hero is Santa, so that is the value watched.
  const showTitle = onChange((isHero: boolean) => {
    panel.classList.toggle('me', isHero);
    setText(title, matchText(isHero ? 'mh.youAreSanta' : 'mh.otherIsSanta', { name: santaName(santa) }));
  });
  return ({ over }, hero) => {
    if (!show(panel, !over)) return;
    showTitle(santa === hero);
    setFill(fill, santa.hp / santa.max);
    for (const { fighter, dot } of hunters) {
      // A filled dot stands for a hunter who is alive; it empties on a knockout and fills again on
      // a return.
      dot.classList.toggle('done', fighter.alive);
      dot.classList.toggle('cur', fighter === hero);
    }
  };
}

export function teamsLeftPanel(parent: HTMLElement): Panel {
  const chip = add(parent, 'div', 'hud-chip mh-next');
  const showCount = onChange((teams: number) => setText(chip, countText('mh.teamsLeft', teams)));
  return ({ over, fighters }) => {
    // Counts the teams among the fighters not yet eliminated, so a duo with one fighter left still
    // counts, even while that one waits to return.
    if (show(chip, !over)) showCount(teamCount(fighters.filter(({ eliminated }) => !eliminated)));
  };
}

/**
 * Whether there are duos is read once, here, and decides the wording for the whole match.
 */
export function respawnPanel(root: HTMLElement, { duos }: DuelState): Panel {
  const panel = addHidden(root, 'mh-respawn');
  const countdown = add(panel, 'span');
  add(panel, 'small', '', matchText(duos ? 'mh.downed' : 'mh.knockedOut'));
  return ({ over }, { alive, eliminated, respawnT }) => {
    // In duos an eliminated fighter won't come back, so no countdown is shown. The time is rounded
    // up: 2.3 seconds read as 3, and 0 hides the panel.
    if (show(panel, !alive && !over && respawnT > 0 && !(duos && eliminated)))
      setText(countdown, countText(duos ? 'mh.backInN' : 'mh.respawnIn', Math.ceil(respawnT)));
  };
}

function scoreBox(box: HTMLElement): (score: number) => void {
  return onChange((score, first) => {
    setText(box, formatInt(score));
    // The first value only fills the box; the pop is kept for real changes of the score.
    if (!first) flash(box, 'pop', POP_MS);
  });
}

/**
 * A chip with the icon and colour of an element, shared by the zone and arena panels. It starts
 * hidden, and its owner decides through `element` when it shows.
 */
class ElementChip {
  readonly element: HTMLElement;
  private readonly picture: HTMLImageElement;
  private readonly text: HTMLElement;

  constructor(parent: HTMLElement) {
    this.element = addHidden(parent, 'hud-chip mh-chip');
    this.picture = addPicture(this.element);
    this.text = add(this.element, 'span');
  }

  describe(type: string, effect: 'boost' | 'penalty' | '', text: string): void {
    // Writes the whole class list, so the former effect disappears without being named. A class
    // added from outside would be lost as well.
    this.element.className = `hud-chip mh-chip ${effect}`;
    setStyle(this.element, '--zc', cssHex(typeColor(type)));
    setPicture(this.picture, typeIconPath(type));
    setText(this.text, text);
  }
}
