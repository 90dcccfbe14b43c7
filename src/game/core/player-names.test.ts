// What players may be called: ordinary names of every language the game speaks, and nothing that a child should not read.
import { describe, expect, it } from 'vitest';
import { isBlocked } from './blocked-words';
import { faultOfName } from './player-names';

// biome-ignore format: a table
const ORDINARY = {
  en: `Oliver Noah George Arthur Muhammad Leo Harry Oscar Archie Henry Theodore Freddie Jack Charlie Alfie Thomas Isaac
    William Olivia Amelia Isla Ava Ivy Freya Lily Florence Mia Willow Rosie Sophia Isabella Grace Daisy Evie Poppy Cassandra
    Peacock Dickens Hancock Sussex Essex Scunthorpe Cummings Titus Grape Bassett Hitchcock Penistone Analise Sexton Badminton
    Massey Margaret~Arden J.R.~Smith O'Neil Mary-Jane Dr.~Who Mr.Fox xX_Leo_Xx Max2012 Player~455 DragonSlayer99 Aaron Zoë
    Big~Boss Dark~Wolf Mr~T CoolKid7 Official~Leo Team~Rocket Master~Chef Modesty Ana~L Niger Nigel Rappe`,
  de: `Noah Matteo Elias Luca Leon Theo Finn Paul Emil Henry Jürgen Björn Søren Günther Käthe Jörg Weiß Groß Annika Mila Emma
    Sophia Hannah Emilia Lina Marie Ella Clara Frieda Greta Klaus-Peter Hans~Müller Assmann Dickmann Kochs~Sohn Fuchs Hitzler
    Leonie~05 Straßenkatze Prinzessin Löwenherz Drachenkönig St.~Pauli~Fan`,
  es: `Hugo Mateo Martín Lucas Leo Daniel Alejandro Manuel Pablo Álvaro Adrián Enzo Sofía Lucía Martina María Julia Paula Valeria
    Emma Daniela Carla Iñaki Begoña Nuño Peña Muñoz Ángel José~María Maximiliano Concepción Analía Sexto Ramón El~Niño Rey~León`,
  fr: `Gabriel Raphaël Léo Louis Maël Noah Jules Arthur Adam Lucas Liam Sacha Gaspard Jade Louise Ambre Alba Emma Rose Alice
    Romy Anna Lina François Zoé Chloé Anaïs Loïc Cédric Jean-Luc D'Artagnan L’Étoile Éloïse Œdipe Benoît Hélène Le~Roi~Lion Analie`,
  it: `Leonardo Francesco Tommaso Edoardo Alessandro Lorenzo Mattia Gabriele Riccardo Andrea Sofia Aurora Giulia Ginevra Beatrice
    Alice Vittoria Emma Ludovica Matilde Niccolò Nicolò D'Angelo Giosuè Gianluca Assunta Cassio Re~Leone Il~Drago Pippo`,
  pt: `Miguel Arthur Gael Théo Heitor Ravi Davi Bernardo Noah Samuel Helena Alice Laura Maria~Alice Sophia Manuela Maitê Liz
    Cecília Isabella João Antônio Gonçalo Conceição Assunção Simão Luís~Filipe Ana~Clara Inês Zé~Pequeno Rei~Leão Vem~Comigo`,
  ja: `さくら はると ゆうと そうた みなと ひなた あおい りん 陽翔 蒼 結翔 蓮 湊 樹 陽葵 芽依 莉子 紬 凛 結菜 サトシ タケシ ハルカ ユウキ
    佐藤太郎 鈴木花子 山田くん ドラゴン ニャンコ先生 ゆっくりLeo Tシャツ レオ99 一二三 五十嵐 八神 三四郎 トレーナー`,
  ko: `서준 도윤 시우 하준 은우 이준 지호 서연 이서 서윤 지우 서현 하은 민서 김민준 박지성 이순신 홍길동 용사 드래곤 고양이 번개토끼 레오99 트레이너`,
  'zh-Hant': `柏翰 家豪 志明 俊傑 建宏 俊宏 志豪 淑芬 怡君 雅婷 欣怡 詩涵 王小明 林美麗 陳大文 小龍女 火焰獅 雷電狐 小明同學 阿寶 九把刀 Leo哥 訓練師`,
  elsewhere: `Иван Анастасия Дмитрий Катя Ёжик Γιώργος Ελένη Παπαδόπουλος محمد فاطمة דוד שרה สมชาย राहुल प्रिया Łukasz Żółć
    Øyvind Åse Đorđe Čedomir Şükrü İbrahim Ağaoğlu Nguyễn Trần~Thị~Hương Ionuț Győző`,
};
const namesOf = (list: string) => list.split(/\s+/).map((name) => name.replaceAll('~', ' '));

describe('a name that others read', () => {
  it.each(Object.entries(ORDINARY))('may be any ordinary one of "%s"', (_, list) => {
    const refused = namesOf(list).filter(faultOfName);
    expect(refused).toEqual([]);
  });

  // biome-ignore format: a table
  it.each([
    ['a way to be reached', `me@evil.example evil.com evil.example evil.com/free Evil.COM www.evil.org evil~com evil-com leo~gmail
      ｅｖｉｌ．ｃｏｍ 0151~23456789 +49151234567 01-51-23-45 ０１５１２３４５６ ❶❷❸❹❺❻ 0_1_5_1_2_3 零一五一二三四 snap:~leo t.me discord.gg`],
    ['a claim to run the game', `Admin ADMIN admin1 The~Admin Admin~Leo Аdmin ᴀᴅᴍɪɴ M0rvalo Morvalo~Team MorvaloSupport Official~Morvalo~2
      Moderator Modérateur Moderador 管理者 運営 官方客服 관리자 x_admin_x`],
    ['nothing readable', `<b>Leo</b> \u202eoeL \u3164\u3164 Le\u200bo L\u0335\u0336\u0337\u0338\u0334eo \u2800\u2800 .... ᏞᎬᎾ ꓡꓰꓳ 🦊🦊 \u115fLeo`],
    ['a rude word in disguise', `Shіt ѕhit ꜱʜɪᴛ ᴅɪᴄᴋ Shhit biitch fuuuckk f.u.c.k fu~ck d~i~c~k S.H.I.T ｄｉｃｋ dïck n1gg3r Bіtch σιck ѕех
      Kатя аnal PΟRNO pórno ƒuck shıt 5hit nniiggeerr fuck~99`],
  ])('never holds %s', (_, list) => {
    expect(namesOf(list).filter((name) => !faultOfName(name))).toEqual([]);
  });
});

it('leaves ordinary sentences alone', () => {
  const said = ['Well played, Margaret Arden!', 'Пойдём в лес, там PLAY', 'PLAYを押して', 'The 455 to Essex'];
  expect(said.filter(isBlocked)).toEqual([]);
});
