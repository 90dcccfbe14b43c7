// Lets a 3D page do all the work of its frames but the drawing, which takes software a hundred times as long as a
// graphics card. Programs, uploads and the draw calls' own preparation stay as they are, and programs are counted.
import type { Page } from 'playwright-core';

declare global {
  /** The code of all programs linked so far, in the pages of `leaveOutDrawing`. */
  var __linked: string[];
}

/** For every document that the page opens from now on. */
export async function leaveOutDrawing(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const context = WebGL2RenderingContext.prototype;
    const drawing = [
      'drawArrays',
      'drawElements',
      'drawArraysInstanced',
      'drawElementsInstanced',
      'blitFramebuffer',
    ];
    for (const call of drawing) Reflect.set(context, call, () => {});

    globalThis.__linked = [];
    const { linkProgram } = context;
    context.linkProgram = function (program) {
      const sources = this.getAttachedShaders(program)?.map((shader) => this.getShaderSource(shader)) ?? [];
      __linked.push(sources.join('\n'));
      linkProgram.call(this, program);
    };
  });
}
