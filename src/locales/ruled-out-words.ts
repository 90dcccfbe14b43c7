// Words that VOICE.md and GLOSSARY.md decide against: old names of a thing, and what other games call it. A text that
// uses one fails this folder's test. A word belongs here only if no text can need it in another sense.
import type { TRANSLATIONS } from '../game/core/language-tags';

type Language = (typeof TRANSLATIONS)[number];

const RULED_OUT: Readonly<Record<Language, string>> = {
  en: 'cube, eliminate, EXP, hatchery, hero, kill, Lvl, monster, squad, ultimate, user',
  de: 'Amoklauf, ATK, Battle Pass, Battle-Pass, Benutzer, Busch-Showdown, DNS, Erfahrung, Lobby, Monster, Nochmal, Pokale',
  es: 'ATK, DNA, experiencia, HP, joyas, lobby, monstruo, pase de batalla, PV, usuario, Zuzud',
  fr: 'ATK, DNA, entraîneur, expérience, HP, joyaux, lobby, monstre, passe de combat, PS, utilisateur, Zuzud',
  it: 'ATK, Battle Pass, gioielli, HP, lobby, mostro, party, pratica, PV, utente',
  ja: 'バトルパス, ブッシュショーダウン, モルヴァロ, モンスター, ユーザー, ロビー, 攻撃力, 経験値',
  ko: '경험치, 당신, 로비, 모르발로, 몬스터, 배틀 패스, 부시 쇼다운, 사용자, 유저, 전투, ATK',
  pt: 'ATK, direcional, experiência, guerra de arbustos, HP, joias, lobby, monstro, passe de batalha, PV, reivindicar, usuário',
  'zh-Hant': '個獎盃, 怪物, 戰鬥通行證, 攻擊力, 生命值, 用戶, 草叢混戰, 獎杯, XP',
};

/** Finds one that stands as a word of its own. Japanese, Korean and Chinese join theirs to the next. */
export function ruledOutWord(language: Language): RegExp {
  const words = RULED_OUT[language].replaceAll(', ', '|');
  return new RegExp(`(?<![{\\p{Script=Latin}])(?:${words})(?!\\p{Script=Latin})`, 'iu');
}
