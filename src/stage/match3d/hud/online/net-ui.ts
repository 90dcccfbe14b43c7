// Over the HUD of an online match: the connection pill, toasts when a bot takes a seat, and the veil of a lost connection.
import { setText } from '../../../../base/ui/dom-writes';
import type { DuelState, Fighter } from '../../../../game/sim';
import type { ConnectionState } from '../../../../game/wire/remote-view';
import type { MatchNetLink } from '../../world/online/net-link';
import { fighterLabel, formatInt, matchText } from '../texts';
import './net-ui.css';

/**
 * A toast gets its `out` class after 3.5 seconds and leaves the page 0.6 seconds later, at 4.1.
 */
const TOAST = { shownMs: 3500, fadeMs: 600 } as const;
/** A lost connection may come back, so it offers no way out; these never do. */
const HOPELESS: readonly ConnectionState[] = ['desync', 'version-mismatch', 'peer-left'];

export class NetUi {
  /**
   * Comes first because the elements below are appended to it as they are made.
   */
  private readonly root = element('div', '');
  private readonly pill = element('div', 'pill', this.root);
  private readonly toasts = element('div', 'toasts', this.root);
  private readonly veil = element('div', 'veil ov', this.root);
  private readonly message = element('p', '', this.veil);
  private readonly leaveButton = element('button', 'btn danger', this.veil);
  /**
   * Who was a bot at the last change, looked up by `idx`. Undefined until the first update.
   */
  private wasBot: readonly boolean[] | undefined;

  constructor(
    parent: HTMLElement,
    private readonly link: MatchNetLink,
    leave: () => void,
  ) {
    this.root.id = 'netui';
    this.toasts.setAttribute('role', 'status');
    this.veil.hidden = true;
    // A spectator sends nothing that could be late, and the app's own controls lie there.
    this.pill.hidden = link.spectator;
    this.leaveButton.textContent = matchText('net.leave');
    this.leaveButton.addEventListener('click', leave);
    // Attached last, when the tree is complete.
    parent.append(this.root);
  }

  update(state: DuelState): void {
    // Rewriting the class does not bring back a spectator's pill, as that is hidden by attribute.
    const pillClass = `pill ${this.link.quality()}`;
    if (this.pill.className !== pillClass) this.pill.className = pillClass;
    setText(this.pill, this.pillText());
    this.announceSeats(state);
    // An empty message means that there is nothing to cover, so the text also decides whether the
    // veil is shown.
    const message = this.veilMessage();
    setText(this.message, message);
    this.veil.toggleAttribute('hidden', !message);
    this.leaveButton.toggleAttribute('hidden', !HOPELESS.includes(this.link.status().state));
  }

  toast(text: string): void {
    const toast = element('div', '', this.toasts);
    // Set as text, so a player's name containing markup is shown literally.
    toast.textContent = text;
    setTimeout(() => toast.classList.add('out'), TOAST.shownMs);
    setTimeout(() => toast.remove(), TOAST.shownMs + TOAST.fadeMs);
  }

  dispose(): void {
    this.root.remove();
  }

  /**
   * The host sees how many humans are in the match, everybody else the round trip in milliseconds.
   */
  private pillText(): string {
    const { link } = this;
    if (link.role === 'host') return matchText('net.hostPill', { n: formatInt(link.humanCount()) });
    return matchText('net.ms', { ms: formatInt(link.rtt()) });
  }

  /**
   * The first call only takes stock: without an earlier list no seat can have changed, so no toast
   * appears.
   */
  private announceSeats(state: DuelState): void {
    const { link, wasBot } = this;
    if (wasBot && state.fighters.every(({ idx, isBot }) => wasBot[idx] === isBot)) return;
    // Stored by list position but read by `idx`, so the fighters must stand in the order of their
    // `idx`. The loop below still compares with the old list, held in the local `wasBot`.
    this.wasBot = state.fighters.map(({ isBot }) => isBot);
    const hero = state.fighters[link.heroSlot()];
    for (const fighter of state.fighters) {
      if (!wasBot || wasBot[fighter.idx] === fighter.isBot || !link.humanSeat(fighter.idx)) continue;
      // Other seats are announced both ways. The player's own is announced only to a guest, and
      // only when the bot takes over. Without team mode everybody else is an opponent.
      if (fighter !== hero) this.toast(seatText(fighter, state.teamMode && fighter.team === hero.team));
      else if (link.role === 'guest' && fighter.isBot) this.toast(matchText('net.botTook'));
    }
  }

  private veilMessage(): string {
    const { role, spectator } = this.link;
    const { state, detail } = this.link.status();
    switch (state) {
      case 'connecting':
        // A host who is still connecting plays on without a veil; others wait behind it, with an
        // extra note when they are rejoining.
        return role === 'host'
          ? ''
          : matchText('net.connecting') + (detail === 'rejoin' ? matchText('net.rejoin') : '');
      case 'connection-lost':
        return matchText('net.lost');
      case 'desync':
        return matchText('net.desync');
      case 'version-mismatch':
        return matchText('net.versionToast');
      case 'peer-left':
        return matchText(spectator ? 'net.hostLeftSpec' : 'net.hostLeft');
      default:
        return '';
    }
  }
}

/**
 * The key is put together from two parts: a named fighter replaced by a bot gives `net.seatBot`, a
 * nameless teammate who returns gives `net.teammateBack`. Each combination needs its text.
 */
function seatText(fighter: Fighter, teammate: boolean): string {
  const name = fighterLabel(fighter.name);
  const nameless = teammate ? 'teammate' : 'opponent';
  return matchText(`net.${name ? 'seat' : nameless}${fighter.isBot ? 'Bot' : 'Back'}`, { name });
}

/**
 * Without a parent the element stays detached until the caller appends it.
 */
function element(tag: 'div' | 'p' | 'button', className: string, parent?: HTMLElement): HTMLElement {
  const made = document.createElement(tag);
  made.className = className;
  parent?.append(made);
  return made;
}
