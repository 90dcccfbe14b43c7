// Tells a viewer's host of what the page did not catch, so that the host can go back to flat art.
import type { WebGLRenderer } from 'three';
import { attempt, isHarmlessNotice, messageOf } from '../../../game/core/report';
import type { Send } from '../protocol/envelope';

const TEXT_LENGTH = 160;

export function reportUncaught(send: Send, page: Window = window, most = 3): { sent(): number } {
  let sent = 0;
  const tell = (text: string): void => {
    if (sent >= most || isHarmlessNotice(text)) return;
    sent++;
    attempt('viewer.uncaught', () => send('error', { why: `uncaught: ${text.slice(0, TEXT_LENGTH)}` }));
  };
  page.addEventListener('error', ({ error, message }) => tell(messageOf(error) || message || 'error'));
  page.addEventListener('unhandledrejection', ({ reason }) =>
    tell(messageOf(reason) || 'unhandled rejection'),
  );
  return { sent: () => sent };
}

export function hookShaderErrors(renderer: Pick<WebGLRenderer, 'debug'>, send: Send): void {
  let isTold = false;
  renderer.debug.onShaderError = () => {
    if (!isTold) send('error', { why: 'shader compile or link failed' });
    isTold = true;
  };
}
