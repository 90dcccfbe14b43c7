// Whom the limits of an address are held against.
import type { IncomingMessage } from 'node:http';
import { isIPv6 } from 'node:net';

/** To listen on all that this machine has. */
export const EVERY_ADDRESS = '0.0.0.0';
const IPV6_GROUPS = 8;
const BITS_OF_GROUP = 16;
/** Providers commonly give each household a network of its own, in which all addresses begin with the same so many. */
const LINE_BITS = 56;
const NETWORK_GROUPS = 3;

/** The line that it is on. Null for this machine. Of the forwarded addresses only those that the operator's own proxies added are believed. */
export function lineOf(
  { socket, headers }: Pick<IncomingMessage, 'socket' | 'headers'>,
  trustedProxies: number,
): string | null {
  const forwarded = String(headers['x-forwarded-for'] ?? '').split(',');
  const hops = [...forwarded.map((hop) => hop.trim()).filter(Boolean), socket.remoteAddress ?? ''];
  const address = plainAddress(hops[Math.max(0, hops.length - 1 - trustedProxies)]);
  if (address === '::1' || address.startsWith('127.')) return null;
  return isIPv6(address) ? ipv6Line(address) : address;
}

function ipv6Line(address: string): string {
  const groups = ipv6Groups(address).slice(0, Math.ceil(LINE_BITS / BITS_OF_GROUP));
  groups.push((groups.pop() ?? 0) >> (BITS_OF_GROUP - (LINE_BITS % BITS_OF_GROUP)));
  return groups.join(':');
}

/** Who has a whole IPv6 network to divide, as free tunnels give it, is still one stranger. */
export function networkOf(line: string): string {
  return line.split(':').slice(0, NETWORK_GROUPS).join(':');
}

/** An IPv4 address without the wrapping that an IPv6 socket gives it. */
export function plainAddress(address: string): string {
  return address.replace(/^::ffff:(?=\d+\.)/i, '');
}

export function ipv6Groups(address: string): number[] {
  const groupsOf = (part = '') => (part ? part.split(':').map((group) => Number.parseInt(group, 16)) : []);
  const [head, tail] = address.split('::');
  const [first, last] = [groupsOf(head), groupsOf(tail)];
  return [...first, ...new Array(IPV6_GROUPS - first.length - last.length).fill(0), ...last];
}
