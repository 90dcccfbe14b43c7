// Ways to reach someone outside the game. Children play here, so no stranger's words may hold any. No list of them is ever
// complete: this one stops what a child would recognise at a glance.
import { asLetters } from './blocked-words';

// biome-ignore format: a table
const WEB_ENDINGS = {
  sure: 'com|net|org|gg',
  usual: `com|net|org|gg|info|biz|xyz|app|dev|site|online|shop|store|club|link|live|top|fun|games?|gift|page|blog|pro|vip|win|
    bet|art|zone|space|tech|website|chat|cam|click|world|mobi|name|lol|wiki|network|media|social|example`,
  /** Also parts of names: "J.De Vries", "Ana.It" and "Mr.Io". Nobody writes an address like that. */
  country: `io|me|tv|co|ly|de|fr|uk|ru|es|it|br|pt|jp|cc|ch|at|nl|be|pl|cn|kr|tw|hk|eu|ai|ca|au|mx|ar|cl|dk|fi|to|
    fm|im|tk|ws`,
};
const TITLES = 'mr|mrs|ms|dr|st|sr|sra|jr|sir|prof|mme|dj';

/** Nobody writes these in a game for any other reason, alone or joined to a handle. */
const MAIL_AND_MESSENGERS = `
  gmail|googlemail|hotmail|icloud|protonmail|discord(?!a|i)|snap ?chat|instagram|(?:^|[^a-z])insta(?!n|ll|r|t|b|u|v)|
  whats ?app|telegram|tik ?tok|wechat|weixin|kakao ?talk|facebook|onlyfans|
  ディスコード|インスタ(?!ン)|スナチャ|スナップチャット|ティックトック|カカオトーク|テレグラム|
  디스코드|디코(?!이)|인스타(?!트)|카톡|카카오톡|텔레그램|틱톡|페이스북|스냅챗|微信|臉書|抖音|加賴|賴id|加line|line ?id|ラインid`;
/** Words as well ("Snap Dragon", "Line 2"), so they need a handle: letters with digits, or anything behind a colon. */
const SHORT_NAMES =
  'snap|ig|kik|line|qq|fb|sc|tg|yt|dc|skype|viber|twitter|twitch|signal|kakao|roblox|steam|psn|xbox|ライン|カカオ|카카오';
const MY = 'my|add|mein|mi|mon|mio|meu|add me on';

const AT_ALOUD = 'at|ät|arroba|arobase|chiocciola|klammeraffe';
const MAIL_PROVIDERS =
  'g-?mail|outlook|yahoo|gmx|web|aol|proton|yandex|mail|msn|t-online|freenet|posteo|libero|virgilio|tiscali|laposte|wanadoo|uol|bol|' +
  'naver|daum|hanmail|nate|qq|163|126|docomo|ezweb|softbank|hinet';

// biome-ignore format: a table
const DIGITS_ALOUD = `zero|oh|one|two|three|four|five|six|seven|eight|nine|
  null|eins?|zwei|zwo|drei|vier|fünf|fuenf|sechs|sieben|acht|neun|cero|uno|dos|tres|cuatro|cinco|seis|siete|ocho|nueve|
  zéro|une?|deux|trois|quatre|cinq|sept|huit|neuf|due|tre|quattro|cinque|sei|sette|otto|nove|um|dois|três|quatro|sete|oito|
  ゼロ|ぜろ|れい|まる|いち|に|さん|よん|し|ご|ろく|なな|しち|はち|きゅう|イチ|ニ|サン|ヨン|ゴ|ロク|ナナ|ハチ|キュウ|
  공|영|일|이|삼|사|오|육|칠|팔|구|하나|둘|셋|넷|다섯|여섯|일곱|여덟|아홉|〇|零|一|二|三|四|五|六|七|八|九|幺`;
const BETWEEN_DIGITS = "[\\s().+/_'-]*";

/** Older phones cannot look behind themselves in a pattern, and would refuse the whole script. */
const WORD_START = '(?:^|[^\\p{L}\\p{N}])';

const CONTACT_DETAILS = [
  // "evil.fun", "evil . com", "evil dot de".
  /[a-z]+:\/\/|www\.|(?:^|[^\p{L}\p{N}])t\.me(?![\p{L}\p{N}])/iu,
  ending('\\.|\\s+\\.\\s*', WEB_ENDINGS.usual, `${WORD_START}(?!(?:${TITLES})[\\s.])[\\p{L}\\p{N}]+`),
  ending(
    '\\s?(?:\\.\\s?|点|點|닷|ドット|[([]dot[)\\]]\\s?| (?:dot|punkt|punto|point|ponto) )',
    WEB_ENDINGS.sure,
  ),
  ending(' dot |\\s?[([]dot[)\\]]\\s?| punkt ', WEB_ENDINGS.country),
  new RegExp(
    joined(
      `[\\p{L}\\p{N}]{2}\\s*\\.(?:${WEB_ENDINGS.country}|${WEB_ENDINGS.country.toUpperCase()})(?![\\p{L}\\p{N}]| \\p{Lu})`,
    ),
    'u',
  ),
  // "leo@home", "leo at gmx", "leo#1234", "snap leo13".
  /@\s?[\p{L}\p{N}_]|\p{L}\s?[([](?:at|ät)[)\]]\s?\p{L}|\p{L} ?(?:골뱅이|小老鼠|アットマーク) ?\p{L}|\p{L}\s?#\d{4}(?!\d)/iu,
  new RegExp(`[\\p{L}\\p{N}][ ._-](?:${AT_ALOUD})[ ._-](?:${MAIL_PROVIDERS})(?![\\p{L}\\p{N}])`, 'iu'),
  new RegExp(
    `(?:^|\\P{Script=Latin})(?:${SHORT_NAMES})(?:\\s*[:=]\\s*\\S|[ ._-]+(?=[\\p{L}._]*[\\d_])(?=[\\d._]*\\p{L})[\\p{L}\\d._]{3})`,
    'iu',
  ),
  new RegExp(`${WORD_START}(?:${MY}) (?:${SHORT_NAMES})(?![\\p{L}\\p{N}])`, 'iu'),
  // Telephones, also with the signs that stand for digits in other alphabets.
  new RegExp(`(?:[\\p{N}〇零一二三四五六七八九]${BETWEEN_DIGITS}){6,}`, 'u'),
  new RegExp(joined(`(?:(?:\\d|${DIGITS_ALOUD})${BETWEEN_DIGITS}){7,}`), 'iu'),
  /\b\d{1,5} (\p{L}+ ){1,3}(street|st|road|rd|avenue|ave|lane|drive|boulevard|blvd)\b/iu,
];
const NAMED_OUTRIGHT = new RegExp(asLetters(joined(MAIL_AND_MESSENGERS)), 'u');

export function holdsContactDetails(text: string): boolean {
  const plain = text.normalize('NFKC');
  return CONTACT_DETAILS.some((pattern) => pattern.test(plain)) || NAMED_OUTRIGHT.test(asLetters(plain));
}

function ending(dot: string, endings: string, before = '[\\p{L}\\p{N}]'): RegExp {
  return new RegExp(joined(`${before}(?:${dot})(?:${endings})(?![\\p{L}\\p{N}])`), 'iu');
}

/** The tables above are broken into lines. */
function joined(table: string): string {
  return table.replace(/\n\s*/g, '');
}
