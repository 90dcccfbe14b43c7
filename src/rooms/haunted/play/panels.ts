// What lies over the hall: the story's cards, and the notebook.
import { sfxPlay } from '../../../base/ui/feel';
import { html, keyed } from '../../../base/ui/html';
import { type Layer, openDialog, openLayer } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import type { HallLine } from '../../../game/meta/haunted/cast';
import type { HauntedRun } from '../../../game/meta/save/parts/haunted';
import { houseRichText, lineHTML } from '../words';
import type { Play } from './state';

/** The riddles of one note are set apart by two spaces. */
const PARAGRAPH_BREAK = '  ';

/**
 * The index lives outside the layer's content, so each redraw shows the line it points to.
 * Whatever closes the story, be it the last line or the skip button, leads on to then.
 */
export function playStory(play: Play, lines: readonly HallLine[], then?: () => void): void {
  let index = 0;
  const next = (layer: Layer) => {
    sfxPlay('shard', { vol: 0.4 });
    // Counts first and compares after: with three lines, two presses turn the card and the third
    // closes it.
    if (++index < lines.length) layer.redraw();
    else layer.close();
  };
  const story = openLayer({
    id: 'hauntedStory',
    className: 'hh-story',
    label: t('haunted.hall.name'),
    // Going back turns to the next card too, instead of closing the story.
    onBack: (layer) => next(layer),
    // The hall closes this story when it ends itself. In that case then must not run, as it would
    // act on a hall that is gone.
    onClose: () => play.layer.lifetime.ended || then?.(),
    content: (
      layer,
    ) => html`<button type="button" class="paper hh-story-card" autofocus aria-live="polite" @click=${() => next(layer)}>
        ${keyed(index, lineHTML(lines[index]))}<small>${t('haunted.story.tap')}</small>
      </button>
      <button type="button" class="btn plain hh-skip" @click=${layer.close}>${t('haunted.story.skip')}</button>`,
  });
  play.layer.lifetime.add(story.close);
}

/**
 * The entries are built once from the notes as they are now, so the open notebook does not follow
 * later changes.
 */
export function openNotebook(play: Play, { notes }: HauntedRun): void {
  const entries = notes.map(
    ({ text }) =>
      html`<li>${text.split(PARAGRAPH_BREAK).map((words) => html`<p>${houseRichText(words)}</p>`)}</li>`,
  );
  // Notes keep the language in which they were found.
  const notebook = openDialog({
    id: 'hauntedNotes',
    className: 'hh-card hh-notebook',
    title: t('haunted.btn.notes'),
    content: () =>
      html`<ul class="paper" translate="no" tabindex="0">${notes.length ? entries : html`<li>${t('haunted.notes.empty')}</li>`}</ul>`,
  });
  // What was found last is what is wanted now.
  notebook.el.querySelector('li:last-child')?.scrollIntoView({ block: 'nearest' });
  play.layer.lifetime.add(notebook.close);
  play.hasUnreadNotes = false;
  // The badge belongs to the hall's bar, which has to be drawn again to lose it.
  play.layer.redraw();
}
