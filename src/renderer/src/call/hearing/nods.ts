const SOUNDS = [
  // Spelt similarly in all languages.
  'm+h?m*|h+m+|m+h+|u+h+u+[hm]+|a+h+a*|o+h+|ooh|wow|ok|okay',
  'yeah|yep|yup|yes|right|isee|haha',
  'sì|sí|si|già|ajá|ya|vale|claro|guau|certo|capito|sim|aham|uhum|nossa',
  'угу|ага|да|ого|ух|ухты|ясно|понятно',
  '嗯|哦|噢|对|是的|哇|好的?',
  'うん|ううん|へえ|へぇ|はい|ええ|そう|そうなんだ|そっか|なるほど|わあ',
];
const NOD = new RegExp(`^(?:${SOUNDS.join('|')})+$`, 'u');
const MAX_LETTERS = 16;

/** Whether a text is only a sign of listening, such as "mm-hm". */
export function isNod(text: string): boolean {
  const letters = text.toLowerCase().match(/\p{L}/gu)?.join('') ?? '';
  return letters.length <= MAX_LETTERS && NOD.test(letters);
}
