// Answers STUN binding requests (RFC 8489): tells a device the address from which it was heard. With this no third
// party is needed for two players to find each other.
import { createSocket, type RemoteInfo, type Socket } from 'node:dgram';
import { isIPv4, isIPv6 } from 'node:net';
import { report } from '../../../src/game/core/report';
import { ipv6Groups, plainAddress } from '../addresses';

interface StunServer {
  port: number;
  close(): void;
}

const HEADER_BYTES = 20;
const MAGIC_COOKIE = 0x2112a442;
const BINDING = { request: 0x0001, success: 0x0101 };
const XOR_MAPPED_ADDRESS = 0x0020;
const FAMILY = { ipv4: 1, ipv6: 2 };

/** Takes any free port when `port` is not. */
export async function answerStun(host: string, port: number): Promise<StunServer> {
  const socket = await bound(host, port).catch(() => bound(host, 0));
  socket.on('error', (error) => report('stun', error));
  socket.on('message', (message, sender) => {
    // Sending to port 0 throws, and anyone can forge that. A sender that is gone is no failure of ours.
    if (isBindingRequest(message) && sender.port > 0) {
      socket.send(answerTo(message, sender), sender.port, sender.address, () => {});
    }
  });
  return { port: socket.address().port, close: () => socket.close() };
}

function bound(host: string, port: number): Promise<Socket> {
  const socket = createSocket(isIPv6(host) ? 'udp6' : 'udp4');
  return new Promise((resolve, reject) => {
    const fail = (error: Error) => socket.close(() => reject(error));
    socket.once('error', fail).bind(port, host, () => resolve(socket.off('error', fail)));
  });
}

function isBindingRequest(message: Buffer): boolean {
  return (
    message.length >= HEADER_BYTES &&
    message.readUInt16BE(0) === BINDING.request &&
    message.readUInt16BE(2) === message.length - HEADER_BYTES &&
    message.readUInt32BE(4) === MAGIC_COOKIE
  );
}

function answerTo(request: Buffer, sender: RemoteInfo): Buffer {
  // The cookie and the request's id, which the answer repeats and hides the address with.
  const mask = request.subarray(4, HEADER_BYTES);
  const address = plainAddress(sender.address);
  const bytes = isIPv4(address) ? address.split('.').map(Number) : ipv6Groups(address).flatMap(twoBytes);
  const hide = (byte: number, index: number) => byte ^ mask[index];
  const family = isIPv4(address) ? FAMILY.ipv4 : FAMILY.ipv6;
  const value = [0, family, ...twoBytes(sender.port).map(hide), ...bytes.map(hide)];
  const attribute = [...twoBytes(XOR_MAPPED_ADDRESS), ...twoBytes(value.length), ...value];
  return Buffer.from([...twoBytes(BINDING.success), ...twoBytes(attribute.length), ...mask, ...attribute]);
}

function twoBytes(value: number): number[] {
  return [value >> 8, value & 0xff];
}
