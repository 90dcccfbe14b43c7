// The phrases that can be sent: by tab or by search. A tap sends one, a long press keeps it as a favourite.
import type { End } from '../../../base/platform/lifetime';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup, nothing } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { t } from '../../../game/core/texts';
import { type ChatPreset, chatPresets } from '../../../game/meta/social/chat-presets';
import {
  availablePresets,
  presetsByIds,
  presetText,
  searchPresets,
  suggestedPresets,
} from '../../../game/meta/social/lobby-chat';
import { chatList, setListed } from './lists';
import type { ChatView } from './view';

/**
 * These tabs are filled from the device's lists and the situation in the room. Any other tab id is
 * a category of the presets.
 */
const OWN_TABS = ['foryou', 'fav', 'recent'] as const;
const SUGGESTIONS = 10;
const LONG_PRESS_MS = 450;

export class PhrasePicker {
  private tab: string = OWN_TABS[0];
  /** Null while the search is closed. */
  private query: string | null = null;
  private cancelPress?: End;
  /**
   * Remembers that the press already changed a favourite, so that the click which follows it does
   * not send the phrase too.
   */
  private wasLongPress = false;

  constructor(private readonly view: ChatView) {}

  html(): Markup {
    const phrases = this.phrases();
    const favourites = chatList('Fav');
    const chips = phrases.map((preset) => this.chipHTML(preset, favourites.includes(preset.id)));
    // Scrolling the phrases is no long press, so the wait is dropped. Looking for a phrase counts
    // as typing for the others in the room.
    const browse = () => {
      this.cancelPress?.();
      this.view.chat.noteTyping(true);
    };
    return html`<div class="chat-picker">
      <div class="chat-finder">${this.query === null ? this.tabsHTML() : this.searchHTML()}</div>
      <div class="chat-chips" aria-busy=${this.view.pending !== null} @scroll=${browse}>
        ${chips.length ? chips : html`<p class="sub chat-empty">${this.emptyText()}</p>`}
      </div>
      <small class="chat-hint">${t('chat.picker.hint')}</small>
    </div>`;
  }

  private phrases(): ChatPreset[] {
    const { chat } = this.view;
    const available = availablePresets(chat.status.disabledPresets);
    // An empty query is falsy, so a search just opened still shows the phrases of the chosen tab
    // until something is typed.
    if (this.query) return searchPresets(available, this.query);
    // The lists on the device may name phrases that have since been disabled, so every tab starts
    // from the available ones.
    if (this.tab === 'foryou')
      return suggestedPresets(available, chat.situation(), chatList('Recent'), SUGGESTIONS);
    if (this.tab === 'fav') return presetsByIds(available, chatList('Fav'));
    if (this.tab === 'recent') return presetsByIds(available, chatList('Recent'));
    return available.filter(({ cat }) => cat === this.tab);
  }

  private emptyText(): string {
    if (this.query) return t('chat.picker.nomatch');
    return t(this.tab === 'fav' ? 'chat.picker.favempty' : 'chat.picker.empty');
  }

  /**
   * Both tabs and search go through here. A query of null closes the search, '' opens it empty,
   * and leaving out tab keeps the current one, so closing the search returns to where the player
   * was.
   */
  private look(query: string | null, tab = this.tab): void {
    this.query = query;
    this.tab = tab;
    this.view.chat.noteTyping(true);
    this.view.redraw();
    // Comes after the redraw, because the new phrases should be seen from their start, and because
    // the search field is not on the page while query is null.
    document.querySelector('.chat-chips')?.scrollTo(0, 0);
    if (query === '') document.querySelector<HTMLElement>('.chat-finder input')?.focus();
  }

  private tabsHTML(): Content {
    const tabs = [
      ...OWN_TABS.map((id) => ({ id, label: t(`chat.tab.${id}`) })),
      ...chatPresets.CATEGORIES.map(({ id }) => ({ id, label: t(`chat.presetcat.${id}`) })),
    ];
    const tabButton = ({ id, label }: { id: string; label: string }) =>
      html`<button type="button" role="tab" data-tab=${id} aria-selected=${id === this.tab} @click=${() => this.look(null, id)}>${label}</button>`;
    return html`<button type="button" class="iconbtn" aria-label=${t('chat.search.label')} @click=${() => this.look('')}>${icon('search', 22)}</button>
      <div class="tabs" role="tablist">${tabs.map(tabButton)}</div>`;
  }

  private searchHTML(): Content {
    const type = ({ target }: Event) => target instanceof HTMLInputElement && this.look(target.value);
    // Enter gives up the focus, which puts a phone's keyboard away and uncovers the results.
    const finish = ({ key, target }: KeyboardEvent) =>
      key === 'Enter' && target instanceof HTMLElement && target.blur();
    return html`<button type="button" class="iconbtn" aria-label=${t('chat.search.close')} @click=${() => this.look(null)}>${icon('close', 18)}</button>
      <input class="text-field" placeholder=${t('chat.search.label')} aria-label=${t('chat.search.label')} autocomplete="off" @input=${type} @keydown=${finish}>`;
  }

  private chipHTML(preset: ChatPreset, isFavourite: boolean): Markup {
    const text = presetText(preset);
    const cancel = () => this.cancelPress?.();
    // The flag is reset at the start of each press, so one long press cannot swallow the tap after
    // it. Lifting, leaving or scrolling before 450 ms ends the wait and leaves an ordinary tap.
    const press = () => {
      cancel();
      this.wasLongPress = false;
      this.cancelPress = this.view.life.after(LONG_PRESS_MS, () =>
        this.toggleFavourite(preset.id, isFavourite),
      );
    };
    // Browsers send a click after the pointer is lifted, also at the end of a long press. Its
    // detail is then 1 or more, while a click made with the keyboard has 0 and goes through.
    const tap = ({ detail }: MouseEvent) => {
      // A click from the keyboard ends no press.
      if (this.wasLongPress && detail > 0) return;
      // Choosing a phrase finishes the search, so the tabs are back at the next render.
      this.query = null;
      void this.view.send({ kind: 'preset', presetId: preset.id });
    };
    return html`<button type="button" class="chat-chip" data-preset=${preset.id} aria-label=${isFavourite ? t('chat.picker.favaria', { text }) : nothing}
      @pointerdown=${press} @pointerup=${cancel} @pointercancel=${cancel} @pointerleave=${cancel} @click=${tap}
      @contextmenu=${(event: Event) => event.preventDefault()}>${isFavourite && icon('star', 14)}${text}</button>`;
  }

  private toggleFavourite(id: string, wasFavourite: boolean): void {
    // Set as soon as the wait is over, while the finger is still down, so that the click to come
    // finds it.
    this.wasLongPress = true;
    setListed('Fav', id, !wasFavourite);
    haptic('light');
    // The notice also redraws the panel, which updates the star on the phrase.
    this.view.notice(t(wasFavourite ? 'chat.fav.removed' : 'chat.fav.added'));
  }
}
