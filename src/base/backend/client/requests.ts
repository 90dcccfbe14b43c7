// Numbers the requests, holds them while there is no socket, and matches the replies.
import { BackendError, type Request, type ServerFrame } from '../../../game/wire/backend/protocol';
import type { End } from '../../platform/lifetime';
import { deadline } from './deadline';
import type { Link } from './link';

interface Pending {
  request: Request;
  isSent: boolean;
  endDeadline: End;
  resolve(result: unknown): void;
  reject(error: BackendError): void;
}

const WAIT_LIMIT_MS = 10_000;

export class Requests {
  private readonly pending = new Map<number, Pending>();
  private lastNumber = 0;

  constructor(private readonly link: Link) {}

  nextNumber(): number {
    return ++this.lastNumber;
  }

  /** The server has checked all that it stores, so its answer is taken for what the caller says it is. */
  ask<Result>(request: Request, limitMs = WAIT_LIMIT_MS): Promise<Result> {
    const n = this.nextNumber();
    return new Promise((resolve, reject) => {
      const endDeadline = deadline(limitMs, () => this.giveUp(n, 'timeout'));
      // A copy, so that what is sent later is what was asked for now.
      const kept = this.link.status === 'online' ? request : JSON.parse(JSON.stringify(request));
      const entry: Pending = { request: kept, isSent: false, endDeadline, resolve, reject };
      this.pending.set(n, entry);
      if (this.link.status === 'online') this.send(n, entry);
      else if (this.link.status === 'outdated') this.giveUp(n, 'outdated');
    });
  }

  settle(frame: Extract<ServerFrame, { type: 'reply' | 'error' }>): void {
    const entry = this.take(frame.n);
    if (frame.type === 'reply') entry?.resolve(frame.result);
    else entry?.reject(new BackendError(frame.code, frame.detail));
  }

  sendWaiting(): void {
    for (const [n, entry] of this.pending) this.send(n, entry);
  }

  /** A read is asked again on the next socket. A change may have been made, so it is never sent twice. */
  failUnanswered(): void {
    for (const [n, { request, isSent }] of this.pending) {
      if (isSent && (request.type === 'commit' || request.type === 'call')) this.giveUp(n, 'connection lost');
    }
  }

  failAll(why: string): void {
    for (const n of this.pending.keys()) this.giveUp(n, why);
  }

  private send(n: number, entry: Pending): void {
    entry.isSent = true;
    // A commit that is on its way ends with its answer or with its socket, however long the upload takes.
    if (entry.request.type === 'commit') entry.endDeadline();
    this.link.send({ ...entry.request, n });
  }

  private giveUp(n: number, why: string): void {
    this.take(n)?.reject(new BackendError('unavailable', why));
  }

  private take(n: number): Pending | undefined {
    const entry = this.pending.get(n);
    this.pending.delete(n);
    entry?.endDeadline();
    return entry;
  }
}
