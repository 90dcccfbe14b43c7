// A host may wait for friends for as long as it likes. Only one who falls silent keeps its guests waiting for nothing:
// its connection tells, and so does the heartbeat of its room.
import { backendIfOnline, serverNow } from '../../../../base/backend';
import type { Room } from '../../../../base/net/room-service';
import type { DuelNetStatus } from '../../../../base/net/transport';
import type { End, Lifetime } from '../../../../base/platform/lifetime';

const SILENCE_MS = { lateHeartbeat: 50_000, lookEvery: 5000, limit: 35_000 };
const LINK_IS_DOWN: Partial<Record<DuelNetStatus, boolean>> = {
  disconnected: true,
  failed: true,
  connected: false,
  'channels-open': false,
};

export class HostSilence {
  private isLinkDown = false;
  private seenAt = serverNow();
  private stopClock: End | undefined;

  constructor(
    private readonly life: Lifetime,
    private readonly giveUp: () => void,
  ) {
    life.every(SILENCE_MS.lookEvery, () => this.look());
  }

  noteStatus(status: DuelNetStatus): void {
    this.isLinkDown = LINK_IS_DOWN[status] ?? this.isLinkDown;
    this.look();
  }

  noteRoom({ seenAt, createdAt }: Room): void {
    this.seenAt = seenAt ?? createdAt;
    this.look();
  }

  private look(): void {
    const isLate = backendIfOnline() !== undefined && serverNow() - this.seenAt > SILENCE_MS.lateHeartbeat;
    if (this.isLinkDown || isLate) {
      this.stopClock ??= this.life.after(SILENCE_MS.limit, this.giveUp);
    } else {
      this.stopClock?.();
      this.stopClock = undefined;
    }
  }
}
