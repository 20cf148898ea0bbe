import type { UiLanguage } from '#shared/i18n/languages';

/** The words for one thing, as stems. A translation needs one of them. */
type Term = [
  english: RegExp,
  words: Readonly<Record<Exclude<UiLanguage, 'en'>, string | readonly string[]>>,
];

// Each thing has the same word everywhere in a language. The guide's own lines are exempt.
export const TERMS: readonly Term[] = [
  [
    /\bcompanions?\b/i,
    {
      zh: '伙伴',
      ja: 'コンパニオン',
      ru: 'компаньон',
      'pt-BR': 'companion',
      es: 'compi',
      it: 'personagg',
    },
  ],
  [
    /\baccounts?\b/i,
    { zh: '账户', ja: 'アカウント', ru: 'аккаунт', 'pt-BR': 'conta', es: 'cuenta', it: 'account' },
  ],
  [
    /\bsign(?:ed)? in\b/i,
    {
      zh: '登录',
      ja: 'ログイン',
      ru: ['вой', 'вош', 'вход', 'остаться'],
      'pt-BR': ['entr', 'login'],
      es: 'sesión',
      it: ['acced', 'access', 'resta nell'],
    },
  ],
  [
    /(?<!System )\bSettings\b/,
    {
      zh: '设置',
      ja: '設定',
      ru: ['настро', 'параметр'],
      'pt-BR': 'configuraç',
      es: ['ajustes', 'configuración de windows'],
      it: 'impostazioni',
    },
  ],
  [
    /\bPlaytime\b/,
    {
      zh: '游玩时长',
      ja: 'プレイ時間',
      ru: 'игрово',
      'pt-BR': 'tempo de jogo',
      es: 'tiempo de juego',
      it: 'tempo di gioco',
    },
  ],
  [
    /(?<!third-)\bparty\b/i,
    { zh: '队伍', ja: 'パーティー', ru: 'команд', 'pt-BR': 'party', es: 'equipo', it: 'gruppo' },
  ],
  [
    /\bpersonas?\b/i,
    {
      zh: '人设',
      ja: 'ペルソナ',
      ru: 'характер',
      'pt-BR': 'persona',
      es: 'personalidad',
      it: 'personalità',
    },
  ],
  [
    /\bknowledge\b/i,
    {
      zh: '知识',
      ja: 'ナレッジ',
      ru: 'знани',
      'pt-BR': 'conheciment',
      es: 'conocimient',
      it: 'conoscenz',
    },
  ],
  [
    /\bmemor(?:y|ies)\b/i,
    {
      zh: '记忆',
      ja: ['記憶', '覚'],
      ru: 'памят',
      'pt-BR': 'memória',
      es: 'recuerdo',
      it: 'memori',
    },
  ],
  [
    /\bavatars?\b/i,
    { zh: '形象', ja: 'アバター', ru: 'аватар', 'pt-BR': 'avatar', es: 'avatar', it: 'avatar' },
  ],
  [
    /\bskins?\b/i,
    { zh: '皮肤', ja: 'スキン', ru: 'скин', 'pt-BR': 'skin', es: 'skin', it: 'skin' },
  ],
  [
    /\bmods?\b/i,
    { zh: '模组', ja: 'MOD', ru: 'мод', 'pt-BR': 'mod', es: ['mod', 'complemento'], it: 'mod' },
  ],
  [
    /\bAPI keys?\b/i,
    { zh: 'API 密钥', ja: 'APIキー', ru: 'API-ключ', 'pt-BR': 'de API', es: 'de API', it: 'API' },
  ],
  [
    /\bvoice (?:recognition|recogniser)\b/i,
    {
      zh: '语音识别',
      ja: '音声認識',
      ru: 'распозна',
      'pt-BR': 'reconhecimento de voz',
      es: 'reconocimiento de voz',
      it: 'riconoscimento vocale',
    },
  ],
  [
    /\bmicrophone\b/i,
    {
      zh: '麦克风',
      ja: 'マイク',
      ru: 'микрофон',
      'pt-BR': 'microfone',
      es: 'micrófono',
      it: 'microfono',
    },
  ],
  [
    /(?<!(?:make|some) )\brooms?\b/i,
    { zh: '房间', ja: '部屋', ru: 'комнат', 'pt-BR': 'quarto', es: 'habitaci', it: 'stanz' },
  ],
  [
    /\bdesktop\b/i,
    {
      zh: '桌面',
      ja: 'デスクトップ',
      ru: ['рабоч', 'классическ'],
      'pt-BR': 'área de trabalho',
      es: 'escritorio',
      it: 'desktop',
    },
  ],
  [
    /\bsummon(?:s|ed|ing)?\b(?! me\b)/i,
    {
      zh: '召唤',
      ja: '召喚',
      ru: ['призв', 'призов', 'призыв'],
      'pt-BR': 'invoc',
      es: 'invoc',
      it: ['evoc'],
    },
  ],
  [
    /\bawaken/i,
    {
      zh: '唤醒',
      ja: ['覚醒', '目覚め'],
      ru: 'проб',
      'pt-BR': 'despert',
      es: 'despert',
      it: 'risvegli',
    },
  ],
  [
    /\bunbind/i,
    {
      zh: '解除羁绊',
      ja: '絆',
      ru: ['расста', 'отпуст'],
      'pt-BR': 'desvincul',
      es: 'vínculo',
      it: 'scolleg',
    },
  ],
  [
    /\bchess\b/i,
    { zh: '棋', ja: 'チェス', ru: 'шахмат', 'pt-BR': 'xadrez', es: 'ajedrez', it: 'scacch' },
  ],
  [
    /\bcheckmate\b/i,
    {
      zh: '将杀',
      ja: 'チェックメイト',
      ru: 'мат',
      'pt-BR': 'xeque-mate',
      es: 'jaque mate',
      it: 'scacco matto',
    },
  ],
  [
    /\bsafe mode\b/i,
    {
      zh: '安全模式',
      ja: 'セーフモード',
      ru: 'безопасн',
      'pt-BR': 'modo de segurança',
      es: 'modo seguro',
      it: 'modalità provvisoria',
    },
  ],
  [
    /\bscreen recordings?\b/i,
    {
      zh: ['录屏', '屏幕录制'],
      ja: ['画面収録', '画面録画'],
      ru: 'запис',
      'pt-BR': 'gravaç',
      es: 'grabaci',
      it: 'registrazion',
    },
  ],
  [
    /\bcaptions?\b/i,
    {
      zh: '字幕',
      ja: '字幕',
      ru: 'субтитр',
      'pt-BR': 'legenda',
      es: 'subtítulo',
      it: 'sottotitol',
    },
  ],
  [
    /\bportraits?\b/i,
    { zh: '肖像', ja: '肖像', ru: 'портрет', 'pt-BR': 'retrato', es: 'retrato', it: 'ritratt' },
  ],
  [
    /\bcrash reports?\b/i,
    {
      zh: '崩溃报告',
      ja: 'クラッシュレポート',
      ru: 'отчёт',
      'pt-BR': 'relatório',
      es: 'informe',
      it: 'segnalazion',
    },
  ],
];
