// What a socket has yet to send. It leaves in parts, so that one who reads slowly can be told from one who reads nothing,
// and all that one round of the event loop has for a socket leaves in one write.
import type { Duplex } from 'node:stream';
import { setImmediate } from 'node:timers';
import type { WebSocket } from 'ws';
import { SOCKET_LIMITS } from './limits';

const PART_LENGTH = 64 * 1024;

export class Outbox {
  /** In characters, like all texts that the server keeps. */
  length = 0;
  private readonly texts: string[] = [];
  private isSending = false;
  private patience: NodeJS.Timeout | undefined;
  private readonly waiting: (() => void)[] = [];

  constructor(
    private readonly socket: WebSocket,
    private readonly connection: Duplex,
  ) {}

  send(text: string): void {
    if (this.length > SOCKET_LIMITS.unsentBytes) this.socket.terminate();
    this.length += text.length;
    this.texts.push(text);
    if (this.isSending) return;
    this.isSending = true;
    this.expectReading();
    setImmediate(() => this.sendPart());
  }

  /** Nothing while the other end keeps up. */
  untilRead(): Promise<void> | undefined {
    if (this.length <= SOCKET_LIMITS.unreadBytes) return undefined;
    return new Promise((read) => this.waiting.push(read));
  }

  /** What is still here goes first. */
  close(): void {
    this.sendPart(Number.POSITIVE_INFINITY);
    this.socket.close();
  }

  private sendPart(mostLength = PART_LENGTH): void {
    let [count, length] = [0, 0];
    while (count < this.texts.length && length < mostLength) length += this.texts[count++].length;
    const part = this.texts.splice(0, count);
    const last = part.pop();
    if (last === undefined) return;
    this.connection.cork();
    for (const text of part) this.socket.send(text);
    this.socket.send(last, () => this.partIsRead(length));
    this.connection.uncork();
  }

  private expectReading(): void {
    this.patience = setTimeout(() => this.socket.terminate(), SOCKET_LIMITS.readsWithinMs).unref();
  }

  /** Also when the socket has closed. */
  private partIsRead(length: number): void {
    this.length -= length;
    clearTimeout(this.patience);
    if (this.length <= SOCKET_LIMITS.unreadBytes) for (const read of this.waiting.splice(0)) read();
    if (this.texts.length) {
      this.expectReading();
      this.sendPart();
    } else this.isSending = false;
  }
}
