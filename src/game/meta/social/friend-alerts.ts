// Which friends are worth announcing as "online": not who was there already, not who only blinked, and nobody in the
// middle of the player's match.

interface Sighting {
  online: boolean;
  offAt: number;
  isAnnounced: boolean;
}

/** Who returns within this time is still in the same session. */
const SESSION_GAP_MS = 60_000;

export class FriendAlerts {
  private readonly seen = new Map<string, Sighting>();
  private readonly pending = new Set<string>();

  observe(friends: readonly { uid: string; online: boolean }[], now: number): void {
    for (const { uid, online } of friends) {
      const known = this.seen.get(uid);
      if (!known) this.seen.set(uid, { online, offAt: 0, isAnnounced: online });
      else if (known.online !== online) this.noteChange(uid, known, now);
    }
  }

  /** Who came online since the last call and still is, in the order in which they came. */
  flush(): string[] {
    const uids = [...this.pending];
    this.pending.clear();
    for (const [uid, known] of this.seen) known.isAnnounced ||= uids.includes(uid);
    return uids;
  }

  private noteChange(uid: string, known: Sighting, now: number): void {
    known.online = !known.online;
    if (!known.online) {
      known.offAt = now;
      this.pending.delete(uid);
    } else if (!known.isAnnounced || now - known.offAt >= SESSION_GAP_MS) {
      known.isAnnounced = false;
      this.pending.add(uid);
    }
  }
}
