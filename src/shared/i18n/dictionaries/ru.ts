import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. `npm run english add` inserts new texts.
  '..': '..',
  '.md, .txt, .text, .docx (max 512 KB each)': '.md, .txt, .text, .docx (до 512 КБ каждый)',
  '"{name}"': '«{name}»',
  '"{name}" contains no readable text.': 'В файле «{name}» нет текста, который можно прочитать.',
  '"{name}" does not look like readable text. Save it as UTF-8 and try again.':
    'Похоже, в файле «{name}» нет читаемого текста. Сохрани его в UTF-8 и попробуй ещё раз.',
  '"{name}" is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.':
    'Файл «{name}» в старом формате .doc, надёжно прочитать его нельзя. Сохрани его как .txt, .md или .docx и попробуй ещё раз.',
  '"{name}" is empty.': 'Файл «{name}» пустой.',
  '"{name}" is larger than 512 KB. Save it as .txt and try again.':
    'Файл «{name}» больше 512 КБ. Сохрани его как .txt и попробуй ещё раз.',
  '"{name}" is larger than 512 KB. Split it into smaller files and try again.':
    'Файл «{name}» больше 512 КБ. Раздели его на части и попробуй ещё раз.',
  '"{name}" is not a supported type. Upload .md, .txt, .text, or .docx files.':
    'Формат файла «{name}» не поддерживается. Загрузи файл .md, .txt, .text или .docx.',
  '"{name}" looks like a binary file, not text. Save it as .txt or .md and try again.':
    'Файл «{name}» похож на двоичный, а не на текстовый. Сохрани его как .txt или .md и попробуй ещё раз.',
  '[{name} has no voice, their words appear here]': '[{name} без голоса, слова появятся здесь]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[голоса Kez сейчас недоступны, говорят голоса этого устройства]',
  '[listening on this device, ElevenLabs does not let your key recognize speech]':
    '[речь распознаёт этот компьютер, ElevenLabs не разрешает твоему ключу распознавать речь]',
  '[listening on this device, ElevenLabs rejected your key]':
    '[речь распознаёт этот компьютер, ElevenLabs отклонил твой ключ]',
  '[listening on this device, online speech recognition is not available right now]':
    '[речь распознаёт этот компьютер, онлайн-распознавание сейчас недоступно]',
  '[listening on this device, your ElevenLabs account is out of credits]':
    '[речь распознаёт этот компьютер, на твоём аккаунте ElevenLabs закончились кредиты]',
  '[no connection: you can be heard once it is back]':
    '[нет связи: тебя услышат, когда она вернётся]',
  '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]':
    '[ни один голос на этом устройстве не говорит на этом языке, выбери голоса Kez или свой ключ ElevenLabs в разделе «Игровое время»]',
  '[nobody can hear you now, but you can write]': '[тебя сейчас не слышно, но можно писать]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[говорит голосом Kez, добавь ключ ElevenLabs в разделе «Игровое время», чтобы услышать настоящий]',
  '[speaking with a Kez voice, ElevenLabs does not let your key make speech]':
    '[говорит голосом Kez, ElevenLabs не разрешает твоему ключу озвучивать речь]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[говорит голосом Kez, ElevenLabs отклонил твой ключ]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[говорит голосом Kez, настоящего голоса больше нет в твоём аккаунте ElevenLabs]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[говорит голосом Kez, на твоём аккаунте ElevenLabs закончились кредиты]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[говорит голосом Kez, настоящий голос не входит в твой тариф ElevenLabs]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[озвучено голосом Kez, добавь ключ Fish Audio в разделе «Игровое время»]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[озвучено голосом Kez, Fish Audio не смог озвучить эту реплику]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[озвучено похожим голосом Kez, прежнего голоса больше нет в библиотеке голосов]',
  '[spoken with a similar voice, ElevenLabs no longer has theirs]':
    '[озвучено похожим голосом, прежнего в ElevenLabs больше нет]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[озвучено китайским голосом, скачай английские голоса в разделе «Игровое время», будет лучше]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[озвучено английским голосом, скачай китайские голоса в разделе «Игровое время», будет лучше]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[озвучено быстрым голосом, добавь ключ Fish Audio в разделе «Игровое время»]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[озвучено быстрым голосом, скачай голоса Kokoro в разделе «Игровое время»]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[озвучено быстрым голосом, Fish Audio не отвечает]',
  '[spoken with the Fast voice, Fish Audio could not speak this line]':
    '[озвучено быстрым голосом, Fish Audio не смог озвучить эту реплику]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[озвучено быстрым голосом, Fish Audio сейчас перегружен]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[озвучено быстрым голосом, Fish Audio отклонил твой ключ]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[озвучено быстрым голосом, бесплатная модель Fish Audio закончилась или на аккаунте нет средств]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[озвучено быстрым голосом, голос Fish Audio не найден]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[озвучено быстрым голосом, голос Kokoro не загрузился]',
  '[this voice does not speak this language, choose Kokoro in Playtime]':
    '[этот голос не говорит на этом языке, выбери Kokoro в разделе «Игровое время»]',
  '[voice paused, too many requests right now]': '[голос на паузе, слишком много запросов]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[голос на паузе, на твоём аккаунте ElevenLabs закончились кредиты]',
  '[voice unavailable right now]': '[голос сейчас недоступен]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[голос недоступен, добавь ключ ElevenLabs или скачай голос в разделе «Игровое время»]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[голос недоступен, скачай китайские голоса в разделе «Игровое время»]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[голос недоступен, скачай английские голоса в разделе «Игровое время»]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[голос недоступен, скачай голоса Kokoro в разделе «Игровое время»]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[голос недоступен, скачай локальные голоса в разделе «Игровое время»]',
  '[voice unavailable, ElevenLabs does not let your key make speech]':
    '[голос недоступен, ElevenLabs не разрешает твоему ключу озвучивать речь]',
  '[voice unavailable, ElevenLabs rejected your key]':
    '[голос недоступен, ElevenLabs отклонил твой ключ]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[голос недоступен, в бесплатном тарифе ElevenLabs он не работает]',
  '[voice unavailable, local speech cannot run on this install]':
    '[голос недоступен, на этом устройстве локальная речь не работает]',
  '[voice unavailable, sign in to hear them]': '[голос недоступен, войди, чтобы его услышать]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[голос недоступен, его нет в твоей библиотеке ElevenLabs]',
  '[you can be heard again]': '[тебя снова слышно]',
  "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.":
    '{attempted} хочет зайти под именем {username}, но под ним в мире уже играет {conflict}. Minecraft не пускает двух игроков с одинаковым никнеймом.',
  '{colour} {pattern}': '{colour} {pattern}',
  '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}':
    '{count, plural, =0 {Перенеси прежние настройки в этот аккаунт или начни с чистого листа.} one {До входа удалось настроить # компаньона. Перенеси его вместе с общей памятью в этот аккаунт или начни с чистого листа.} few {До входа удалось настроить # компаньонов. Перенеси их вместе с общей памятью в этот аккаунт или начни с чистого листа.} many {До входа удалось настроить # компаньонов. Перенеси их вместе с общей памятью в этот аккаунт или начни с чистого листа.} other {До входа удалось настроить # компаньона. Перенеси их вместе с общей памятью в этот аккаунт или начни с чистого листа.}}',
  '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.':
    '{count, plural, =0 {На этом компьютере есть память компаньонов, которая появилась до входа. Добавить её в этот аккаунт?} one {На этом компьютере есть # компаньон, который появился до входа. Добавить его вместе с памятью в этот аккаунт?} few {На этом компьютере есть # компаньона, которые появились до входа. Добавить их вместе с памятью в этот аккаунт?} many {На этом компьютере есть # компаньонов, которые появились до входа. Добавить их вместе с памятью в этот аккаунт?} other {На этом компьютере есть # компаньона, которые появились до входа. Добавить их вместе с памятью в этот аккаунт?}} Если компаньон уже есть в аккаунте, останутся последние изменения.',
  '{count, plural, one {Linked 1 mod.} other {Linked # mods.}}':
    '{count, plural, one {Подключён # мод.} few {Подключено # мода.} many {Подключено # модов.} other {Подключено # мода.}}',
  '{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.':
    'Подключено модов: {count}, исключено: {excluded}.',
  "{count, plural, one {One install} other {# installs}} couldn't finish":
    '{count, plural, one {С # установкой} few {С # установками} many {С # установками} other {С # установками}} не вышло',
  '{count} playing': 'сейчас играют: {count}',
  '{from} is still running. End it and start {to}?':
    'Игра «{from}» ещё идёт. Завершить её и запустить «{to}»?',
  '{from} to {to}': 'от {from} до {to}',
  '{game} already works in Kez': '{game} уже работает в Kez',
  '{game} dashboard': 'Панель игры: {game}',
  '{game} is still running.': 'Игра {game} ещё не закончилась.',
  '{game} setup steps': 'Шаги настройки: {game}',
  '{h}h {m}m': '{h} ч {m} мин',
  '{look} {thing}': '{thing}: {look}',
  '{model} (no vision)': '{model} (без зрения)',
  '{n, plural, one {{names} is around.} other {{names} are around.}}':
    '{n, plural, one {{names} на связи.} few {{names} на связи.} many {{names} на связи.} other {{names} на связи.}}',
  '{n, plural, one {# character left} other {# characters left}}':
    '{n, plural, one {Остался # символ} few {Осталось # символа} many {Осталось # символов} other {Осталось # символа}}',
  '{n, plural, one {# character too many} other {# characters too many}}': 'Лишних символов: {n}',
  '{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}':
    '{n, plural, one {# запись, всего {kb} КБ} few {# записи, всего {kb} КБ} many {# записей, всего {kb} КБ} other {# записи, всего {kb} КБ}}',
  '{n, plural, one {# entry} other {# entries}}':
    '{n, plural, one {# запись} few {# записи} many {# записей} other {# записи}}',
  '{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}':
    '{n, plural, one {# файл, всего {kb} КБ} few {# файла, всего {kb} КБ} many {# файлов, всего {kb} КБ} other {# файла, всего {kb} КБ}}',
  '{n, plural, one {# hour} other {# hours}}':
    '{n, plural, one {# час} few {# часа} many {# часов} other {# часа}}',
  '{n, plural, one {# minute} other {# minutes}}':
    '{n, plural, one {# минуту} few {# минуты} many {# минут} other {# минуты}}',
  '{n, plural, one {# regeneration left} other {# regenerations left}}':
    '{n, plural, one {Остался # повтор} few {Осталось # повтора} many {Осталось # повторов} other {Осталось # повтора}}',
  '{n, plural, one {# reply} other {# replies}}':
    '{n, plural, one {# ответ} few {# ответа} many {# ответов} other {# ответа}}',
  '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.':
    '{n, plural, =1 {Уйдёт последний повтор.} one {Уйдёт один из # повтора.} few {Уйдёт один из # повторов.} many {Уйдёт один из # повторов.} other {Уйдёт один из # повтора.}} Нынешнее изображение сохранится.',
  '{n} KB': '{n} КБ',
  '{n} left': 'осталось {n}',
  '{n}h': '{n} ч',
  '{n}m': '{n} мин',
  '{n}s': '{n} с',
  '{name} answers after your move.': '{name} ответит после твоего хода.',
  '{name} can move onto your desktop and live on your wallpaper.':
    '{name} может переехать на рабочий стол и жить прямо на твоих обоях.',
  '{name} comes back after a restart.': '{name} вернётся и после перезагрузки.',
  '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.':
    '{name} не может попасть в этот мир. В нём работает {loader} с другими модами, а некоторые моды пускают только тех, у кого они тоже установлены.',
  "{name} couldn't join {game}": '{name} не может войти в {game}',
  "{name} couldn't join because no open LAN world was found. To fix it:":
    '{name} не может войти: мир, открытый для сети, не найден. Как это исправить:',
  "{name} couldn't join.": '{name} не может войти.',
  '{name} details': 'Подробнее: {name}',
  '{name} draws first, you guess. Then it is your turn. One quick round.':
    'Сначала {name} рисует, а ты угадываешь. Потом твоя очередь. Один быстрый раунд.',
  '{name} Farm, {season} {day}': '«{name}», {season}, день {day}',
  '{name} forfeited the game.': '{name} сдаёт партию.',
  '{name} full art': 'Полный арт: {name}',
  "{name} gets a room there that you can decorate together. Let's go see!":
    'Там у компаньона будет своя комната: ты и {name} сможете обустроить её вместе. Пойдём посмотрим!',
  '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.':
    '{name}, ошибка: {message}. Остальные установки готовы. Настройку для этой можно повторить позже из настроек.',
  '{name} hit an error: {message}. You can re-run setup later from Settings.':
    '{name}, ошибка: {message}. Повторить можно позже из настроек.',
  "{name} in Don't Starve Together": "Панель Don't Starve Together: {name}",
  '{name} in Minecraft': 'Панель Minecraft: {name}',
  '{name} in Stardew Valley': 'Панель Stardew Valley: {name}',
  '{name} is choosing a survivor...': '{name} выбирает выжившего...',
  '{name} is drawing': '{name} рисует',
  '{name} is in {game}': '{name} сейчас в {game}',
  '{name} is in your Minecraft world right now. End that session first.':
    '{name} сейчас в твоём мире Minecraft. Сначала заверши ту игру.',
  '{name} is no longer in {game}': '{name} больше не в {game}',
  '{name} is no longer in the World.': 'Компаньона {name} больше нет во вкладке «Мир».',
  '{name} is part of your wallpaper, so open windows cover the room.':
    '{name} теперь часть твоих обоев, поэтому открытые окна закрывают комнату.',
  '{name} is paused, and answers once you press Pause again.':
    '{name} на паузе. Ответ придёт, когда ты снова нажмёшь «Пауза».',
  '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?':
    '{name} сейчас в мире {game}. Выйти оттуда, чтобы начать партию в шахматы?',
  '{name} is taking longer than usual…': '{name} отвечает дольше обычного…',
  '{name} is thinking…': '{name} думает…',
  '{name} is typing…': '{name} печатает…',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name} заходит в твой мир Minecraft как настоящий игрок: ходит рядом, копает, строит и болтает с тобой по дороге.',
  '{name} lives on your desktop now': '{name} теперь живёт на твоём рабочем столе',
  '{name} needs a picture before Kez can make their skin.':
    'Kez делает скин по картинке, а {name} пока без неё.',
  '{name} offers a draw': '{name} предлагает ничью',
  '{name} reads only the first {kb} KB. Shorten or delete something to make room.':
    '{name} читает только первые {kb} КБ. Сократи или удали что-нибудь, чтобы освободить место.',
  '{name} sees your screen': '{name} видит твой экран',
  '{name} support download, {pct} percent':
    '{pct, plural, one {Файлы для игры {name}, скачан # процент} few {Файлы для игры {name}, скачано # процента} many {Файлы для игры {name}, скачано # процентов} other {Файлы для игры {name}, скачано # процента}}',
  '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.':
    '{name} использует свою картинку, и здесь она может выглядеть хуже. Лучше всего подходят компаньоны, созданные в Kez.',
  '{name} wants to play as {survivor}.': '{name} хочет сыграть за {survivor}.',
  '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.':
    'Этого компаньона пробудил Kez, поэтому {name} сохраняет свои внешность, голос и личность. У компаньонов, которых создаёшь ты, менять можно всё.',
  '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.':
    'Этот мир не пускает компаньона {name}. В нём работает Forge или NeoForge, и войти могут только игроки с такими же модами.',
  '{name} wears a simple skin for now. Sign in to have a better one made.':
    'Пока {name} походит в простом скине. Войди, чтобы сделать скин получше.',
  '{name} will appear as "{ingame}" next to you.':
    '{name} появится рядом с тобой под именем «{ingame}».',
  '{name} will be released from your party. Their memories stay with them.':
    '{name} уйдёт из твоей команды. Память останется с компаньоном.',
  '{name} will play as {survivor}.': '{name} сыграет за {survivor}.',
  '{name} won': 'Побеждает {name}',
  '{name}, {count} expressions':
    '{name}, {count, plural, one {# выражение} few {# выражения} many {# выражений} other {# выражения}}',
  '{name}, {date}, {minutes} minutes, {count} messages':
    '{name}, {date}, {minutes} мин, {count, plural, one {# сообщение} few {# сообщения} many {# сообщений} other {# сообщения}}',
  '{name}, layered rig': '{name}, риг из слоёв',
  '{name}, on a call': '{name} в звонке',
  '{name}, playing a game': '{name} в игре',
  "{name}'s author has renamed them.": 'Автор переименовал компаньона {name}.',
  "{name}'s inventory": 'Инвентарь: {name}',
  "{name}'s knowledge": 'Знания: {name}',
  "{name}'s move": 'Ходит {name}',
  "{name}'s player model": 'Модель игрока: {name}',
  "{name}'s room": 'Комната: {name}',
  '{open}/{max} slots open': 'Свободно слотов: {open}/{max}',
  '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.':
    '{other} тоже заходит под именем «{name}». В одном мире у персонажей с одинаковым именем общие инвентарь и место: подключатся по очереди, и второй получит вещи и место первого. Дай одному из них другое имя, чтобы их не путать.',
  "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.":
    "{other} уже в этом мире. В Don't Starve Together помещается только один компаньон, поэтому сначала отключи его.",
  '{other} moves out first. One companion lives on the desktop at a time.':
    'Сначала {other} съезжает. На рабочем столе живёт только один компаньон.',
  '{pct}%': '{pct}%',
  '{piece} from {square}': '{piece} с {square}',
  '{piece} takes on {square}': '{piece} берёт на {square}',
  '{piece} to {square}': '{piece} на {square}',
  '{provider} does not support your region.': '{provider} не работает в твоём регионе.',
  '{received} of {total}': '{received} из {total}',
  '{replies} this week': '{replies} за эту неделю',
  '{season}, year {year}': '{season}, год {year}',
  '{temp} degrees':
    '{temp, plural, one {# градус} few {# градуса} many {# градусов} other {# градуса}}',
  '{thing} added': 'Добавлено: {thing}',
  '{thing} is larger': 'Больше размером: {thing}',
  '{thing} is smaller': 'Меньше размером: {thing}',
  '{thing} moved down': 'Ниже: {thing}',
  '{thing} moved left': 'Левее: {thing}',
  '{thing} moved right': 'Правее: {thing}',
  '{thing} moved up': 'Выше: {thing}',
  '{thing} removed': 'Убрано: {thing}',
  '{thing} turned around': 'Другой стороной: {thing}',
  '{value} percent':
    '{value, plural, one {# процент} few {# процента} many {# процентов} other {# процента}}',
  '{version} (set up)': '{version} (настроена)',
  '{voice}, pitch {pitch}': '{voice}, высота {pitch}',
  '{why} Your changes are saved, and Kez will keep trying.':
    '{why} Изменения сохранены, Kez попробует ещё.',
  '{why} Your changes are saved. Turn Public on to share this companion again.':
    '{why} Изменения сохранены. Включи «Публичный», чтобы снова поделиться этим компаньоном.',
  '{x} from the left, {y} from the top': '{x} слева, {y} сверху',
  '+{n} tokens not priced': 'Токены без цены: {n}',
  '24-hour': '24 часа',
  '3D': '3D',
  '400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.':
    '400 едва знает правила, 900 играет для души, 1400 ходит в клуб, 2000 не знает пощады.',
  'a blanket and a plate of something': 'плед и тарелка чего-нибудь вкусного',
  "A blurb other players read on your companion's page. The AI never sees this; it's just for humans browsing.":
    'Пара строк, которые другие игроки увидят на странице твоего компаньона. AI этого не видит, это только для людей.',
  'a bright trickster on a table': 'весёлый плут на столе',
  'a camp at the edge of a forest': 'лагерь на опушке леса',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    'Классическая партия в шахматы прямо в чате, соперник: {name}. Без часов, думай сколько угодно.',
  'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.':
    'Облако тёмных кудрей, круглые золотистые очки, спокойная улыбка и жёлтый шарф поверх зелёного свитера.',
  "A companion is missing because its file can't be read. Your chat is safe.":
    'Не хватает компаньона: его файл не читается. Чат с ним на месте.',
  "A companion's memories can't be read: {file}": 'Память компаньона не читается: {file}',
  'a crackling old wit': 'старый острослов с треском в голосе',
  'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.':
    'Отчёт о сбое отправлен автоматически, и мы всё починим. Отчёты можно выключить в настройках.',
  'a few seconds': 'несколько секунд',
  'A friend': 'От друзей',
  'a grandfather who reads aloud': 'дедушка, который читает вслух',
  'A hand-drawn crown': 'Нарисованная корона',
  'A hand-drawn horse': 'Нарисованная лошадь',
  'A hand-drawn shrimp': 'Нарисованная креветка',
  'a happy crackle': 'весёлое потрескивание',
  'a heavy door that closes softly': 'тяжёлая дверь, которая закрывается мягко',
  'a hoarse mate with time for you': 'хриплый приятель, у которого есть для тебя время',
  'A hosted world': 'Захостенный мир',
  'A Kez voice': 'Голос от Kez',
  'A Kez-ready Minecraft': 'Minecraft, готовый к Kez',
  'a little imp with perfect timing': 'чертёнок, который всегда вовремя',
  'a mod loader': 'загрузчик модов',
  "A newer version of Kez's helper is ready. macOS needs your OK once to add it.":
    'Вышла новая версия вспомогательного мода Kez. Чтобы его добавить, macOS один раз спросит твоё разрешение.',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Часть Kez не подходит этому компьютеру. Установи Kez заново, и всё заработает.',
  'A partner in crime': 'Сообщник во всём',
  'a plain background with no room yet': 'простой фон, комнаты пока нет',
  'a porch, a drink and a good story': 'веранда, стаканчик и хорошая история',
  'A public companion needs at least one public avatar.':
    'Публичному компаньону нужен хотя бы один публичный аватар.',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    'Тихая работа бок о бок. {name} составит тебе компанию, пока ты занимаешься делами.',
  'a quiet prince with a long memory': 'тихий принц с цепкой памятью',
  'a scratchy grin, always a step ahead': 'усмешка с хрипотцой, всегда на шаг впереди',
  "a ship's horn with manners": 'воспитанный корабельный гудок',
  "A short description; the model expands it into the companion's voice and behavior.":
    'Короткое описание: модель сама развернёт его в голос и поведение компаньона.',
  'a showman halfway through the trick': 'фокусник на середине фокуса',
  'a smile that knows something': 'улыбка, за которой секрет',
  'a statesman on his day off': 'государственный муж в выходной',
  'A world open to LAN': 'Мир, открытый для сети',
  'A–Z': 'А–Я',
  "Aaaand we're done! By the way, you can always change these later in the app.":
    'И-и-и готово! Кстати, всё это можно потом поменять в приложении.',
  'Abigail, her ghost sister, fights beside her (summon with the flower); sanity drains slower in the dark (0.75x).':
    'Рядом сражается сестра-призрак Abigail, её призывает цветок. В темноте рассудок падает медленнее.',
  About: 'О приложении',
  'About {name}': 'Подробнее: {name}',
  'About 40 MB': 'Около 40 МБ',
  'About call captions': 'Про субтитры звонка',
  'About conversation starters': 'Про начало разговора',
  'About custom backgrounds': 'Про свой фон',
  'About custom skins': 'Про свои скины',
  'About Expand my prompt': 'Про «Дополнить мой промпт»',
  'About experimental updates': 'Про экспериментальные обновления',
  'About opening Kez at login': 'Про запуск Kez при входе',
  'About realistic typing': 'Про живой набор текста',
  'About search providers': 'Про поисковые сервисы',
  'About showing the avatar in screen recordings': 'Про аватар в записи экрана',
  'About Steam achievements': 'Про достижения Steam',
  'About the app language': 'Про язык приложения',
  'About the avatar': 'Про аватар',
  'About the ChatGPT plan': 'Про подписку ChatGPT',
  'About the companion mod': 'Про мод компаньона',
  'About the developer console': 'Про консоль разработчика',
  'About the ElevenLabs key': 'Про ключ ElevenLabs',
  'About the spend alert': 'Про уведомление о расходах',
  'About usage analytics': 'Про статистику использования',
  'About visual gameplay': 'Про зрение в игре',
  Accept: 'Принять',
  'Accept and continue': 'Принять и продолжить',
  'Accepting…': 'Принимаем…',
  'according to {name}, this is {a} {word}.': 'автор: {name}, шедевр: {word}.',
  Account: 'Аккаунт',
  'Account ID': 'ID аккаунта',
  'Account scheduled for deletion. Signing you out…': 'Аккаунт скоро будет удалён. Выходим…',
  Acorn: 'Жёлудь',
  active: 'активен',
  Add: 'Добавить',
  'Add a card image?': 'Добавить изображение карточки?',
  'Add a companion': 'Добавить компаньона',
  'Add a companion to the call': 'Добавить компаньона в звонок',
  'Add a few small things, then drag them where you like.':
    'Добавь пару мелочей и перетащи их куда хочется.',
  'Add account': 'Добавить аккаунт',
  'Add furniture': 'Добавить мебель',
  'Add image': 'Добавить изображение',
  'Add key': 'Добавить ключ',
  "Add Kez's helper": 'Добавить мод Kez',
  "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.":
    'Добавь вспомогательный мод Kez. Это небольшой серверный мод, с ним компаньон заходит в миры, которые хостишь ты. Друзьям ничего устанавливать не нужно.',
  'Add model': 'Добавить модель',
  'Add profile picture': 'Добавить фото профиля',
  'Add text context': 'Добавить текст',
  'Add to call': 'Добавить в звонок',
  'Add your API key first.': 'Сначала добавь API-ключ.',
  'Add your Fish Audio key first.': 'Сначала добавь ключ Fish Audio.',
  "Adding Kez's helper...": 'Добавляем вспомогательный мод Kez...',
  'Adding the Kez companion mod...': 'Добавляем мод компаньона Kez...',
  'Adding...': 'Добавляем...',
  'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.':
    'Добавит в лаунчер отдельный профиль «Kez {version}». Твои профили не изменятся.',
  adult: 'взрослый',
  Adult: 'Взрослый',
  Advanced: 'Подробно',
  'adventuring…': 'ищет приключения…',
  'Aggressive, loves flashy sacrifices, sulks when losing...':
    'Агрессивно, любит эффектные жертвы, дуется при проигрыше...',
  "Ah, welcome back. I'm not needed here then. Back to gaming I go!":
    'А, с возвращением. Значит, я тут не нужна. Пойду дальше играть!',
  'AHHHHH!': 'А-А-А-А-А!',
  AI: 'AI',
  'Align left': 'По левому краю',
  'Align right': 'По правому краю',
  Alignment: 'Выравнивание',
  'All memories reset': 'Вся память сброшена',
  'All set': 'Всё готово',
  'Allow Kez in System Settings, under General > Login Items.':
    'Разреши Kez: «Системные настройки > Основные > Объекты входа».',
  'Allow other players to invite your companion?':
    'Разрешить другим игрокам звать твоего компаньона?',
  'Already downloaded. Continue': 'Уже скачано. Продолжить',
  'Already have an account? Sign in': 'Уже есть аккаунт? Войди',
  Always: 'Всегда',
  'Always bright': 'Всегда яркий',
  'Always bright keeps the picture lit and turns off the talking indicator.':
    'Картинка всегда освещена, а подсветка речи выключена.',
  'AM/PM': 'AM/PM',
  'Amount in US dollars': 'Сумма в долларах США',
  'An ad': 'Реклама',
  'an unknown error': 'неизвестная ошибка',
  'And how should companions speak?': 'А как компаньонам говорить?',
  Anime: 'Аниме',
  Announcement: 'Объявление',
  'Another companion': 'Другой компаньон',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    'Там уже есть компаньон с таким же именем. Дай одному из них другое имя и попробуй ещё раз.',
  'Any more would make text hard to read. Another theme may allow more.':
    'Если сделать ещё заметнее, слова станут не видны. С другой темой может получиться больше.',
  'Anything that helps us review faster': 'Всё, что поможет разобраться быстрее',
  "Anyways, that's all from me. Welcome to Kez!": 'Ну вот, у меня всё. Добро пожаловать в Kez!',
  'API key': 'API-ключ',
  'API key cannot be empty.': 'API-ключ не может быть пустым.',
  'App language': 'Язык приложения',
  Appearance: 'Оформление',
  'Apply skin': 'Применить скин',
  'Applying the update. Kez will restart in a moment…':
    'Устанавливаем обновление. Kez сейчас перезапустится…',
  'Applying…': 'Применяем…',
  'Arc lamp': 'Дуговой торшер',
  'Arcade cabinet': 'Игровой автомат',
  'Are you still there?': 'Ты ещё здесь?',
  'as {survivor}': 'за {survivor}',
  'at {x}, {z}': 'координаты {x}, {z}',
  'At an event': 'Во время события',
  'At home in the swamp (no penalty in marsh, faster on marsh turf); befriends and builds merm houses.':
    'В болоте как дома: ходит там быстрее. Дружит с мермами и строит им дома.',
  'At least {min} characters':
    '{min, plural, one {Не короче # символа} few {Не короче # символов} many {Не короче # символов} other {Не короче # символа}}',
  'At least 8 characters': 'Не меньше 8 символов',
  "At Marnie's ranch": 'На ранчо Марни',
  "At the blacksmith's": 'В кузнице',
  'At the bus stop': 'На автобусной остановке',
  'At the desert festival': 'На фестивале в пустыне',
  'At the island shrine': 'У святилища на острове',
  'At the night market': 'На ночном рынке',
  'At the railroad': 'У железной дороги',
  "At Willy's boat": 'У лодки Вилли',
  Auto: 'Авто',
  'Auto (free)': 'Авто (бесплатно)',
  'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.':
    '«Авто» подберёт голос под характер. Нажми на воспроизведение, чтобы услышать пример. Потом голос можно сменить.',
  'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.':
    '«Авто» ищет бесплатно и без аккаунта. Для Brave, Tavily и Serper нужен API-ключ с их сайта, у каждого есть бесплатный тариф.',
  'Auto: let Kez pick': 'Авто: пусть выберет Kez',
  Automatic: 'Автоматически',
  Autumn: 'Осень',
  'Autumn wood': 'Осенний лес',
  Avatar: 'Аватар',
  'Avatar type': 'Тип аватара',
  Avatars: 'Аватары',
  'Avatars are stored once this companion is saved to your account.':
    'Аватары сохраняются, когда компаньон сохранён в твоём аккаунте.',
  'Awaiting response…': 'Ожидание ответа…',
  Awaken: 'Пробудить',
  'Awaken a companion': 'Пробудить компаньона',
  'Aww, really? I was going to find a companion just for you. You wanna skip it?':
    'Эх, правда? Я хотела найти компаньона специально для тебя. Точно пропустим?',
  Back: 'Назад',
  'Back to chat': 'Вернуться в чат',
  'Back to home': 'Вернуться на главную',
  'Back to Kez': 'Вернуться в Kez',
  'Back to live': 'К текущей позиции',
  'Back to settings': 'Назад в настройки',
  Background: 'Фон',
  'Background brightness': 'Яркость фона',
  'Background preview': 'Просмотр фона',
  'Background visibility': 'Заметность фона',
  Backpack: 'Рюкзак',
  Backseat: 'Backseat',
  'Battle desk': 'Геймерский стол',
  'Bean bag': 'Кресло-мешок',
  'Bear plush': 'Плюшевый мишка',
  'becomes a {piece}': 'превращение: {piece}',
  Bed: 'Кровать',
  'Before that, I need your help with a few questions!': 'Но сначала помоги мне с парой вопросов!',
  Begin: 'Начать',
  'Begin recovery': 'Начать восстановление',
  beige: 'бежевый',
  'Berry bowl': 'Миска ягод',
  Beta: 'Бета',
  'Big pine': 'Большая сосна',
  Binoculars: 'Бинокль',
  Birches: 'Берёзы',
  'Birth day': 'День рождения',
  'Birth month': 'Месяц рождения',
  'Birth year': 'Год рождения',
  Birthday: 'Дата рождения',
  bishop: 'слон',
  black: 'чёрный',
  Black: 'Чёрные',
  'black bishop': 'чёрный слон',
  'black king': 'чёрный король',
  'black knight': 'чёрный конь',
  'black pawn': 'чёрная пешка',
  'black queen': 'чёрный ферзь',
  'black rook': 'чёрная ладья',
  Blinds: 'Жалюзи',
  blue: 'синий',
  Bold: 'Жирный',
  Bonded: 'Вместе с',
  'Book row': 'Ряд книг',
  'Book stack': 'Стопка книг',
  Bookcase: 'Книжный шкаф',
  'bored on the surface, amused below': 'с виду скучает, а про себя смеётся',
  Boulder: 'Валун',
  'bouncing, out of breath, delighted': 'вприпрыжку, запыхавшись, в полном восторге',
  'boyish, friendly, hard to refuse': 'мальчишеский, дружелюбный, такому трудно отказать',
  Brain: 'Мозг',
  'Brain, voice and plan': 'Мозг, голос и подписка',
  'Breton stripe': 'Тельняшка',
  'Brick loft': 'Кирпичный лофт',
  Brightness: 'Яркость',
  'Bring it over': 'Перенести',
  'Bring over': 'Перенести',
  'Bring their memories': 'Перенеси память',
  'Bring your companion to this account?': 'Перенести компаньона в этот аккаунт?',
  'bringing {item}…': 'несёт {item}…',
  'bringing something…': 'что-то несёт…',
  'Bringing them over…': 'Веду сюда…',
  brown: 'коричневый',
  'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.':
    'Каштановые волосы с торчащими кончиками, веснушки, голубой свитер и карандаш за ухом.',
  'Browse companions shared by others in World.':
    'Загляни в «Мир»: там компаньоны, которыми поделились другие.',
  'Browse the Voice Library': 'Открыть библиотеку голосов',
  'Buffalo check': 'Крупная клетка',
  'buffalo-check': 'в крупную клетку',
  'building…': 'строит…',
  'Built-in': 'Встроенный компаньон',
  Bunting: 'Флажки',
  burgundy: 'бордовый',
  'by {name}': 'автор: {name}',
  Cactus: 'Кактус',
  Call: 'Позвонить',
  'Call {name}': 'Позвонить: {name}',
  'Call captions': 'Субтитры звонка',
  'Call failed': 'Звонок не удался',
  'Call me': 'Позвони мне',
  'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?':
    'Чтобы звонить, нужен голосовой модуль: с ним {name} понимает твой голос. Он скачивается один раз, ~40 МБ. Установить сейчас?',
  'Calling…': 'Звоним…',
  Calmness: 'Спокойствие',
  'Camp chair': 'Походный стул',
  'Camp lights': 'Огни лагеря',
  Campfire: 'Костёр',
  "Can't connect securely. Check your connection and this computer's date, then try again.":
    'Не удаётся установить защищённое соединение. Проверь подключение и дату на компьютере и попробуй ещё раз.',
  "Can't reach {game} right now.": '{game} сейчас не отвечает.',
  "Can't reach Kez right now. Check your connection and try again.":
    'Kez сейчас не отвечает. Проверь подключение и попробуй ещё раз.',
  Cancel: 'Отмена',
  'Cancel reply': 'Отменить ответ',
  'Cancel sign-in': 'Отменить вход',
  Cancelled: 'Отменено',
  'Cancelled.': 'Отменено.',
  'Candle jar': 'Свеча в банке',
  'Candle tin': 'Свеча в жестянке',
  'Cannot clean up while the character is summoned. Stop first.':
    'Пока компаньон призван в игру, навести порядок не получится. Сначала выведи его из игры.',
  'Cannot delete the currently summoned character. Stop first.':
    'Пока компаньон призван в игру, его нельзя удалить. Сначала выведи его из игры.',
  'Cannot remove the currently summoned character. Stop first.':
    'Пока компаньон призван в игру, его нельзя убрать. Сначала выведи его из игры.',
  'Cannot reset memory of the currently summoned character. Stop first.':
    'Пока компаньон призван в игру, его память не сбросить. Сначала выведи его из игры.',
  'Cannot share a default character.': 'Встроенным компаньоном поделиться нельзя.',
  'Canoe paddle': 'Весло от каноэ',
  'Canvas tent': 'Брезентовая палатка',
  Captions: 'Субтитры',
  'Captions appear here': 'Здесь появятся субтитры',
  'Captured by black': 'Взяли чёрные',
  'Captured by white': 'Взяли белые',
  'Card image': 'Изображение карточки',
  Cartoon: 'Мультяшный',
  'Cast by Kez': 'Подобран Kez',
  'castles on the king side': 'короткая рокировка',
  'castles on the queen side': 'длинная рокировка',
  'Cat bed': 'Лежанка для кота',
  'Ceiling strip': 'Потолочная подсветка',
  'Cel-shaded': 'Cel-shaded',
  Center: 'По центру',
  Chair: 'Кресло',
  Change: 'Изменить',
  'Change key': 'Изменить ключ',
  'Change profile picture': 'Сменить фото профиля',
  'Character not found.': 'Компаньон не найден.',
  charcoal: 'угольный',
  Chat: 'Чат',
  'Chat and guesses': 'Чат и догадки',
  ChatGPT: 'ChatGPT',
  'ChatGPT account': 'Аккаунт ChatGPT',
  'ChatGPT accounts': 'Аккаунты ChatGPT',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'ChatGPT не подтвердил эту почту, поэтому Kez один раз проверит её.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused.":
    'ChatGPT не принял последний запрос Kez, поэтому запросы к ChatGPT приостановлены.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'ChatGPT не принял последний запрос Kez, поэтому запросы к ChatGPT приостановлены. Нажми «Попробовать снова» в разделе «Игровое время» или выбери там другой AI.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.":
    'ChatGPT не принял вход через Kez даже после обновления. Войди ещё раз, чтобы и дальше пользоваться подпиской ChatGPT, или выбери другой AI в разделе «Игровое время».',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your plan.":
    'ChatGPT не принял вход через Kez даже после обновления. Войди ещё раз, чтобы и дальше пользоваться подпиской.',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'ChatGPT не принял вход через Kez. Нажми «Продолжить через ChatGPT» в разделе «Игровое время», чтобы войти снова.',
  "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.":
    'ChatGPT не принял запрос Kez, поэтому компаньон остановился и не стал его повторять. Попробуй ещё раз или выбери другой AI в разделе «Игровое время».',
  'ChatGPT or another AI': 'ChatGPT или другой AI',
  'ChatGPT plan': 'Подписка ChatGPT',
  'ChatGPT plan usage limit reached': 'Лимит подписки ChatGPT исчерпан',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan.":
    'Подписка ChatGPT сейчас здесь недоступна. Возможно, её ограничивает регион или тариф.',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    'Подписка ChatGPT сейчас здесь недоступна. Возможно, её ограничивает регион или тариф. Выбери другой AI в разделе «Игровое время».',
  'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.':
    'При входе подписка ChatGPT не была включена, поэтому Kez пока не может ей пользоваться.',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    'При входе подписка ChatGPT не была включена. Включи её в разделе «Игровое время».',
  'ChatGPT rejected the request': 'ChatGPT отклонил запрос',
  'ChatGPT sign-in': 'Вход через ChatGPT',
  'ChatGPT sign-in hit a snag. Try again.': 'Вход в ChatGPT не задался. Попробуй ещё раз.',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'Вход через ChatGPT сейчас барахлит. Попробуй ещё раз чуть позже.',
  "ChatGPT sign-in isn't available in your region.":
    'Вход через ChatGPT недоступен в твоём регионе.',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'Вход через ChatGPT отклонён. Попробуй ещё раз или войди другим способом.',
  'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.':
    'Чаты хранятся в файлах на этом компьютере, а не в аккаунте. Чтобы ответить, их читает сервис, выбранный в разделе «{playtime}».',
  check: 'шах',
  'Check again': 'Проверить ещё раз',
  'check failed': 'не удалось проверить',
  'Check now': 'Проверить сейчас',
  'Check your connection and try the ritual again.': 'Проверь подключение и повтори ритуал.',
  checked: 'в шахматную клетку',
  Checkerboard: 'Шахматная клетка',
  'Checking your key...': 'Проверяем ключ...',
  'Checking your Stardew Valley install...': 'Проверяем твою установку Stardew Valley...',
  'checking…': 'проверяем…',
  'Checking...': 'Проверяем...',
  'Checking…': 'Проверяем…',
  checkmate: 'мат',
  'Checkmate.': 'Мат.',
  'Cherry tree': 'Вишня',
  Chess: 'Шахматы',
  'Chess board': 'Шахматная доска',
  'Chess engine download progress': 'Загрузка шахматного движка',
  'Chess play style': 'Стиль игры в шахматы',
  'Chess profile mode': 'Режим шахматного профиля',
  'Chess replay': 'Запись партии в шахматы',
  'Chess replay with {name}': 'Запись партии в шахматы: {name} и ты',
  'Chess with {name}': 'Партия в шахматы: {name} и ты',
  'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.':
    'Китайский голос: обучен на AISHELL-3 от Beijing Shell Shell Technology, {licence}, через icefall.',
  'Chinese voices, female and male': 'Китайские голоса, женские и мужские',
  'Choose a model provider': 'Выбери провайдера модели',
  'Choose a new password': 'Придумай новый пароль',
  'Choose a skin': 'Выбрать скин',
  'Choose colors': 'Выбрать цвета',
  'Choose folder': 'Выбрать папку',
  Circle: 'Круг',
  City: 'Город',
  Claude: 'Claude',
  'Clean up': 'Очистить',
  'Cleaning up…': 'Очищаем…',
  Clear: 'Очистить',
  'clear and kind, nothing to prove': 'ясный и добрый, никому ничего не доказывает',
  'clear and quick, like somebody waving from a hill':
    'звонкий и быстрый, будто кто-то машет с холма',
  Click: 'Щелчок',
  'Click {name} for a quick hello. Double-click to open your chat.':
    'Один щелчок, и {name} поздоровается. Двойной откроет чат.',
  'Click again to delete': 'Нажми ещё раз, чтобы удалить',
  'Click again to remove': 'Нажми ещё раз, чтобы удалить',
  'Click Install helper in the window macOS opened.':
    'Нажми «Установить мод» в окне, которое открыла macOS.',
  'Click Start LAN World.': 'Нажми «Открыть мир для сети».',
  'clipped technical synth, machine-precise, American accent':
    'отрывистый синтезатор, точный как машина, американский акцент',
  'Clips of your screen go too; "{page}" stays.':
    'Клипы с экрана тоже удалятся, раздел «{page}» останется.',
  Clock: 'Часы',
  'Cloned voice': 'Клонированный голос',
  Close: 'Закрыть',
  'Close profile': 'Закрыть профиль',
  'Closest Kez voice': 'Самый похожий голос Kez',
  'Closest Kez voice ({name})': 'Самый похожий голос Kez ({name})',
  'Cloud writes not allowed yet (verify email and accept Terms first).':
    'Пока нельзя загружать в облако (сначала подтверди почту и прими условия).',
  Cold: 'Холодно',
  'Collects souls from kills, eats them for hunger, hops (teleports) by spending souls, heals allies by releasing souls; takes half damage from sanity-based effects.':
    'Собирает души врагов: ест их, тратит на прыжки сквозь пространство и лечит ими друзей.',
  Color: 'Цвет',
  'Color cycle': 'Смена цветов',
  Colors: 'Цвета',
  'colour-changing': 'меняет цвета',
  'Compact memory?': 'Сжать память?',
  compacted: 'сжато',
  'Compaction produced no text.': 'После сжатия не осталось текста. Попробуй ещё раз.',
  Companion: 'Компаньон',
  'Companion controls': 'Управление компаньоном',
  'Companion is private. Turn on to make public.':
    'Компаньон приватный. Включи, чтобы сделать публичным.',
  'Companion is public. Turn off to make private.':
    'Компаньон публичный. Выключи, чтобы сделать приватным.',
  'Companion memory will not be shared.': 'Память компаньона останется только у тебя.',
  'Companion mod': 'Мод компаньона',
  'Companion name': 'Имя компаньона',
  'Companion not found.': 'Компаньон не найден.',
  'Companion preferences': 'Предпочтения по компаньонам',
  'Companion profile': 'Профиль компаньона',
  'Companion skins need Fabric here. Add it in CurseForge, then try again.':
    'Чтобы скины компаньонов работали, здесь нужен Fabric. Добавь его в CurseForge и попробуй ещё раз.',
  'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.':
    'Компаньоны могут искать в интернете, пока вы общаетесь или играете. Это работает сразу и бесплатно. Добавляй свой API-ключ для поиска, только если поиск постоянно не срабатывает.',
  'Companions from before you signed in': 'Компаньоны, которые появились до входа',
  'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.':
    'У компаньонов есть свои скины Minecraft, поэтому в твоём мире они выглядят как надо. Чтобы видеть их в игре, нужно один раз быстро настроить твой Minecraft. Это можно сделать и позже: в настройках, раздел «Свои скины».',
  "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.":
    'Обычно компаньонам хватает лёгких снимков мира, но они могут получить и полную картину вокруг, когда её нужно увидеть: например, чтобы строить или искать дорогу.',
  Compass: 'Компас',
  'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.':
    'Подходящие AI-запросы в этом приложении пойдут за счёт твоей подписки ChatGPT или остатка кредитов.',
  'Compress and create': 'Сжать и создать',
  'Compressing knowledge…': 'Сжимаем знания…',
  Condensed: 'Узкий',
  'Confirm delete {title}': 'Подтвердить удаление: {title}',
  'Confirm password': 'Подтверди пароль',
  'Connect existing companion': 'Подключить своего компаньона',
  Connecting: 'Подключение',
  'Connecting to world': 'Подключение к миру',
  'Connecting…': 'Подключение…',
  'Connection lost': 'Связь прервалась',
  'Connection works ({seconds}s).': 'Связь есть ({seconds} с).',
  Console: 'Приставка',
  'Contact support': 'Написать в поддержку',
  Content: 'Содержание',
  Continue: 'Продолжить',
  'Continue anyway': 'Всё равно продолжить',
  'Continue in your browser': 'Продолжи в браузере',
  'Continue locally →': 'Продолжить локально →',
  'Continue offline': 'Продолжить без сети',
  'Continue with ChatGPT': 'Продолжить через ChatGPT',
  'Continue with Google': 'Продолжить через Google',
  Continuous: 'Постоянно',
  'Conversation starters': 'Первым начинать разговор',
  'cooking…': 'готовит…',
  Cooler: 'Сумка-холодильник',
  Copied: 'Скопировано',
  'Copied to clipboard': 'Скопировано в буфер обмена',
  Copilot: 'Copilot',
  Copy: 'Скопировать',
  'Copy account ID': 'Скопировать ID аккаунта',
  'Copy code': 'Скопировать код',
  'Copy launch option': 'Скопировать параметр запуска',
  'Copy message': 'Скопировать сообщение',
  'Copying the helper into the game folder': 'Копируем вспомогательный мод в папку игры',
  'Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.':
    'Копируем через Finder. Если macOS спросит, можно ли Kez управлять Finder, нажми «Разрешить».',
  'Copying your settings and resource packs…': 'Копируем твои настройки и наборы ресурсов…',
  'Copyright infringement': 'Нарушение авторских прав',
  coral: 'коралловый',
  Core: 'Основа',
  'Corner desk': 'Угловой стол',
  'Correcting for time dilation…': 'Поправка на замедление времени…',
  'Could not change this setting. Add Kez in System Settings > General > Login Items.':
    'Не удалось изменить эту настройку. Добавь Kez в «Системные настройки > Основные > Объекты входа».',
  'Could not change this setting. Try again.':
    'Не удалось изменить эту настройку. Попробуй ещё раз.',
  'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.':
    'Не удалось изменить эту настройку. Включи Kez в параметрах Windows: Приложения > Автозагрузка, или в «Диспетчер задач > Автозагрузка приложений».',
  'Could not decode the picked file as an image.': 'Этот файл не открывается как изображение.',
  'Could not download the avatar. Check your connection and try again.':
    'Не удалось скачать аватар. Проверь подключение и попробуй ещё раз.',
  'Could not encode the image.': 'Не удалось сохранить изображение.',
  'Could not fetch the art ({why}).': 'Не удалось загрузить картинку ({why}).',
  'Could not get this image under 500KB. Try a simpler picture.':
    'Не удалось уменьшить изображение до 500 КБ. Попробуй картинку попроще.',
  'Could not load the voice list.': 'Не удалось загрузить список голосов.',
  'Could not load your ElevenLabs voices right now.':
    'Сейчас не удалось загрузить твои голоса ElevenLabs.',
  'Could not move in. Try again.': 'Не удалось переселить. Попробуй ещё раз.',
  'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.':
    'Не удалось открыть Minecraft Launcher. Открой его и выбери профиль Kez рядом с кнопкой «Играть».',
  'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.':
    'Не удалось открыть Minecraft Launcher. Открой его, выбери «{profile}» рядом с кнопкой «Играть» и нажми «Играть».',
  'Could not open the room.': 'Не удалось открыть комнату.',
  'Could not open your browser. Try again.': 'Не удалось открыть браузер. Попробуй ещё раз.',
  'Could not reach ChatGPT. Check your connection and try again.':
    'ChatGPT не отвечает. Проверь подключение и попробуй ещё раз.',
  'Could not reach Fish Audio. Check your connection.':
    'Fish Audio не отвечает. Проверь подключение.',
  'Could not reach the provider. Check your connection.':
    'Провайдер не отвечает. Проверь подключение.',
  'Could not reach the Voice Library right now. Try again in a moment.':
    'Библиотека голосов сейчас не отвечает. Попробуй ещё раз чуть позже.',
  'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.':
    'Не удалось прочитать модель. Нужен .model3.json с .moc3 и текстурами или rig.json с изображениями слоёв.',
  'Could not read that window.': 'Не удалось прочитать это окно.',
  'Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.':
    'Не удалось прочитать твои голоса ElevenLabs. Проверь ключ ElevenLabs в разделе «Игровое время».',
  'Could not read your open windows. Check screen recording permission for Kez.':
    'Не удалось получить список открытых окон. Проверь, разрешена ли Kez запись экрана.',
  'Could not save the room.': 'Не удалось сохранить комнату.',
  'Could not start sharing.': 'Не удалось начать показ.',
  'Could not start sharing. Try picking a different window.':
    'Не удалось начать показ. Попробуй выбрать другое окно.',
  "Couldn't add Kez's helper.": 'Не удалось добавить вспомогательный мод Kez.',
  "Couldn't add this companion. Please try again.":
    'Не удалось добавить этого компаньона. Попробуй ещё раз.',
  "Couldn't be saved to your account.": 'Не удалось сохранить в твоём аккаунте.',
  "Couldn't check that code. Check your connection and try again.":
    'Не удалось проверить код. Проверь подключение и попробуй ещё раз.',
  "Couldn't check that code. Try again.": 'Не удалось проверить код. Попробуй ещё раз.',
  "Couldn't delete the account. Try again.": 'Не удалось удалить аккаунт. Попробуй ещё раз.',
  "Couldn't determine MC version.": 'Не удалось определить версию Minecraft.',
  "Couldn't download {name} support": 'Не удалось скачать файлы для игры {name}',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    'Не удалось скачать SMAPI, загрузчик модов для Stardew Valley. Проверь интернет и запусти настройку ещё раз.',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    'Не удалось скачать мод на скины. Проверь подключение и запусти настройку ещё раз.',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.":
    'Не удалось скачать файлы, которые нужны для этой игры (для Minecraft около 50 МБ). Проверь подключение и снова нажми «Запустить». Обычно со второго раза получается.',
  "Couldn't draw a new image. Please try again.":
    'Не удалось нарисовать новое изображение. Попробуй ещё раз.',
  "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.":
    'Не удалось получить твою облачную команду, поэтому неизвестно, кто уже загружен. Загружать безопасно (повторы пропускаются), но кто-то из списка может уже быть в облачной команде.',
  "Couldn't find that game.": 'Не удалось найти эту игру.',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    'Не получилось вовремя войти в твой мир. Нажми «Запустить», чтобы попробовать ещё раз.',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    'Не удалось до конца настроить мод компаньона для этой игры. Убедись, что игра закрыта, и запусти настройку ещё раз.',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    'Не удалось установить SMAPI, загрузчик модов для Stardew Valley. Убедись, что игра закрыта, и запусти настройку ещё раз или установи SMAPI с smapi.io и повтори настройку.',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    'Не удалось установить Fabric Loader. Закрой Minecraft и лаунчер, а потом запусти настройку ещё раз.',
  "Couldn't load the avatars.": 'Не удалось загрузить аватары.',
  "Couldn't load the model list. Keep the suggested model or type a model id.":
    'Не удалось загрузить список моделей. Оставь предложенную или введи ID модели.',
  "Couldn't load this companion. You may be offline, or the companion may have been deleted.":
    'Не удалось загрузить этого компаньона. Возможно, нет сети или компаньон удалён.',
  "Couldn't load what your key has cost.": 'Не удалось узнать, во сколько обошёлся твой ключ.',
  "Couldn't load World.": 'Не удалось загрузить «Мир».',
  "Couldn't load World. {error}": 'Не удалось загрузить «Мир». {error}',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    'Не удалось найти этот никнейм в Mojang. Проверь, как он пишется, и подключение.',
  "Couldn't make {name}'s Minecraft skin. They will use a simple one for now.":
    'Не удалось сделать скин Minecraft. Пока {name} походит в простом.',
  "Couldn't make a skin. The current skin stays.": 'Не удалось сделать скин. Остаётся нынешний.',
  "Couldn't open the sign-in helper": 'Не удалось запустить помощник входа',
  "Couldn't prepare your export. Try again in a moment.":
    'Не удалось подготовить экспорт. Попробуй ещё раз чуть позже.',
  "Couldn't publish": 'Не удалось опубликовать',
  "Couldn't reach Google": 'Google не отвечает',
  "Couldn't reach Kez. Check your internet and try again.":
    'Не удалось связаться с Kez. Проверь интернет и попробуй ещё раз.',
  "Couldn't reach Kez's sign-in server. Check your connection and try again.":
    'Сервер входа Kez не отвечает. Проверь подключение и попробуй ещё раз.',
  "Couldn't reach Mojang. Check your connection and try again.":
    'Mojang не отвечает. Проверь подключение и попробуй ещё раз.',
  "Couldn't reach Ollama on your computer. Make sure Ollama is running.":
    'Ollama на твоём компьютере не отвечает. Убедись, что Ollama запущен.',
  "Couldn't reach the account-deletion service. Try again.":
    'Сервис удаления аккаунтов не отвечает. Попробуй ещё раз.',
  'Couldn’t reach the aether': 'Эфир не отвечает',
  "Couldn't reach the provider. Check your connection.":
    'Провайдер не отвечает. Проверь подключение.',
  "Couldn't reach your world": 'Не удалось попасть в твой мир',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    'Не удалось прочитать данные мода, поэтому он будет пропущен. Если он точно совместим, скопируй его вручную в <папка установки>/kez/<версия>/mods/.',
  "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.":
    'Не удалось прочитать сохранённый API-ключ из системного хранилища. Вставь его ещё раз в разделе «Игровое время».',
  "Couldn't resend the code.": 'Не удалось отправить код ещё раз.',
  "Couldn't reset your settings.": 'Не удалось сбросить настройки.',
  "Couldn't save that you accepted the terms. Please try again.":
    'Не удалось сохранить твоё согласие с условиями. Попробуй ещё раз.',
  "Couldn't send a new code. Try again in a moment.":
    'Не удалось отправить новый код. Попробуй ещё раз чуть позже.',
  "Couldn't send the code. Try again in a moment.":
    'Не удалось отправить код. Попробуй ещё раз чуть позже.',
  "Couldn't send the reset email. Check your connection and try again.":
    'Не удалось отправить письмо для сброса пароля. Проверь подключение и попробуй ещё раз.',
  "Couldn't switch. Try again.": 'Не удалось переключить. Попробуй ещё раз.',
  "Couldn't unlink right now. Try again later.": 'Сейчас не удалось отвязать. Попробуй позже.',
  "Couldn't update sharing": 'Не удалось изменить доступ',
  "Couldn't update your password. Try again.": 'Не удалось обновить пароль. Попробуй ещё раз.',
  "Couldn't upload them. Try again.": 'Не удалось загрузить их. Попробуй ещё раз.',
  Cozy: 'Уютная',
  'Crafts books with strong effects (grow plants, call lightning, sleep enemies); starts at a higher science tier.':
    'Пишет книги с сильным действием: растят растения, бьют молниями, усыпляют врагов. Наука с самого начала продвинутая.',
  'Crafts faster and cheaper; builds catapults, spotlights and generators; starts with trusty tape; one free hit from the darkness.':
    'Мастерит быстрее и дешевле. Строит катапульты, прожекторы и генераторы. Один удар темноты не страшен.',
  'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.':
    'Отчёты о сбоях выключены, поэтому ничего не отправлено. Включи их в настройках, и мы сможем чинить такие сбои.',
  Crate: 'Ящик',
  'Crate table': 'Стол из ящика',
  cream: 'кремовый',
  Create: 'Создать',
  'Create account': 'Создать аккаунт',
  'Create Account': 'Создать аккаунт',
  'Create new companion': 'Создать нового компаньона',
  'Create your Kez account': 'Создай аккаунт Kez',
  Created: 'Дата создания',
  'Creating account…': 'Создаём аккаунт…',
  'Crop your image': 'Обрежь изображение',
  'Cube plush': 'Плюшевый куб',
  'Current card image': 'Текущее изображение карточки',
  'Current voice': 'Текущий голос',
  Curtains: 'Шторы',
  Cushion: 'Подушка',
  Custom: 'Свой',
  'Custom color': 'Свой цвет',
  'Custom image': 'Своё изображение',
  'Custom skin': 'Свой скин',
  'Custom skins': 'Свои скины',
  'Custom, Elo {elo}': 'Свой, Elo {elo}',
  'Daily feedback limit reached. Try again tomorrow.':
    'Лимит отзывов на сегодня исчерпан. Попробуй завтра.',
  'Daily limit reached': 'Дневной лимит исчерпан',
  'Daily report limit reached. Try again tomorrow.':
    'Лимит жалоб на сегодня исчерпан. Попробуй завтра.',
  Danger: 'Опасная зона',
  'Danger zone': 'Опасная зона',
  'dark coral': 'тёмно-коралловый',
  'dark cream': 'тёмно-кремовый',
  'dark gray': 'тёмно-серый',
  'dark lavender': 'тёмно-лавандовый',
  'dark tan': 'тёмно-песочный',
  'dark teal': 'тёмный сине-зелёный',
  Date: 'Дата',
  'Date below': 'Дата снизу',
  'Date format': 'Формат даты',
  'Date of birth': 'Дата рождения',
  Day: 'День',
  'Day {day}': 'День {day}',
  'Day {day}, {season}, {phase}': 'День {day}, {season}, {phase}',
  'Day bed': 'Кушетка',
  'Day of birth': 'День рождения',
  Daytime: 'День',
  Deafen: 'Выключить звук',
  Deafened: 'Звук выключен',
  'Deals 1.25x damage, takes 0.75x; regains health and sanity on hits; starts with a battle helm and spear; battle songs.':
    'Бьёт сильнее, получает меньше урона, в бою возвращает здоровье и рассудок. Начинает со шлемом и копьём, поёт боевые песни.',
  'Decide later': 'Решить позже',
  Decline: 'Отклонить',
  "Decorate {name}'s room together?": 'Обустроить вместе комнату компаньона {name}?',
  'Decorate anytime with the brush.': 'Менять комнату можно в любой момент кистью.',
  'Decorate the room together?': 'Обустроить комнату вместе?',
  'Decorate together': 'Обустроить вместе',
  Default: 'Основной',
  'Default avatar': 'Основной аватар',
  'Defaults cannot be uploaded.': 'Встроенных компаньонов нельзя загрузить в облако.',
  Delete: 'Удалить',
  'Delete {title}': 'Удалить: {title}',
  'Delete account': 'Удалить аккаунт',
  'Delete account…': 'Удалить аккаунт…',
  'Delete avatar': 'Удалить аватар',
  'Delete your Kez account?': 'Удалить твой аккаунт Kez?',
  'Delete?': 'Удалить?',
  'Deleting…': 'Удаляем…',
  'Describe your character.': 'Опиши своего компаньона.',
  'Describe your companion in as much detail as you like.':
    'Опиши своего компаньона так подробно, как хочется.',
  Description: 'Описание',
  "Design your AI's personality, voice, and appearance.":
    'Придумай своему AI характер, голос и внешность.',
  'Designed voice': 'Созданный голос',
  Desk: 'Стол',
  'Desktop room': 'Комната на рабочем столе',
  'Details (optional)': 'Подробности (необязательно)',
  'Details (required for Other)': 'Подробности (обязательно для «Другое»)',
  'Detected Minecraft installs': 'Найденные установки Minecraft',
  'Developer console': 'Консоль разработчика',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    'А я говорила, что я тоже тут? Захочешь поиграть со мной, буду ужасно рада!',
  'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.':
    'Лаунчер не появился? Открой Minecraft Launcher, выбери «{profile}» рядом с кнопкой «Играть» и нажми «Играть».',
  'Dim overlay': 'Затемнение',
  Discard: 'Не сохранять',
  Disconnect: 'Отключить',
  'Disconnect and play': 'Отключить и играть',
  Dismiss: 'Скрыть',
  'DMCA Designated Agent': 'Уполномоченный агент по DMCA',
  'Do not show again': 'Больше не показывать',
  'Do this before you uninstall Kez, or your data stays on this device.':
    'Сделай это до удаления Kez, иначе данные останутся на этом устройстве.',
  'Dome tent': 'Палатка-купол',
  "Don't show this again": 'Больше не показывать',
  "Don't Starve Together": "Don't Starve Together",
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.":
    "В Don't Starve Together помещается только один компаньон. Отключи того, кто уже в твоём мире, и нажми «Запустить».",
  "Don't Starve Together is installed.": "Don't Starve Together установлена.",
  "Don't Starve Together is running.": "Don't Starve Together запущена.",
  "Don't Starve Together is running. It will need a restart once the helper is added.":
    "Don't Starve Together запущена. Когда мод добавится, её нужно будет перезапустить.",
  Done: 'Готово',
  'Download ({mb} MB)': 'Скачать ({mb} МБ)',
  'Download ({size})': 'Скачать ({size})',
  'Download {name} support (about {size})': 'Скачать файлы для игры {name} (около {size})',
  'Download {name}?': 'Скачать {name}?',
  'Download a voice pack in Playtime to hear a sample.':
    'Скачай голоса в разделе «Игровое время», чтобы услышать пример.',
  'Download failed': 'Не удалось скачать',
  'Download failed. Check your connection and try again.':
    'Не удалось скачать. Проверь подключение и попробуй ещё раз.',
  'Download failed. You can retry from your first call.':
    'Не удалось скачать. Повторить можно при первом звонке.',
  'Download? ({mb} MB)': 'Скачать? ({mb} МБ)',
  'Download…': 'Скачать…',
  'Downloading {name} support…': 'Скачиваем файлы для игры {name}…',
  'Downloading CustomSkinLoader… {pct}%': 'Скачиваем CustomSkinLoader… {pct}%',
  'Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.':
    'Скачиваем Fabric Loader и CustomSkinLoader. Пока не открывай Minecraft Launcher.',
  'Downloading Fabric Loader… {pct}%': 'Скачиваем Fabric Loader… {pct}%',
  'Downloading SMAPI... {pct}%': 'Скачиваем SMAPI... {pct}%',
  'Downloading the voice module…': 'Скачиваем голосовой модуль…',
  'Downloading the voice module… {pct}%': 'Скачиваем голосовой модуль… {pct}%',
  'Downloading update, {percent} percent':
    '{percent, plural, one {Обновление, скачан # процент} few {Обновление, скачано # процента} many {Обновление, скачано # процентов} other {Обновление, скачано # процента}}',
  'Downloading...': 'Скачиваем...',
  'Downloading... {pct}%': 'Скачиваем... {pct}%',
  'Downloading… {pct}%': 'Скачиваем… {pct}%',
  'Downloads the voice-recognition module (~40 MB) in the background.':
    'Модуль распознавания речи (~40 МБ) скачается в фоне.',
  Draft: 'Черновик',
  'Drag them anywhere on your desktop.': 'Перетащи их в любое место рабочего стола.',
  'Drag to reposition. Scroll or use the slider to zoom.':
    'Перетащи, чтобы сдвинуть. Масштаб меняется колёсиком или ползунком.',
  Draw: 'Ничья',
  'Draw offer sent': 'Ничья предложена',
  'Draw!': 'Draw!',
  'Draw! needs a model that can see images. Your current model ({model}) does not support vision.':
    'Для Draw! нужна модель, которая видит изображения. Твоя текущая модель ({model}) этого не умеет.',
  'Draw! needs a model that can see images. Your current model does not support vision.':
    'Для Draw! нужна модель, которая видит изображения. Твоя текущая модель этого не умеет.',
  'Drawing a new image. This can take up to a minute.':
    'Рисуем новое изображение. Это может занять до минуты.',
  'Drop a 64x64 PNG here, or click to browse': 'Перетащи сюда PNG 64x64 или нажми, чтобы выбрать',
  'Drop to upload': 'Отпусти, чтобы загрузить',
  'Drum pad': 'Драм-пад',
  Dusk: 'Сумерки',
  'dusty rose': 'пыльная роза',
  E: 'Э',
  'e.g. Notch': 'например, Notch',
  'easy and open, a friend on the phone': 'простой и открытый, друг в телефонной трубке',
  'eating…': 'ест…',
  'Eats spoiled food without penalty; installs circuits (scanned from creatures) that raise stats and add abilities; healed by lightning strikes.':
    'Ест испорченную еду без вреда. Ставит схемы, которые усиливают и дают новые умения. Молнии лечат.',
  Edit: 'Изменить',
  'Edit {title}': 'Изменить: {title}',
  'Edit knowledge': 'Изменить знания',
  'Edit room': 'Изменить комнату',
  'Egg chair': 'Кресло-яйцо',
  elder: 'пожилой',
  Elder: 'Пожилой',
  'ElevenLabs API key': 'API-ключ ElevenLabs',
  'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.':
    'ElevenLabs не разрешает это с твоим ключом. Проверь там его права. На бесплатном тарифе попробуй без VPN или в другой сети.',
  'ElevenLabs key': 'Ключ ElevenLabs',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'ElevenLabs отклонил твой ключ. Проверь его в разделе «Игровое время».',
  'ElevenLabs Scribe (your ElevenLabs key)': 'ElevenLabs Scribe (твой ключ ElevenLabs)',
  'ElevenLabs voices (your ElevenLabs key)': 'Голоса ElevenLabs (твой ключ ElevenLabs)',
  "Eligible requests count toward your ChatGPT plan's usage or credits balance.":
    'Подходящие запросы идут за счёт подписки ChatGPT или остатка кредитов.',
  'Elo ~{elo}': 'Elo ~{elo}',
  Email: 'Почта',
  'Email (optional, if you want an answer)': 'Почта (необязательно, если хочешь получить ответ)',
  "Email or password doesn't match. Try again.": 'Почта или пароль не подходят. Попробуй ещё раз.',
  empty: 'пусто',
  'Empty hands': 'В руках пусто',
  Enable: 'Включить',
  'Enabling the helper in the game': 'Включаем вспомогательный мод в игре',
  'End and start': 'Завершить и начать',
  'End game': 'Завершить игру',
  'End the {game} session to share your screen': 'Заверши игру в {game}, чтобы показать экран',
  'End the {game} session to use Backseat': 'Заверши игру в {game}, чтобы включить Backseat',
  'Ending…': 'Завершаем…',
  'Energy {value} of {max}': 'Энергия: {value} из {max}',
  'English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.':
    'Английский голос: обучен на LibriTTS-R, {licence}, через Piper, преобразован в ONNX.',
  'English voices, female and male': 'Английские голоса, женские и мужские',
  'Enter a new password for your Kez account. At least {min} characters.':
    '{min, plural, one {Введи новый пароль для аккаунта Kez. Не короче # символа.} few {Введи новый пароль для аккаунта Kez. Не короче # символов.} many {Введи новый пароль для аккаунта Kez. Не короче # символов.} other {Введи новый пароль для аккаунта Kez. Не короче # символа.}}',
  'Enter an amount from $0.01 to $100,000.': 'Введи сумму от 0,01 до 100 000 долларов США.',
  'Enter both your email and password.': 'Введи и почту, и пароль.',
  'Enter code': 'Ввести код',
  'Enter fullscreen': 'Во весь экран',
  'Enter the 6-digit code we emailed you. Check spam if it is not there.':
    'Введи код из 6 цифр, который пришёл на почту. Если письма нет, загляни в спам.',
  'Enter the code from Kez under Settings, Account.':
    'Введи код от Kez: «Настройки», раздел «Аккаунт».',
  'Enter the code from your email.': 'Введи код из письма.',
  'Enter your code': 'Введи код',
  'Enter your email above first.': 'Сначала введи почту выше.',
  'Enter your email above, then tap "Forgot your password?"':
    'Введи почту выше и нажми «Не помнишь пароль?»',
  'Entire screen': 'Весь экран',
  'Erase everything': 'Стереть всё',
  'Eraser (removes a whole stroke)': 'Ластик (стирает линию целиком)',
  'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.':
    'Стирает всё на этом устройстве и запускает Kez как после установки. Данные в облаке останутся в твоём аккаунте.',
  'Erasing…': 'Стираем…',
  Error: 'Ошибка',
  everybody: 'вся компания',
  'Exit fullscreen': 'Выйти из полноэкранного режима',
  Expand: 'Развернуть',
  'Expand {label}': 'Развернуть: {label}',
  'Expand my prompt': 'Дополнить мой промпт',
  'Expanding persona: {label}': 'Собираем характер: {label}',
  'Expanding persona: {label}, {pct} percent': 'Собираем характер: {label}, {pct}%',
  'Experimental updates': 'Экспериментальные обновления',
  'Explore available companions': 'Посмотреть доступных компаньонов',
  'Export as JSON': 'Экспортировать в JSON',
  'Export data': 'Экспорт данных',
  'Factory reset': 'Сброс до заводских настроек',
  'Factory reset failed.': 'Не удалось сбросить Kez.',
  'Factory reset Kez?': 'Сбросить Kez до заводских настроек?',
  'Factory reset…': 'Сбросить…',
  'Failed to apply portrait.': 'Не удалось применить портрет.',
  'Failed to regenerate.': 'Не удалось создать заново.',
  'Failed to remove key. Try again.': 'Не удалось удалить ключ. Попробуй ещё раз.',
  'Failed to remove portrait.': 'Не удалось удалить портрет.',
  'Failed to remove the background.': 'Не удалось убрать фон.',
  'Failed to reset some memories.': 'Часть памяти не удалось сбросить.',
  'Failed to save key. Try again.': 'Не удалось сохранить ключ. Попробуй ещё раз.',
  'Failed to save voice settings.': 'Не удалось сохранить настройки голоса.',
  'Failed to save.': 'Не удалось сохранить.',
  'Failed to save. Try again.': 'Не удалось сохранить. Попробуй ещё раз.',
  'Failed to set the background.': 'Не удалось поставить фон.',
  'Failed to uninstall. Try again.': 'Не удалось удалить. Попробуй ещё раз.',
  Fall: 'Осень',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    'Одна ферма на двоих в Pelican Town. {name} приходит сажать, копать в шахте и болтать с тобой сезон за сезоном.',
  'farming…': 'работает на ферме…',
  Fast: 'Быстрый',
  Feedback: 'Отзыв',
  'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.':
    'Не удалось отправить отзыв. Текст на месте. Проверь подключение и снова нажми «Отправить».',
  'Feedback sent': 'Отзыв отправлен',
  female: 'женский',
  Feminine: 'Женский',
  Fern: 'Папоротник',
  'Fern print': 'Картина с папоротником',
  'Field guide': 'Полевой справочник',
  'Fifty moves without a capture or pawn move.': 'Пятьдесят ходов без взятий и ходов пешками.',
  'fighting {target}…': 'сражается: {target}…',
  'fighting…': 'сражается…',
  Figure: 'Фигурка',
  'File looks empty.': 'Похоже, файл пустой.',
  'File too large (max 4MB after resize).': 'Файл слишком большой (максимум 4 МБ после сжатия).',
  'File too large (max 500KB after resize).':
    'Файл слишком большой (максимум 500 КБ после сжатия).',
  'Files and notes {name} can read when you talk.':
    'Файлы и заметки, которые {name} может читать во время разговора.',
  'Files stay on your computer.': 'Файлы остаются на твоём компьютере.',
  'Fill in everything above first.': 'Сначала заполни всё, что выше.',
  'filling the shipping bin…': 'складывает товар в ящик для отправки…',
  'Final position': 'Финальная позиция',
  'Finding someone for you…': 'Ищу кое-кого для тебя…',
  Finish: 'Готово',
  'Finish in your browser': 'Заверши в браузере',
  'Finish setup': 'Завершить настройку',
  'Finish signing in to ChatGPT in the browser tab that opened.':
    'Заверши вход в ChatGPT во вкладке, которая открылась в браузере.',
  'Finish signing in with ChatGPT in your browser.': 'Заверши вход через ChatGPT в браузере.',
  'Fire bowl': 'Чаша для костра',
  fireflies: 'светлячки',
  'First time on this computer. Enter the code to confirm it is you.':
    'Первый вход на этом компьютере. Введи код, чтобы подтвердить, что это ты.',
  'First! What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Первое! Какие люди тебе по душе? Выбирай сколько хочешь. Порядок важен.',
  'Fish Audio could not do this. Try again later.': 'У Fish Audio не получилось. Попробуй позже.',
  "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.":
    'Fish Audio: онлайн-сервис. Kez использует его бесплатную модель и отправляет туда реплики компаньонов, чтобы их озвучить.',
  'Fish Audio is busy. Try again in a moment.':
    'Fish Audio перегружен. Попробуй ещё раз чуть позже.',
  'Fish Audio key': 'Ключ Fish Audio',
  'Fish Audio refused the free model. It may have ended, or your account needs credit.':
    'Fish Audio отказал в бесплатной модели. Возможно, она закончилась или на аккаунте нет средств.',
  'Fish Audio rejected this key.': 'Fish Audio отклонил этот ключ.',
  'Fish Audio voice': 'Голос Fish Audio',
  'Fish Audio voice link': 'Ссылка на голос Fish Audio',
  'Fish Audio works.': 'Fish Audio работает.',
  'fishing…': 'рыбачит…',
  Flip: 'Отразить',
  'Flip board': 'Перевернуть доску',
  'Floating avatar': 'Плавающий аватар',
  'Floats your companion on top of every app: their picture, or a layered rig from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Компаньон появляется поверх всех приложений: картинкой или ригом из слоёв, заданным в профиле. «{active}»: в звонках, играх, Minecraft и при показе экрана. «{always}»: всё время, пока открыт Kez. Наведи на него курсор, чтобы подвинуть или изменить размер.',
  'Floats your companion on top of every app: their picture, or a Live2D model from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Компаньон появляется поверх всех приложений: картинкой или моделью Live2D из профиля. «{active}»: в звонках, играх, Minecraft и при показе экрана. «{always}»: всё время, пока открыт Kez. Наведи на него курсор, чтобы подвинуть или изменить размер.',
  Floor: 'Пол',
  'Floor cushion': 'Напольная подушка',
  'Floor lamp': 'Торшер',
  Focus: 'Концентрация',
  'following you…': 'идёт за тобой…',
  Font: 'Шрифт',
  'Food {value} of 20': 'Сытость: {value} из 20',
  Footstool: 'Скамеечка для ног',
  'For you and other players': 'Для тебя и других игроков',
  Forest: 'Лесная',
  'forest green': 'тёмно-зелёный',
  'Forgot password?': 'Не помнишь пароль?',
  'Forgot your password?': 'Не помнишь пароль?',
  "Found {name}'s current skin.": 'Нашёлся текущий скин игрока {name}.',
  'Fox plush': 'Плюшевая лиса',
  Frame: 'Рамка',
  'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.':
    'Освободи в команде ещё {n, plural, one {# слот} few {# слота} many {# слотов} other {# слота}}, чтобы перенести их.',
  'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.':
    'В бесплатном тарифе ElevenLabs этот голос не звучит с твоим ключом. Выбери один из своих голосов.',
  'Free up one of your companion slots, then cast again.':
    'Освободи слот для компаньона и попробуй ещё раз.',
  'Freezes your companion in the game. They stand still and stop thinking until you unpress it.':
    'Компаньон замирает в игре: стоит на месте и ни о чём не думает, пока пауза не снята.',
  Freezing: 'Замерзает',
  'Fri.': 'Пт',
  'From {name}': 'Скин игрока {name}',
  'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.':
    'Из твоего аккаунта ElevenLabs. Без ключа ElevenLabs звучит голос Kez.',
  Furniture: 'Мебель',
  Game: 'Игра',
  'Game chat': 'Чат игры',
  'Game closed': 'Партия закрыта',
  'Game controls': 'Управление партией',
  'Game folder': 'Папка игры',
  'Game found, helper not installed': 'Игра найдена, мод не установлен',
  'Game not found': 'Игра не найдена',
  'Game poster': 'Плакат с игрой',
  Gamepad: 'Геймпад',
  Gamer: 'Геймерская',
  Games: 'Игры',
  'Games & search': 'Игры и поиск',
  'gathering {item}…': 'собирает {item}…',
  'gathering…': 'собирает ресурсы…',
  Generate: 'Создать',
  'Generate Minecraft skin': 'Создать скин Minecraft',
  'Generating…': 'Создаём…',
  'Get a free key': 'Получить бесплатный ключ',
  'Get Minecraft': 'Скачать Minecraft',
  gingham: 'в мелкую клетку',
  Gingham: 'Мелкая клетка',
  'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.':
    'Дай одному из них другой никнейм в игре (на странице компаньона: «Игры», «Скин Minecraft») и попробуй ещё раз.',
  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).':
    'Дай компаньону тело Live2D для плавающего аватара. Импортируй модель в .zip: либо модель Live2D (.model3.json, .moc3, текстуры), либо простой риг из слоёв (rig.json и изображения слоёв).',
  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.":
    'Дай компаньону живое тело для плавающего аватара. Импортируй простой риг из слоёв в .zip (rig.json и изображения слоёв). Эта сборка Kez не показывает модели Live2D.',
  'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.':
    'Дай компаньону скин Minecraft, чтобы в твоём мире он выглядел как надо. Для этого твой Minecraft нужно один раз быстро настроить.',
  Globe: 'Глобус',
  'Go home': 'На главную',
  'Go on without this account': 'Продолжить без этого аккаунта',
  'Go to the latest messages': 'К последним сообщениям',
  'Going public needs a description. Add one and press Save to continue publishing {name}.':
    'Публичному компаньону нужно описание. Добавь его, нажми «Сохранить», и {name} появится у других игроков.',
  'going to bed…': 'идёт спать…',
  'Good afternoon': 'Добрый день',
  'Good afternoon, {name}': 'Добрый день, {name}',
  'Good evening': 'Добрый вечер',
  'Good evening, {name}': 'Добрый вечер, {name}',
  'Good morning': 'Доброе утро',
  'Good morning, {name}': 'Доброе утро, {name}',
  'Google (AI Overview or Gemini)': 'Google (обзор от AI или Gemini)',
  'Google declined the sign-in': 'Google отклонил вход',
  "Google didn't approve the sign-in. You can try again or use email and password instead.":
    'Google не подтвердил вход. Попробуй ещё раз или войди с почтой и паролем.',
  'Google search': 'Поиск Google',
  "Got a minute? I'd love to show you around!": 'Есть минутка? Давай я тебе всё тут покажу!',
  'Got it': 'Понятно',
  'Got it. Let me go get them!': 'Поняла. Сейчас приведу!',
  "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Поняла. Второе! Мы, AI, живём очень-очень долго. Какой возраст тебе ближе всего?',
  'grand, precise and slightly dangerous': 'величавый, точный и слегка опасный',
  'gravel with a wink': 'хрипотца с подмигиванием',
  gray: 'серый',
  green: 'зелёный',
  grid: 'в сетку',
  Grid: 'Сетка',
  Ground: 'Земля',
  'Group call': 'Общий звонок',
  'Grows a beard (winter insulation, beard hair for meat effigies). The only survivor with no drawbacks.':
    'Отращивает бороду (греет зимой, годится для чучел из мяса). Единственный выживший без недостатков.',
  Guitar: 'Гитара',
  H: 'З',
  Hammock: 'Гамак',
  Hand: 'Рука',
  Handwritten: 'Рукописный',
  Harbour: 'Гавань',
  'harvesting…': 'собирает урожай…',
  "has news, and can't sit down": 'есть новости, и на месте не усидеть',
  'Has no Fabric, which companion skins need. Add it in CurseForge.':
    'Нет Fabric, а он нужен для скинов компаньонов. Добавь его в CurseForge.',
  'Hate or harassment': 'Ненависть или травля',
  'heading somewhere…': 'куда-то идёт…',
  Headset: 'Гарнитура',
  Health: 'Здоровье',
  'Health {value} of {max}': 'Здоровье: {value} из {max}',
  'Health {value} of 20': 'Здоровье: {value} из 20',
  'Hear the pitch': 'Послушать высоту голоса',
  'Hear voice': 'Послушать голос',
  'Hearing their story…': 'Слушаю историю…',
  'Helper installed (v{version})': 'Мод установлен (v{version})',
  'Helper installed, not enabled': 'Мод установлен, но не включён',
  'Helper mod': 'Вспомогательный мод',
  "Here's where you can text and call them. Looks familiar, right?":
    'Тут можно писать и звонить. Знакомая картина, правда?',
  herringbone: 'в ёлочку',
  Herringbone: 'Ёлочка',
  'Hex color': 'Цвет в hex',
  'Hex lights': 'Лампы-соты',
  'Hex rug': 'Шестиугольный ковёр',
  Hexagons: 'Соты',
  "Hey, it's me again! Got a minute? I want to show you one more thing.":
    'Привет, это снова я! Есть минутка? Хочу показать тебе ещё кое-что.',
  "Hey! Remember me? I'm back! Let me show you something cool we just added.":
    'Привет! Помнишь меня? Я вернулась! Смотри, какую классную штуку мы добавили.',
  "Hey. I'm Juk!": 'Привет. Я Juk!',
  Hidden: 'Скрыт',
  'Hide captions': 'Скрыть субтитры',
  'Hide chat': 'Скрыть чат',
  'Hide other apps': 'Скрыть другие приложения',
  'Hide windows': 'Скрыть окна',
  'high and sparkling, with an exclamation mark': 'высокий и искристый, с восклицательным знаком',
  'Higher is steadier and more even. Lower is more dramatic.':
    'Больше: голос ровнее и спокойнее. Меньше: больше эмоций.',
  'Higher or lower voice. Speaking pace stays the same.':
    'Голос выше или ниже. Темп речи не меняется.',
  "Hmm, I couldn't start watching.": 'Хм, не получается посмотреть.',
  'Hmmmm... Are you new here?': 'Хм-м-м… Ты тут впервые?',
  'Hold on a moment, too many attempts.': 'Подожди немного, слишком много попыток.',
  'Hold on, wait a minute before requesting another code.':
    'Подожди минуту, прежде чем просить новый код.',
  'Hold on, wait a minute before requesting another reset link.':
    'Подожди минуту, прежде чем просить новую ссылку для сброса.',
  'Hold to move': 'Удерживай, чтобы двигать',
  'Holding {item}': 'В руках: {item}',
  Home: 'Главная',
  honeycomb: 'в соты',
  "Hop back in, I'm still here.": 'Возвращайся, я ещё здесь.',
  "Hop in, I'll be watching!": 'Заходи в игру, я смотрю!',
  "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.":
    'Захости мир: в игре нажми «Создать игру», выбери мир (новый или сохранённый, с пещерами или без), затем выжившего и нажми «Начать». Вспомогательный мод Kez включится сам.',
  'Hosted-side, your companions, shared listings, account records, and uploaded skin and portrait files are removed within 30 days.':
    'На наших серверах: компаньоны, публикации, данные аккаунта и загруженные скины и портреты удалятся в течение 30 дней.',
  Hot: 'Жарко',
  'hot pink': 'ярко-розовый',
  'How {name} looks in Minecraft, and the name they use in your worlds.':
    'Как {name} выглядит в Minecraft и под каким именем заходит в твои миры.',
  'How {name} looks on the floating avatar. Turn the avatar on in Settings.':
    'Как {name} выглядит на плавающем аватаре. Включить аватар можно в настройках.',
  'How {name} plays chess. On Auto, strength and style come from the persona.':
    'Как {name} играет в шахматы. В режиме «Авто» сила и стиль зависят от характера.',
  'How do I set up launch?': 'Как настроить запуск?',
  'How others see you': 'Взгляд со стороны',
  'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.':
    'Так компаньон выглядит в RazodAdad и в звонках. Публичные аватары видят все, кто добавит этого компаньона.',
  'How this companion looks on the floating avatar. Turn the avatar on in Settings.':
    'Так компаньон выглядит на плавающем аватаре. Включить аватар можно в настройках.',
  Hue: 'Оттенок',
  Human: 'Человек',
  Hunger: 'Голод',
  'I agree': 'Принимаю',
  'I agree to the {terms} and {privacy}': 'Я принимаю документы: {terms} и {privacy}',
  'I already have an account': 'У меня уже есть аккаунт',
  "i can't reach Ollama. make sure the Ollama app is running, then try again.":
    'не могу связаться с Ollama. проверь, запущено ли приложение Ollama, и попробуй ещё раз',
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.":
    'не могу связаться с AI-сервисом: прокси этой сети требует пароль, а Kez не может его ввести. попробуй другую сеть или попроси администратора пропустить Kez',
  "i can't reach the AI service. check your connection and this computer's date, then try again.":
    'не могу связаться с AI-сервисом. проверь соединение и дату на компьютере и попробуй ещё раз',
  "i can't reach the AI service. check your connection, then try again.":
    'не могу связаться с AI-сервисом. проверь соединение и попробуй ещё раз',
  "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.":
    'не могу ответить: ChatGPT не принял запрос, и запросы приостановлены. нажми «Попробовать снова» в открывшемся окне или в разделе «Игровое время» либо выбери другой AI',
  "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.":
    'не могу ответить: ChatGPT просит войти заново. нажми «Продолжить через ChatGPT» в открывшемся окне или в разделе «Игровое время»',
  "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.":
    'не могу ответить: подписка ChatGPT сейчас здесь недоступна, может, из-за региона или тарифа. выбери другой AI в разделе «Игровое время»',
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.":
    'не могу ответить: Kez не разрешено писать в свою папку, и наш чат не сохранить. проверь права на эту папку и попробуй ещё раз',
  "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.":
    'не могу ответить: AI-сервис не принял твой ключ или вход. проверь их в разделе «Игровое время»',
  "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.":
    'не могу ответить: у AI-сервиса нет модели, выбранной в разделе «Игровое время». выбери там другую',
  "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.":
    'не могу ответить: с этим аккаунтом ChatGPT здесь не получится (нужен Plus или Pro). попробуй другой аккаунт или другой AI в разделе «Игровое время»',
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.":
    'не могу ответить: на этом компьютере кончилось место, и наш чат не сохранить. освободи немного и попробуй ещё раз',
  "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.":
    'не могу ответить: включён локальный режим, а API-ключ не сохранён. добавь его в разделе «Игровое время» или перейди на облако Kez',
  "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.":
    'не могу ответить: твой вход в Kez истёк. войди снова или выбери другой AI в разделе «Игровое время»',
  "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.":
    'не могу ответить: на твоём аккаунте в AI-сервисе кончились деньги. пополни его или выбери другой AI в разделе «Игровое время»',
  "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.":
    'не могу ответить: твоя подписка ChatGPT не умеет того, о чём попросил Kez. выбери другую модель или другой AI в разделе «Игровое время»',
  "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.":
    'не могу ответить: лимит твоей подписки ChatGPT исчерпан. загляни в «Управлять расходом» в ChatGPT или выбери другой AI в разделе «Игровое время»',
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.":
    'не могу ответить: что-то не так со входом в ChatGPT. нажми «Продолжить через ChatGPT» в разделе «Игровое время», и всё наладится',
  'I have read and agree to both': 'Оба документа прочитаны, я их принимаю',
  'I have three companions who are ready to be awakened! Which one would you like to meet?':
    'У меня тут три компаньона, их уже можно пробудить! Какой образ тебе ближе?',
  'I run this place. The Kez terminal, I mean.': 'Я тут главная. Ну, в терминале Kez.',
  'I searched for Kez by name': 'Просто «Kez»',
  'I searched for something like AI gaming companion': 'Что-то вроде «AI-компаньон для игр»',
  'I see I see... {name}!': 'Так-так, поняла… {name}!',
  'I see! Finally, take a look at these portraits. Which one do you like the most?':
    'Ага! И последнее: взгляни на эти портреты. Какой тебе нравится больше всего?',
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!":
    'Я ПРОПУСТИЛА ТРЕТИЙ ВОПРОС! Ну, теперь уже поздно. Ладно, пойду всё подготовлю!',
  "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.":
    'Я ПРОПУСТИЛА ТРЕТИЙ ВОПРОС! Тебе же ещё нужно войти! Ладно, ты входи, а я пока всё подготовлю.',
  'I turned it on': 'Доступ включён',
  "I'm here": 'Я здесь',
  "I'm new here": 'Я тут впервые',
  "I'm ready": 'Пора!',
  "I've saved your preferences. Come back anytime!": 'Я всё записала. Возвращайся в любое время!',
  Ice: 'Лёд',
  Idle: 'Отдыхает',
  'Idle lines': 'Реплики без повода',
  'Idle lines off': 'Реплики без повода выключены',
  'Idle lines on': 'Реплики без повода включены',
  'If the join fails, host your world from the Kez profile in the Minecraft Launcher.':
    'Если войти не получится, открой мир из профиля Kez в Minecraft Launcher.',
  'If the join fails, try a world without server-side mods.':
    'Если войти не получится, попробуй мир без серверных модов.',
  'If the Minecraft Launcher is open, quit it before you begin.':
    'Если Minecraft Launcher открыт, закрой его, прежде чем начать.',
  'If Windows asks about Kez, you can press Cancel, too.':
    'Если Windows спросит про Kez, тоже смело нажимай «Отмена».',
  'If you are using a third-party avatar, please consider giving credit to the creator in your character description.':
    'Если это чужой аватар, укажи его автора в описании компаньона.',
  'If you host the modded world yourself, Kez can join it once the mods are not required on the client.':
    'Если мир с модами открыт у тебя, Kez сможет войти, когда моды перестанут требоваться у игроков.',
  'If you keep the files as they are, only the first {kb} KB are read.':
    'Если оставить файлы как есть, прочитаны будут только первые {kb} КБ.',
  Ignore: 'Не обращать внимания',
  Image: 'Изображение',
  'Image generation failed. Continuing without a portrait.':
    'Изображение не получилось. Продолжаем без портрета.',
  'Image generation timed out': 'Картинка создавалась слишком долго.',
  'Immune to fire damage; starts with a lighter and Bernie the bear; gains sanity near fire.':
    'Не боится огня. Начинает с зажигалкой и мишкой Bernie. Рядом с огнём возвращается рассудок.',
  Impersonation: 'Выдаёт себя за другого',
  'Import your companion from another platform.': 'Перенеси компаньона с другой платформы.',
  'Importing...': 'Импорт...',
  'Importing…': 'Импорт…',
  'In a cave on the island': 'В пещере на острове',
  "In Alex's house": 'В доме Алекса',
  "In Caroline's sunroom": 'В оранжерее Кэролайн',
  "In Elliott's house": 'В доме Эллиота',
  'In game as {name}': 'В игре под именем {name}',
  "In Haley's house": 'В доме Хейли',
  "In Harvey's room": 'В комнате Харви',
  'In JojaMart': 'В JojaMart',
  "In Leah's house": 'В доме Лии',
  "In Leo's hut": 'В хижине Лео',
  "In Leo's tree house": 'В домике Лео на дереве',
  "In Linus's tent": 'В палатке Линуса',
  "In Mr. Qi's walnut room": 'В ореховой комнате мистера Ки',
  "In Pam's house": 'В доме Пэм',
  "In Pam's trailer": 'В трейлере Пэм',
  "In Pierre's shop": 'В магазине Пьера',
  'In review': 'На проверке',
  "In Sam's house": 'В доме Сэма',
  "In Sandy's shop": 'В магазине Сэнди',
  "In Sebastian's room": 'В комнате Себастьяна',
  'In Settings, turn on Microphone access and Let desktop apps access your microphone.':
    'В параметрах включи «Доступ к микрофону» и «Разрешить классическим приложениям доступ к микрофону».',
  'In Steam, choose None under Properties, Betas.':
    'В Steam открой «Свойства», затем «Бета-версии» и выбери «Нет».',
  'In System Settings, open Privacy & Security > Microphone and turn on Kez.':
    'В «Системных настройках» открой «Конфиденциальность и безопасность» > «Микрофон» и включи Kez.',
  'In System Settings, open Privacy & Security > Screen Recording and turn on Kez.':
    'В «Системных настройках» открой «Конфиденциальность и безопасность» > «Запись экрана» и включи Kez.',
  'In the {place}': 'Место: {place}',
  'In the abandoned JojaMart': 'В заброшенном JojaMart',
  "In the adventurers' guild": 'В гильдии авантюристов',
  'In the backwoods': 'В лесной глуши',
  'In the barn': 'В хлеву',
  'In the bathhouse': 'В купальне',
  'In the cabin': 'В хижине',
  "In the carpenter's house": 'В доме плотника',
  'In the casino': 'В казино',
  "In the cave to the witch's swamp": 'В пещере у болота ведьмы',
  'In the cellar': 'В погребе',
  'In the clinic': 'В клинике',
  'In the community center': 'В общественном центре',
  'In the coop': 'В курятнике',
  'In the desert': 'В пустыне',
  'In the east of the island': 'На востоке острова',
  'In the farm cave': 'В пещере на ферме',
  'In the farmhouse': 'В фермерском доме',
  'In the fish shop': 'В рыбной лавке',
  'In the forest': 'В лесу',
  'In the greenhouse': 'В теплице',
  'In the island farmhouse': 'В фермерском доме на острове',
  'In the island field office': 'В полевом штабе на острове',
  'In the mastery cave': 'В пещере мастерства',
  "In the mayor's basement": 'В подвале мэра',
  "In the mayor's house": 'В доме мэра',
  'In the meantime, Backseat already works with any game on your screen.':
    'А пока Backseat уже работает с любой игрой на твоём экране.',
  'In the mine': 'В шахте',
  'In the movie theater': 'В кинотеатре',
  'In the museum': 'В музее',
  'In the mutant bug lair': 'В логове жуков-мутантов',
  'In the north of the island': 'На севере острова',
  'In the quarry mine': 'В шахте карьера',
  'In the saloon': 'В салуне',
  'In the secret woods': 'В тайном лесу',
  'In the sewers': 'В канализации',
  'In the shed': 'В сарае',
  'In the shipwreck': 'На разбитом корабле',
  'In the skull cavern': 'В пещере Черепа',
  'In the slime hutch': 'В вольере слаймов',
  'In the south of the island': 'На юге острова',
  'In the southeast of the island': 'На юго-востоке острова',
  'In the submarine': 'В подводной лодке',
  'In the tunnel': 'В туннеле',
  "In the volcano's crater": 'В кратере вулкана',
  'In the west of the island': 'На западе острова',
  "In the witch's hut": 'В хижине ведьмы',
  "In the witch's swamp": 'На болоте ведьмы',
  "In the wizard's tower": 'В башне волшебника',
  'In town': 'В городе',
  'In use': 'Выбран',
  'In your world': 'В твоём мире',
  'In-game username': 'Никнейм в игре',
  'Inappropriate Live2D avatar': 'Неприемлемый Live2D-аватар',
  'Include {name}': '{name} тоже в этом свете',
  'Include the character': 'Персонаж тоже в этом свете',
  'Initializing RazodAdad…': 'Инициализация RazodAdad…',
  Install: 'Установить',
  "Install Don't Starve Together through Steam, then check again. We looked in:":
    "Установи Don't Starve Together через Steam и проверь ещё раз. Мы искали здесь:",
  'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.':
    'Установи Minecraft Java Edition с minecraft.net и запусти его один раз. Потом проверь ещё раз.',
  'Install no longer detected. Re-run setup.':
    'Kez больше не видит эту установку Minecraft. Запусти настройку ещё раз.',
  "Install SMAPI + Kez's helper": 'Установить SMAPI и мод Kez',
  'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:':
    'Установи Stardew Valley (Steam или GOG) на этот компьютер и проверь ещё раз. Мы искали здесь:',
  'Installed somewhere else? Choose the game folder.': 'Игра в другом месте? Выбери её папку.',
  'Installing Fabric Loader…': 'Устанавливаем Fabric Loader…',
  'Installing SMAPI...': 'Устанавливаем SMAPI...',
  Interrupt: 'Перебить',
  Inventory: 'Инвентарь',
  'invite this companion to your party': 'позвать этого компаньона в команду',
  'Invite to party': 'Позвать в команду',
  'Inviting {name}…': 'Скоро здесь появится {name}…',
  'Iron bed': 'Железная кровать',
  'Is your companion acting weird?': 'Твой компаньон ведёт себя странно?',
  'It is no longer visible in the World tab.': 'Его больше не видно во вкладке «Мир».',
  'It was "{word}"': 'Это было «{word}»',
  Items: 'Вещи',
  'Its companions and chats on this computer come along. You can bring them to another account later.':
    'Компаньоны и чаты этого аккаунта на этом компьютере останутся с тобой. Потом их можно перенести в другой аккаунт.',
  'Joining your world...': 'Заходим в твой мир...',
  'Keep editing': 'Продолжить правку',
  'Keep files as they are': 'Оставить файлы как есть',
  'Keep my account': 'Оставить аккаунт',
  'Keep this off unless you want to record the avatar.':
    'Включай, только если хочешь записать аватар.',
  'Keeps your name and puts the old file aside.': 'Имя останется, а старый файл будет отложен.',
  Kettle: 'Походный чайник',
  'Key cannot be empty.': 'Ключ не может быть пустым.',
  Keyboard: 'Клавиатура',
  Kez: 'Kez',
  'Kez {latest} is ready. You’re on {current}.': 'Kez {latest} готов. У тебя {current}.',
  'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.':
    'Kez добавит в лаунчер Minecraft отдельный профиль «Kez»: Fabric на подходящей версии Minecraft и небольшой мод (CustomSkinLoader), чтобы у каждого компаньона в твоём мире были свой скин и имя. Твой профиль не изменится. Это займёт около минуты.',
  'Kez avatar': 'Аватар Kez',
  "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.":
    'Kez может зайти на тот же сервер, но Lunar не поддерживает моды на скины, поэтому бот будет со стандартным скином Mojang.',
  'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.':
    'Kez не может настроить ни одну из этих установок. Компаньоны всё равно могут зайти к тебе: открой для сети мир без Forge и нажми «Запустить».',
  "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.":
    'Kez сейчас не отвечает. Как только связь появится, компаньон сам станет приватным, а до тех пор его могут найти другие игроки.',
  "Kez can't create accounts right now. Try again later.":
    'Kez сейчас не может создавать аккаунты. Попробуй позже.',
  "Kez can't join {loader} worlds": 'Kez не может заходить в миры {loader}',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'Kez не может заходить в миры Forge и NeoForge. Открой мир из профиля Kez в Minecraft Launcher.',
  "Kez can't keep you signed in": 'Вход не получится сохранить',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'Kez не может искать миры Minecraft в этой сети. Проверь подключение и снова нажми «Запустить».',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'Kez не может связаться с Ollama. Открой приложение Ollama и попробуй ещё раз.',
  "Kez can't update where it is": 'Отсюда Kez не может обновиться',
  'Kez cannot join Minecraft {version}.': 'Kez не может зайти в Minecraft {version}.',
  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.':
    'Чтобы закончить обновление, Kez закроется и откроется снова. То, чем сейчас заняты твои компаньоны, прервётся.',
  'Kez closes and reopens to finish the update, which ends your call.':
    'Чтобы закончить обновление, Kez закроется и откроется снова. Звонок прервётся.',
  'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.':
    'Kez не нашёл открытый мир {game}. Открой мир в игре с включённым модом Kez: компаньон зайдёт, как только мир появится.',
  'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.':
    'Kez не нашёл открытую ферму. Запусти Stardew Valley с Kez и загрузи ферму: компаньон зайдёт, как только она появится.',
  'Kez could not save your sign-in securely on this device.':
    'Kez не смог надёжно сохранить твой вход на этом устройстве.',
  'Kez could not start its sign-in listener. Try again.':
    'Kez не смог дождаться входа из браузера. Попробуй ещё раз.',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'Kez не смог подтвердить вход через ChatGPT. Попробуй ещё раз.',
  "Kez couldn't connect to Google's sign-in. Check your internet and try again.":
    'Kez не смог связаться со входом Google. Проверь интернет и попробуй ещё раз.',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'Kez не смог открыть локальный порт для скинов компаньонов. Перезапусти Kez, и скины вернутся.',
  "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.":
    "Kez не смог открыть локальный порт для Don't Starve Together (порты с {first} по {last} заняты). Закрой то, что их занимает, и попробуй ещё раз.",
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    "Kez не смог открыть локальный порт для Don't Starve Together. Поменяй порт обнаружения в настройках или закрой то, что его занимает, и попробуй ещё раз.",
  "Kez couldn't open your browser. Try again.": 'Kez не смог открыть браузер. Попробуй ещё раз.',
  "Kez couldn't publish this companion just now.":
    'Сейчас не получилось опубликовать этого компаньона.',
  'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.':
    'Kez не смог связаться с облаком, чтобы проверить твой аккаунт. Играть локально можно и дальше. Облачные функции, например синхронизация компаньонов, вернутся вместе с интернетом.',
  "Kez doesn't know what {model} costs, so this alert leaves it out.":
    'Kez не знает, сколько стоит {model}, поэтому уведомление её не учитывает.',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'Kez ещё не знает, как тебя зовут. Открой настройки, впиши имя в поле «Имя» и снова нажми «Запустить».',
  'Kez enabled': 'Kez включён',
  "Kez finished the Google step but couldn't set up your session. Try again; this usually works on the second attempt.":
    'Вход через Google прошёл, но Kez не смог его закончить. Попробуй ещё раз: обычно со второго раза получается.',
  "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.":
    'У Kez нет прав, чтобы изменить файл Minecraft. Закрой игру и лаунчер и попробуй ещё раз.',
  'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.':
    'Kez заходит как обычный клиент Minecraft и не может загрузить мир, которому нужны моды. С твоим миром ничего не случится, просто Kez в него не попадёт.',
  'Kez keeps looking while this window is open.': 'Kez продолжает искать, пока открыто это окно.',
  'Kez listens only during calls, and sees your screen only while you share it.':
    'Kez слушает только во время звонков и видит экран, только пока ты его показываешь.',
  "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.":
    'Kez посмотрел в обычных местах и не нашёл Minecraft. Установи его с minecraft.net или через приложение CurseForge, запусти один раз и повтори настройку из настроек Kez.',
  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.':
    'Kez нужен Minecraft Java Edition, а на этом компьютере есть только Bedrock Edition. Если у тебя есть Minecraft for Windows, то, скорее всего, есть и Java Edition: с 2022 года они продаются вместе.',
  'Kez needs Screen Recording permission to see your screen.':
    'Чтобы видеть твой экран, Kez нужно разрешение на запись экрана.',
  'Kez needs your microphone so {name} can hear you.':
    'Kez нужен микрофон, иначе {name} тебя не услышит.',
  'Kez never asks for payment.': 'Kez никогда не просит денег.',
  'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.':
    'Kez подбирает голос Fish Audio под этого компаньона. Вставь ссылку на голос, чтобы выбрать свой.',
  'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.':
    'Профили Kez, которые уже есть в лаунчере: {versions}. Если выбрать другую версию, добавится ещё один. Твои профили не изменятся.',
  "Kez puts your companion into your farm through a small SMAPI mod. Setup installs SMAPI from its official release and copies the mod into your game's Mods folder.":
    'Kez приводит компаньона на твою ферму с помощью небольшого мода SMAPI. Настройка установит SMAPI из официального релиза и скопирует мод в папку Mods твоей игры.',
  'Kez runs the brain and the voices. No keys needed.':
    'Мозг и голоса работают через Kez. Ключи не нужны.',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.':
    'Kez остановился, не успев войти в твой мир. Нажми «Запустить», чтобы попробовать ещё раз. Если это повторяется, включи в настройках «Показывать консоль разработчика»: там видна причина.',
  'Kez voice': 'Голос Kez',
  'Kez voices': 'Голоса Kez',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'Kez не дали изменить папку Minecraft. Закрой Minecraft и лаунчер, а потом запусти настройку ещё раз.',
  'Kez will try again automatically.': 'Kez попробует ещё раз сам.',
  "Kez's helper": 'Вспомогательный мод Kez',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.":
    'Вспомогательный мод Kez ответил, но выживший в твоём мире не появился. Убедись, что мир открыт у тебя, и снова нажми «Запустить».',
  "Kez's helper is in the game (v{version}).": 'Вспомогательный мод Kez уже в игре (v{version}).',
  "Kez's helper is off in the game.": 'Вспомогательный мод Kez в игре выключен.',
  "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.":
    'Вспомогательный мод Kez ещё не настроен в игре. Установить нужно один раз (SMAPI и сам мод), игра должна быть закрыта.',
  "Kez's servers are having trouble. Please try again in a moment.":
    'На серверах Kez неполадки. Попробуй ещё раз чуть позже.',
  "Kez's voices need a paid ElevenLabs plan on your key.":
    'Для голосов Kez с твоим ключом нужен платный тариф ElevenLabs.',
  king: 'король',
  knight: 'конь',
  Knowledge: 'Знания',
  'Knowledge entry not found.': 'Такой записи в знаниях нет.',
  'Knowledge is limited to 20 entries. Delete some first.':
    'Знаний может быть не больше 20 записей. Сначала удали часть из них.',
  'Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.':
    'Голос Kokoro: {model} от hexgrad, {licence}, преобразован через sherpa-onnx.',
  'Kokoro voices': 'Голоса Kokoro',
  Lace: 'Кружево',
  'Ladder shelf': 'Полка-лесенка',
  Lake: 'Озеро',
  Lamp: 'Лампа',
  Language: 'Язык',
  Lantern: 'Фонарь',
  'large knowledge can slow down replies on calls and in games':
    'если знаний много, ответы в звонках и играх могут замедлиться',
  Larger: 'Больше',
  'Larger text': 'Крупнее',
  'Last launch': 'Последняя игра',
  'Last one! Let me pull up the options... which do you prefer?':
    'Последнее! Сейчас открою варианты… какой образ тебе ближе?',
  'late nights and no illusions': 'поздние ночи и никаких иллюзий',
  Later: 'Позже',
  Launch: 'Запустить',
  "Launch Don't Starve Together": "Запустить Don't Starve Together",
  'Launch Minecraft and open your singleplayer world.':
    'Запусти Minecraft и открой свой одиночный мир.',
  'Launch Stardew Valley (with Kez)': 'Запустить Stardew Valley (с Kez)',
  'Launched from Kez, the game runs outside Steam and achievements do not unlock. Add this launch option to Stardew Valley in Steam (Properties, Launch Options) and start it from Steam instead: {option}':
    'Если запускать игру из Kez, она работает без Steam и достижения не открываются. Добавь этот параметр запуска для Stardew Valley в Steam («Свойства», «Параметры запуска») и запускай её оттуда: {option}',
  'Lava lamp': 'Лава-лампа',
  lavender: 'лавандовый',
  'Layered rig': 'Риг из слоёв',
  'Leading zero': 'Ноль впереди',
  'leaning on a fence, in no hurry': 'опёрся на забор и никуда не спешит',
  Leave: 'Выйти',
  'Leave call': 'Выйти из звонка',
  'Leave Draw!': 'Выйти из Draw!',
  'Leave without saving?': 'Выйти без сохранения?',
  'Let {name} choose': 'Пусть {name} выберет',
  'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.':
    'AI дополнит твой текст: сохранит детали и добавит структуру. Если выключить, текст останется точно таким, как написан.',
  "Let's go": 'Поехали',
  "Let's say hi to them!": 'Давай поздороваемся!',
  'Lets you know once a month when your own key has cost this much. Nothing is blocked.':
    'Раз в месяц сообщает, когда твой ключ обошёлся в эту сумму. Ничего не останавливается.',
  'Letters, digits, and underscores only, max 16 characters.':
    'Только латинские буквы, цифры и подчёркивания, не больше 16 символов.',
  'level and sure, used to being followed': 'ровный и уверенный, привык вести за собой',
  'Library voice': 'Голос из библиотеки',
  'Library voices are full right now. Try again later, or pick a Kez voice.':
    'Мест для голосов из библиотеки сейчас нет. Попробуй позже или выбери голос Kez.',
  Light: 'Тонкий',
  'light as a fairy, sharp as her elbows': 'лёгкий, как фея, и острый, как её локти',
  'light coral': 'светло-коралловый',
  'light cream': 'светло-кремовый',
  'light gray': 'светло-серый',
  'light lavender': 'светло-лавандовый',
  'light tan': 'светло-песочный',
  'light teal': 'светлый сине-зелёный',
  Lighting: 'Освещение',
  Lights: 'Огоньки',
  Limited: 'Ограничено',
  'Linen curtains': 'Льняные шторы',
  'Lines {name} says on the desktop without being asked. A click still gets a reply.':
    'Что {name} говорит на рабочем столе просто так. На нажатие ответ будет всегда.',
  'Link ChatGPT': 'Привязать ChatGPT',
  Linked: 'Привязан',
  'Little extras': 'Мелочи для уюта',
  Live2D: 'Live2D',
  'Live2D (beta)': 'Live2D (бета)',
  Loading: 'Загрузка',
  'Loading avatars…': 'Загружаем аватары…',
  'Loading companion': 'Загружаем компаньона',
  'Loading Kez': 'Загружаем Kez',
  'Loading model...': 'Загружаем модель...',
  'Loading sample...': 'Загружаем пример...',
  'Loading the model list...': 'Загружаем список моделей...',
  'Loading...': 'Загрузка...',
  'Loading…': 'Загрузка…',
  'Local mode can also use your ChatGPT plan.':
    'В локальном режиме тоже работает подписка ChatGPT.',
  'Local speech cannot run on this install.': 'На этом устройстве локальная речь не работает.',
  'Local voices': 'Локальные голоса',
  'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.':
    'Включены локальные голоса: Kez подбирает голос под этого компаньона. Высоту можно настроить здесь. Голос ElevenLabs сохранится до твоего возвращения.',
  'Local voices run on your computer.': 'Локальные голоса работают на твоём компьютере.',
  'Local Whisper': 'Локальный Whisper',
  Locked: 'Заблокировано',
  'Locked: {reason}': 'Нельзя изменить: {reason}',
  'Log basket': 'Корзина с дровами',
  'Log pile': 'Поленница',
  'Log seat': 'Скамья из бревна',
  'Log wall': 'Бревенчатая стена',
  Look: 'Внешность',
  'Look up': 'Найти',
  "Looking for Don't Starve Together on this computer...":
    "Ищем Don't Starve Together на этом компьютере...",
  'Looking for Minecraft installs': 'Ищем установки Minecraft',
  'Looking for Minecraft on this computer...': 'Ищем Minecraft на этом компьютере...',
  'Looking for Stardew Valley...': 'Ищем Stardew Valley...',
  'Looking for what you have open...': 'Смотрим, что у тебя открыто...',
  'Looking up...': 'Ищем...',
  'Looks like the browser tab was closed. Try again, and finish the Google flow in the tab that opens.':
    'Похоже, вкладка браузера закрылась. Попробуй ещё раз и заверши вход через Google во вкладке, которая откроется.',
  'loud engine, good heart': 'громкий мотор, доброе сердце',
  'low and close, a lamp in the next room': 'низкий и близкий, как лампа в соседней комнате',
  'Lunar Client detected': 'Обнаружен Lunar Client',
  'macOS blocked Kez from adding the helper to the game (it needs App Management permission).':
    'macOS не дала Kez добавить мод в игру (нужно разрешение «Управление приложениями»).',
  'macOS sometimes needs Kez to restart before it can see the screen.':
    'Иногда macOS требует перезапустить Kez, прежде чем показать ему экран.',
  'made for another mod loader': 'для другого загрузчика модов',
  magenta: 'пурпурный',
  'Main color': 'Основной цвет',
  'Make default': 'Сделать основным',
  'Make private': 'Сделать приватным',
  'Make public': 'Сделать публичным',
  'Make this companion private?': 'Сделать компаньона приватным?',
  "Making {name}'s Minecraft skin…": 'Делаем скин Minecraft: {name}…',
  'Making skin…': 'Делаем скин…',
  'Making your companion private.': 'Делаем компаньона приватным.',
  male: 'мужской',
  Manage: 'Управлять',
  'Manage usage': 'Управлять расходом',
  'Map poster': 'Плакат с картой',
  Marshmallows: 'Маршмеллоу',
  Masculine: 'Мужской',
  'Match with a unique AI companion.': 'Мы подберём тебе уникального AI-компаньона.',
  "Match with a unique AI companion. This needs Kez's own AI.":
    'Мы подберём тебе уникального AI-компаньона. Для этого нужен собственный AI от Kez.',
  'Matched with you recently.': 'Вы недавно нашли друг друга.',
  'Matching physics constants…': 'Согласование физических констант…',
  Mature: 'Зрелый',
  mauve: 'лиловый',
  Maximize: 'Развернуть',
  'may keep companions out': 'может не пустить компаньонов',
  'Maybe later': 'Может, позже',
  Meadow: 'Луг',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    'Знакомься, это {name}: твой новый уникальный AI-компаньон. Больше ни у кого такого нет.',
  'Meet my companion': 'Встретить компаньона',
  'meet your unique companion': 'встретить своего уникального компаньона',
  'Meeting a unique companion needs a Kez account. Sign in and try again.':
    'Чтобы встретить уникального компаньона, нужен аккаунт Kez. Войди и попробуй ещё раз.',
  'Memory currently cannot be transferred to other devices.':
    'Память пока нельзя перенести на другие устройства.',
  Message: 'Написать',
  'Message {name}': 'Написать: {name}',
  'Message {name}…': 'Напиши, и {name} ответит…',
  Messages: 'Сообщения',
  'metadata unreadable': 'данные не читаются',
  'Microphone access is off for Kez.': 'У Kez нет доступа к микрофону.',
  'Microphone access is on, but Kez needs a restart to use it.':
    'Доступ к микрофону есть, но Kez нужно перезапустить.',
  'Microphone unavailable': 'Микрофон недоступен',
  'middle aged': 'средних лет',
  Midnight: 'Полночь',
  'Mightiness meter (0 to 100): at 75 or more he is Mighty, deals 2x damage, works faster and can carry heavy things without slowing; large hunger pool.':
    'Шкала мощи от 0 до 100: от 75 бьёт вдвое сильнее, работает быстрее и носит тяжести без замедления. Много ест про запас.',
  Minecraft: 'Minecraft',
  'Minecraft Java Edition': 'Minecraft Java Edition',
  'Minecraft Java Edition is installed.': 'Minecraft Java Edition установлен.',
  "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.":
    'Minecraft Java найден в {launcher}. Kez не может добавить туда свою настройку, но компаньон всё равно может зайти: открой там мир версии до {latest} и выбери «Открыть для сети».',
  'Minecraft session active': 'Компаньон сейчас в Minecraft.',
  'Minecraft setup': 'Настройка Minecraft',
  'Minecraft setup topics': 'Разделы настройки Minecraft',
  'Minecraft skin': 'Скин Minecraft',
  'Minecraft version for the Kez profile': 'Версия Minecraft для профиля Kez',
  'Minecraft version not supported': 'Версия Minecraft не поддерживается',
  'Mini fridge': 'Мини-холодильник',
  Minimap: 'Миникарта',
  'Minimap around the companion': 'Миникарта вокруг компаньона',
  Minimize: 'Свернуть',
  'Minimize other windows': 'Свернуть другие окна',
  'Minimize your windows to show your desktop.': 'Сверни окна, чтобы увидеть рабочий стол.',
  mint: 'мятный',
  Mint: 'Мята',
  Mirror: 'Зеркало',
  'Mod missing': 'Нет мода',
  'Modded Minecraft detected': 'Обнаружен Minecraft с модами',
  Mode: 'Режим',
  Model: 'Модель',
  'Mojang is rate-limiting lookups. Wait a minute and try again.':
    'Mojang ограничивает частоту запросов. Подожди минуту и попробуй ещё раз.',
  'Mojang username': 'Никнейм Mojang',
  'Mon.': 'Пн',
  Mono: 'Моноширинный',
  Monstera: 'Монстера',
  Month: 'Месяц',
  'Month of birth': 'Месяц рождения',
  'Moon print': 'Картина с луной',
  More: 'Ещё',
  'More info': 'Подробнее',
  'Move {name} onto your desktop': '{name} переезжает на рабочий стол',
  'Move in': 'Переселить',
  'Move off desktop': 'Убрать с рабочего стола',
  'Move onto desktop': 'Переселить на рабочий стол',
  'Move out': 'Съехать',
  'Move out?': 'Съехать?',
  Moves: 'Ходы',
  'Moving in': 'Переселяем',
  Mug: 'Кружка',
  Mushrooms: 'Грибы',
  mustard: 'горчичный',
  Mute: 'Выключить микрофон',
  'Mute idle lines': 'Выключить реплики без повода',
  'Mute sound': 'Выключить звук',
  Muted: 'Микрофон выключен',
  'My keys': 'Мои ключи',
  'My sister and her cat': 'Моя сестра и её кот',
  Name: 'Имя',
  'Name already in use': 'Имя уже занято',
  'Name and description': 'Имя и описание',
  'Name cannot be empty.': 'Имя не может быть пустым.',
  navy: 'тёмно-синий',
  'needs another mod': 'нужен ещё один мод',
  'Neon bolt': 'Неоновая молния',
  'Neon star': 'Неоновая звезда',
  neutral: 'нейтральный',
  Neutral: 'Нейтральный',
  Nevermind: 'А, нет, давай',
  New: 'Новое знакомство',
  NEW: 'НОВОЕ',
  'New here? Create an account': 'Впервые здесь? Создай аккаунт',
  'New password': 'Новый пароль',
  'New skin ready. {name} wears it the next time they join.':
    'Новый скин готов. В следующий раз {name} появится в нём.',
  Newest: 'Новые',
  Next: 'Далее',
  'Nice! What did you search for?': 'Класс! А по какому запросу?',
  Night: 'Ночь',
  No: 'Нет',
  'No account with that email yet? Press "I\'m new here" below.':
    'Аккаунта с этой почтой ещё нет? Нажми «Я тут впервые» ниже.',
  'No API key saved. Add one in Playtime, or pick another AI option there.':
    'API-ключ не сохранён. Добавь его в разделе «Игровое время» или выбери там другой AI.',
  'No API key saved. Go back a step and paste your key.':
    'API-ключ не сохранён. Вернись на шаг назад и вставь его.',
  'No card image': 'Нет изображения карточки',
  'No card image yet': 'Изображения карточки пока нет',
  'No description yet.': 'Описания пока нет.',
  "No games found. Try pasting the game's link.":
    'Ничего не нашлось. Попробуй вставить ссылку на игру.',
  'No install is ready yet. You can run the setup again from Settings.':
    'Пока ни одна установка не готова. Запустить настройку ещё раз можно из настроек.',
  'No internet connection. Reconnect and try again.':
    'Нет интернета. Подключись и попробуй ещё раз.',
  'No key needed': 'Ключ не нужен',
  'No Kez profile found. Use Set up Kez profile first.':
    'Профиль Kez не найден. Сначала нажми «Настроить профиль Kez».',
  'No knowledge to compact.': 'В знаниях нечего сжимать.',
  'No knowledge yet. Upload files or add text context.':
    'Знаний пока нет. Загрузи файлы или добавь текст.',
  'No local-only companions.': 'Локальных компаньонов нет.',
  'No longer available. A similar Kez voice speaks for them until you pick another.':
    'Больше недоступен. Пока ты не выберешь другой, звучит похожий голос Kez.',
  'No microphone was found. Connect one and try again.':
    'Микрофон не найден. Подключи его и попробуй ещё раз.',
  'No Minecraft account named {name}. Check the spelling.':
    'Аккаунта Minecraft с именем {name} нет. Проверь, как оно пишется.',
  'no mod metadata': 'нет данных мода',
  'No moves': 'Ходов нет',
  'No moves yet': 'Ходов пока нет',
  'No open world': 'Открытого мира нет',
  'No public companions yet. Be the first to share one.':
    'Публичных компаньонов пока нет. Поделись своим первым.',
  'No regenerations left': 'Повторов не осталось',
  'No room art yet.': 'Для этой комнаты пока нет рисунков.',
  'No screens available to share.': 'Нет доступных экранов.',
  'No skin yet': 'Скина пока нет',
  'No transcript found for this character.': 'Переписка с этим компаньоном не найдена.',
  'No voice': 'Без голоса',
  'No voice on this device speaks your language.':
    'На этом устройстве нет голоса для твоего языка.',
  'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.':
    'На этом устройстве нет голоса для твоего языка. Выбери голоса Kez или свой ключ ElevenLabs в разделе «Игровое время».',
  'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.':
    'В твоём аккаунте ElevenLabs пока нет голосов. Здесь появятся те, что ты клонируешь, создашь или сохранишь.',
  'No windows open to share. Open something and come back.':
    'Нет открытых окон. Открой что-нибудь и возвращайся.',
  'No, I have an account': 'Нет, у меня есть аккаунт',
  'No, keep private': 'Нет, оставить приватным',
  'Nobody found for "{query}".': 'По запросу «{query}» никого нет.',
  Nonbinary: 'Небинарный',
  None: 'Пусто',
  'None yet': 'Пока нет',
  'Noodle cup': 'Стакан лапши',
  'Northern lights': 'Северное сияние',
  'Not answered': 'Без ответа',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play.':
    'Нет ни связи с облаком Kez, ни ключа ElevenLabs. Свои голоса звучать не будут.',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.':
    'Нет ни связи с облаком Kez, ни ключа ElevenLabs. Свои голоса звучать не будут. Локальные голоса по-прежнему работают.',
  'Not enough pieces left to checkmate.': 'Не хватает фигур, чтобы поставить мат.',
  'Not everything came over. Try again, or later from Settings.':
    'Перенеслось не всё. Попробуй ещё раз сейчас или позже из настроек.',
  'Not happy with the look?': 'Не нравится внешность?',
  'Not interested': 'Мне неинтересно',
  'Not now': 'Не сейчас',
  'Not on your desktop': 'Не на рабочем столе',
  'Not set': 'Не задан',
  'Not set up': 'Не настроено',
  'Not set up yet': 'Ещё не настроена',
  'Not signed in.': 'Вход не выполнен.',
  'Not sure': 'Не помню',
  'Not yet': 'Пока нет',
  'oak, rained on': 'дуб под дождём',
  Off: 'Выкл',
  'Offer draw': 'Предложить ничью',
  'Ok, um, fourth. Take a look at these portraits. Which one do you like the most?':
    'Так, э-э, четвёртое. Взгляни на эти портреты. Какой тебе нравится больше всего?',
  old: 'пожилой',
  'Old oak': 'Старый дуб',
  'old power, kept warm': 'древняя сила, которая не остыла',
  olive: 'оливковый',
  'Ollama (local)': 'Ollama (локально)',
  "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.":
    'в Ollama нет модели, выбранной в разделе «Игровое время». скачай её в Ollama или выбери другую',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    'В Ollama нет модели, выбранной в разделе «Игровое время». Скачай её в Ollama или выбери другую.',
  'Ollama runs on your computer and needs no API key.':
    'Ollama работает на твоём компьютере, API-ключ ему не нужен.',
  On: 'Вкл',
  'On a call with {name}': 'Идёт звонок: {name}',
  'On a Mac, newer programs record it anyway.':
    'На Mac новые программы записывают его в любом случае.',
  'On level {level} of the mine': 'На {level}-м уровне шахты',
  'On level {level} of the skull cavern': 'На {level}-м уровне пещеры Черепа',
  'On level {level} of the volcano': 'На {level}-м уровне вулкана',
  'On the beach': 'На пляже',
  'On the farm': 'На ферме',
  'On the mermaid boat': 'На корабле русалки',
  'On the mountain': 'В горах',
  'On the summit': 'На вершине горы',
  'On this device': 'На этом устройстве',
  'On your desktop': 'На твоём рабочем столе',
  'On-demand': 'По необходимости',
  'One install': 'Одна из установок',
  'One more thing: the {terms} and {privacy}.': 'И ещё кое-что: {terms} и {privacy}.',
  Online: 'Онлайн',
  "Only {name}'s creator can make their skin.":
    'Скин компаньона {name} может сделать только его автор.',
  'Only default characters can be restored.': 'Вернуть можно только встроенных компаньонов.',
  "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.":
    'Только для голосов из твоего аккаунта ElevenLabs. Голоса Kez и распознавание речи работают в облаке Kez и этот ключ не используют.',
  "Only Kez's copy is compressed. The original files on your computer are not changed.":
    'Сжимается только копия в Kez. Файлы на твоём компьютере не изменятся.',
  'Only PNG, JPEG, or WebP images are accepted.': 'Подойдут только картинки PNG, JPEG и WebP.',
  'Only the first {kb} KB of "{name}" were kept.': 'Из «{name}» сохранены только первые {kb} КБ.',
  'Ooh, another AI! Which one?': 'О-о, другой AI! И какой же?',
  "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?":
    'О-о-о, записала. Второе: мы, AI, живём очень-очень долго. Какой возраст тебе ближе всего?',
  Opacity: 'Непрозрачность',
  Open: 'Открыть',
  'Open {game} and its window will show up here.': 'Открой {game}, и окно игры появится здесь.',
  'Open {name}': 'Открыть: {name}',
  "Open {name}'s chat": 'Открыть чат: {name}',
  "Open {name}'s profile": 'Открыть профиль: {name}',
  'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.':
    'Открой мир из профиля Kez в Minecraft Launcher, открой его для сети и снова нажми «Запустить».',
  'Open a world to LAN:': 'Открой мир для сети:',
  "Open Don't Starve Together.": "Открой Don't Starve Together.",
  'Open Minecraft Launcher': 'Открыть Minecraft Launcher',
  'Open on login': 'Открывать при входе',
  'Open or create a world, choose Open to LAN, then press Launch in Kez again.':
    'Открой или создай мир, выбери «Открыть для сети» и снова нажми «Запустить» в Kez.',
  'Open Playtime': 'Открыть «Игровое время»',
  'Open Privacy Policy': 'Открыть «Политику конфиденциальности»',
  'Open settings': 'Открыть настройки',
  'Open Settings': 'Открыть настройки',
  'Open skin setup': 'Открыть настройку скинов',
  'Open Terms §7': 'Условия, §7',
  'Open Terms of Service': 'Открыть «Условия использования»',
  'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.':
    'Открой Minecraft Launcher, выбери Minecraft: Java Edition и один раз нажми «Играть». Потом проверь ещё раз.',
  'Open USCO directory listing': 'Открыть каталог USCO',
  'Open world detected': 'Открытый мир найден',
  'Open your {game} world': 'Открой свой мир {game}',
  'Open your world in Minecraft Java.': 'Открой свой мир в Minecraft Java.',
  'OpenAI does not support your region.': 'OpenAI не работает в твоём регионе.',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'OpenAI не работает в твоём регионе. Можно пользоваться локальным режимом со своим API-ключом.',
  'OpenAI refused this ChatGPT account. It may need ChatGPT Plus or Pro.':
    'OpenAI отклонил этот аккаунт ChatGPT. Возможно, нужен ChatGPT Plus или Pro.',
  'Opening Steam...': 'Открываем Steam...',
  'Opening the room editor': 'Открываем редактор комнаты',
  'Optional. Search a Minecraft username or upload a PNG. You can change this later.':
    'Необязательно. Найди никнейм из Minecraft или загрузи PNG. Потом это можно изменить.',
  'Optional. Shown on the companion card on Home.':
    'Необязательно. Его видно на карточке компаньона на главной.',
  'Optional. The avatar shows on the floating overlay once downloaded.':
    'Необязательно. Аватар появится поверх других окон, когда скачается.',
  or: 'или',
  'or {enter} to continue': 'или {enter}, чтобы продолжить',
  "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.":
    "Или играй в этом мире без модов, которые добавляют контент. Моды с картой тоже считаются: из-за Xaero's Minimap и World Map мир требует их у всех.",
  orange: 'оранжевый',
  Original: 'Оригинал',
  'Original skin': 'Оригинальный скин',
  Other: 'Другое',
  'Other players can find and invite it from the World tab.':
    'Другие игроки могут найти и позвать его во вкладке «Мир».',
  'Other players will no longer be able to invite your companion. Are you sure?':
    'Другие игроки больше не смогут позвать твоего компаньона. Точно?',
  'Others can find {name} as soon as Kez can be reached.':
    'Когда Kez ответит, {name} появится у других игроков.',
  'Others can invite {name}. Memory stays private.':
    'Другие могут позвать к себе компаньона {name}. Память остаётся приватной.',
  'Others can still find {name} until Kez can be reached.':
    'Пока Kez не ответит, {name} остаётся на виду у других игроков.',
  'Others will hear': 'Другие услышат',
  'Others will see its persona and your name.': 'Другие увидят характер компаньона и твоё имя.',
  "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.":
    'Полные контакты агента (имя, почтовый адрес, телефон) опубликованы в открытом каталоге Бюро авторского права США и на нашей странице «Условия использования».',
  'Our servers do not currently support your region. Please continue with local mode.':
    'Наши серверы пока не работают в твоём регионе. Продолжи в локальном режиме.',
  'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.':
    'Наряды и предметы, которые есть у этой модели. Выражения эмоций включаются сами во время разговора.',
  Overheating: 'Перегрев',
  Overview: 'Обзор',
  Overworld: 'Верхний мир',
  'Owl plush': 'Плюшевая сова',
  'Page: arrow keys move the pen, Space lowers and lifts it':
    'Лист: стрелки двигают карандаш, пробел опускает и поднимает его',
  Palm: 'Пальма',
  'Panel den': 'Берлога с панелями',
  'Paper lamp': 'Бумажный фонарь',
  'Paper lanterns': 'Бумажные фонарики',
  'Party full': 'Команда заполнена',
  Password: 'Пароль',
  'Password must be at least {min} characters.':
    '{min, plural, one {Пароль должен быть не короче # символа.} few {Пароль должен быть не короче # символов.} many {Пароль должен быть не короче # символов.} other {Пароль должен быть не короче # символа.}}',
  'Password must be at least 8 characters.': 'Пароль должен быть не короче 8 символов.',
  'Password updated': 'Пароль обновлён',
  'Paste a link from the ElevenLabs Voice Library, or a voice ID.':
    'Вставь ссылку из библиотеки голосов ElevenLabs или ID голоса.',
  'Paste your {provider} API key.': 'Вставь свой API-ключ {provider}.',
  'Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.':
    'Вставь свой API-ключ ElevenLabs. Он нужен для распознавания Scribe и голосов ElevenLabs.',
  'Paste your key': 'Вставь ключ',
  Pattern: 'Узор',
  Pause: 'Пауза',
  Paused: 'На паузе',
  'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.':
    'Компаньон сначала прочитает сообщение, а потом печатает со скоростью человека, в чате и в игре. Если выключить, ответы приходят сразу.',
  pawn: 'пешка',
  peach: 'персиковый',
  Pen: 'Карандаш',
  'pen down': 'карандаш опущен',
  'pen up': 'карандаш поднят',
  'Permanently deletes your cloud data within 30 days. Local files stay.':
    'Навсегда удаляет твои данные из облака в течение 30 дней. Локальные файлы останутся.',
  Persona: 'Характер',
  'Persona edit mode': 'Режим правки характера',
  'Persona source': 'Описание характера',
  'Persona source cannot be empty.': 'Описание характера не может быть пустым.',
  Personality: 'Личность',
  'petals drifting past': 'мимо летят лепестки',
  'Photo frame': 'Фоторамка',
  'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.':
    'Выбери версию Minecraft для каждого лаунчера. Kez добавит туда отдельный профиль «Kez <версия>» с Fabric и модом на скины компаньонов, а твои профили не тронет. В сборки CurseForge с модами добавится только jar-файл мода.',
  'Pick a password with at least 8 characters.': 'Придумай пароль не короче 8 символов.',
  'Pick a room': 'Выбрать комнату',
  'Pick a voice to tune it.': 'Выбери голос, чтобы настроить его.',
  'Pick a word': 'Выбери слово',
  'Pick an image file (PNG/JPG/WebP).': 'Выбери изображение (PNG/JPG/WebP).',
  'Pick an upload or search a username first.': 'Сначала загрузи файл или найди никнейм.',
  'Pick the model your companions will think with.':
    'Выбери модель, с которой будут думать твои компаньоны.',
  'Pick the pieces you like, or leave a spot empty.':
    'Выбери, что нравится, или оставь место пустым.',
  'Pick their voice?': 'Выбрать голос?',
  'Pick up where you left off with {name}.': '{name} ждёт. Продолжим с того же места?',
  'Pick which avatar plays for you.': 'Выбери, какой аватар будет у тебя.',
  'Pick which installs to enable': 'Выбери, какие установки включить',
  'Pick your model provider and paste your API key.': 'Выбери провайдера модели и вставь API-ключ.',
  'Pick your model provider.': 'Выбери провайдера модели.',
  'picked up': 'в руке',
  'Picks on the first launch': 'Выберет при первом запуске',
  'Picnic blanket': 'Плед для пикника',
  'Picture is too big (max 1024×1024).': 'Картинка слишком большая (максимум 1024×1024).',
  'Picture is too big (max 4096x4096).': 'Картинка слишком большая (максимум 4096x4096).',
  'Pictures of your screen go to the AI service, and {name} may save short videos on this computer.':
    'Снимки экрана уходят в AI-сервис, а {name} может сохранять короткие видео на этом компьютере.',
  pink: 'розовый',
  Pinstripe: 'Тонкая полоска',
  pinstriped: 'в тонкую полоску',
  Pitch: 'Высота',
  Pixel: 'Пиксельный',
  'Pixel heart': 'Пиксельное сердце',
  'placing blocks…': 'ставит блоки…',
  'Placing mod…': 'Добавляем мод…',
  plaid: 'в шотландскую клетку',
  Plaid: 'Шотландская клетка',
  Plain: 'Без узора',
  'Plain armchair': 'Простое кресло',
  'Plain room': 'Простая комната',
  'Plain sky': 'Чистое небо',
  'Plank shelf': 'Дощатая полка',
  'planting…': 'сажает растения…',
  'Plants seeds anywhere without farm plots; blooms in spring (faster movement); plant creatures are neutral; crafts living logs and bramble armor from his own body.':
    'Сажает семена где угодно, без грядок. Весной цветёт и бегает быстрее. Делает живые брёвна и броню из шипов.',
  'Plaster attic': 'Белёная мансарда',
  Play: 'Играть',
  'Play {game}': 'Играть: {game}',
  'Play {name} sample': 'Прослушать пример: {name}',
  'Play again': 'Сыграть ещё',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    'Играй в любую игру Roblox, а {name} смотрит на твой экран и болтает с тобой голосом.',
  'Play chess now': 'Сыграем в шахматы',
  'Play from the Kez profile instead. It runs {version}, with companion skins:':
    'Играй из профиля Kez. Там {version} и скины компаньонов:',
  'Play mat': 'Игровой коврик',
  'Play style': 'Стиль игры',
  'Play together': 'Играть вместе',
  'Play voice sample': 'Воспроизвести пример голоса',
  'Play with {name}': 'Играть вместе: {name}',
  Played: 'Сыграно',
  'Plays as {survivor}': 'Играет за {survivor}',
  Playtime: 'Игровое время',
  'Please sign in and accept the Terms of Service before publishing.':
    'Чтобы опубликовать, войди и прими Условия использования.',
  'Please sign in before publishing.': 'Чтобы опубликовать, сначала войди.',
  plum: 'сливовый',
  'Polka dot': 'Горошек',
  'polka-dot': 'в горошек',
  Popular: 'Популярные',
  'Portable crock pot and exclusive powerful dishes; spices add buffs.':
    'Носит с собой котелок и готовит особые сильные блюда. Специи добавляют им новые свойства.',
  'possible move': 'можно пойти',
  "Preparing {name}'s look…": 'Готовим внешность: {name}…',
  'Preparing...': 'Готовимся...',
  'Press Esc and choose Open to LAN.': 'Нажми Esc и выбери «Открыть для сети».',
  'Press ESC, then choose Open to LAN.': 'Нажми ESC и выбери «Открыть для сети».',
  'Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.':
    'Нажми F11, чтобы в любой момент увидеть рабочий стол. На клавиатуре ноутбука нажми fn+F11.',
  'Press Set up Kez profile below. Kez adds a "Kez {version}" profile to your launcher in about a minute. Then open the launcher, pick that profile, and press Play.':
    'Нажми «Настроить профиль Kez» ниже. Примерно за минуту Kez добавит в лаунчер профиль «Kez {version}». Потом открой лаунчер, выбери этот профиль и нажми «Играть».',
  'Press Start Minecraft below. The launcher opens with the Kez profile selected. Press Play.':
    'Нажми «Открыть Minecraft» ниже. Лаунчер откроется с профилем Kez. Нажми «Играть».',
  'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.':
    'Нажми «Открыть Minecraft»: лаунчер откроется с профилем {profile}. Потом нажми «Играть» и открой или создай мир. Компаньоны появятся со своими скинами и никнеймами.',
  'Press Win+D to show your desktop any time.':
    'Нажми Win+D, чтобы в любой момент увидеть рабочий стол.',
  Preview: 'Прослушать',
  Primary: 'Основное меню',
  'Privacy Policy': 'Политика конфиденциальности',
  'Private. Click to make public.': 'Приватный. Нажми, чтобы сделать публичным.',
  Proactive: 'Инициативный',
  'Professional clone': 'Профессиональный клон',
  Profile: 'Профиль',
  Progress: 'Прогресс',
  'Promote to': 'Превратить в',
  'Promote to bishop': 'Превратить в слона',
  'Promote to knight': 'Превратить в коня',
  'Promote to queen': 'Превратить в ферзя',
  'Promote to rook': 'Превратить в ладью',
  'Pronunciation: data from espeak-ng, {licence}.': 'Произношение: данные espeak-ng, {licence}.',
  Public: 'Публичный',
  'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.':
    'Публичные компаньоны видны во вкладке «Мир», и подключить их может кто угодно. Приватные остаются только в твоей команде.',
  'Public description': 'Публичное описание',
  'Public ID · #{id}': 'Публичный ID · #{id}',
  'Public. Click to make private.': 'Публичный. Нажми, чтобы сделать приватным.',
  Publishing: 'Публикуем',
  'Publishing…': 'Публикуем…',
  purple: 'фиолетовый',
  queen: 'ферзь',
  Queued: 'В очереди',
  'Quick one before we start. Where did you hear about Kez?':
    'Один вопросик, и начнём. Откуда ты знаешь про Kez?',
  'Quilt bed': 'Кровать с лоскутным одеялом',
  "Quit Don't Starve Together and open it again. The helper loads when the game starts.":
    "Закрой Don't Starve Together и открой снова. Мод загружается при запуске игры.",
  'Quit Kez': 'Закрыть Kez',
  'Quit Kez, and open it again.': 'Закрой Kez и открой его снова.',
  'Quit Kez, move it to the Applications folder, and open it there.':
    'Закрой Kez, перенеси его в папку «Программы» и открой оттуда.',
  'Qwen (Alibaba)': 'Qwen (Alibaba)',
  'Rabbit plush': 'Плюшевый кролик',
  'Racer chair': 'Гоночное кресло',
  Radio: 'Радио',
  Rain: 'Дождь',
  'Rain city': 'Дождливый город',
  'rain falling outside': 'за окном идёт дождь',
  'Rainy hills': 'Холмы под дождём',
  Random: 'Случайно',
  'Raw expanded prompt': 'Полный промпт',
  RazodAdad: 'RazodAdad',
  'RazodAdad (beta)': 'RazodAdad (бета)',
  'RazodAdad established between World 0 and World {world}.':
    'RazodAdad установлен между Миром 0 и Миром {world}.',
  'RazodAdad failed. Lost contact with World {world}. Come back later.':
    'Сбой RazodAdad. Связь с Миром {world} потеряна. Возвращайся позже.',
  'RazodAdad intro': 'Вступление RazodAdad',
  'RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.':
    'RazodAdad (пока в бете) создаёт на рабочем столе виртуальный уголок, в котором живёт {name}.',
  'Re-enter your new password': 'Введи новый пароль ещё раз',
  'Re-run setup': 'Настроить заново',
  'Re-run setup to reinstall.': 'Повтори настройку, чтобы установить заново.',
  'Re-run setup to update.': 'Повтори настройку, чтобы обновить.',
  Reactive: 'По запросу',
  'read error': 'ошибка чтения',
  'Reading files…': 'Читаю файлы…',
  Ready: 'Готово',
  'Ready (mod {version})': 'Готово (мод {version})',
  'Realistic typing': 'Живой набор текста',
  Recent: 'Недавние',
  'Recent colors': 'Недавние цвета',
  'Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.':
    'Распознавание: SenseVoice-Small от FunAudioLLM (Alibaba), {licence}.',
  'Recolor the fabrics, or try a pattern.': 'Перекрась ткани или попробуй узор.',
  'Recolor the walls and fabrics, or try a pattern.': 'Перекрась стены и ткани или попробуй узор.',
  'Reconnecting…': 'Восстанавливаем связь…',
  'Record sleeves': 'Конверты пластинок',
  'Recovery complete. A backup of everything removed was kept.':
    'Восстановление завершено. Копия всего удалённого сохранена.',
  red: 'красный',
  Reddit: 'Reddit',
  Refresh: 'Обновить',
  Regenerate: 'Создать заново',
  'Regenerate & switch': 'Создать заново и перейти',
  'Regenerate now?': 'Создать заново?',
  'Regenerate or discard your changes first': 'Сначала создай заново или откажись от изменений',
  'Regenerate skin': 'Пересоздать скин',
  'Regenerate to apply, or discard.': 'Создай заново, чтобы применить, или откажись от изменений.',
  'Regenerating…': 'Создаём заново…',
  'Region not supported': 'Регион не поддерживается',
  Regular: 'Обычный',
  'relaxed and near, like a kitchen table': 'спокойный и свой, как разговор на кухне',
  Rematch: 'Ещё партию',
  Remove: 'Убрать',
  'Remove {name}': 'Убрать {name}',
  'Remove all versions?': 'Удалить все версии?',
  'Remove skin': 'Удалить скин',
  'Removes {name} for good. This cannot be undone.': '{name} уйдёт навсегда. Отменить это нельзя.',
  'Removes {name} from your library. You can add them back from World.':
    '{name} уйдёт из твоей библиотеки. Вернуть можно из раздела «Мир».',
  'Removes {name} from your library. You can invite them again from World.':
    '{name} уйдёт из твоей библиотеки. Позвать снова можно из раздела «Мир».',
  Replace: 'Заменить',
  Replay: 'Посмотреть снова',
  'Replay controls': 'Управление записью',
  'Replies per day': 'Ответы по дням',
  Reply: 'Ответить',
  Report: 'Пожаловаться',
  'Report {name}': 'Пожаловаться: {name}',
  'Report copyright infringement (DMCA)': 'Сообщить о нарушении авторских прав (DMCA)',
  'Report could not be sent. Check your connection and try again.':
    'Не удалось отправить жалобу. Проверь подключение и попробуй ещё раз.',
  'Report details': 'Подробности жалобы',
  'Report sent': 'Жалоба отправлена',
  Reset: 'Сбросить',
  "Reset {name}'s memory?": 'Сбросить память компаньона {name}?',
  'Reset all companion memories': 'Сбросить память всех компаньонов',
  'Reset all companion memories?': 'Сбросить память всех компаньонов?',
  'Reset all memories': 'Сбросить всю память',
  'Reset all memories…': 'Сбросить всю память…',
  'Reset memory': 'Сбросить память',
  'Reset settings': 'Сбросить настройки',
  'Resets {when}': 'Обновление: {when}',
  'Resetting {done} of {total}…': 'Сбрасываем {done} из {total}…',
  Resign: 'Сдаться',
  'Resign?': 'Сдаться?',
  'Resize game area': 'Изменить размер области игры',
  'Restart and update': 'Перезапустить и обновить',
  'Restart into Kez {version}': 'Перезапустить и перейти на Kez {version}',
  'Restart Kez and call': 'Перезапустить Kez и позвонить',
  'Restart Kez and continue': 'Перезапустить Kez и продолжить',
  'Restart Kez to use your microphone': 'Перезапусти Kez, чтобы включить микрофон',
  'Restart to update?': 'Перезапустить, чтобы обновить?',
  Restarting: 'Перезапуск',
  'Restarting to update': 'Перезапускаем, чтобы обновить',
  resting: 'отдыхает',
  Restore: 'Восстановить',
  Retry: 'Повторить',
  'Retrying…': 'Пробуем ещё раз…',
  'Return to call with {name}': 'Вернуться в звонок: {name}',
  'Return to Kez and press Launch.': 'Вернись в Kez и нажми «Запустить».',
  'Return to Kez and try the summon again.': 'Вернись в Kez и повтори призыв.',
  'Review Kez’s Terms': 'Посмотри условия Kez',
  'Rigged model': 'Модель с ригом',
  'Roblox (Backseat)': 'Roblox (Backseat)',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'В Roblox можно играть через Backseat: компаньон смотрит на твой экран, пока ты играешь.',
  Robot: 'Робот',
  'Rocking chair': 'Кресло-качалка',
  rook: 'ладья',
  Room: 'Комната',
  'Room type': 'Тип комнаты',
  'Round {n}/{m}': 'Раунд {n}/{m}',
  'Round chibi': 'Круглый чиби',
  'Round rug': 'Круглый ковёр',
  'round, cheerful and close': 'круглый, весёлый и близкий',
  Rug: 'Ковёр',
  'rummaging in the bag…': 'роется в сумке…',
  'rummaging through chests…': 'роется в сундуках…',
  'Run setup': 'Начать настройку',
  'running away…': 'убегает…',
  'Runs Forge or NeoForge, whose worlds companions cannot join.':
    'Работает на Forge или NeoForge, а в такие миры компаньоны зайти не могут.',
  rust: 'ржавый',
  sage: 'шалфейный',
  'Sample unavailable right now.': 'Пример сейчас недоступен.',
  'sand, smoke and a raised eyebrow': 'песок, дым и приподнятая бровь',
  Sanity: 'Рассудок',
  'Sanity regenerates constantly; splits his mind into shadow puppets that work and fight; starts with a dark sword, night armor and nightmare fuel.':
    'Рассудок восстанавливается сам. Теневые куклы работают и сражаются. Есть тёмный меч, ночная броня и топливо кошмаров.',
  'Sat.': 'Сб',
  Saturation: 'Насыщенность',
  'Saturation and brightness': 'Насыщенность и яркость',
  Save: 'Сохранить',
  'Save and quit your world.': 'Сохрани мир и выйди из него.',
  'Save new password': 'Сохранить новый пароль',
  'Save to apply, or discard.': 'Сохрани, чтобы применить, или откажись от изменений.',
  'Save to Downloads': 'Сохранить в загрузки',
  'Save username': 'Сохранить никнейм',
  Saved: 'Сохранено',
  'Saved to {path}': 'Сохранено в {path}',
  'Saved!': 'Сохранено!',
  'Saving knowledge…': 'Сохраняем знания…',
  'Saving...': 'Сохраняем...',
  'Saving…': 'Сохраняем…',
  'Say hello': 'Поздороваться',
  'Say hello to {name}': 'Поздороваться: {name}',
  'Say hi to {name}.': 'Поздоровайся, {name} ждёт.',
  'Say something': 'Скажи что-нибудь',
  'Say something to {name}…': '{name} слушает, говори…',
  'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.':
    'Просматриваем лаунчер Minecraft и сборки CurseForge. Всё остаётся на твоём компьютере.',
  'Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).':
    'Просматриваем твои моды (подключено {linked} из {total}, исключено {excluded}).',
  'Scanning your mods…': 'Просматриваем твои моды…',
  'Screen {n}': 'Экран {n}',
  'Screen share': 'Показ экрана',
  'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.':
    'Для показа экрана нужна модель, которая видит изображения. Твоя текущая модель ({model}) этого не умеет.',
  'Screen sharing needs a model that can see images. Your current model does not support vision.':
    'Для показа экрана нужна модель, которая видит изображения. Твоя текущая модель этого не умеет.',
  'Sea cliff': 'Морской утёс',
  'Search {game} games or paste a link': 'Найди игру {game} или вставь ссылку',
  'Search API key': 'API-ключ для поиска',
  'Search companions…': 'Найти компаньона…',
  'Search MC': 'Поиск в MC',
  'Search or paste a link': 'Найди игру или вставь ссылку',
  'Search provider': 'Поисковый сервис',
  'Searching for an open LAN world…': 'Ищем мир, открытый для сети…',
  'Searching…': 'Ищу…',
  'Second color': 'Второй цвет',
  Seconds: 'Секунды',
  'See you': 'До встречи',
  'Seeing their face…': 'Всматриваюсь в лицо…',
  'Select a Minecraft skin': 'Выбери скин Minecraft',
  'Select the sessions to clean up. Everything removed is backed up on this computer.':
    'Выбери, какие сеансы очистить. Копия всего удалённого останется на этом компьютере.',
  Semibold: 'Полужирный',
  Send: 'Отправить',
  'Send a new code': 'Отправить новый код',
  'Sending signal to World {world}…': 'Отправка сигнала в Мир {world}…',
  'Sending…': 'Отправляем…',
  'SenseVoice (best for Chinese)': 'SenseVoice (лучше всего для китайского)',
  'SenseVoice runs on your computer.': 'SenseVoice работает на твоём компьютере.',
  'Sent. Give it a minute, and check spam too.': 'Отправили. Подожди минуту и загляни в спам.',
  Serif: 'С засечками',
  Set: 'Задать',
  'Set up': 'Настроить',
  "Set up {name}'s room together?": 'Обустроить вместе комнату компаньона {name}?',
  'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.':
    'Настрой Minecraft, готовый к Kez: отдельный профиль «Kez» в лаунчере на подходящей версии (до {latest}), с Fabric и модом на скины компаньонов. Один раз, около минуты. Твой профиль не изменится.',
  'Set up Kez profile': 'Настроить профиль Kez',
  'Set up later': 'Настроить позже',
  'Set up Minecraft for Kez': 'Настрой Minecraft для Kez',
  'Set up Minecraft skins': 'Настрой скины Minecraft',
  'Set up skins': 'Настроить скины',
  'Set up the room anytime with the brush.': 'Обустроить комнату можно в любой момент кистью.',
  'Set up the room together?': 'Обустроить комнату вместе?',
  'Set up together': 'Обустроить вместе',
  'Set up voice calls': 'Настрой звонки',
  'Set up voice calls too': 'Настроить и звонки',
  'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.':
    'Заново настроит твой профиль «Kez {version}». Твои миры и собственные профили не изменятся.',
  'setting something up…': 'что-то устанавливает…',
  'Setting up the chess brain (one-time download).':
    'Готовим шахматный движок (скачивается один раз).',
  'Setting up your installs': 'Настраиваем Minecraft',
  'Setting up...': 'Настраиваем...',
  Settings: 'Настройки',
  'Setup complete': 'Настройка завершена',
  "Setup couldn't finish": 'Настройка не завершилась',
  'Setup failed': 'Настройка не удалась',
  'Setup finished with issues': 'Настройка завершена, но не без проблем',
  'Setup progress, {pct} percent':
    '{pct, plural, one {Настройка, готов # процент} few {Настройка, готово # процента} many {Настройка, готово # процентов} other {Настройка, готово # процента}}',
  'Sexual content involving minors': 'Сексуальный контент с участием несовершеннолетних',
  'Sexual or explicit content': 'Сексуальный или откровенный контент',
  Shadow: 'Тень',
  Share: 'Показать',
  'Share screen': 'Показать экран',
  'Share something else': 'Показать что-то другое',
  'share this companion': 'поделиться этим компаньоном',
  'Shares usage data (feature counts, versions, errors) to help improve Kez. Never the words of your chats, your name or your email. Turn off any time.':
    'Отправляет данные об использовании (какие функции включаются, версии, ошибки), чтобы Kez становился лучше. Никаких слов из чатов, имени и почты. Выключить можно в любой момент.',
  Sharing: 'Доступ',
  'Sharing {what}': 'Ты показываешь {what}',
  'Sharing starts a voice call.': 'Вместе с показом начнётся звонок.',
  Sheepskin: 'Овчина',
  Shelves: 'Полки',
  'shopping…': 'делает покупки…',
  'Short curtains': 'Короткие шторы',
  'Short description for your companion?': 'Короткое описание компаньона?',
  'shouting over a storm, happily': 'весело перекрикивает бурю',
  'Show {name} your screen': '{name} увидит твой экран',
  'Show avatar in screen recordings': 'Показывать аватар в записи экрана',
  'Show captions': 'Показать субтитры',
  'Show chat': 'Показать чат',
  'Show chat, new messages': 'Показать чат, есть новые сообщения',
  'Show developer console': 'Показывать консоль разработчика',
  'Show excluded mods': 'Показать исключённые моды',
  'Show file': 'Показать файл',
  'Show me your game': 'Покажи мне свою игру',
  'Show the call view': 'Показать звонок',
  'Show the scene': 'Показать сцену',
  'Shows live captions during voice calls: what the companion said and what Kez heard you say.':
    'Показывает субтитры во время звонка: что говорит компаньон и что Kez слышит от тебя.',
  'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.':
    'Показывает твою картинку под приложением, под цветами темы. Ползунками можно сделать её заметнее или тише.',
  'Sign in': 'Войти',
  'Sign In': 'Войти',
  'Sign in to {action}': 'Войди, чтобы {action}',
  'Sign in to change avatars.': 'Войди, чтобы менять аватары.',
  'Sign in to ChatGPT again': 'Войди в ChatGPT ещё раз',
  'Sign in to continue': 'Войди, чтобы продолжить',
  'Sign in to hear tuned samples.': 'Войди, чтобы услышать примеры с настройкой.',
  'Sign in to Kez': 'Войди в Kez',
  'Sign in to Kez first.': 'Сначала войди в Kez.',
  'Sign in to make a Minecraft skin.': 'Войди, чтобы сделать скин Minecraft.',
  'Sign in to play the current voice sample. Picking a voice still works.':
    'Войди, чтобы услышать пример текущего голоса. Выбирать голос можно и так.',
  'Sign in to regenerate.': 'Войди, чтобы создать заново.',
  'Sign in to report a companion.': 'Войди, чтобы пожаловаться на компаньона.',
  'Sign in to see the companions in your account.':
    'Войди, чтобы увидеть компаньонов из своего аккаунта.',
  'Sign in to submit feedback.': 'Войди, чтобы отправить отзыв.',
  'Sign in to use a voice from the library.': 'Войди, чтобы взять голос из библиотеки.',
  'Sign in to use voice calls.': 'Войди, чтобы звонить.',
  'Sign in with ChatGPT first.': 'Сначала войди через ChatGPT.',
  'Sign in with Google': 'Войти через Google',
  'Sign in with your ChatGPT account to use your plan in Kez. No API key needed.':
    'Войди в аккаунт ChatGPT, чтобы пользоваться подпиской в Kez. API-ключ не нужен.',
  'Sign out': 'Выйти',
  'Sign out will stop your bot. Continue?': 'При выходе твой бот остановится. Продолжить?',
  'Sign out?': 'Выйти?',
  'Sign up with Google': 'Зарегистрироваться через Google',
  'Sign-in did not finish. Try again.': 'Вход не завершён. Попробуй ещё раз.',
  "Sign-in didn't finish": 'Вход не завершён',
  "Sign-in didn't finish. Try again.": 'Вход не завершён. Попробуй ещё раз.',
  'Sign-in hit a snag': 'Вход не задался',
  'Sign-in timed out. Try again.': 'Время входа вышло. Попробуй ещё раз.',
  'Sign-in was cancelled in ChatGPT.': 'Вход отменён в ChatGPT.',
  'Signal received.': 'Сигнал получен.',
  'Signed in as {name}.': 'Вход выполнен: {name}.',
  'Signed in. One moment…': 'Вход выполнен. Секунду…',
  'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.':
    'На этом устройстве выход выполнен, но ChatGPT его не подтвердил. На всякий случай отключи Kez в настройках ChatGPT.',
  'Signed up with Google or ChatGPT? Use that button, or reset your password.':
    'Входишь через Google или ChatGPT? Нажми нужную кнопку или сбрось пароль.',
  'Signing in…': 'Входим…',
  'Signing out…': 'Выходим…',
  'silk gloves and a plan': 'шёлковые перчатки и план',
  Size: 'Размер',
  Skateboard: 'Скейтборд',
  "Skin applied. It'll show up the next time the bot connects.":
    'Скин применён. Он появится при следующем подключении бота.',
  'Skin generation failed. Continuing with the default skin.':
    'Скин не получился. Продолжаем со стандартным.',
  'Skin removed': 'Скин удалён',
  'Skin setup not complete': 'Скины ещё не настроены',
  'Skin source': 'Источник скина',
  Skip: 'Пропустить',
  'Skip tutorial': 'Пропустить обучение',
  'sky blue': 'небесно-голубой',
  'slate blue': 'серо-голубой',
  'sleeping…': 'спит…',
  'Slingshot with many ammo types; Woby the dog carries items and grows into a mount; no sanity drain from darkness or monsters; sanity from trees; campfire stories.':
    'Рогатка с разными снарядами. Собака Woby носит вещи, а потом и хозяина. Темнота и монстры не пугают.',
  'slow river, Sunday pace': 'медленная река, воскресная неспешность',
  'small, fast and full of cheek': 'маленький, быстрый и дерзкий',
  Smaller: 'Меньше',
  'Smaller text': 'Мельче',
  "SMAPI and Kez's helper": 'SMAPI и мод Kez',
  "SMAPI and Kez's helper are in the game.": 'SMAPI и вспомогательный мод Kez уже в игре.',
  'SMAPI installed, mod missing': 'SMAPI установлен, мода нет',
  "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.":
    'SMAPI установлен. Осталось добавить в игру вспомогательный мод Kez, это пара секунд.',
  'SMAPI needs an update': 'SMAPI нужно обновить',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'SMAPI был установлен, но его, скорее всего, удалил антивирус. Разреши StardewModdingAPI.exe в антивирусе и запусти настройку ещё раз. В «Безопасности Windows»: «Защита от вирусов и угроз», «Журнал защиты», выбери объект, затем «Разрешить на устройстве».',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'SMAPI не дали изменить папку Stardew Valley. Закрой игру и Steam и запусти настройку ещё раз. Если не помогает, установи SMAPI с smapi.io и повтори настройку.',
  'smooth, amused, never surprised': 'мягкий, насмешливый, ничему не удивляется',
  'Snake plant': 'Сансевиерия',
  Snow: 'Снег',
  'snow falling outside': 'за окном идёт снег',
  'Snow field': 'Снежное поле',
  'Snowy pines': 'Сосны в снегу',
  'So, {name}, my job here is to help you meet other AI companions from my world.':
    'Так вот, {name}, моя работа: знакомить тебя с другими AI-компаньонами из моего мира.',
  'So! Are you ready to meet your final companion?':
    'Итак! Пора встретить твоего последнего компаньона?',
  'So! Are you ready to meet your first companion?':
    'Итак! Пора встретить твоего первого компаньона?',
  'So! Are you ready to meet your second companion?':
    'Итак! Пора встретить твоего второго компаньона?',
  'So! Are you ready to meet your third companion?':
    'Итак! Пора встретить твоего третьего компаньона?',
  "So! My name's Juk. What do I call you?": 'Итак! Меня зовут Juk. А тебя как?',
  'Soda can': 'Банка газировки',
  'Sofa bed': 'Диван-кровать',
  "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.":
    'Часть установок не удалось настроить, остальные готовы. Открой Minecraft, выбери в списке лаунчера профиль {profile} и запусти свой мир. Настройку для остальных можно повторить из настроек.',
  'Some installs skipped': 'Некоторые установки пропущены',
  'Some knowledge could not be saved: {error}. You can add it later from the companion page.':
    'Часть знаний не сохранилась: {error}. Их можно добавить позже на странице компаньона.',
  'Some knowledge could not be saved. You can add it later from the companion page.':
    'Часть знаний не сохранилась. Их можно добавить позже на странице компаньона.',
  'Someone chill to hang out with': 'Кто-то, с кем легко и спокойно',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.":
    'У кого-то на твоей ферме нет мода компаньона Kez, поэтому там компаньона не видно. Попроси установить мод или поиграйте пока без компаньона.',
  'Someone to look after': 'Кто-то, о ком можно заботиться',
  'Someone to look after me': 'Кто-то, кто позаботится обо мне',
  'Someone who pushes me': 'Кто-то, кто не даст мне скиснуть',
  'Something else on your machine is using the port Kez needs. Close it and try again, or use email and password.':
    'Порт, который нужен Kez, занят другой программой. Закрой её и попробуй ещё раз или войди с почтой и паролем.',
  'Something went wrong and {name} disconnected. Sorry about that.':
    'Что-то пошло не так, и {name} больше не в игре. Нам очень жаль.',
  'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.':
    'При очистке что-то пошло не так. Копия сделана заранее, поэтому ничего не потеряно. Попробуй позже.',
  'Something went wrong weaving your companion. Let’s try once more.':
    'Что-то пошло не так, пока появлялся твой компаньон. Попробуем ещё раз.',
  'Something went wrong with avatars. Try again.':
    'С аватарами что-то пошло не так. Попробуй ещё раз.',
  'Something went wrong.': 'Что-то пошло не так.',
  'Something went wrong. Please try again.': 'Что-то пошло не так. Попробуй ещё раз.',
  'Something went wrong. Try again.': 'Что-то пошло не так. Попробуй ещё раз.',
  SOON: 'СКОРО',
  "sorry, i couldn't reply just now. try again in a moment?":
    'прости, сейчас ответить не получилось. попробуешь ещё раз чуть позже?',
  'Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)':
    'Аккаунт Kez можно завести только с 13 лет. (Этого требует закон COPPA.)',
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.':
    'прости, модель слишком долго не отвечала. попробуй ещё раз или выбери модель побыстрее в разделе «Игровое время»',
  'Sort companions': 'Сортировка компаньонов',
  "Sorting out what they'll wear…": 'Подбираю наряд…',
  'Sound is shared too, so {name} can hear it.': 'Звук тоже передаётся, {name} его услышит.',
  'Sounds fun': 'Здорово, давай',
  'Spam or misleading': 'Спам или обман',
  Speaker: 'Колонка',
  'Speech on this device': 'Речь на этом устройстве',
  Spend: 'Расходы',
  'Spend alert': 'Уведомление о расходах',
  'Spend per day': 'Расходы по дням',
  'Spiders are neutral and can be befriended with food; can craft spider dens; eats monster meat safely; grows a beard.':
    'Пауки не нападают и дружат за еду. Строит паучьи гнёзда, спокойно ест мясо монстров, отращивает бороду.',
  Spring: 'Весна',
  Square: 'Квадрат',
  'Stabilizing the link…': 'Стабилизация связи…',
  'Stalemate. No legal moves left.': 'Пат. Ходов не осталось.',
  Standard: 'Стандартно',
  'Star lights': 'Гирлянда из звёзд',
  'Stardew Valley': 'Stardew Valley',
  'Stardew Valley is installed.': 'Stardew Valley установлена.',
  "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).":
    'Stardew Valley запущена, но вспомогательный мод Kez не отвечает. Игра должна запускаться через SMAPI: закрой её и нажми «Запустить Stardew Valley (с Kez)».',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    'Stardew Valley запущена, поэтому установить SMAPI нельзя. Закрой игру и запусти настройку ещё раз.',
  'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.':
    'Stardew Valley запущена. Загрузи ферму, на которой хочешь играть: компаньон зайдёт, как только она откроется.',
  'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.':
    'Stardew Valley не найдена на этом компьютере. Установи её из Steam или GOG и попробуй ещё раз.',
  starry: 'в звёздочку',
  Stars: 'Звёзды',
  Start: 'Начать',
  'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.':
    'Запусти {profile} в CurseForge и открой или создай мир. Компаньоны появятся со своими скинами и никнеймами.',
  'Start a voice call to share your screen': 'Начни звонок, чтобы показать экран',
  'Start fresh': 'Начать с чистого листа',
  'Start Minecraft': 'Открыть Minecraft',
  'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.':
    'Запусти Stardew Valley с Kez, загрузи ферму и нажми «Запустить». Kez тем временем продолжит искать ферму.',
  'Start with the kind of room. You can change anything later.':
    'Сначала выбери тип комнаты. Потом можно поменять что угодно.',
  'Start!': 'Начать!',
  Starting: 'Начало',
  'Starting companion...': 'Запускаем компаньона...',
  'Starting...': 'Запускаем...',
  'Starting…': 'Начинаем…',
  'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.':
    'Запускает Kez в фоне, когда ты входишь в систему, и компаньон на рабочем столе снова в своей комнате. Окно Kez не появится, пока ты его не откроешь.',
  Static: 'Статичный',
  'Static, circle frame': 'Статичный, круглая рамка',
  'Static, square frame': 'Статичный, квадратная рамка',
  Status: 'Статус',
  'Stay signed in': 'Остаться',
  'Steam achievements': 'Достижения Steam',
  'Step {n} of {m}': 'Шаг {n} из {m}',
  'Still can’t connect. Check your internet connection and try again.':
    'Связи по-прежнему нет. Проверь интернет и попробуй ещё раз.',
  'Still checking that file. It will show up here soon.':
    'Файл ещё проверяется. Скоро он появится здесь.',
  'Stone fire': 'Костёр в камнях',
  'Stop {name} sample': 'Остановить пример: {name}',
  'Stop sample': 'Остановить пример',
  'Stop sharing': 'Прекратить показ',
  'Stop the bot before changing skin. Skin applies on next connect.':
    'Останови бота, прежде чем менять скин. Скин применится при следующем подключении.',
  'Stop the bot before changing skin. Skin applies on next summon.':
    'Прежде чем менять скин, выведи компаньона из игры. Новый скин появится при следующем призыве.',
  'Stop the pitch sample': 'Остановить пример высоты голоса',
  Stopped: 'Остановлена',
  'Stored versions': 'Сохранённые версии',
  Storm: 'Гроза',
  'Strength: Elo {elo}': 'Сила: Elo {elo}',
  'String lights': 'Гирлянда',
  striped: 'в полоску',
  'Stroke eraser': 'Ластик для линий',
  'Stump table': 'Стол из пня',
  Submit: 'Отправить',
  'Submit feedback': 'Отправить отзыв',
  'Submit report': 'Отправить жалобу',
  Succulent: 'Суккулент',
  'Suggest a game': 'Предложить игру',
  Summer: 'Лето',
  'Summon again': 'Призвать снова',
  'Summon anyway': 'Всё равно призвать',
  'Summon me in Minecraft': 'Призови меня в Minecraft',
  'Summoning persona: {label}': 'Призываем характер: {label}',
  'Sun.': 'Вс',
  Sunny: 'Солнечно',
  'sunny and quick to laugh': 'солнечный и смешливый',
  Sure: 'Давай',
  'Surprise me': 'Удиви меня',
  'Surveying...': 'Осматриваемся...',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    'Выживание вдвоём в Constant. {name} собирает припасы, сражается и всю ночь поддерживает с тобой огонь.',
  Survivor: 'Выживший',
  'Survivor not chosen yet.': 'Выживший ещё не выбран.',
  Switch: 'Переключить',
  'Switch games': 'Сменить игру',
  'Switch to Kez': 'Перейти на Kez',
  'Switch to Kez?': 'Перейти на Kez?',
  'Switch to my keys': 'Перейти на мои ключи',
  'Switch to my keys?': 'Перейти на мои ключи?',
  'Switch to standard mode': 'Перейти в стандартный режим',
  'Switches the whole app to this language.': 'Переводит на этот язык всё приложение.',
  'Switches the whole app to this language. Companions you create while it is on speak it too.':
    'Переводит на этот язык всё приложение. Компаньоны, которых ты создашь при нём, тоже будут на нём говорить.',
  'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.':
    'В стандартном режиме характер создастся заново из твоего описания, а ручные правки промпта пропадут. На это уйдёт одно создание.',
  'Switching…': 'Переключаем…',
  'Syncing world clocks…': 'Синхронизация часов миров…',
  System: 'Системный',
  Table: 'Стол',
  'Take a look at these portraits. Which one do you like the most?':
    'Взгляни на эти портреты. Какой тебе нравится больше всего?',
  'Take turns drawing and guessing. Three rounds.': 'Рисуем и угадываем по очереди. Три раунда.',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    'Ты и {name} по очереди рисуете и угадываете. Ответы пишутся в чат, и засчитывается любая фраза с нужным словом.',
  'Talk while you draw': 'Говори, пока рисуешь',
  tan: 'песочный',
  'targets MC {version}': 'для MC {version}',
  teal: 'сине-зелёный',
  Teapot: 'Чайник',
  Tech: 'Технический',
  "Tell us anything you like or don't like! We read all comments within 24 hrs.":
    'Расскажи, что нравится и что нет! Мы читаем все отзывы в течение 24 часов.',
  'Tell us what you want to play together. Suggestions go straight to the team.':
    'Расскажи, во что хочется поиграть вместе. Предложения попадают сразу к команде.',
  'tending the fire…': 'следит за огнём…',
  Tent: 'Палатка',
  Terms: 'Условия',
  'Terms of Service': 'Условия использования',
  terracotta: 'терракотовый',
  Test: 'Проверить',
  'Testing...': 'Проверяем...',
  'Testing…': 'Проверяем…',
  'Testing... DeepSeek can take up to a minute to answer.':
    'Проверяем... DeepSeek может отвечать до минуты.',
  text: 'текст',
  Text: 'Текст',
  'Thank you. We read all comments within 24 hrs.':
    'Спасибо. Мы читаем все отзывы в течение 24 часов.',
  'Thank you. We review reports within 24 hours and remove companions that break the rules.':
    'Спасибо. Мы рассматриваем жалобы в течение 24 часов и удаляем компаньонов, которые нарушают правила.',
  'That archive has a password. Zip the model again without one.':
    'У этого архива есть пароль. Упакуй модель ещё раз без него.',
  'That archive is too large.': 'Этот архив слишком большой.',
  "That code didn't work. Check it, or send a new one.":
    'Код не подошёл. Проверь его или отправь новый.',
  'That code expired or had too many tries. Start again.':
    'Код истёк, или попыток было слишком много. Начни заново.',
  "That code isn't right. Check it and try again.":
    'Код не подходит. Проверь его и попробуй ещё раз.',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    'Не похоже на PNG со скином Minecraft. Размер скина: 64×64 пикселя.',
  "That doesn't look like a Minecraft username. Use letters, digits, and underscores only.":
    'Не похоже на никнейм Minecraft. Используй только латинские буквы, цифры и подчёркивания.',
  "That doesn't look like a valid email address.": 'Не похоже на адрес почты.',
  "That doesn't look like an email address.": 'Не похоже на адрес почты.',
  'That file is not a .zip archive.': 'Это не архив .zip.',
  'That file is not a supported image or model.': 'Такие изображения и модели не поддерживаются.',
  'That file is too big.': 'Файл слишком большой.',
  "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.":
    'В этой папке нет Stardew Valley. Выбери папку, в которой лежит Stardew Valley.dll.',
  'That is a different ChatGPT account. Sign in with the same account, or add it as a new account.':
    'Это другой аккаунт ChatGPT. Войди в тот же самый или добавь этот как новый.',
  'That is not a Fish Audio voice link.': 'Это не ссылка на голос Fish Audio.',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    'Этот аккаунт Kez уже привязан к другому аккаунту ChatGPT. Войди по почте или через Google.',
  'That model could not be read. Check it is a Live2D or rig zip.':
    'Эта модель не читается. Проверь, что это zip с моделью Live2D или ригом.',
  "That model's images are too large for Kez. Make them smaller and try again.":
    'Изображения этой модели слишком большие для Kez. Уменьши их и попробуй ещё раз.',
  'That took a little too long': 'Слишком долго',
  'That took too long. Please try again.': 'Это заняло слишком много времени. Попробуй ещё раз.',
  'That voice could leave the library on short notice, so it cannot be used here.':
    'Этот голос могут в любой момент убрать из библиотеки, поэтому здесь он не подойдёт.',
  'That voice has its own content checks that can cut lines off, so it cannot be used here.':
    'У этого голоса свои проверки содержания, они могут обрывать реплики, поэтому здесь он не подойдёт.',
  'That voice is already one of the Kez voices below.':
    'Этот голос уже есть среди голосов Kez ниже.',
  'That voice is leaving the library, so it cannot be used.':
    'Этот голос скоро уберут из библиотеки, поэтому выбрать его нельзя.',
  'That voice is not in the public ElevenLabs Voice Library.':
    'Этого голоса нет в публичной библиотеке голосов ElevenLabs.',
  'That voice was not found on Fish Audio.': 'Этот голос не найден в Fish Audio.',
  'That’s enough casting for today': 'На сегодня пробуждений хватит',
  "That's not a {game} game link.": 'Это не ссылка на игру {game}.',
  'the account is changing, try again in a moment':
    'Аккаунт сейчас меняется, попробуй ещё раз чуть позже.',
  "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.":
    'AI не смог дополнить твой текст. Попробуй ещё раз или выключи «Дополнить мой промпт».',
  'The AI follows simple instructions. Does not act without your command. Costs less usage.':
    'AI выполняет простые указания и не действует без твоей команды. Расходует меньше.',
  'The AI plays {game} alongside you. Can act without your command. Costs more usage.':
    'AI играет в {game} вместе с тобой и может действовать без команды. Расходует больше.',
  'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.':
    'AI-сервис это заблокировал, возможно, по ошибке. Если дело в твоих словах, попробуй написать иначе.',
  "The AI service couldn't answer just now. Try again in a moment.":
    'AI-сервис сейчас не смог ответить. Попробуй ещё раз чуть позже.',
  "The AI service doesn't accept this description. Please change it.":
    'AI-сервис не принимает это описание. Измени его.',
  "the AI service doesn't let me answer that, maybe by mistake. if you might hurt yourself or are in danger, please talk to a person now: someone you trust, a crisis line, or the emergency number.":
    'AI-сервис не даёт мне на это ответить, возможно, по ошибке. если ты думаешь о том, чтобы причинить себе вред, или тебе грозит опасность, пожалуйста, поговори с живым человеком прямо сейчас: с тем, кому доверяешь, по телефону доверия или по номеру экстренных служб',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    'AI-сервис не предлагает модель, выбранную в разделе «Игровое время». Выбери там другую.',
  'the AI service is busy right now. try again in a minute.':
    'AI-сервис сейчас перегружен. попробуй через минутку',
  'The AI service is busy right now. Try again in a minute.':
    'AI-сервис сейчас занят. Попробуй ещё раз через минуту.',
  'The call starts on its own once access is on.':
    'Звонок начнётся сам, как только появится доступ.',
  'The card image stays an avatar. Change the card image instead.':
    'Изображение карточки всегда остаётся аватаром. Поменяй само изображение карточки.',
  'The cast didn’t take': 'Пробуждение не удалось',
  'The ChatGPT sign-in took too long. Try again.':
    'Вход через ChatGPT занял слишком много времени. Попробуй ещё раз.',
  "The chess brain couldn't start. Try again in a moment.":
    'Не удалось запустить шахматный движок. Попробуй ещё раз чуть позже.',
  'The chess brain failed to download. Check your connection and try again.':
    'Не удалось скачать шахматный движок. Проверь подключение и попробуй ещё раз.',
  'The compacted text came out too long. Nothing was changed; try again.':
    'Сжатый текст получился слишком длинным. Ничего не изменилось, попробуй ещё раз.',
  'the cosy attic room': 'уютная комната в мансарде',
  'The download failed. Check your connection and try again.':
    'Не удалось скачать. Проверь подключение и попробуй ещё раз.',
  'The drawing': 'Рисунок на листе',
  'The End': 'Край',
  'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).':
    'Точный промпт, который модель получает на каждом ходу. Правки здесь заменяют стандартную основу (вместе с правилами речи).',
  'The game': 'Игра',
  "The game couldn't start. Try again in a moment.":
    'Не удалось начать партию. Попробуй ещё раз чуть позже.',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.":
    'Игра открыта, но не отвечает. Убедись, что мод Kez в ней включён, и снова нажми «Запустить».',
  'The game shows a "Mods Installed" notice at start. Press "I understand."':
    'При запуске игра сообщает о модах: «Mods Installed». Нажми «I understand».',
  'the gaming den above the city': 'игровая берлога над городом',
  'The Kez profile keeps its own worlds, apart from your other profiles. If its world list is empty, create a new world there.':
    'У профиля Kez свои миры, отдельно от других профилей. Если список миров пуст, создай новый.',
  'The last {n} versions are kept on this device. Only the one you pick is shown to others.':
    'На этом устройстве хранятся последние версии: {n}. Другие видят только ту, которую ты выберешь.',
  "the man you ring when the car won't start": 'тот, кому звонишь, когда не заводится машина',
  'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.':
    'Minecraft Launcher уже открыт. Выбери «{profile}» рядом с кнопкой «Играть» и нажми «Играть».',
  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.":
    'Minecraft Launcher установлен, но Java Edition на этом компьютере ещё не запускалась.',
  'The Minecraft Launcher is opening with "{profile}" selected. Press Play.':
    'Открываем Minecraft Launcher с профилем «{profile}». Нажми «Играть».',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'Minecraft Launcher ещё работает, возможно в фоне. Закрой его и попробуй ещё раз.',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'Список профилей в Minecraft Launcher повреждён. Открой лаунчер, закрой его и попробуй ещё раз.',
  'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.':
    'От модели ничего не пришло. Проверь подключение и попробуй ещё раз или выбери модель побыстрее в разделе «Игровое время».',
  'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.':
    'от модели ничего не пришло. проверь соединение и попробуй ещё раз или выбери модель побыстрее в разделе «Игровое время»',
  'The model stays on this computer. It is never uploaded.':
    'Модель остаётся на этом компьютере и никуда не загружается.',
  'The model took too long to answer. Try again, or pick a faster one in Playtime.':
    'Модель слишком долго не отвечала. Попробуй ещё раз или выбери модель побыстрее в разделе «Игровое время».',
  'The Nether': 'Нижний мир',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    'Модель Ollama, выбранная в разделе «Игровое время», не умеет пользоваться инструментами, а без них компаньоны не играют. Выбери ту, что умеет, например qwen3.',
  'The picture': 'Рисунок',
  'The picture used for RazodAdad and calls.': 'Картинка для RazodAdad и звонков.',
  'The prompt that shapes how {name} talks and acts.':
    'Промпт, от которого зависит, как {name} говорит и действует.',
  'The provider rejected this API key.': 'Провайдер отклонил этот API-ключ.',
  'The provider rejected your key. Check that it is correct and active.':
    'Провайдер отклонил твой ключ. Проверь, что он верный и действует.',
  'The provider returned an error (HTTP {status}).': 'Провайдер вернул ошибку (HTTP {status}).',
  'The same position repeated three times.': 'Позиция повторилась трижды.',
  'The saved picture': 'Сохранённый рисунок',
  'The server is busy. Try again in a minute.': 'Сервер занят. Попробуй ещё раз через минуту.',
  'The sign-in link expired. Try again; it stays valid for about a minute.':
    'Ссылка для входа истекла. Попробуй ещё раз: она действует около минуты.',
  'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?':
    'Терминал говорит, что ему нужны пять быстрых ответов. По ним он выберет, с кем ты познакомишься первым делом, так что давай честно, ладно?',
  'The test failed. Check the model name and your key.':
    'Проверка не удалась. Проверь название модели и ключ.',
  'The test failed. Try another model.': 'Проверка не удалась. Попробуй другую модель.',
  'The test timed out. Check your connection and try again.':
    'Проверка затянулась. Проверь подключение и попробуй ещё раз.',
  "The update couldn't be downloaded": 'Не удалось скачать обновление',
  "The update couldn't be installed": 'Не удалось установить обновление',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    'Не удалось скачать голосовой модуль. Проверь подключение и попробуй ещё раз.',
  'The world asked for these mods: {mods}.': 'Мир запросил такие моды: {mods}.',
  'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.':
    'Мир должен работать на этом компьютере. Как только он откроется для сети, Kez найдёт его сам.',
  'Their own Fish Audio voice plays without the pitch setting.':
    'Голос этого компаньона из Fish Audio звучит без настройки высоты.',
  them: 'твой компаньон',
  Theme: 'Тема',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    'Для этой версии Minecraft нет Fabric Loader. Выбери другую.',
  'There is no skin mod for this version of Minecraft. Pick another.':
    'Для этой версии Minecraft нет мода на скины. Выбери другую.',
  'There is no space left on the disk. Make some room, then try again.':
    'На диске не осталось места. Освободи немного и попробуй ещё раз.',
  'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.':
    'Эти компаньоны сохранены только на этом компьютере. Загрузи кого захочешь в облачную команду, чтобы они были и на других устройствах.',
  'They are now called {name}.': 'Новое имя: {name}.',
  'They’re waiting in your party.': 'Ждёт тебя в команде.',
  'Things in the room': 'Вещи в комнате',
  'This .docx file could not be read. Save it as .txt or .md and try again.':
    'Не удалось прочитать этот файл .docx. Сохрани его как .txt или .md и попробуй ещё раз.',
  'This account uses {provider} sign-in, so it has no password to reset. Use “Continue with {provider}” instead.':
    'Этот аккаунт использует вход через {provider}, поэтому пароля у него нет. Нажми «Продолжить через {provider}».',
  'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Этот аккаунт использует облако Kez. Твои чаты будут отправляться туда, а не в выбранную тобой модель. Это можно изменить в разделе «Игровое время».',
  'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Этот аккаунт использует облако Kez. Твои чаты, в том числе прежние, будут отправляться туда, а не в выбранную тобой модель. Это можно изменить в разделе «Игровое время».',
  "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.":
    'Компаньоны, чаты и API-ключ этого аккаунта останутся на этом компьютере. Они снова появятся, когда ты войдёшь.',
  'This also turns usage analytics on again. You can turn them off in Settings.':
    'При этом снова включится статистика использования. Выключить её можно в настройках.',
  'This avatar did not pass review, so it cannot be public.':
    'Этот аватар не прошёл проверку, поэтому не может быть публичным.',
  'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.':
    'Этот аватар загрузил пользователь, Kez не имеет к нему отношения. Если он неприемлемый, пожалуйся на компаньона.',
  'This call will end in {seconds} seconds.': 'Звонок завершится через {seconds} сек.',
  "This character's portrait needs to be re-saved before it can sync. Open the character to update it.":
    'Портрет этого компаньона нужно сохранить заново, иначе он не синхронизируется. Открой компаньона и обнови портрет.',
  "This ChatGPT account can't use its plan in Kez right now. Plan use needs ChatGPT Plus or Pro. Try another account, or pick another provider.":
    'Подписка этого аккаунта ChatGPT сейчас не работает в Kez. Нужна ChatGPT Plus или Pro. Попробуй другой аккаунт или выбери другого провайдера.',
  "This ChatGPT account can't use its plan in Kez.":
    'Подписка этого аккаунта ChatGPT не работает в Kez.',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    'Подписка этого аккаунта ChatGPT не работает в Kez. Нужна ChatGPT Plus или Pro. Выбери другой аккаунт или другой AI в разделе «Игровое время».',
  'This ChatGPT account is already linked to a different Kez account.':
    'Этот аккаунт ChatGPT уже привязан к другому аккаунту Kez.',
  'This companion belongs to somebody else.': 'Этот компаньон принадлежит другому человеку.',
  'This companion can only be deleted.': 'Этого компаньона можно только удалить.',
  'This companion has no description to draw from yet. Add one and try again.':
    'У этого компаньона пока нет описания, по которому можно рисовать. Добавь его и попробуй ещё раз.',
  'This companion has the most avatars it can hold. Delete one first.':
    'У этого компаньона уже максимум аватаров. Сначала удали один.',
  'This companion was deleted on another computer. Upload it again in Settings first.':
    'Этого компаньона удалили на другом компьютере. Сначала загрузи его снова в настройках.',
  "This computer's disk is full: make some room first.":
    'Диск этого компьютера заполнен: сначала освободи место.',
  "This conversation couldn't be loaded.": 'Не удалось загрузить этот разговор.',
  "This copy of Kez can't show Live2D models.": 'Эта сборка Kez не показывает модели Live2D.',
  "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.":
    'Удалится всё, что Kez хранит на этом устройстве: все компаньоны, их память и история чатов, твои настройки, вход и сохранённые API-ключи. Данные в облачном аккаунте останутся. Kez запустится как после установки. Отменить это нельзя.',
  'This desktop room kept stopping, so it was turned off. Move your companion in again to try once more.':
    'Эта комната на рабочем столе всё время останавливалась, поэтому она выключена. Попробуй переселить компаньона ещё раз.',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    'У этой почты уже есть аккаунт Kez. Введи код, чтобы войти в него через ChatGPT.',
  'This entry could not be read.': 'Эту запись не удалось прочитать.',
  'This entry has no readable text.': 'В этой записи нет читаемого текста.',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.':
    'Это ферма друга, а компаньоны могут заходить только на твою. Загрузи свою ферму и снова нажми «Запустить».',
  'This game ended without a result.': 'Партия закончилась без результата.',
  "This game version isn't supported yet. Update the game to a supported version and press Launch again.":
    'Эта версия игры пока не поддерживается. Обнови игру до подходящей версии и снова нажми «Запустить».',
  "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.":
    'Будет установлен SMAPI, загрузчик модов для Stardew Valley (около 42 МБ, из официального релиза), и вспомогательный мод Kez. Настройка нужна один раз, игра должна быть закрыта.',
  'This is a one-time {mb} MB download. It is stored on this device and works offline.':
    'Скачать нужно один раз, {mb} МБ. Всё хранится на этом устройстве и работает без сети.',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    'А это Backseat, новая штука. Показывай игру, фильм или даже работу, а компаньон будет смотреть вместе с тобой! Советую залипнуть в ленте вдвоём, хе-хе.',
  'This is how you play games together. Here, try clicking it.':
    'А отсюда вы играете вместе. Ну-ка, нажми!',
  'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.':
    'Это RazodAdad. С ним {name} может переехать на твой рабочий стол и жить прямо на обоях.',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    'Это настройки. Тут можно поменять цвета приложения и поставить свой фон. Чувствуй себя как дома!',
  'This is the beginning of your conversation with {name}. Say hi.':
    'Здесь начинается ваш разговор, {name} на связи. Поздоровайся.',
  'This is the name other players see above the bot. Any text works in offline LAN worlds.':
    'Это имя другие игроки видят над ботом. В офлайн-мирах для сети подойдёт любой текст.',
  'This is too long to be saved. Shorten it and try again.':
    'Текст слишком длинный, его не сохранить. Сократи и попробуй ещё раз.',
  'This is your main terminal. You can connect with up to four AIs here. An empty slot is where you awaken somebody new.':
    'Это твой главный терминал. Тут можно связаться с четырьмя AI сразу. Пустой слот — место, где можно пробудить кого-нибудь нового.',
  'This model cannot see images. Screen sharing and Draw! need a vision model.':
    'Эта модель не видит изображения. Для показа экрана и Draw! нужна модель со зрением.',
  'This model could not be rendered.': 'Не удалось показать эту модель.',
  'This month': 'В этом месяце',
  "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.":
    'Прокси этой сети требует пароль, а Kez не может его ввести. Попробуй другую сеть или попроси администратора пропустить Kez.',
  "This permanently removes their persona, description, and saved memory. You can't undo this.":
    'Характер, описание и сохранённая память удалятся навсегда. Отменить это нельзя.',
  'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.':
    '{count, plural, one {История чатов и игровое время # компаньона на этом устройстве сотрутся навсегда.} few {История чатов и игровое время # компаньонов на этом устройстве сотрутся навсегда.} many {История чатов и игровое время # компаньонов на этом устройстве сотрутся навсегда.} other {История чатов и игровое время # компаньона на этом устройстве сотрутся навсегда.}} Характер, портрет и скин останутся. Отменить это нельзя.',
  'This personality is too long to share. Shorten it to 40,000 characters.':
    'Характер слишком длинный, чтобы им поделиться. Сократи его до 40 000 символов.',
  'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.':
    'Эта версия Stardew Valley слишком старая для Kez. Обнови игру до {min} или новее и проверь ещё раз.',
  'This text is {kb} KB long, but only 64 KB fit. Split it up.':
    'В этом тексте {kb} КБ, а поместится только 64 КБ. Раздели его на части.',
  'This voice does not speak your language. Choose Kokoro in Playtime.':
    'Этот голос не говорит на твоём языке. Выбери Kokoro в разделе «Игровое время».',
  'This voice is no longer available.': 'Этот голос больше недоступен.',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    'Этого голоса нет в твоей библиотеке ElevenLabs. Добавь его туда или выбери другой.',
  'This voice plays without the pitch setting. It is saved right away.':
    'Этот голос звучит без настройки высоты. Он сохраняется сразу.',
  'This week': 'На этой неделе',
  'This will close on its own in {seconds}s.': 'Закроется само через {seconds} с.',
  'This will end the game.': 'Игра завершится.',
  'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.':
    'Компаньон забудет всё, что знает о тебе, вместе с историей чата. Инвентарь и место в игровом мире останутся. Сбрось их вручную или создай новый мир, чтобы начать с чистого листа.',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    'Этот мир проверяет аккаунты Minecraft (онлайн-режим), а Kez заходит без аккаунта, поэтому его не пускают. Если это твой сервер, поставь online-mode=false в server.properties и перезапусти его. Если мир открыт для сети через мод, выключи в нём онлайн-режим или выбери «Открыть для сети» в самом Minecraft.',
  'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'В этом мире Minecraft {version}, туда Kez пока не может зайти. Kez работает с большинством версий Minecraft Java от {oldest} до {newest}.',
  'This world needs mods': 'Этому миру нужны моды',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    'Этому миру нужны его моды у каждого игрока, а Kez заходит без модов. Моды с картой тоже считаются. Открой мир из профиля Kez в Minecraft Launcher.',
  'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'В этом мире такая версия Minecraft, с которой Kez пока не работает. Подойдёт большинство версий Minecraft Java от {oldest} до {newest}.',
  'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.':
    'Твоего компаньона выгнали из этого мира: кто-то его исключил, мест больше нет или сюда пускают не всех. Если ему можно вернуться, нажми «Запустить».',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    'Версия Minecraft в этом мире пока не поддерживается. Kez работает с большинством версий Minecraft Java от {oldest} до {newest}. Открой профиль Kez в Minecraft Launcher (там {recommended} и скины компаньонов), открой или создай в нём мир, открой его для сети и снова нажми «Запустить». Профиля Kez ещё нет? Настрой его на экране Minecraft в Kez.',
  'This year': 'Этот год',
  "Those passwords don't match.": 'Пароли не совпадают.',
  'Thu.': 'Чт',
  'tilling the ground…': 'вскапывает землю…',
  'Timber gable': 'Бревенчатый фронтон',
  'Time left': 'Осталось времени',
  'Time of day': 'Время суток',
  'Timed out. Check your connection and try again.':
    'Время вышло. Проверь подключение и попробуй ещё раз.',
  Timeless: 'Вне времени',
  'Tin mug': 'Жестяная кружка',
  Title: 'Заголовок',
  'To cap it, set a limit with your provider.':
    'Чтобы поставить предел, задай лимит у своего провайдера.',
  'To confirm, type {email} below.': 'Чтобы подтвердить, введи ниже {email}.',
  'To erase memories too, use "{reset}" first.': 'Чтобы стереть и память, сначала нажми «{reset}».',
  'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:':
    'Чтобы сообщить о нарушении авторских прав компаньоном Kez, отправь письменное уведомление DMCA нашему агенту:',
  'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.':
    'Чтобы видеть скины компаньонов в игре, используй официальный Minecraft Launcher: в нём Kez настроит всё сам.',
  'To see custom skins, host the world from an install set up in skin setup (Settings).':
    'Чтобы видеть свои скины, открой мир из установки, где скины настроены (это делается в настройках).',
  'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.':
    'Чтобы видеть свои скины, настрой их (это в настройках) и открой мир из профиля Kez.',
  'To use one, add your ElevenLabs key in Playtime. Paid plans only.':
    'Чтобы выбрать такой голос, добавь ключ ElevenLabs в разделе «Игровое время». Только для платных тарифов.',
  Today: 'Сегодня',
  tokens: 'токены',
  'Tokens per day': 'Токены по дням',
  'Too many changes at once. Try again in a minute.':
    'Слишком много изменений сразу. Попробуй ещё раз через минуту.',
  'Too many requests right now. Wait a little and try again.':
    'Слишком много запросов. Подожди немного и попробуй ещё раз.',
  'Too many sign-ups right now. Please wait {n}s and try again.':
    'Сейчас слишком много регистраций. Подожди {n} с и попробуй ещё раз.',
  'Too many tries. Wait a bit and try again.':
    'Слишком много попыток. Подожди немного и попробуй ещё раз.',
  'Too many tries. Wait a bit, or continue with Google.':
    'Слишком много попыток. Подожди немного или продолжи через Google.',
  'Too many tries. Wait a little and try again.':
    'Слишком много попыток. Подожди немного и попробуй ещё раз.',
  'Too many tries. Wait a minute, then enter the code again.':
    'Слишком много попыток. Подожди минуту и введи код снова.',
  'Toy chest': 'Сундук с игрушками',
  'Trailing ivy': 'Вьющийся плющ',
  Tree: 'Дерево',
  Trophy: 'Кубок',
  "Try {name}'s idea": 'Попробовать идею компаньона {name}',
  'Try again': 'Попробовать снова',
  'Try new features early. These builds can be buggy, and not every experimental feature makes it into the stable version.':
    'Пробуй новое раньше других. В таких сборках бывают ошибки, и не всё из них попадает в стабильную версию.',
  'Tube lamp': 'Лампа-трубка',
  'Tue.': 'Вт',
  'Tune the voice': 'Настроить голос',
  'Turn idle lines on': 'Включить реплики без повода',
  'Turn on': 'Включить',
  'Turn on ChatGPT plan': 'Включить подписку ChatGPT',
  'Turn on ChatGPT plan use first.': 'Сначала включи подписку ChatGPT.',
  'Turn on your microphone': 'Включи микрофон',
  'Turn over': 'Ход окончен',
  'Turn the helper back on': 'Включить мод снова',
  turquoise: 'бирюзовый',
  Tutorial: 'Обучение',
  'Type {email} to confirm account deletion': 'Введи {email}, чтобы подтвердить удаление аккаунта',
  'Type your guess': 'Напиши догадку',
  'Unavailable on this network': 'Недоступно в этой сети',
  Unbind: 'Расстаться',
  'Unbind {name}': 'Отпустить компаньона {name}',
  'Unbind {name}?': 'Отпустить компаньона {name}?',
  Undeafen: 'Включить звук',
  Undeafened: 'Звук включён',
  Undo: 'Отменить',
  "Undo {name}'s changes": 'Отменить изменения компаньона {name}',
  Undone: 'Отменено',
  Uninstall: 'Удалить',
  'Unknown portrait version.': 'Такой версии портрета нет.',
  Unlink: 'Отвязать',
  Unmute: 'Включить микрофон',
  'Unmute sound': 'Включить звук',
  Unmuted: 'Микрофон включён',
  'Up next with {name}': 'Что дальше: {name} и ты',
  'up to date': 'последняя версия',
  Update: 'Обновить',
  'update available': 'есть обновление',
  'Update available': 'Есть обновление',
  'Update helper': 'Обновить мод',
  'Update Kez': 'Обновить Kez',
  'Update my preferences': 'Изменить мои предпочтения',
  'Update now': 'Обновить сейчас',
  'Update ready': 'Обновление готово',
  "Update SMAPI + Kez's helper": 'Обновить SMAPI и мод Kez',
  'Updated to Kez {version}': 'Kez обновлён до {version}',
  Updating: 'Обновляем',
  'Updating takes about a minute on Windows. Kez reopens by itself.':
    'Обновление на Windows занимает около минуты. Kez откроется сам.',
  'Updating…': 'Обновляем…',
  Upload: 'Загрузить',
  'Upload a new image': 'Загрузить новое изображение',
  'Upload companions to the cloud': 'Загрузить компаньонов в облако',
  'Upload knowledge files': 'Загрузить файлы знаний',
  'Upload Live2D': 'Загрузить Live2D',
  'Upload Live2D model (.zip)': 'Загрузить модель Live2D (.zip)',
  'Upload local companions?': 'Загрузить локальных компаньонов?',
  'Upload model': 'Загрузить модель',
  'Upload model (.zip)': 'Загрузить модель (.zip)',
  'Upload PNG': 'Загрузить PNG',
  'Upload selected': 'Загрузить выбранных',
  "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.":
    'Загрузи сюда память и знания своего компаньона. Потом их всегда можно изменить. AI-промпт сюда загружать не нужно.',
  'Uploading your companion and checking it against our content guidelines.':
    'Загружаем компаньона и проверяем его по нашим правилам.',
  'Uploading…': 'Загружаем…',
  'Usage analytics': 'Статистика использования',
  'Usage limit reached': 'Лимит исчерпан',
  'Usage limit reached. Requests are paused.': 'Лимит исчерпан. Запросы приостановлены.',
  'Use a voice from the library': 'Взять голос из библиотеки',
  'Use automatic': 'Подбирать автоматически',
  'Use ChatGPT plan': 'Перейти на подписку ChatGPT',
  'Use my own API key': 'Свой API-ключ',
  'Use photo': 'Поставить это фото',
  'Use the arrow keys to move around the board, and Enter to pick up a piece or put it down.':
    'Двигайся по доске стрелками. Enter поднимает фигуру и ставит её.',
  'Use this voice': 'Выбрать этот голос',
  'Use voice': 'Выбрать голос',
  'Use your ChatGPT plan': 'Используй свою подписку ChatGPT',
  'Use your ChatGPT plan?': 'Перейти на подписку ChatGPT?',
  'Use your ChatGPT Plus or Pro plan in Kez.': 'Используй подписку ChatGPT Plus или Pro в Kez.',
  'Use your own API key or a model on your computer.':
    'Используй свой API-ключ или модель на своём компьютере.',
  'Useful for debugging skin and bot issues.': 'Помогает разобраться со скинами и ботом.',
  'Username saved.': 'Никнейм сохранён.',
  'Using ChatGPT plan': 'Работает подписка ChatGPT',
  Utilities: 'Виджеты',
  'v{n}': 'v{n}',
  Valley: 'Долина',
  'Values & needs': 'Ценности и желания',
  'Vanilla launcher': 'Ванильный лаунчер',
  'Vanilla Minecraft detected': 'Обнаружен ванильный Minecraft',
  Vase: 'Ваза',
  'velvet with a blade in it': 'бархат, а в нём клинок',
  'Verification code': 'Код подтверждения',
  Verify: 'Подтвердить',
  'Verify email': 'Подтвердить почту',
  'Verify your email': 'Подтверди почту',
  'Verify your email address to publish companions.':
    'Подтверди почту, чтобы публиковать компаньонов.',
  Version: 'Версия',
  'Version drift': 'Версии разошлись',
  Versions: 'Версии',
  'Versions Kez can join': 'Поддерживаемые версии',
  'Versions not listed here will not work.': 'Версии, которых здесь нет, не подойдут.',
  View: 'Вид из окна',
  'View full art': 'Показать полный арт',
  'Viewing AI skin': 'Как увидеть скин AI',
  'Violence or self harm': 'Насилие или вред себе',
  'Visible to other players?': 'Показывать другим игрокам?',
  'Visual gameplay': 'Зрение в игре',
  'Visual gameplay mode': 'Режим зрения в игре',
  Vitals: 'Состояние',
  Voice: 'Голос',
  'Voice & samples': 'Манера речи и примеры',
  'Voice call': 'Звонок',
  'Voice call failed to start. Try again in a moment.':
    'Звонок не начался. Попробуй ещё раз чуть позже.',
  'Voice calls: how should companions hear you?': 'Звонки: как компаньонам тебя слышать?',
  'Voice engine': 'Голосовой движок',
  'Voice group': 'Группа голосов',
  'Voice Library link or voice ID': 'Ссылка на голос из библиотеки или ID голоса',
  'Voice module installed. You can call your companion anytime.':
    'Голосовой модуль установлен. Звони компаньону в любое время.',
  'Voice options': 'Варианты голоса',
  'Voice others will hear': 'Голос, который слышат другие',
  'Voice provider': 'Поставщик голоса',
  'Voice recognition': 'Распознавание речи',
  'Voice recognition could not start. Check your connection and try again.':
    'Не удалось запустить распознавание речи. Проверь подключение и попробуй ещё раз.',
  'Voice recognition hiccup. Install the local backup model so calls keep working offline?':
    'Распознавание речи барахлит. Установить локальную запасную модель, чтобы звонки работали и без сети?',
  'Voice recognition took too long to download. Check your connection and try again.':
    'Распознавание речи скачивалось слишком долго. Проверь подключение и попробуй ещё раз.',
  'Voice service is not available right now.': 'Голосовой сервис сейчас недоступен.',
  'Voices you save there show up under Your ElevenLabs voices. Paid plans only.':
    'Голоса, которые ты сохранишь там, появятся в группе «Твои голоса ElevenLabs». Только для платных тарифов.',
  Volume: 'Громкость',
  "Wait, Kez hasn't been set up on this computer yet. Let's do that first!":
    'Стоп, на этом компьютере Kez ещё не настроен. Давай сначала с этим разберёмся!',
  "Wait, that login has no account yet. So you ARE new here! Let's try that again.":
    'Стоп, с этим входом ещё нет аккаунта. Значит, ты ВСЁ-ТАКИ тут впервые! Давай ещё раз.',
  "Wait, your account isn't set up yet. Let's do that first!":
    'Стоп, твой аккаунт ещё не настроен. Давай сначала с этим разберёмся!',
  'Waiting for {game}': 'Ждём: {game}',
  'Waiting for {name}...': '{name} вот-вот появится...',
  'Waiting for the game to close...': 'Ждём, пока игра закроется...',
  'Waiting for your farm...': 'Ждём твою ферму...',
  'Waiting for your world...': 'Ждём твой мир...',
  'Waiting to be saved to your account': 'Скоро сохранится в твоём аккаунте',
  'Wall clock': 'Настенные часы',
  Walls: 'Стены',
  'Walls & fabrics': 'Стены и ткани',
  'Warming up': 'Разогрев',
  Warmth: 'Теплота',
  'Watch replay': 'Посмотреть партию',
  'watering the crops…': 'поливает грядки…',
  'wave-print': 'с волнами',
  Waves: 'Волны',
  "We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Мы, AI, живём очень-очень долго. Какой возраст тебе ближе всего?',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    'Мы больше не находим эту установку Minecraft. Запусти настройку ещё раз, и мы поищем.',
  "We can't see a game world to join. Open your world in the game, then press Launch again.":
    'Мы не видим мира, в который можно войти. Открой свой мир в игре и снова нажми «Запустить».',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    'Мы не видим мира, открытого для сети. В Minecraft нажми Esc, выбери «Открыть для сети», затем «Открыть мир для сети».',
  "We couldn't find Minecraft": 'Мы не нашли Minecraft',
  "We couldn't find this game on your computer. Install it, then press Launch again.":
    'Мы не нашли эту игру на компьютере. Установи её и снова нажми «Запустить».',
  "We detected a large amount of files ({kb} KB), which can slow down the AI's responses on calls and in games. We can compress them for you if you'd like.":
    'Файлов много ({kb} КБ), из-за этого AI может медленнее отвечать в звонках и играх. Если хочешь, мы их сожмём.',
  'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?':
    'С твоего компьютера идёт необычно много запросов. Если всё в порядке, не обращай внимания. Если компаньон ведёт себя странно, его можно полностью восстановить. Начать восстановление?',
  'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.':
    'Мы опубликовали документы «Политика конфиденциальности» и «Условия использования». Прочитай и прими их, чтобы продолжить.',
  'We may not be able to match you with a unique companion.':
    'Возможно, мы не сможем подобрать тебе уникального компаньона.',
  "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.":
    'Мы открыли вкладку браузера, чтобы закончить вход через ChatGPT. Возвращайся, когда закончишь: всё продолжится само.',
  "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.":
    'Мы открыли вкладку браузера, чтобы закончить вход через Google. Возвращайся, когда закончишь: всё продолжится само.',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    'Мы отправили код из 6 цифр на {email}. Если письма нет, загляни в спам.',
  'We will not be able to match you with a unique companion.':
    'Мы не сможем подобрать тебе уникального компаньона.',
  "We've opened a browser tab to finish signing in with Google. Come back when you're done; this window updates automatically.":
    'Мы открыли вкладку браузера, чтобы закончить вход через Google. Возвращайся, когда закончишь: это окно обновится само.',
  'Web search': 'Поиск в интернете',
  'Wed.': 'Ср',
  Weight: 'Насыщенность шрифта',
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?":
    'С возвращением! Почти всё готово, только твоя AI-модель пока не отвечает. Это можно исправить в разделе «Игровое время». Ну что, идём?',
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?":
    'С возвращением! Всё готово, и тебя уже кое-кто ждёт. Ну что, идём?',
  'Welcome back! Everything is in place. You ready?':
    'С возвращением! Всё на своих местах. Ну что, идём?',
  'Welcome back! So you want to update your preferences!':
    'С возвращением! Значит, хочешь поменять предпочтения!',
  'Welcome back! You already have an account with this login. Signing you in...':
    'С возвращением! У тебя уже есть аккаунт. Входим...',
  'well dressed and up to something': 'хорошо одет и что-то замышляет',
  'What game should we add?': 'Какую игру добавить?',
  'What is wrong with this companion? Select all that apply.':
    'Что не так с этим компаньоном? Выбери всё, что подходит.',
  "What is your companion's name?": 'Как зовут твоего компаньона?',
  'What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Какие люди тебе по душе? Выбирай сколько хочешь. Порядок важен.',
  'What should they call you?': 'Как тебя называть?',
  'What should we improve?': 'Что нам улучшить?',
  'What to share': 'Что показать',
  'What’s new in {version}': 'Что нового в {version}',
  'When a voice call goes quiet for a bit, your companion can bring up a topic on their own instead of waiting for you to speak.':
    'Если в звонке надолго стало тихо, компаньон может сам начать новую тему, а не ждать тебя.',
  'When active': 'В играх и звонках',
  "Whenever you want to play, just click a tile here. I'm working hard to add new games. Remember to check every week!":
    'Захочется поиграть, просто нажми здесь на плитку. Я вовсю работаю над новыми играми, так что заглядывай каждую неделю!',
  'Which model provider?': 'Какого провайдера выберешь?',
  'Which versions?': 'Какие версии?',
  'While you are signed in, your account ID goes with it.':
    'Пока выполнен вход, вместе с ними отправляется ID твоего аккаунта.',
  'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.':
    'Whisper работает на твоём компьютере и скачается сам при первом использовании.',
  white: 'белый',
  White: 'Белые',
  'white bishop': 'белый слон',
  'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.':
    'Белые волосы на ветру, зелёные глаза, пластырь на носу, широкая улыбка с одним клыком и наушники на шее.',
  'white king': 'белый король',
  'white knight': 'белый конь',
  'white pawn': 'белая пешка',
  'white queen': 'белый ферзь',
  'white rook': 'белая ладья',
  'Who are they?': 'Кто твой компаньон?',
  'Wide stripe': 'Широкая полоска',
  Wildflowers: 'Полевые цветы',
  Window: 'Окно',
  'Windows may ask whether Java can use the network. You can press Cancel. Kez joins your world from this computer, so it still works.':
    'Windows может спросить, можно ли Java пользоваться сетью. Смело нажимай «Отмена». Kez заходит в мир с этого же компьютера, так что всё будет работать.',
  'Windows shows rooms only while its animations are on. Search for "animation" in the Windows settings, turn it on, and move your companion in again.':
    'Windows показывает комнаты, только когда включена анимация. Найди «анимация» в параметрах Windows, включи её и пересели компаньона ещё раз.',
  Windy: 'Ветрено',
  'Wing chair': 'Кресло с ушами',
  Winter: 'Зима',
  'Wipes chats and memories of you. Game inventory stays.':
    'Стирает чаты и память о тебе. Инвентарь в играх останется.',
  'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.':
    'Стирает историю чатов и игровое время всех компаньонов на этом устройстве. Характер, портрет и скин останутся.',
  'Without a key, search falls back to the free providers.':
    'Без ключа поиск идёт через бесплатные сервисы.',
  'Working…': 'Работаем…',
  'Works with most Minecraft Java versions from {oldest} to {newest}.':
    'Работает с большинством версий Minecraft Java от {oldest} до {newest}.',
  'Works with your ChatGPT Plus or Pro account. What your companions use counts toward your ChatGPT plan.':
    'Работает с твоим аккаунтом ChatGPT Plus или Pro. Всё, что расходуют компаньоны, идёт в счёт подписки ChatGPT.',
  World: 'Мир',
  'worn leather, still holding': 'потёртая кожа, ещё послужит',
  'Woven runner': 'Тканая дорожка',
  Wreath: 'Венок',
  'Write a title and the content first.': 'Сначала напиши заголовок и содержание.',
  'Write it as you would tell a friend.': 'Пиши так, как рассказываешь другу.',
  'Writing config…': 'Записываем настройки…',
  'Writing the companion settings...': 'Записываем настройки компаньона...',
  'wrong MC version': 'не та версия MC',
  'Yarn basket': 'Корзина с пряжей',
  Year: 'Год',
  'Year of birth': 'Год рождения',
  yellow: 'жёлтый',
  Yes: 'Да',
  "Yes, I'm new": 'Да, я тут впервые',
  'Yes, share with other players': 'Да, поделиться с другими игроками',
  you: 'ты',
  You: 'Ты',
  'You and {name} called for {duration}.': '{name} и ты говорили {duration}.',
  'You and {name} left a chess game unfinished.': '{name} и ты не доиграли партию в шахматы.',
  'You and {name} played {game} for {duration}.': '{name} и ты играли {duration}: {game}.',
  'You both agreed to a draw.': 'Вы договорились о ничьей.',
  'You can keep going; it finishes in the background.': 'Можно идти дальше, всё докачается в фоне.',
  'You can manually add things for the AI to know here. The AI has a separate internal memory storage.':
    'Здесь можно вручную добавить то, что должен знать AI. Своя внутренняя память у AI отдельно.',
  'You can only have {n} companions. Remove one to make room.':
    'Компаньонов может быть не больше {n}. Удали одного, чтобы освободить место.',
  'You can only share characters you own.': 'Делиться можно только своими компаньонами.',
  'You can re-run setup for the others from Settings.':
    'Настройку для остальных можно повторить из настроек.',
  "You can sign in with your new password next time. You're all set for now.":
    'В следующий раз входи с новым паролем. А пока всё готово.',
  "You can't send pictures yet.": 'Отправлять картинки пока нельзя.',
  'You have added as many library voices as you can today. Try again tomorrow.':
    'Лимит голосов из библиотеки на сегодня исчерпан. Попробуй завтра.',
  'You resigned. {name} takes the game.': 'Ты сдаёшься, и партию забирает {name}.',
  'You uploaded a lot in the last hour. Try again later.':
    'За последний час загрузок было слишком много. Попробуй позже.',
  'You won': 'Твоя победа',
  'You: {text}': 'Ты: {text}',
  "You'll get new features early, but they can be buggy. Continue?":
    'Новое будет приходить раньше, но с ошибками. Продолжить?',
  "You're creating accounts quickly. Please wait {n}s and try again.":
    'Ты слишком быстро создаёшь аккаунты. Подожди {n} с и попробуй ещё раз.',
  "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.":
    'Твой вход в Kez истёк. Войди снова или выбери другой AI в разделе «Игровое время».',
  "You're offline": 'Ты не в сети',
  "You're offline, or a server that the setup needs is down. Check your connection, then try again.":
    'Пропала сеть или не отвечает нужный сервер. Проверь подключение и попробуй ещё раз.',
  "You're offline. Avatar changes need a connection.":
    'Ты не в сети. Чтобы менять аватары, нужно подключение.',
  "You're using your ChatGPT plan": 'Работает твоя подписка ChatGPT',
  "You've been signed out. Sign in again to pick up where you left off.":
    'Сеанс завершён. Войди снова, чтобы продолжить с того же места.',
  "You've made the most skins allowed today. {name} will use a simple one for now.":
    'Лимит скинов на сегодня исчерпан. Пока {name} походит в простом.',
  "You've made the most skins allowed today. Try again tomorrow.":
    'Лимит скинов на сегодня исчерпан. Попробуй завтра.',
  'You’ve reached today’s limit. Come back tomorrow to meet someone new.':
    'Лимит на сегодня исчерпан. Возвращайся завтра за новым знакомством.',
  "You've reached your ChatGPT plan's usage limit.": 'Лимит твоей подписки ChatGPT исчерпан.',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    'Лимит твоей подписки ChatGPT исчерпан. Выбери другой AI в разделе «Игровое время» или подожди, пока лимит обновится.',
  'You’ve reached your limit for companion creation today. Come back tomorrow.':
    'На сегодня лимит новых компаньонов исчерпан. Возвращайся завтра.',
  "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.":
    'Доступный для Kez лимит подписки ChatGPT пока исчерпан. Когда он обновится, покажет «Управлять расходом». До тех пор Kez приостановит запросы к ChatGPT.',
  young: 'молодой',
  'Young adult': 'Молодой',
  'Your account and the companions you made, without chats.':
    'Твой аккаунт и созданные тобой компаньоны, без чатов.',
  'Your AI provider': 'Твой AI-провайдер',
  'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.':
    'На твоём аккаунте в AI-сервисе закончились средства. Пополни его или выбери другой AI в разделе «Игровое время».',
  'Your API key is missing or was rejected. Paste a working one in Playtime.':
    'API-ключа нет, или он отклонён. Вставь рабочий ключ в разделе «Игровое время».',
  'Your avatar storage is full. Delete an avatar first.':
    'Место для аватаров закончилось. Сначала удали один аватар.',
  'Your chat is kept, in case they return.': 'Ваш чат сохранён на случай возвращения.',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    'Твой аккаунт ChatGPT не сообщил адрес почты, поэтому Kez не может создать по нему аккаунт.',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    'Твоя подписка ChatGPT поддерживает не всё, что здесь нужно. Выбери другой AI в разделе «Игровое время».',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    'Вход в ChatGPT истёк. Нажми «Продолжить через ChatGPT» в разделе «Игровое время», чтобы войти снова.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.':
    'Вход в ChatGPT истёк. Нажми «Продолжить через ChatGPT», чтобы войти снова.',
  'your companion': 'твой компаньон',
  'Your companion': 'Твой компаньон',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.":
    'Твой компаньон снова погиб, уже вернувшись 3 раза за эту игру, поэтому Kez больше его не возрождает. Захочешь продолжить, нажми «Запустить», чтобы призвать его снова.',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.':
    'Твой компаньон дважды подряд погиб сразу после возвращения, поэтому Kez больше его не возрождает. Отойди туда, где безопаснее (ночью к огню), и нажми «Запустить».',
  'Your companion is not private yet': 'Компаньон пока не приватный',
  'Your companion is now private': 'Твой компаньон теперь приватный',
  'Your companion is now public': 'Твой компаньон теперь публичный',
  'Your companion is ready': 'Твой компаньон готов',
  'Your companion leaves the world. You can launch them back in whenever you want.':
    'Компаньон выйдет из мира. Запустить его снова можно в любой момент.',
  'Your companion needs a one-time download to play {name} with you. It is stored on this device and only downloads again after an update that needs a newer version.':
    'Чтобы компаньон мог играть с тобой в {name}, нужно один раз скачать файлы. Они хранятся на этом устройстве и скачиваются заново, только если обновлению нужна новая версия.',
  "Your companion's survivor died in the Constant. Press Launch to summon them again.":
    'Выживший твоего компаньона погиб в Constant. Нажми «Запустить», чтобы призвать его снова.',
  'Your companions already use as many library voices as allowed. Switch one back to a Kez voice first.':
    'Твои компаньоны уже используют все разрешённые голоса из библиотеки. Сначала верни кому-нибудь голос Kez.',
  'Your companions and chats stay on this computer, and everybody who opens Kez here can then read them.':
    'Твои компаньоны и чаты останутся на этом компьютере, и их сможет прочитать любой, кто откроет здесь Kez.',
  "Your companions couldn't be loaded.": 'Не удалось загрузить твоих компаньонов.',
  'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.':
    'Компаньоны с этого компьютера остались здесь. Освободи в команде ещё {n, plural, one {# слот} few {# слота} many {# слотов} other {# слота}} и перенеси их из настроек.',
  'Your companions now run on your ChatGPT plan.':
    'Теперь твои компаньоны работают на подписке ChatGPT.',
  'Your companions will think and speak with Kez Cloud.':
    'Твои компаньоны будут думать и говорить через облако Kez.',
  'Your companions will think with ChatGPT.': 'Твои компаньоны будут думать через ChatGPT.',
  'Your companions will think with your own key or model.':
    'Твои компаньоны будут думать через твой ключ или модель.',
  'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.':
    'В твоих сборках CurseForge нет Fabric, или Kez не может зайти в их версию. Создай сборку с Fabric на версии не новее {latest} и проверь ещё раз.',
  'Your desktop was updated.': 'Твой рабочий стол обновился.',
  'Your ElevenLabs account is out of credits.': 'На твоём аккаунте ElevenLabs закончились кредиты.',
  'Your ElevenLabs key': 'Твой ключ ElevenLabs',
  'Your ElevenLabs voices': 'Твои голоса ElevenLabs',
  'Your farm': 'Твоя ферма',
  'Your farm is open: {farm}.': 'Твоя ферма открыта: {farm}.',
  'Your Fish Audio key': 'Твой ключ Fish Audio',
  'your game': 'твоя игра',
  'Your guide, and nosy about everything.': 'Всё покажет и всюду сунет нос.',
  'Your image. Move it with the arrow keys.': 'Твоё изображение. Двигай его стрелками.',
  "Your key's provider charges for each reply.": 'За каждый ответ по ключу берёт деньги провайдер.',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    'Не удалось включить микрофон. Закрой другие программы, которые его занимают, или выбери другой микрофон в настройках звука и попробуй ещё раз.',
  'Your microphone is locked by Screen Time or a device policy on this Mac.':
    'Микрофон заблокирован «Экранным временем» или политикой устройства на этом Mac.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.':
    'Твой Minecraft готов к Kez: Fabric для {version} со скинами компаньонов. Выбери в лаунчере профиль «Kez {version}».',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.':
    'Твой Minecraft готов к Kez: Fabric для {version} со скинами компаньонов. Запусти «{instance}» в CurseForge.',
  'your modded': 'с модами',
  'Your move': 'Твой ход',
  'Your name': 'Твоё имя',
  'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'В твоём открытом мире Minecraft {version}, туда Kez пока не может зайти. Kez работает с большинством версий Minecraft Java от {oldest} до {newest}.',
  'Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.':
    'Твой голос ElevenLabs звучит только у тебя. Другие игроки слышат этот голос Kez.',
  'Your own key spend passed {amount} this month.':
    'Расходы по твоему ключу в этом месяце превысили {amount}.',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    'Команда заполнена, поэтому компаньоны с этого компьютера остались здесь. Освободи слот и перенеси их из настроек.',
  'Your party is full. Free a slot to bring them over.':
    'Команда заполнена. Освободи слот, чтобы перенести их.',
  'Your picture': 'Твой рисунок',
  'Your privacy': 'Твоя приватность',
  'Your provider account is out of credit. Add some, then test again.':
    'На твоём аккаунте у провайдера закончились средства. Пополни его и проверь ещё раз.',
  'Your reset link expired. Request a new one from the sign-in screen.':
    'Ссылка для сброса устарела. Запроси новую на экране входа.',
  'your screen': 'свой экран',
  'Your settings': 'Твои настройки',
  "Your settings can't be read, so changes won't be saved: {file}":
    'Твои настройки не читаются, поэтому изменения не сохранятся: {file}',
  'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}':
    'Файл настроек был повреждён. Всё, что удалось спасти, на месте, а повреждённый файл лежит рядом с новым: {file}',
  'Your side': 'Твоя сторона',
  "Your skin won't show in Minecraft until you set up skins on this computer.":
    'Твоего скина не будет видно в Minecraft, пока скины не настроены на этом компьютере.',
  'Your slots are full': 'Свободных слотов нет',
  "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.":
    'Твой SMAPI {version} слишком старый для Kez. Он обновится, в том числе для остальных твоих модов (около 42 МБ, из официального релиза), а в игру добавится вспомогательный мод Kez. Игра должна быть закрыта.',
  'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.':
    'В твоей системе нет хранилища ключей, поэтому вход в Kez защищён слабее. Установи gnome-keyring или kwallet для полной защиты.',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    'В твоей системе нет хранилища секретов. Kez сохранит API-ключ, но без аппаратной защиты.',
  "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.":
    'Хранилище паролей в системе заблокировано, поэтому Kez не может запомнить вход. Разблокируй его и попробуй ещё раз.',
  "Your system's password store is locked. Unlock it and try again.":
    'Хранилище паролей в системе заблокировано. Разблокируй его и попробуй ещё раз.',
  'Your text here': 'Твой текст',
  'Your voice': 'Твой голос',
  "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:":
    'Твой голос взят из твоего аккаунта ElevenLabs, поэтому у других он не работает. Другие услышат:',
  'Your windows show up here once access is on.': 'Когда доступ появится, здесь будут твои окна.',
  'Your world': 'Твой мир',
  'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Для мира ещё нужна подходящая версия Minecraft Java. Kez поддерживает версии до {latest}.',
  'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:':
    'Твой мир открыт из {loader}. {name} заходит как обычный игрок Minecraft, а миры {loader} таких не пускают, поэтому призыв не удастся. Чтобы поиграть вместе, открой мир из профиля Kez:',
  'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.':
    'Твой мир открыт из Lunar Client. {name} может зайти и играть как обычно, но Lunar не загружает мод на скины, поэтому скин компаньона может оказаться стандартным.',
  'Your world is open to LAN.': 'Твой мир открыт для сети.',
  'Your world is open: {world}, day {day}.': 'Твой мир открыт: {world}, день {day}.',
  "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "В твоём мире работает {loader}, модов: {count}. {name} заходит как ванильный игрок: моды на производительность и шейдеры не мешают, но из-за модов с новыми блоками или предметами и некоторых модов с картой, например Xaero's, войти может не получиться.",
  "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "В твоём мире работает {loader}. {name} заходит как ванильный игрок: моды на производительность и шейдеры не мешают, но из-за модов с новыми блоками или предметами и некоторых модов с картой, например Xaero's, войти может не получиться.",
  "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.":
    'Твой мир работает на ванильном Minecraft без мода Kez на скины. {name} может зайти и играть как обычно, но со стандартным скином Minecraft.',
  "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.":
    'Похоже, в твоём мире работает {loader}. {name} в такие миры не попадает, и если это так, призыв не удастся.',
  'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Миру нужна подходящая версия Minecraft Java. Kez поддерживает версии до {latest}.',
  'YouTube or a creator': 'YouTube или блогер',
  Zoom: 'Масштаб',
} satisfies Dictionary;
