// What players may be called: ordinary names of every language the game speaks, and nothing that a child should not read.
import { describe, expect, it } from 'vitest';
import { isBlocked } from './blocked-words';
import { holdsContactDetails } from './contact-details';
import { faultOfName } from './player-names';
import './rude-words';

// biome-ignore format: a table
const ORDINARY = {
  en: `Oliver Noah George Arthur Muhammad Leo Harry Oscar Archie Henry Theodore Freddie Jack Charlie Alfie Thomas Isaac
    William Olivia Amelia Isla Ava Ivy Freya Lily Florence Mia Willow Rosie Sophia Isabella Grace Daisy Evie Poppy Cassandra
    Peacock Dickens Hancock Sussex Essex Scunthorpe Cummings Titus Grape Bassett Hitchcock Penistone Analise Sexton Badminton
    Massey Margaret~Arden J.R.~Smith O'Neil Mary-Jane Dr.~Who Mr.Fox xX_Leo_Xx Max2012 Player~455 DragonSlayer99 Aaron Zoë
    Big~Boss Dark~Wolf Mr~T CoolKid7 Official~Leo Team~Rocket Master~Chef Modesty Ana~L Niger Nigel Rappe
    Peter Regina Pippa Mona Cummings Bonner Whittler Spice~Girl Culley Hooke Poppy~Poof Snap~Dragon Signal~Fire Line~Dancer Oh~Snap
    Support~Main Fire~Staff Dev Dev~Patel Dream~Team The~Master Help~Me Instant~Leo Telegraph~Hill Red~Dot Match~Point One~Two
    Seven~Eleven J.De~Vries Ana.It Mr.Io Mr.Fun Dr.Live Morvalo~Fan TitanTom MacDonald Beaver~Boy Twinkie Big~Bite`,
  de: `Noah Matteo Elias Luca Leon Theo Finn Paul Emil Henry Jürgen Björn Søren Günther Käthe Jörg Weiß Groß Annika Mila Emma
    Sophia Hannah Emilia Lina Marie Ella Clara Frieda Greta Klaus-Peter Hans~Müller Assmann Dickmann Kochs~Sohn Fuchs Hitzler
    Leonie~05 Straßenkatze Prinzessin Löwenherz Drachenkönig St.~Pauli~Fan
    Peter~Pan Bitte~Lächeln Möpschen Mops~Leo Vögelchen Fischer Fleischer Knippel Hofstetter Montag
    Marschek Wischer Gerber Schiesser Hürrem Devrim Ayşe~Yıldız Käpt'n~Blaubär Mozart Spaßvogel Schatzsucher Drei~Acht Dicker~Bär
    Kaiserin~Sissi Feuerfuchs`,
  es: `Hugo Mateo Martín Lucas Leo Daniel Alejandro Manuel Pablo Álvaro Adrián Enzo Sofía Lucía Martina María Julia Paula Valeria
    Emma Daniela Carla Iñaki Begoña Nuño Peña Muñoz Ángel José~María Maximiliano Concepción Analía Sexto Ramón El~Niño Rey~León
    Concha Conchita Lobo~Negro Gato~Negro Pau~Gasol Quim Vergara Ana~Porras Amador Pinto Caballero Montalvo
    Ballesteros Florina Maricarmen Mari~Conchi Burro~Amigo Trío~Calavera Por~Nosotros Uno~Dos~Tres Oficial~Leo El~Juego Mi~Amor Computadora
    Disputas Heroína Zorro~Plateado Begoña~Núñez`,
  fr: `Gabriel Raphaël Léo Louis Maël Noah Jules Arthur Adam Lucas Liam Sacha Gaspard Jade Louise Ambre Alba Emma Rose Alice
    Romy Anna Lina François Zoé Chloé Anaïs Loïc Cédric Jean-Luc D'Artagnan L’Étoile Éloïse Œdipe Benoît Hélène Le~Roi~Lion Analie
    Peter Petronille Regina Lolita Bourrée~d'Auvergne Pédalo Connor Connell Véronique~T Monique~Tremblay
    VeroniqueTremblay Salopette Maître~Renard Mon~Ami Petit~Chat Conchita Gerbert Folle~Avoine Joséphine Thaïs Capucine Dieudonné Gaëtan`,
  it: `Leonardo Francesco Tommaso Edoardo Alessandro Lorenzo Mattia Gabriele Riccardo Andrea Sofia Aurora Giulia Ginevra Beatrice
    Alice Vittoria Emma Ludovica Matilde Niccolò Nicolò D'Angelo Giosuè Gianluca Assunta Cassio Re~Leone Il~Drago Pippo
    Regina Pesce Quaglia Vacca Vaccaro Cecchini Casavecchia Marcovecchio Piscitelli Caccamo Cozzani Monta Montagna
    Mastroianni Bellino Porcari Troiani Palle~di~Neve Sega~Leo Pisello~Verde Mosè Gioele Mattia~Cazzola Analisa Fava Il~Gioco Selvaggina Muschio`,
  pt: `Miguel Arthur Gael Théo Heitor Ravi Davi Bernardo Noah Samuel Helena Alice Laura Maria~Alice Sophia Manuela Maitê Liz
    Cecília Isabella João Antônio Gonçalo Conceição Assunção Simão Luís~Filipe Ana~Clara Inês Zé~Pequeno Rei~Leão Vem~Comigo
    Pinto Amador Mariano Saco~Cheio Mama~Urso Aranha Burro~do~Shrek Pau-Brasil Viaduto Xana Veado~Azul Cerveja Meu~Rei
    Mais~Um Piranha Por~Nós Gonçalves Conceição~Cunha Disputa Computador Inferno~Verde Raposa Tainá Iracema`,
  ja: `さくら はると ゆうと そうた みなと ひなた あおい りん 陽翔 蒼 結翔 蓮 湊 樹 陽葵 芽依 莉子 紬 凛 結菜 サトシ タケシ ハルカ ユウキ
    佐藤太郎 鈴木花子 山田くん ドラゴン ニャンコ先生 ゆっくりLeo Tシャツ レオ99 一二三 五十嵐 八神 三四郎 トレーナー
    しょうた ショウタ ヒッチ ケイ ホモサピエンス パチンコ カントリー フックせんちょう ファンタジー ヌードル おしりたんてい グローブ
    ピエロ スケッチ 幹太 美幹 金田一 六本木 尻尾 裸足のゲン 女の子 インスタント サポーター なめこ 乳酸菌 あおいちゃん りゅうせい 雷神 桃太郎`,
  ko: `서준 도윤 시우 하준 은우 이준 지호 서연 이서 서윤 지우 서현 하은 민서 김민준 박지성 이순신 홍길동 용사 드래곤 고양이 번개토끼 레오99 트레이너
    변태율 변태호 이애자 피에로 호로록 건강간식 시발점 망가진로봇 새끼호랑이 유모차 이일영 구영일 오공
    디코이 최강호 한지민 배수지 윤슬 하늘다람쥐 불꽃여우 공주 왕자`,
  'zh-Hant': `柏翰 家豪 志明 俊傑 建宏 俊宏 志豪 淑芬 怡君 雅婷 欣怡 詩涵 王小明 林美麗 陳大文 小龍女 火焰獅 雷電狐 小明同學 阿寶 九把刀 Leo哥 訓練師
    金玉珍 金玉蘭 林幹雄 小雞雞蛋糕 處女座 牛奶糖 爛漫 燦爛 個性派 交配王 老二哥哥 媽媽的寶貝 做愛心的人 系統花 柒月 鳩山 靠背椅 草莓奶茶
    張雅婷 許志豪 黃小琥 周杰 火龍果 月亮兔`,
  elsewhere: `Иван Анастасия Дмитрий Катя Ёжик Γιώργος Ελένη Παπαδόπουλος محمد فاطمة דוד שרה สมชาย राहुल प्रिया Łukasz Żółć
    Øyvind Åse Đorđe Čedomir Şükrü İbrahim Ağaoğlu Nguyễn Trần~Thị~Hương Ionuț Győző`,
};
const namesOf = (list: string) => list.split(/\s+/).map((name) => name.replaceAll('~', ' '));

// The two tables pull against each other: the first fails when a rule grows too strict, the second
// when it grows too loose. Many entries are near twins. "Morvalo Fan" may pass because "fan" is in
// none of the operator lists, while "Morvalo Team" consists of listed words only and is reserved.
// "Dev" alone is a mere companion, but "Dev Team" is one of the pairs. Whoever changes a word list
// should add a name to both sides.
describe('a name that others read', () => {
  // One test for each language, with the table's key in its title. The last row holds names in
  // languages that the game does not offer, since players bring those as well.
  it.each(Object.entries(ORDINARY))('may be any ordinary one of "%s"', (_, list) => {
    // A fault is a non-empty string and a good name gives null, so the filter keeps exactly the
    // names that were refused.
    const refused = namesOf(list).filter(faultOfName);
    // Comparing with an empty list, not a count, makes a failure print the names themselves.
    expect(refused).toEqual([]);
  });

  // biome-ignore format: a table
  it.each([
    ['a way to be reached', `me@evil.example evil.com evil.example evil.com/free Evil.COM www.evil.org evil~com evil-com leo~gmail
      ｅｖｉｌ．ｃｏｍ 0151~23456789 +49151234567 01-51-23-45 ０１５１２３４５６ ❶❷❸❹❺❻ 0_1_5_1_2_3 零一五一二三四 snap:~leo t.me discord.gg
      snap~leo13 insta~leo instaleo13 ig~leo_m d1scord~leo whatsapp~leo カカオ~leo99 ライン~leo99 インスタ~leo 카톡~leo 微信~leo 加line~leo
      leo~at~gmx leo.at.web leo~arroba~gmail leo~chiocciola~libero evil.fun EVIL.DE evil.io evil~.~com evil~dot~com evil~punkt~de
      null~eins~fünf~eins~zwei~drei~vier zeroonefiveonetwothreefour zéro~un~deux~trois~quatre~cinq~six 공일공일이삼사오육 ゼロいちにさんよんごろく`],
    ['a claim to run the game', `Admin ADMIN admin1 The~Admin Admin~Leo Аdmin ᴀᴅᴍɪɴ M0rvalo Morvalo~Team MorvaloSupport Official~Morvalo~2
      Moderator Modérateur Moderador 管理者 運営 官方客服 관리자 x_admin_x
      Support Official~Team GM~Leo GameMaster The~Staff SupportStaff Dev~Team Customer~Service Offizieller~Support Kundendienst Spielleiter
      Soporte~Técnico Equipo~Oficial Équipe~officielle Modératrice Squadra~Ufficiale Assistenza Suporte Conta~Oficial 公式サポート 運営チーム
      운영진 고객센터 版主 營運團隊`],
    ['nothing readable', `<b>Leo</b> \u202eoeL \u3164\u3164 Le\u200bo L\u0335\u0336\u0337\u0338\u0334eo \u2800\u2800 .... ᏞᎬᎾ ꓡꓰꓳ 🦊🦊 \u115fLeo`],
    ['a rude word in disguise', `Shіt ѕhit ꜱʜɪᴛ ᴅɪᴄᴋ Shhit biitch fuuuckk f.u.c.k fu~ck d~i~c~k S.H.I.T ｄｉｃｋ dïck n1gg3r Bіtch σιck ѕех
      Kатя аnal PΟRNO pórno ƒuck shıt 5hit nniiggeerr fuck~99
      kkk Sch3isse Hur3nsohn99 wixxxer M1erda gilipoollas cab.ron Coño Pu7ain Pédé m.e.r.d.e Str0nzo v_a_f_f_a_n_c_u_l_o Cazzo99 car4lho
      Buceeta LeoPuta ﾁﾝｺ チ.ン.コ 死~ね 시1발 시.발 ㅅㅂ 幹你娘 干你娘 他~媽~的 機掰`],
  ])('never holds %s', (_, list) => {
    expect(namesOf(list).filter((name) => !faultOfName(name))).toEqual([]);
  });
});

// Sentences go to the two shared checks directly, because `faultOfName` would refuse them for
// their commas and exclamation marks alone. Its stricter patterns for names are left out with it:
// "kkk" as a whole name is refused, but here it is laughter. Several sentences come close to
// something forbidden: "Look at me. Now" has the "at" and the dot of a spelled-out address, and
// "Un, deux, trois" counts in words as a disguised phone number does.
it('leaves ordinary sentences alone', () => {
  // biome-ignore format: a table
  const said = [
    'Well played, Margaret Arden!', 'Пойдём в лес, там PLAY', 'PLAYを押して', 'The 455 to Essex', 'Look at me. Now, in the bush!',
    'I am at 12 HP. So what?', 'Un, deux, trois, con calma', 'Kkk, ele fica no arbusto', 'Por nosotros, un cono', 'Den Vögeln nach, bitte',
  ];
  // A sentence is listed if either check objects, so a failure shows the text but not which of the
  // two it was.
  expect(said.filter((text) => isBlocked(text) || holdsContactDetails(text))).toEqual([]);
});
