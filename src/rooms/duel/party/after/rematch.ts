// The results' main button after a match among friends: a vote for a rematch, or the way back to a party that waits.
import { setFields } from '../../../../game/core/records';
import './rematch.css';
import { type Backend, backendIfOnline, doc, serverNow, whenBackendConnects } from '../../../../base/backend';
import { Lifetime } from '../../../../base/platform/lifetime';
import { html, renderInto } from '../../../../base/ui/html';
import { funFlags } from '../../../../game/core/flags';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import {
  ARRIVE_MS,
  decide,
  mayComeAbout,
  newVote,
  tally,
  type Vote,
} from '../../../../game/meta/party/rematch';
import { joinRematchRoom } from '../../online/friendly/browser';
import { hostFriendlyRoom } from '../../online/friendly/host';
import type { ArenaResultContext } from '../../results/types';
import type { RematchScope } from '../../types';
import { toast } from '../../util';
import { party } from '../state';
import { returnToPartyLobby } from './return';

/** Where the vote is kept. */
interface BallotBox {
  uid: string;
  /**
   * The callback gets null as long as nobody has voted, because the first vote is what creates the
   * document.
   */
  watch(onVote: (vote: Vote | null) => void): () => void;
  /** Those who have gone home, and whom no vote waits for. */
  watchLeavers(onLeft: (uids: readonly string[]) => void): () => void;
  cast(): Promise<void>;
  /**
   * Takes a room id only in a friendly rematch, where the guests need it to find the new room; a
   * party goes back to its own lobby.
   */
  writeGo(roomId?: string): Promise<void>;
}

interface VoteState {
  vote: Vote | null;
  /** Of the match's people, those who can still vote. */
  present: readonly string[];
  /**
   * Set before the write is confirmed, and taken back if it fails.
   */
  hasVoted: boolean;
  /** The host has said "go", or is saying it. */
  isGoing: boolean;
}

type Control = NonNullable<ArenaResultContext['rematch']>;

/**
 * The countdown and the overdue check depend on the clock, so the button must be looked at again
 * even when no news arrives.
 */
const REPAINT_MS = 500;
/** A guest who has voted counts as ready if it is back in the party by then. */
const READY_MS = 60_000;

/** The matches whose next one the player has gone on to. */
const goneOn = new WeakSet<RematchScope>();

/**
 * Null when there is no connection, when this account was not in the match, or when the flag is
 * off. A party whose room was kept gets the way back instead of a vote.
 */
export function rematchControl(scope: RematchScope): Control | null {
  const backend = backendIfOnline();
  if (!backend || !scope.members.includes(backend.uid) || !funFlags.on('rematch')) return null;
  return leadsBack(scope) ? { attach: leadBack } : rematchVote(scope, ballotBox(backend, scope));
}

function leadsBack({ kind }: RematchScope): boolean {
  return kind === 'party' && party.kept !== null;
}

/**
 * For a match that begins: tells its people when the player goes home, be it from the results or before, so that they wait
 * for no vote. Null where they go back to their party instead.
 */
export function rematchFarewell(scope: RematchScope): (() => void) | null {
  if (leadsBack(scope) || !funFlags.on('rematch')) return null;
  return () => {
    // Looked up when the player leaves, not when the farewell is made, since going on to the
    // rematch happens in between.
    if (!goneOn.has(scope)) noteLeaving(scope, Math.floor(serverNow()));
  };
}

/** A page that is reloaded has said goodbye as well. */
export function takeBackFarewell(scope: RematchScope): void {
  if (!leadsBack(scope) && funFlags.on('rematch')) noteLeaving(scope, 0);
}

/**
 * A time above 0 marks the player as gone, and 0 takes that back. It waits for a connection, so a
 * farewell said offline is written once the line returns, if the page still lives.
 */
function noteLeaving({ key }: RematchScope, at: number): void {
  const tell = async () => {
    const backend = await whenBackendConnects();
    await backend.merge(doc('matchLeavers', key), { [`left.${backend.uid}`]: at });
  };
  tell().catch((error) => report('rematch.leave', error));
}

export function rematchVote(scope: RematchScope, box: BallotBox): Control {
  return {
    attach(button, onGo) {
      const life = new Lifetime('rematch');
      const show = takeOver(button);
      const state: VoteState = { vote: null, present: scope.members, hasVoted: false, isGoing: false };

      function look(): void {
        const { vote, present } = state;
        // The host's word comes first: once it is given, it no longer matters who leaves or how
        // the count stands.
        if (vote?.go) followHost(vote, vote.go.roomId);
        else if (!mayComeAbout(scope.hostUid, present)) close(t('rematch.notenough'));
        else if (vote) count(vote);
        else paint(null);
      }

      function followHost(vote: Vote, roomId?: string): void {
        const { yes } = tally(vote, state.present, serverNow());
        // Only those counted as yes go along. For anyone else the vote ends here, with the reason
        // beside the button.
        if (yes.includes(box.uid)) leave(() => rematchGo(scope, box.uid, othersIn(yes), roomId));
        else close(t('rematch.startedwithout'));
      }

      function count(vote: Vote): void {
        const now = serverNow();
        const { yes, total, secsLeft } = tally(vote, state.present, now);
        const verdict = decide(vote, state.present, now);
        // A host who has left the results will never say "go".
        const isOverdue = now > vote.until + ARRIVE_MS;
        if (verdict === 'fail' || isOverdue) close(t('rematch.notenough'));
        else if (verdict === 'go' && box.uid === scope.hostUid) fire(othersIn(yes));
        else paint(t('rematch.tally', { yes: yes.length, total, secs: secsLeft }));
      }

      function othersIn(voters: readonly string[]): string[] {
        return voters.filter((uid) => uid !== box.uid);
      }

      function paint(note: string | null): void {
        show(t(state.hasVoted ? 'rematch.waiting' : 'rematch.label'), note);
        button.classList.toggle('yes', state.hasVoted);
      }

      function close(why: string): void {
        // Ends the repaints too, so that no later look can paint over the reason.
        life.end();
        show(t('rematch.label'), why);
        button.ariaDisabled = 'true';
      }

      function leave(goOn: () => void): void {
        life.end();
        // Marked before onGo, so that a farewell called from there on finds the player gone on and
        // writes nothing.
        goneOn.add(scope);
        onGo();
        goOn();
      }

      function fire(voters: readonly string[]): void {
        // The repaint comes by here twice a second while the vote is won, and "go" must not be
        // written anew each time.
        if (state.isGoing) return;
        state.isGoing = true;
        const onRoom = (roomId: string) =>
          void box.writeGo(roomId).catch((error) => report('rematch.go', error));
        // A friendly host leaves first and writes "go" when the new room has an id. A party host
        // only writes it, and moves when its own watch brings it back through followHost; if the
        // write fails, the next look tries again.
        if (scope.kind === 'friendly')
          leave(() => hostFriendlyRoom(undefined, { rematch: { voters, onRoom } }));
        else box.writeGo().catch(() => setFields(state, { isGoing: false }));
      }

      async function castVote(): Promise<void> {
        if (state.hasVoted) return;
        state.hasVoted = true;
        // Shows the waiting label at once, without the server's answer.
        look();
        await box.cast().catch(() => {
          state.hasVoted = false;
          if (!life.ended) toast(t('rematch.failed'));
        });
      }

      life.listen(button, 'click', castVote);
      life.every(REPAINT_MS, look);
      look();
      // News can still come in after the vote has closed or the player has left, and must then
      // change nothing.
      const learn = (news: Partial<VoteState>) => {
        if (!life.ended) setFields(state, news);
        if (!life.ended) look();
      };
      life.add(box.watch((vote) => learn({ vote })));
      life.add(
        box.watchLeavers((left) => learn({ present: scope.members.filter((uid) => !left.includes(uid)) })),
      );
      return () => life.end();
    },
  };
}

function leadBack(button: HTMLElement, onGo: () => void): () => void {
  const life = new Lifetime('rematch');
  takeOver(button)(t('rematch.backtoparty'));
  life.listen(button, 'click', () => {
    onGo();
    returnToPartyLobby();
  });
  return () => life.end();
}

function takeOver(button: HTMLElement): (label: string, note?: string | null) => void {
  const words = setFields(document.createElement('span'), { className: 'rematch-words' });
  // Takes out the button's last direct span, so that the new words stand in place of the old
  // label.
  button.querySelector(':scope > span:last-of-type')?.remove();
  button.append(words);
  return (label, note) => renderInto(words, html`${label}${note && html`<small>${note}</small>`}`);
}

function rematchGo(scope: RematchScope, uid: string, others: readonly string[], roomId?: string): void {
  if (scope.kind === 'friendly') {
    joinRematchRoom(roomId);
    return;
  }
  // With members a, b and c, and yes from a and b, a's page has others = [b] and so drops c, and a
  // itself, from those it waits for.
  for (const member of scope.members) if (!others.includes(member)) party.snapshot?.dropped.add(member);
  // The host waits only for arrivals, while a guest allows the longer time in which a voter still
  // counts as ready.
  const waitMs = uid === scope.hostUid ? ARRIVE_MS : READY_MS;
  returnToPartyLobby({ voters: others, until: serverNow() + waitMs });
}

function ballotBox(backend: Backend, { key, hostUid, kind }: RematchScope): BallotBox {
  const { uid } = backend;
  const ref = doc('rematch', key);
  return {
    uid,
    watch: (onVote) => backend.watch(ref, onVote),
    watchLeavers: (onLeft) =>
      backend.watch(doc('matchLeavers', key), (fields) => {
        // An entry of 0 is a farewell taken back: { a: 1700, b: 0 } gives only a. Without a
        // document nobody has left.
        const left = Object.entries(fields?.left ?? {}).filter(([, at]) => at > 0);
        onLeft(left.map(([uid]) => uid));
      }),
    // Two players may cast the first vote at the same moment. Reading and writing in one
    // transaction keeps the second from replacing the first one's ballot.
    cast: () =>
      backend.transaction(async (step) => {
        const vote = await step.read(ref);
        if (vote) step.update(ref, { votes: { ...vote.votes, [uid]: Math.floor(serverNow()) } });
        else step.set(ref, newVote(hostUid, kind, uid, serverNow()));
      }),
    // The roomId key is left out altogether when there is none, rather than written as undefined.
    writeGo: (roomId) => backend.update(ref, { go: { at: serverNow(), ...(roomId && { roomId }) } }),
  };
}
