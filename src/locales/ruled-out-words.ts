// Words that GLOSSARY.md has decided against: old names of a thing, and what other games call it. A text that uses one
// fails this folder's test. A word belongs here only if no text can need it in another sense.
import type { TRANSLATIONS } from '../game/core/language-tags';

type Translation = (typeof TRANSLATIONS)[number];

const RULED_OUT: Readonly<Record<Translation, string>> = {
  de: 'Amoklauf, ATK, Battle Pass, Battle-Pass, Benutzer, Busch-Showdown, DNS, Erfahrung, Lobby, Monster, Nochmal, Pokale',
  es: 'ATK, DNA, experiencia, HP, joyas, lobby, monstruo, pase de batalla, PV, usuario, Zuzud',
  fr: 'ATK, DNA, entraîneur, expérience, HP, joyaux, lobby, monstre, passe de combat, PS, utilisateur, Zuzud',
  it: 'ATK, Battle Pass, gioielli, HP, lobby, mostro, party, pratica, PV, utente',
  ja: 'バトルパス, ブッシュショーダウン, モルヴァロ, モンスター, ユーザー, ロビー, 攻撃力, 経験値',
  ko: '경험치, 당신, 로비, 모르발로, 몬스터, 배틀 패스, 부시 쇼다운, 사용자, 유저, 전투, ATK',
  pt: 'ATK, direcional, experiência, guerra de arbustos, HP, joias, lobby, monstro, passe de batalha, PV, reivindicar, usuário',
  'zh-Hant': '個獎盃, 怪物, 戰鬥通行證, 攻擊力, 生命值, 用戶, 草叢混戰, 獎杯, XP',
};

export function ruledOutWordIn(text: string, language: Translation): string | undefined {
  const words = text.replace(/\{\w+\}|<[^>]+>/g, ' ');
  return RULED_OUT[language].split(', ').find((word) => standsIn(words, word));
}

/** As a whole word. Japanese, Korean and Chinese join theirs to the next. */
function standsIn(text: string, word: string): boolean {
  const latin = '\\p{Script=Latin}';
  return new RegExp(`(?<!${latin})${word}(?!${latin})`, 'iu').test(text);
}
