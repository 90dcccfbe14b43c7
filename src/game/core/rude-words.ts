// The rude words of all nine languages: those of the package `naughty-words`, without the ones that somebody needs, and
// those that it lacks. Importing this file teaches them to `blocked-words.ts`, which tells what the stars mean.
// A page loads it behind its first screen, because it weighs as much as a small room.
import de from 'naughty-words/de.json' with { type: 'json' };
import en from 'naughty-words/en.json' with { type: 'json' };
import es from 'naughty-words/es.json' with { type: 'json' };
import fr from 'naughty-words/fr.json' with { type: 'json' };
import it from 'naughty-words/it.json' with { type: 'json' };
import ja from 'naughty-words/ja.json' with { type: 'json' };
import ko from 'naughty-words/ko.json' with { type: 'json' };
import pt from 'naughty-words/pt.json' with { type: 'json' };
import zh from 'naughty-words/zh.json' with { type: 'json' };
import { asLetters, learnRudeWords } from './blocked-words';

/** Words of the package that are also a name, an animal, a thing, or an everyday word in another of the languages. */
const EVERYDAY = `
  bareback beaver butt domination eunuch escort fecal grope guro hardcore honkey mong poof poon quim scat scissoring
  shota shrimping skeet snatch snowballing spastic suck sucks swinger topless twink twinkie undressing xx xxx sm

  bimbo bimbos bonze bratze fratze ische kimme lümmel möpse möse mufti nackt popel poppen pimpern rosette schabracke
  schiesser schnackeln vögeln vollpfosten

  asesinato asno concha coño drogas esperma heroína idiota infierno maciza maldito martillo negro orina pinche
  racista trio

  baiser bander bigornette bite bitte bloblos bordel bourré bourrée caca chatte con conne déconne folle gerbe gerber
  gueule jouir lolita meuf palucher pédale pédé péter pipi ramoner suce tanche tapette tringler trique troncher zizi

  assatanato bagnarsi balle battere belino biga boiata brinca cadavere cagna casci cozza fava femminuccia finocchio
  goldone ingoio lecchino mannaggia fica mona monta montare mussa padulo palle palloso patacca pesce picio pippa
  pippone pipì pisello pistolotto pompa porca porco quaglia regina rizzarsi ruffiano sbattere sbattersi sega soccia
  spagnola tirare topa vacca vangare

  aborto amador aranha ariano bissexual bumbum burro cerveja chupar comer consolo corno cu heterosexual homosexual
  inferno lésbica mama pau pinto saco torneira veado xana

  いたずら エクスタシー エスコート エッチ おしっこ おしり お尻 おもらし カント グロ ゴックン しばり スウィンガー
  スラット スリット ディック デブ なめ ハードコア ファンタジー フィスト フック プレイボーイ ぽっちゃり ホモ
  ラティーナ ラバー ローター 嫌い 殺人事件 支配 女の子 女王様 女子高生 女装 人種 奴隷 金玉 巨根 噴出 平手打ち 縛り
  挿入 脱衣 誘惑 裸 両性 両刀 覗き

  강간 거유 고자 근친 노모 로리타 망가 미친 변태 보지 스와핑 애자 야사 에로 유모 육갑 자위 자지 하드코어 호로 후장

  个老子的 乳房 九游 交配 他奶奶 他娘 你全家 你娘 你妈 你妈的 你是鸡 你是鸭 你老闆 刚度 包皮 十三点 卵子
  双峰微颤 口肯 吹箫 后庭 处女 妈妈的 妈的 娘的 密洞 小鸡鸡 屁股 成人 扒光 打飞机 放荡 月经 机机歪歪 激情
  祖宗 私服 笨蛋 粉腸 精子 老二 老味 老母 肥西 花柳 贝肉 野鸡 靠背 鬼公 鸡鸡`;

/**
 * These reach `refused` exactly as written, past both the `EVERYDAY` filter and the wrapping in
 * stars. So a word can stand in both lists on purpose: 강간, エッチ and デブ are taken out of the
 * package, where two East Asian characters in a row would earn them a star on both sides, and come
 * back here bare. A single character such as 씹 or 幹 can enter only through this list, since the
 * package's own are dropped below. A blank ends an entry, so a phrase is written as one run, like
 * *killyourself*.
 */
const MISSING = `
  *arsehole* *asswipe* *cocksuck* *cumshot* *deepthroat* *dipshit* *douchebag* *handjob* *jerkoff* *killyourself*
  *motherfuck* *onlyfans* *paedophil* *pedophil* *pornhub* *pornstar* *shitty* *shitface* *slutbag* *siegheil*
  *slutty* *wanker* *whitepower* arse asshat bellend biatch boobies dickface dumbass fap fck fckn fcuk fuk fuker
  fukin fuking gook hoes jackass knobhead kys milfs nudes phuck piss pissed pissoff prick pusy sexting shite skank
  spaz stfu thot turd twats wtf

  *arschloch* *arschlöcher* *drecksau* *dreckshure* *fickdich* *fotze* *hackfress* *haltdiefress* *haltsmaul*
  *hurenkind* *hurensohn* *hurensöhn* *judensau* *missgeburt* *miststück* *scheiss* *scheise* *schwuchtel*
  *verpissdich* *wichser* *wixer* arsch* fickt ficker gefickt huren kanaken mongo muschi nutten schlampen schlampe*
  schwanzlutsch* titte spast spasti spasten titten wichs* wixen wixxer

  *cabron* *chingad* *comemierda* *conchadetu* *conchatumadre* *gilipoll* *hijodeput* *hijueput* *jueputa*
  *mamahuevo* *mamaguevo* *mierd* *mamaverga* *pendej* boludo carajo chinga chingar chingas cojones culero ctm
  follando folla gonorrea hdp huevon joder jodete malparida malparido mamon maricona maricones ojete pelotuda
  pelotudo polla pollas puto putos puton putita putilla tetas tetona

  *branleu* *connard* connasse *couill* *sucemabite* *emmerd* *encule* *enfoire* *filsdeput* *niketamer* *niktamer*
  *niquetamer* *niquetarac* *putain* *tagueule* *trouduc* *vatefairefout* *vatefaireencul* batard bougnoule chiant
  chieur chiotte merde merdique nichon niquer ntm petasse ptn poufiasse salopard salop suceur suceuse tarlouze zob

  *coglion* *diocane* *dioporco* *fanculo* *figliodiput* *inculat* *madonnaputtana* *pezzodimerda* *porcamadonna*
  *porcodio* *porcoddio* *puttan* *rottoinculo* *stronz* *succhiamelo* *testadicazzo* *vaffan* *succhiacazzi* cazzi
  cazzone fottiti incazzato incazzata fottuto froci merde minchione pompinara ricchione sborra* segaiolo troie
  troione zoccole

  *arrombad* *buceta* *caralh* *filhadaput* *filhodaput* *fodase* *punhet* *putaquepariu* *tomarnocu* *paunocu*
  *tomanocu* *vaisefod* *vaitefod* babaca boquete bucetuda boiola cuzao escroto fdp foda fodas fodido krl otario
  piroca pqp putaria sapatao siririca vagabunda viadinho viadao viado vsf vtnc xereca xoxota

  *おっぱい* *おめこ* *ガイジ* *基地外* *キチガイ* *気違い* *きんたま* *くそったれ* *クソガキ* *クソ野郎* *くたばれ*
  *死ね* *セフレ* *ちんこ* *ちんぽ* *パイズリ* *売女* *殺す* *ぶっ殺* *まんこ* *やりちん* *援交* *氏ね* *淫* *糞野郎*
  *糞ガキ* *クズ野郎* 金玉 エッチ エロ エロい エロ本 くそ クソ しね ババア ブス ちんちん うんこ* うんち デブ

  *강간범* *개색* *개새* *걸레년* *김치녀* *느금마* *니애미* *닥쳐* *미친년* *미친놈* *병쉰* *븅신* *빙신* *쉬발*
  *시발* *시팔* *쌍년* *썅* *씨바* *씨부랄* *씹새* *엠창* *엿먹* *젖탱* *존나* *좃* *좆* *지랄* *후레자* *변태새*
  *보지털* *찐따* *창년* *한남충* *ㄲㅈ* *ㅂㅅ* *ㅄ* *ㅅㅂ* *ㅆㅂ* *ㅈㄴ* *ㅈㄹ* 강간 등신 변태 보지 자지 니미 씹

  *他媽的* *傻逼* *傻屄* *做愛* *去你媽* *去死* *口交* *哭夭* *哭爸* *啥小* *奶子* *妓女* *婊* *媽逼* *屁眼* *屄*
  *屌* *幹妳* *幹您* *幹林娘* *淦你* *強姦* *強暴* *性愛* *懶叫* *手槍王* *打砲* *智障* *尻槍* *機掰* *機歪* *死全家*
  *混蛋* *淫* *渾蛋* *煞筆* *狗娘養* *狗雜種* *王八* *白癡* *破麻* *約砲* *肏* *腦殘* *草泥馬* *賤* *輪姦* *靠么*
  *靠夭* *靠杯* *雞掰* *雞歪* 低能 低能兒 媽的 幹 操`;

/** Only the accent tells these from an everyday word. */
const AS_WRITTEN = ['coño', 'möse', 'pédé'];

/** What holds one of them by chance, or looks like one with a doubled letter. */
const HARMLESS = `
  annales annals bonner cull cummings fodder niggard porras rapee rapping selvaggina spice whittler *パチンコ*
  *ヌードル* *ドレイプ* *エッチング* *カウンコ* *タウンコ* *ダウンコ* *ロマンコ* *マンコミ* *マンコレ* *マンコス*
  *マンコン* *시발점* *시발역* *건강간* *做愛心* *出口交* *人口交* *路口交* *異性交* *理性交*`;

/**
 * Two such characters in a row, anywhere in the word, are enough, so a phrase mixed with Latin
 * letters counts as well. A lone character doesn't match: between stars it would be found inside a
 * great many harmless words. `scx` rather than `sc` also takes signs that several scripts share,
 * such as the long vowel mark ー, so ラー counts as two.
 */
const EAST_ASIAN = /[\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}]{2}/u;
/**
 * Letters from start to end: a blank, hyphen, apostrophe or digit rules a word out, and so does an
 * accent stored as a separate combining mark. It is asked only after `EAST_ASIAN` has said no. A
 * single Han character would still pass, which is why the Latin test stands beside it; what fails
 * either becomes an empty array, and `flatMap` leaves nothing of it.
 */
const ONE_WORD = /^\p{L}+$/u;

/**
 * The lists begin with a line break, and without `trim` the split would put an empty string first.
 * Line breaks and the blank lines between languages count as one gap, so the layout of the lists
 * is free. Duplicates stay in.
 */
const listed = (words: string) => words.trim().split(/\s+/);
/**
 * Both sides of the comparison pass through `asLetters`, so spellings that it makes equal count as
 * one word. Only a whole entry is matched: `suck` here keeps out `suck` but not a longer word that
 * contains it. The set knows no languages, so a word listed for one of them is dropped from the
 * package's lists for all nine. It doesn't touch `MISSING`.
 */
const everyday = new Set(listed(EVERYDAY).map(asLetters));

/** Where no blanks part the words, one is found wherever it stands. Phrases are made of harmless words. */
const packaged = [en, de, es, fr, it, pt, ja, ko, zh]
  .flat()
  .filter((word) => !everyday.has(asLetters(word)))
  .flatMap((word) =>
    EAST_ASIAN.test(word) ? `*${word}*` : ONE_WORD.test(word) && /\p{Script=Latin}/u.test(word) ? word : [],
  );

// Runs once, when the module is first evaluated; nothing is exported, so an import for its effect
// is enough. The three words of `AS_WRITTEN` also stand in `EVERYDAY`, which keeps them out of
// `packaged`, so they arrive only through `asWritten`. A new starred pattern in `MISSING` may need
// a partner in `HARMLESS`: *시발* is also part of 시발점, and *口交* of 出口交. A word that an update of the
// package brings is refused without further ado unless `EVERYDAY` names it.
learnRudeWords({
  refused: [...packaged, ...listed(MISSING)],
  harmless: listed(HARMLESS),
  asWritten: AS_WRITTEN,
});
