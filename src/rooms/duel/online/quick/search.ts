// One search for a quick match. A countdown is always running in it, and whichever one ends, ends in a match.

import { connectBackend, doc, serverNow } from '../../../../base/backend';
import type { Roster } from '../../../../base/net/transport';
import type { End, Lifetime } from '../../../../base/platform/lifetime';
import { render } from '../../../../base/ui/navigation';
import { setFields } from '../../../../game/core/records';
import { MV } from '../../../../game/core/registry';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { party } from '../../match/party-hooks';
import type { MatchTerms, OwnFighter } from '../../types';
import { playersOnline } from '../estimate';
import { social } from '../hooks';
import { playBots } from '../open-room';
import type { QuickGroup } from './group';
import { RoomChoice } from './room-choice';
import type { SearchView } from './screen';

/** The more people are about, the longer it pays to wait. `grace` is added once, for somebody who is on the way. */
const QUICK_WAITS = [
  { upTo: 2, solo: 4000, grace: 5000 },
  { upTo: 10, solo: 6000, grace: 6000 },
  { upTo: 40, solo: 8000, grace: 8000 },
  { upTo: Number.POSITIVE_INFINITY, solo: 10_000, grace: 8000 },
];
const LOOK_EVERY_MS = 200;
/** Then bots are better than one more host who does not come. */
const MOST_VAIN_ROOMS = 4;
/** Time for the followers to read where to go. */
const PARTY_ROOM_STAYS_MS = 15_000;

export class Search implements SearchView {
  status: string;
  roster: Roster = { host: null, guests: [] };
  secondsLeft: number | null = null;
  isSomebodyComing = false;
  /** On a host: until when it waits for followers who are on their way; 0 when none are. */
  followersDueAt = (): number => 0;
  readonly choice = new RoomChoice();

  private readonly wait = pickQuickWait();
  private hasUsedGrace = false;
  private stopCountdown: End | undefined;
  private vainRooms = 0;

  constructor(
    readonly life: Lifetime,
    readonly terms: MatchTerms,
    public group: QuickGroup | null,
  ) {
    const statuses = { leader: t('mm.status.findingparty'), follower: t('mm.status.joiningparty') };
    this.status = group ? statuses[group.role] : t('mm.status.finding');
    life.add(() => this.leavePartyRoom());
    this.awaitSomebody();
  }

  get fighter(): OwnFighter {
    return this.terms.fighter;
  }

  get isGroup(): boolean {
    return this.group !== null;
  }

  show(changes: Partial<Pick<SearchView, 'status' | 'roster' | 'secondsLeft'>>): void {
    if (this.life.ended) return;
    setFields<Search>(this, changes);
    render();
  }

  /** Takes the place of the countdown before. `unseenMs` more pass after it has reached zero. */
  countDown(ms: number, then: () => void, unseenMs = 0): void {
    const endsAt = Date.now() + ms;
    const look = () => {
      const leftMs = endsAt - Date.now();
      const secondsLeft = leftMs > 0 ? Math.ceil(leftMs / 1000) : null;
      if (secondsLeft !== this.secondsLeft) this.showSecond(secondsLeft);
      const waitMs = Math.min(LOOK_EVERY_MS, leftMs + unseenMs);
      this.stopCountdown = this.life.after(waitMs, waitMs > 0 ? look : then);
    };
    this.stopCountdown?.();
    look();
  }

  avoid(id: string): void {
    this.choice.avoid(id);
  }

  /** After a room whose host never came. The time spent there does not count. */
  searchOn(): void {
    this.isSomebodyComing = false;
    this.vainRooms++;
    if (this.vainRooms === MOST_VAIN_ROOMS) {
      this.dropToBots();
      return;
    }
    this.show({ status: t('mm.status.finding'), roster: { host: null, guests: [] } });
    this.awaitSomebody();
  }

  /** Tells a leader's party where to follow, once. */
  async leadPartyTo(roomId: string): Promise<void> {
    const { group } = this;
    if (group?.role !== 'leader' || group.followed) return;
    group.followed = true;
    const follow = { qmFollow: { roomId, n: serverNow() }, quickMatchTrigger: true };
    await connectBackend()
      .then((backend) => backend.update(doc('room', group.partyRoomId), follow))
      .catch((error) => report('lobby.quickMatch', error));
    setTimeout(() => removePartyRoom(group.partyRoomId), PARTY_ROOM_STAYS_MS);
  }

  goOnAlone(): void {
    this.group = null;
    party.forgetReturn?.();
  }

  dropToBots(): void {
    if (this.life.ended) return;
    this.life.end();
    this.goOnAlone();
    playBots(this.terms);
  }

  private showSecond(secondsLeft: number | null): void {
    if (secondsLeft) MV.sfx?.countdown(secondsLeft);
    this.show({ secondsLeft });
  }

  private awaitSomebody(): void {
    this.hasUsedGrace = false;
    this.countDown(this.wait.solo, () => this.endSoloWait());
  }

  private endSoloWait(): void {
    const holdMs = this.followersDueAt() - Date.now();
    if (holdMs > 0) {
      this.countDown(holdMs, () => this.endSoloWait());
    } else if (!this.hasUsedGrace && (this.isSomebodyComing || this.roster.guests.length > 0)) {
      this.hasUsedGrace = true;
      this.countDown(this.wait.grace, () => this.endSoloWait());
    } else {
      this.dropToBots();
    }
  }

  private leavePartyRoom(): void {
    if (this.group?.role === 'leader' && !this.group.followed) removePartyRoom(this.group.partyRoomId);
  }
}

function pickQuickWait(): (typeof QUICK_WAITS)[number] {
  const row = QUICK_WAITS.findIndex(({ upTo }) => playersOnline() <= upTo);
  return QUICK_WAITS[Math.min(QUICK_WAITS.length - 1, row + (social.anyFriendOnline?.() ? 1 : 0))];
}

function removePartyRoom(roomId: string): void {
  connectBackend()
    .then((backend) => backend.delete(doc('room', roomId)))
    .catch((error) => report('lobby.delete', error));
}
