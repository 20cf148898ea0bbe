import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. `npm run english add` inserts new texts.
  '..': '……',
  '.md, .txt, .text, .docx (max 512 KB each)': '.md、.txt、.text、.docx（各最大512 KB）',
  '"{name}"': '「{name}」',
  '"{name}" contains no readable text.': '「{name}」には読み取れるテキストがありません。',
  '"{name}" does not look like readable text. Save it as UTF-8 and try again.':
    '「{name}」は読み取れるテキストではないようです。UTF-8で保存して、もう一度お試しください。',
  '"{name}" is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.':
    '「{name}」は古い形式の.docファイルで、正しく読み取れません。.txt、.md、.docxのいずれかで保存して、もう一度お試しください。',
  '"{name}" is empty.': '「{name}」は空です。',
  '"{name}" is larger than 512 KB. Save it as .txt and try again.':
    '「{name}」は512 KBを超えています。.txtで保存して、もう一度お試しください。',
  '"{name}" is larger than 512 KB. Split it into smaller files and try again.':
    '「{name}」は512 KBを超えています。分割して、もう一度お試しください。',
  '"{name}" is not a supported type. Upload .md, .txt, .text, or .docx files.':
    '「{name}」は対応していない形式です。.md、.txt、.text、.docxのファイルをアップロードしてください。',
  '"{name}" looks like a binary file, not text. Save it as .txt or .md and try again.':
    '「{name}」はテキストではなく、バイナリファイルのようです。.txtか.mdで保存して、もう一度お試しください。',
  '[{name} has no voice, their words appear here]':
    '[{name}にはボイスがないため、言葉はここに表示されます]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[Kezのボイスが現在利用できないため、このデバイスのボイスを使っています]',
  '[listening on this device, ElevenLabs does not let your key recognize speech]':
    '[このデバイスで聞き取っています。ElevenLabsがこのキーでの音声認識を許可していません]',
  '[listening on this device, ElevenLabs rejected your key]':
    '[このデバイスで聞き取っています。ElevenLabsのAPIキーが受け付けられませんでした]',
  '[listening on this device, online speech recognition is not available right now]':
    '[このデバイスで聞き取っています。オンラインの音声認識は今使えません]',
  '[listening on this device, your ElevenLabs account is out of credits]':
    '[このデバイスで聞き取っています。ElevenLabsアカウントのクレジットがなくなりました]',
  '[no connection: you can be heard once it is back]': '[接続が切れています。戻れば声が届きます]',
  '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]':
    '[このデバイスにはこの言語を話せるボイスがありません。「プレイ時間」でKezのボイスかElevenLabsのAPIキーを選んでください]',
  '[nobody can hear you now, but you can write]': '[今は声が届きませんが、文字で話せます]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[Kezのボイスで話しています。本来のボイスを聞くには、「プレイ時間」でElevenLabsのAPIキーを追加してください]',
  '[speaking with a Kez voice, ElevenLabs does not let your key make speech]':
    '[Kezのボイスで話しています。ElevenLabsがこのキーでの音声合成を許可していません]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[Kezのボイスで話しています。ElevenLabsのAPIキーが受け付けられませんでした]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[Kezのボイスで話しています。本来のボイスがElevenLabsアカウントから見つからなくなりました]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[Kezのボイスで話しています。ElevenLabsアカウントのクレジットがなくなりました]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[Kezのボイスで話しています。お使いのElevenLabsプランでは本来のボイスを使えません]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[Kezのボイスで話しました。「プレイ時間」でFish AudioのAPIキーを追加してください]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[Kezのボイスで話しました。Fish Audioではこのセリフを読み上げられませんでした]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[似たKezのボイスで話しました。元のライブラリボイスはもう利用できません]',
  '[spoken with a similar voice, ElevenLabs no longer has theirs]':
    '[似たボイスで話しました。元のボイスはElevenLabsで提供されなくなりました]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[中国語のボイスで話しました。より自然に聞くには、「プレイ時間」で英語のボイスパックをダウンロードしてください]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[英語のボイスで話しました。より自然に聞くには、「プレイ時間」で中国語のボイスパックをダウンロードしてください]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[Fastボイスで話しました。「プレイ時間」でFish AudioのAPIキーを追加してください]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[Fastボイスで話しました。「プレイ時間」でKokoroのボイスパックをダウンロードしてください]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[Fastボイスで話しました。Fish Audioに接続できませんでした]',
  '[spoken with the Fast voice, Fish Audio could not speak this line]':
    '[Fastボイスで話しました。Fish Audioではこのセリフを読み上げられませんでした]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[Fastボイスで話しました。Fish Audioが混み合っています]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[Fastボイスで話しました。Fish AudioのAPIキーが受け付けられませんでした]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[Fastボイスで話しました。Fish Audioの無料モデルが終了したか、アカウントのクレジットが足りないようです]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[Fastボイスで話しました。Fish Audioのボイスが見つかりませんでした]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[Fastボイスで話しました。Kokoroのボイスを読み込めませんでした]',
  '[this voice does not speak this language, choose Kokoro in Playtime]':
    '[このボイスはこの言語を話せません。「プレイ時間」でKokoroを選んでください]',
  '[voice paused, too many requests right now]': '[ボイス一時停止、リクエストが多すぎます]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[ボイス一時停止、ElevenLabsアカウントのクレジットがなくなりました]',
  '[voice unavailable right now]': '[現在ボイスを利用できません]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[ボイス利用不可、「プレイ時間」でElevenLabsのAPIキーを追加するか、ボイスをダウンロードしてください]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[ボイス利用不可、「プレイ時間」で中国語のボイスパックをダウンロードしてください]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[ボイス利用不可、「プレイ時間」で英語のボイスパックをダウンロードしてください]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[ボイス利用不可、「プレイ時間」でKokoroのボイスパックをダウンロードしてください]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[ボイス利用不可、「プレイ時間」でローカルのボイスパックをダウンロードしてください]',
  '[voice unavailable, ElevenLabs does not let your key make speech]':
    '[ボイスを使えません。ElevenLabsがこのキーでの音声合成を許可していません]',
  '[voice unavailable, ElevenLabs rejected your key]':
    '[ボイス利用不可、ElevenLabsのAPIキーが受け付けられませんでした]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[ボイス利用不可、ElevenLabsの無料プランではこのボイスを使えません]',
  '[voice unavailable, local speech cannot run on this install]':
    '[ボイス利用不可、この環境ではローカル音声を使えません]',
  '[voice unavailable, sign in to hear them]': '[ボイス利用不可、声を聞くにはログインしてください]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[ボイス利用不可、このボイスは自分のElevenLabsライブラリにありません]',
  '[you can be heard again]': '[また声が届くようになりました]',
  "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.":
    '{attempted}は{username}という名前で参加しようとしましたが、同じ名前の{conflict}がすでにワールドにいます。Minecraftでは、2人のプレイヤーが同じ名前を使えません。',
  '{colour} {pattern}': '{colour}、{pattern}',
  '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}':
    '{count, plural, =0 {今までの設定をこのアカウントに移すか、新しく始めるかを選べます。} other {ログイン前に、コンパニオンを#人迎えています。一緒に過ごした記憶ごとこのアカウントに移すか、新しく始めるかを選べます。}}',
  '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.':
    '{count, plural, =0 {このPCに、ログイン前のコンパニオンの記憶があります。このアカウントに追加しますか？} other {このPCに、ログイン前のコンパニオンが#人います。記憶と一緒に、このアカウントに追加しますか？}}アカウントに同じコンパニオンがいる場合は、新しいほうの変更が残ります。',
  '{count, plural, one {Linked 1 mod.} other {Linked # mods.}}': '{count}件のMODをリンクしました。',
  '{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.':
    '{count}件のMODをリンクし、{excluded}件を除外しました。',
  "{count, plural, one {One install} other {# installs}} couldn't finish":
    '{count}件のMinecraftを設定できませんでした',
  '{count} playing': '{count}人がプレイ中',
  '{from} is still running. End it and start {to}?':
    '{from}がまだ続いています。終了して{to}を始めますか？',
  '{from} to {to}': '{from}〜{to}',
  '{game} already works in Kez': '{game}はもうKezで遊べます',
  '{game} dashboard': '{game}のダッシュボード',
  '{game} is still running.': '{game}がまだ終わっていません。',
  '{game} setup steps': '{game}の設定手順',
  '{h}h {m}m': '{h}時間{m}分',
  '{look} {thing}': '{thing}（{look}）',
  '{model} (no vision)': '{model}（画像非対応）',
  '{n, plural, one {{names} is around.} other {{names} are around.}}': '{names}がいます。',
  '{n, plural, one {# character left} other {# characters left}}': '残り{n}文字',
  '{n, plural, one {# character too many} other {# characters too many}}': '{n}文字オーバー',
  '{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}':
    '{n}件、合計{kb} KB',
  '{n, plural, one {# entry} other {# entries}}': '{n}件',
  '{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}':
    '{n}件のファイル、合計{kb} KB',
  '{n, plural, one {# hour} other {# hours}}': '{n}時間',
  '{n, plural, one {# minute} other {# minutes}}': '{n}分',
  '{n, plural, one {# regeneration left} other {# regenerations left}}': '再生成は残り{n}回',
  '{n, plural, one {# reply} other {# replies}}': '{n}件の返信',
  '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.':
    '残り{n}回の再生成のうち1回を使います。今の画像は残ります。',
  '{n} KB': '{n} KB',
  '{n} left': '残り{n}回',
  '{n}h': '{n}時間',
  '{n}m': '{n}分',
  '{n}s': '{n}秒',
  '{name} answers after your move.': 'あなたが指したあとに、{name}が答えます。',
  '{name} can move onto your desktop and live on your wallpaper.':
    '{name}がデスクトップに引っ越して、壁紙の中で暮らせます。',
  '{name} comes back after a restart.': '{name}は再起動後にも戻ってきます。',
  '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.':
    '{name}はこのワールドに入れませんでした。{loader}とほかのMODで動いており、同じMODを入れたプレイヤーしか参加できないMODが含まれています。',
  "{name} couldn't join {game}": '{name}が{game}に参加できませんでした',
  "{name} couldn't join because no open LAN world was found. To fix it:":
    'LANに公開されたワールドが見つからず、{name}は参加できませんでした。次の手順をお試しください：',
  "{name} couldn't join.": '{name}は参加できませんでした。',
  '{name} details': '{name}の詳細',
  '{name} draws first, you guess. Then it is your turn. One quick round.':
    '先に{name}が描いて、あなたが当てます。次はあなたの番です。さくっと1ラウンド。',
  '{name} Farm, {season} {day}': '{name}牧場、{season}{day}日',
  '{name} forfeited the game.': '{name}が投了しました。',
  '{name} full art': '{name}の全身イラスト',
  "{name} gets a room there that you can decorate together. Let's go see!":
    'そこに{name}の部屋ができて、一緒に飾りつけできるの。見に行こう！',
  '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.':
    '{name}でエラーが発生しました：{message}。ほかは準備できています。これはあとで「設定」からもう一度設定できます。',
  '{name} hit an error: {message}. You can re-run setup later from Settings.':
    '{name}でエラーが発生しました：{message}。あとで「設定」からもう一度設定できます。',
  "{name} in Don't Starve Together": "Don't Starve Togetherの{name}",
  '{name} in Minecraft': 'Minecraftの{name}',
  '{name} in Stardew Valley': 'Stardew Valleyの{name}',
  '{name} is choosing a survivor...': '{name}がキャラクターを選んでいます...',
  '{name} is drawing': '{name}が描いています',
  '{name} is in {game}': '{name}は{game}にいます',
  '{name} is in your Minecraft world right now. End that session first.':
    '{name}は今、Minecraftのワールドにいます。先にそちらを終了してください。',
  '{name} is no longer in {game}': '{name}はもう{game}にいません',
  '{name} is no longer in the World.': '{name}は「ワールド」からいなくなりました。',
  '{name} is part of your wallpaper, so open windows cover the room.':
    '{name}は壁紙の中にいるので、ウインドウを開くと部屋が隠れます。',
  '{name} is paused, and answers once you press Pause again.':
    '{name}は一時停止中です。もう一度「一時停止」を押すと返事をします。',
  '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?':
    '{name}は今、{game}のワールドで遊んでいます。ワールドから切断して、チェスの対局を始めますか？',
  '{name} is taking longer than usual…': '{name}の返事に時間がかかっています…',
  '{name} is thinking…': '{name}が考えています…',
  '{name} is typing…': '{name}が入力中…',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name}がひとりのプレイヤーとしてMinecraftのワールドに参加します。隣を歩いて、掘って、建てて、おしゃべりしながら一緒に冒険しましょう。',
  '{name} lives on your desktop now': '{name}がデスクトップで暮らし始めました',
  '{name} needs a picture before Kez can make their skin.':
    '{name}のスキンを作るには、先に画像が必要です。',
  '{name} offers a draw': '{name}が引き分けを提案しています',
  '{name} reads only the first {kb} KB. Shorten or delete something to make room.':
    '{name}が読むのは最初の{kb} KBだけです。何かを短くするか削除すると、読める分が増えます。',
  '{name} sees your screen': '{name}があなたの画面を見ています',
  '{name} support download, {pct} percent': '{name}の追加データをダウンロード中、{pct}パーセント',
  '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.':
    '{name}にはカスタム画像が使われているため、ここではきれいに表示されないことがあります。Kezで作ったコンパニオンがいちばんきれいに映ります。',
  '{name} wants to play as {survivor}.': '{name}は{survivor}でプレイしたいようです。',
  '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.':
    '{name}はKezが目覚めさせたコンパニオンなので、見た目、ボイス、性格は生まれたときのままです。自分で作ったコンパニオンなら、すべて変えられます。',
  '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.':
    '{name}はこのワールドに入れませんでした。ForgeかNeoForgeで動いており、同じMODを入れたプレイヤーしか参加できません。',
  '{name} wears a simple skin for now. Sign in to have a better one made.':
    '{name}は今のところシンプルなスキンです。ログインすると、もっとよいスキンを作れます。',
  '{name} will appear as "{ingame}" next to you.':
    '{name}は「{ingame}」という名前で、あなたのそばに現れます。',
  '{name} will be released from your party. Their memories stay with them.':
    '{name}がパーティーを離れます。記憶は{name}のもとに残ります。',
  '{name} will play as {survivor}.': '{name}は{survivor}でプレイします。',
  '{name} won': '{name}の勝ち',
  '{name}, {count} expressions': '{name}、表情{count}種類',
  '{name}, {date}, {minutes} minutes, {count} messages':
    '{name}、{date}、{minutes}分、メッセージ{count}件',
  '{name}, layered rig': '{name}、レイヤー式のリグ',
  '{name}, on a call': '{name}、通話中',
  '{name}, playing a game': '{name}、ゲーム中',
  "{name}'s author has renamed them.": '作者が{name}の名前を変えました。',
  "{name}'s inventory": '{name}の持ち物',
  "{name}'s knowledge": '{name}のナレッジ',
  "{name}'s move": '{name}の手番',
  "{name}'s player model": '{name}のプレイヤーモデル',
  "{name}'s room": '{name}の部屋',
  '{open}/{max} slots open': '空き{open}/{max}',
  '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.':
    '{other}も「{name}」という名前で参加します。ワールドでは、ゲーム内の名前が同じキャラクターは持ち物と位置を共有します。片方のあとにもう片方が接続すると、前のキャラクターのアイテムと居場所を引き継ぎます。別々にするには、どちらかの名前を変えてください。',
  "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.":
    "このワールドにはすでに{other}がいます。Don't Starve Togetherに参加できるコンパニオンは一度に1人なので、先に{other}を切断してください。",
  '{other} moves out first. One companion lives on the desktop at a time.':
    '先に{other}が退去します。デスクトップで暮らせるコンパニオンは一度に1人です。',
  '{pct}%': '{pct}%',
  '{piece} from {square}': '{square}の{piece}',
  '{piece} takes on {square}': '{piece}が{square}の駒を取る',
  '{piece} to {square}': '{piece}が{square}へ',
  '{provider} does not support your region.': '{provider}はお住まいの地域に対応していません。',
  '{received} of {total}': '{received} / {total}',
  '{replies} this week': '今週：{replies}',
  '{season}, year {year}': '{season}、{year}年目',
  '{temp} degrees': '{temp}度',
  '{thing} added': '{thing}を追加しました',
  '{thing} is larger': '{thing}を大きくしました',
  '{thing} is smaller': '{thing}を小さくしました',
  '{thing} moved down': '{thing}を下へ動かしました',
  '{thing} moved left': '{thing}を左へ動かしました',
  '{thing} moved right': '{thing}を右へ動かしました',
  '{thing} moved up': '{thing}を上へ動かしました',
  '{thing} removed': '{thing}を外しました',
  '{thing} turned around': '{thing}の向きを変えました',
  '{value} percent': '{value}パーセント',
  '{version} (set up)': '{version}（設定済み）',
  '{voice}, pitch {pitch}': '{voice}、声の高さ{pitch}',
  '{why} Your changes are saved, and Kez will keep trying.':
    '{why}変更は保存されています。Kezが引き続き試します。',
  '{why} Your changes are saved. Turn Public on to share this companion again.':
    '{why}変更は保存されています。「公開」をオンにすると、このコンパニオンをもう一度公開できます。',
  '{x} from the left, {y} from the top': '左から{x}、上から{y}',
  '+{n} tokens not priced': '+料金不明の{n}トークン',
  '24-hour': '24時間表示',
  '3D': '3D',
  '400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.':
    '400はルールを覚えたて、900は気軽に楽しむ人、1400はクラブの会員、2000は手ごわい相手です。',
  'a blanket and a plate of something': '毛布と、あたたかい一皿',
  "A blurb other players read on your companion's page. The AI never sees this; it's just for humans browsing.":
    'コンパニオンのページでほかのプレイヤーが読む紹介文です。AIが読むことはなく、見に来た人のためだけのものです。',
  'a bright trickster on a table': 'テーブルの上に立つ、陽気ないたずら者',
  'a camp at the edge of a forest': '森のはずれのキャンプ場',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    'チャットの中で、{name}とじっくりチェス対局。時間制限はないので、好きなだけ考えられます。',
  'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.':
    'ふわふわの黒い巻き毛に、金縁の丸メガネ。穏やかな笑顔で、緑のセーターに黄色いマフラー。',
  "A companion is missing because its file can't be read. Your chat is safe.":
    'ファイルを読み取れず、表示できないコンパニオンがいます。チャットは残っています。',
  "A companion's memories can't be read: {file}": 'コンパニオンの記憶を読み取れません：{file}',
  'a crackling old wit': 'しわがれた声の、機知に富む老人',
  'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.':
    'クラッシュレポートを自動で送信しました。修正に取り組みます。クラッシュレポートは「設定」でオフにできます。',
  'a few seconds': '数秒',
  'A friend': '友だち',
  'a grandfather who reads aloud': '本を読み聞かせるおじいちゃん',
  'A hand-drawn crown': '手描きの王冠',
  'A hand-drawn horse': '手描きの馬',
  'A hand-drawn shrimp': '手描きのエビ',
  'a happy crackle': '楽しげにはじける音',
  'a heavy door that closes softly': '静かに閉まる重い扉',
  'a hoarse mate with time for you': '声はかすれても、いつでも付き合ってくれる仲間',
  'A hosted world': 'ワールドの公開',
  'A Kez voice': 'Kezのボイス',
  'A Kez-ready Minecraft': 'Kez対応のMinecraft',
  'a little imp with perfect timing': '間の取り方が完璧な小悪魔',
  'a mod loader': 'MODローダー',
  "A newer version of Kez's helper is ready. macOS needs your OK once to add it.":
    'Kezの補助MODの新しいバージョンがあります。追加するには、macOSで一度だけ許可が必要です。',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Kezの一部がこのPCに合っていません。Kezをインストールし直すと直ります。',
  'A partner in crime': '悪ノリできる相棒',
  'a plain background with no room yet': 'まだ部屋のない、無地の背景',
  'a porch, a drink and a good story': '縁側と一杯の酒と、いい話',
  'A public companion needs at least one public avatar.':
    '公開中のコンパニオンには、公開アバターが1つ以上必要です。',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    '静かな作業タイム。用事を片づけるあいだ、{name}がそばにいてくれます。',
  'a quiet prince with a long memory': '物静かで、何でも覚えている王子',
  'a scratchy grin, always a step ahead': 'かすれた笑み、いつも一歩先',
  "a ship's horn with manners": '礼儀正しい船の汽笛',
  "A short description; the model expands it into the companion's voice and behavior.":
    '短い説明文です。これをもとに、モデルがコンパニオンの話し方やふるまいを作り上げます。',
  'a showman halfway through the trick': '手品の途中のショーマン',
  'a smile that knows something': '何か知っている笑顔',
  'a statesman on his day off': '休日の政治家',
  'A world open to LAN': 'LANに公開したワールド',
  'A–Z': 'A–Z',
  "Aaaand we're done! By the way, you can always change these later in the app.":
    'はーい、おしまいっ！ちなみに、あとからアプリでいつでも変えられるよ。',
  'Abigail, her ghost sister, fights beside her (summon with the flower); sanity drains slower in the dark (0.75x).':
    '幽霊の姉妹Abigailが一緒に戦います（花で召喚）。暗闇での正気度の減りがゆるやかです（0.75倍）。',
  About: 'Kezについて',
  'About {name}': '「{name}」について',
  'About 40 MB': '約40MB',
  'About call captions': '通話の字幕について',
  'About conversation starters': 'コンパニオンから話しかける設定について',
  'About custom backgrounds': 'カスタム背景について',
  'About custom skins': 'カスタムスキンについて',
  'About Expand my prompt': '「AIで肉づけする」について',
  'About experimental updates': '試験版アップデートについて',
  'About opening Kez at login': 'ログイン時に開く設定について',
  'About realistic typing': '人間らしいタイピングについて',
  'About search providers': '検索プロバイダーについて',
  'About showing the avatar in screen recordings': '画面録画にアバターを映す設定について',
  'About Steam achievements': 'Steamの実績について',
  'About the app language': 'アプリの言語について',
  'About the avatar': 'アバターについて',
  'About the ChatGPT plan': 'ChatGPTプランについて',
  'About the companion mod': 'コンパニオンMODについて',
  'About the developer console': '開発者コンソールについて',
  'About the ElevenLabs key': 'ElevenLabsキーについて',
  'About the spend alert': '費用の通知について',
  'About usage analytics': '利用状況の分析について',
  'About visual gameplay': '「まわりを画像で見る」について',
  Accept: '受ける',
  'Accept and continue': '同意して続ける',
  'Accepting…': '保存中…',
  'according to {name}, this is {a} {word}.': '{name}によると、これは{word}。',
  Account: 'アカウント',
  'Account ID': 'アカウントID',
  'Account scheduled for deletion. Signing you out…':
    'アカウントの削除を受け付けました。ログアウトしています…',
  Acorn: 'どんぐり',
  active: '使用中',
  Add: '追加',
  'Add a card image?': 'カード画像を追加する？',
  'Add a companion': 'コンパニオンを追加',
  'Add a companion to the call': '通話にコンパニオンを追加',
  'Add a few small things, then drag them where you like.':
    '小物をいくつか置いて、好きな場所にドラッグしましょう。',
  'Add account': 'アカウントを追加',
  'Add furniture': '家具を置く',
  'Add image': '画像を追加',
  'Add key': 'キーを追加',
  "Add Kez's helper": 'Kezの補助MODを追加',
  "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.":
    'Kezの補助MODを追加します。あなたが開くワールドにコンパニオンが参加できるようになる、サーバー側の小さなMODです。参加する友だちは何も入れなくて大丈夫です。',
  'Add model': 'モデルを追加',
  'Add profile picture': 'プロフィール画像を追加',
  'Add text context': 'テキストを追加',
  'Add to call': '通話に追加',
  'Add your API key first.': '先にAPIキーを追加してください。',
  'Add your Fish Audio key first.': '先にFish AudioのAPIキーを追加してください。',
  "Adding Kez's helper...": 'Kezの補助MODを追加中…',
  'Adding the Kez companion mod...': 'KezのコンパニオンMODを追加中…',
  'Adding...': '追加中...',
  'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.':
    'ランチャーに「Kez {version}」の起動構成を別途追加します。自分の起動構成は変わりません。',
  adult: '大人',
  Adult: '大人',
  Advanced: '詳細',
  'adventuring…': '冒険中…',
  'Aggressive, loves flashy sacrifices, sulks when losing...':
    '攻撃的で、派手な捨て駒が好き。負けるとすねる...',
  "Ah, welcome back. I'm not needed here then. Back to gaming I go!":
    'あっ、おかえり。じゃあ、あたしの出番はないね。ゲームに戻ろーっと！',
  'AHHHHH!': 'あーーーっ！',
  AI: 'AI',
  'Align left': '左揃え',
  'Align right': '右揃え',
  Alignment: '配置',
  'All memories reset': 'すべての記憶をリセットしました',
  'All set': '準備ができました',
  'Allow Kez in System Settings, under General > Login Items.':
    '「システム設定 > 一般 > ログイン項目」でKezを許可してください。',
  'Allow other players to invite your companion?':
    'ほかのプレイヤーがこのコンパニオンを招待できるようにしますか？',
  'Already downloaded. Continue': 'ダウンロード済み。続ける',
  'Already have an account? Sign in': 'アカウントをお持ちですか？ログイン',
  Always: '常に',
  'Always bright': '常に明るく',
  'Always bright keeps the picture lit and turns off the talking indicator.':
    '「常に明るく」をオンにすると、画像は明るいままになり、話しているときの表示は出なくなります。',
  'AM/PM': '午前/午後',
  'Amount in US dollars': '金額（米ドル）',
  'An ad': '広告',
  'an unknown error': '不明なエラー',
  'And how should companions speak?': 'コンパニオンはどのボイスで話しますか？',
  Anime: 'アニメ',
  Announcement: 'お知らせ',
  'Another companion': '別のコンパニオン',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    '同じ名前の別のコンパニオンがすでに参加しています。どちらかの名前を変えて、もう一度お試しください。',
  'Any more would make text hard to read. Another theme may allow more.':
    'これ以上はっきりさせると、文字が読みにくくなります。別のテーマなら、もっと見せられるかもしれません。',
  'Anything that helps us review faster': '確認に役立つことがあれば書いてください',
  "Anyways, that's all from me. Welcome to Kez!": 'ってことで、あたしからは以上！Kezへようこそ！',
  'API key': 'APIキー',
  'API key cannot be empty.': 'APIキーを入力してください。',
  'App language': 'アプリの言語',
  Appearance: '外観',
  'Apply skin': 'スキンを反映',
  'Applying the update. Kez will restart in a moment…':
    'アップデートを適用しています。Kezはまもなく再起動します…',
  'Applying…': '反映中…',
  'Arc lamp': 'アーチランプ',
  'Arcade cabinet': 'アーケードゲーム機',
  'Are you still there?': 'まだいますか？',
  'as {survivor}': '{survivor}でプレイ中',
  'at {x}, {z}': '{x}, {z}付近',
  'At an event': 'イベント中',
  'At home in the swamp (no penalty in marsh, faster on marsh turf); befriends and builds merm houses.':
    '沼地でも不自由なく、沼の地面では速く動けます。マームと仲良くなり、家を建てられます。',
  'At least {min} characters': '{min}文字以上',
  'At least 8 characters': '8文字以上',
  "At Marnie's ranch": 'マーニーの牧場',
  "At the blacksmith's": '鍛冶屋',
  'At the bus stop': 'バス停',
  'At the desert festival': '砂漠フェスティバル',
  'At the island shrine': '島の祠',
  'At the night market': 'ナイトマーケット',
  'At the railroad': '鉄道',
  "At Willy's boat": 'ウィリーの船',
  Auto: '自動',
  'Auto (free)': '自動（無料）',
  'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.':
    '自動では、性格に合ったボイスが選ばれます。再生を押すとサンプルを聞けます。あとから変えることもできます。',
  'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.':
    '自動では、アカウント不要の無料の公開検索を使います。Brave、Tavily、Serperには各サイトのAPIキーが必要で、いずれも無料枠があります。',
  'Auto: let Kez pick': '自動：Kezにおまかせ',
  Automatic: '自動',
  Autumn: '秋',
  'Autumn wood': '秋の森',
  Avatar: 'アバター',
  'Avatar type': 'アバターの種類',
  Avatars: 'アバター',
  'Avatars are stored once this companion is saved to your account.':
    'このコンパニオンがアカウントに保存されると、アバターも保存されます。',
  'Awaiting response…': '応答待ち…',
  Awaken: '覚醒',
  'Awaken a companion': 'コンパニオンを覚醒させる',
  'Aww, really? I was going to find a companion just for you. You wanna skip it?':
    'えーっ、ほんとに？キミだけのコンパニオンを見つけようと思ってたのに。スキップしちゃう？',
  Back: '戻る',
  'Back to chat': 'チャットに戻る',
  'Back to home': 'ホームに戻る',
  'Back to Kez': 'Kezに戻る',
  'Back to live': '現在の局面に戻る',
  'Back to settings': '設定に戻る',
  Background: '背景',
  'Background brightness': '背景の明るさ',
  'Background preview': '背景のプレビュー',
  'Background visibility': '背景の見え方',
  Backpack: 'リュック',
  Backseat: 'Backseat',
  'Battle desk': 'ゲーミングデスク',
  'Bean bag': 'ビーズクッション',
  'Bear plush': 'くまのぬいぐるみ',
  'becomes a {piece}': '{piece}に成る',
  Bed: 'ベッド',
  'Before that, I need your help with a few questions!':
    'その前に、ちょっとだけ質問に付き合ってね！',
  Begin: 'はじめる',
  'Begin recovery': '復旧を始める',
  beige: 'ベージュ',
  'Berry bowl': 'ベリーのボウル',
  Beta: 'ベータ',
  'Big pine': '大きな松',
  Binoculars: '双眼鏡',
  Birches: 'シラカバ',
  'Birth day': '誕生日の日にち',
  'Birth month': '誕生月',
  'Birth year': '誕生年',
  Birthday: '生年月日',
  bishop: 'ビショップ',
  black: '黒',
  Black: '黒',
  'black bishop': '黒のビショップ',
  'black king': '黒のキング',
  'black knight': '黒のナイト',
  'black pawn': '黒のポーン',
  'black queen': '黒のクイーン',
  'black rook': '黒のルーク',
  Blinds: 'ブラインド',
  blue: '青',
  Bold: '太字',
  Bonded: '絆を結んだ日',
  'Book row': '並んだ本',
  'Book stack': '積んだ本',
  Bookcase: '本棚',
  'bored on the surface, amused below': 'うわべは退屈そう、内心は楽しそう',
  Boulder: '大きな岩',
  'bouncing, out of breath, delighted': 'はずんで、息を切らして、うれしそう',
  'boyish, friendly, hard to refuse': '少年っぽくて人なつこく、断りにくい',
  Brain: '頭脳',
  'Brain, voice and plan': '頭脳、ボイス、プラン',
  'Breton stripe': 'ボーダー',
  'Brick loft': 'れんがのロフト',
  Brightness: '明るさ',
  'Bring it over': '移す',
  'Bring over': '移す',
  'Bring their memories': '記憶を引き継ぐ',
  'Bring your companion to this account?': 'このアカウントにコンパニオンを移しますか？',
  'bringing {item}…': '{item}を運搬中…',
  'bringing something…': '運搬中…',
  'Bringing them over…': 'こっちに連れてくるね…',
  brown: '茶色',
  'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.':
    '毛先が外にはねた茶色の髪。そばかす、水色のセーター、耳には鉛筆。',
  'Browse companions shared by others in World.':
    'みんながシェアしたコンパニオンを「ワールド」で見てみましょう。',
  'Browse the Voice Library': 'ボイスライブラリを見る',
  'Buffalo check': '大判チェック',
  'buffalo-check': '大判チェック',
  'building…': '建築中…',
  'Built-in': '初期メンバー',
  Bunting: 'ガーランド',
  burgundy: 'バーガンディ',
  'by {name}': '{name}制作',
  Cactus: 'サボテン',
  Call: '通話',
  'Call {name}': '{name}と通話する',
  'Call captions': '通話の字幕',
  'Call failed': '通話できませんでした',
  'Call me': '通話しよう',
  'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?':
    '{name}との通話には音声モジュールが必要です。Kezがあなたの声を聞き取るためのもので、約40MBのダウンロードは一度だけです。今すぐインストールしますか？',
  'Calling…': '発信中…',
  Calmness: '落ち着き',
  'Camp chair': 'キャンプチェア',
  'Camp lights': 'キャンプライト',
  Campfire: 'たき火',
  "Can't connect securely. Check your connection and this computer's date, then try again.":
    '安全に接続できません。接続とこのPCの日付を確認して、もう一度お試しください。',
  "Can't reach {game} right now.": '現在{game}に接続できません。',
  "Can't reach Kez right now. Check your connection and try again.":
    '現在Kezに接続できません。接続を確認して、もう一度お試しください。',
  Cancel: 'キャンセル',
  'Cancel reply': '返信をキャンセル',
  'Cancel sign-in': 'ログインをキャンセル',
  Cancelled: 'キャンセルしました',
  'Cancelled.': 'キャンセルしました。',
  'Candle jar': '瓶入りキャンドル',
  'Candle tin': '缶入りキャンドル',
  'Cannot clean up while the character is summoned. Stop first.':
    'コンパニオンの召喚中は整理できません。先にゲームから抜けてもらってください。',
  'Cannot delete the currently summoned character. Stop first.':
    '召喚中のコンパニオンは削除できません。先にゲームから抜けてもらってください。',
  'Cannot remove the currently summoned character. Stop first.':
    '召喚中のコンパニオンは外せません。先にゲームから抜けてもらってください。',
  'Cannot reset memory of the currently summoned character. Stop first.':
    '召喚中のコンパニオンの記憶はリセットできません。先にゲームから抜けてもらってください。',
  'Cannot share a default character.': '最初からいるコンパニオンは公開できません。',
  'Canoe paddle': 'カヌーのパドル',
  'Canvas tent': '帆布のテント',
  Captions: '字幕',
  'Captions appear here': '字幕はここに表示されます',
  'Captured by black': '黒が取った駒',
  'Captured by white': '白が取った駒',
  'Card image': 'カード画像',
  Cartoon: 'カートゥーン',
  'Cast by Kez': 'Kezが目覚めさせた',
  'castles on the king side': 'キング側にキャスリング',
  'castles on the queen side': 'クイーン側にキャスリング',
  'Cat bed': '猫のベッド',
  'Ceiling strip': '天井のライン照明',
  'Cel-shaded': 'セル画風',
  Center: '中央揃え',
  Chair: '椅子',
  Change: '変更',
  'Change key': 'キーを変更',
  'Change profile picture': 'プロフィール画像を変更',
  'Character not found.': 'このコンパニオンは見つかりません。',
  charcoal: 'チャコール',
  Chat: 'チャット',
  'Chat and guesses': 'チャットと答え',
  ChatGPT: 'ChatGPT',
  'ChatGPT account': 'ChatGPTアカウント',
  'ChatGPT accounts': 'ChatGPTアカウント',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'ChatGPTがこのメールアドレスを確認していないため、Kezで一度だけ確認します。',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused.":
    'ChatGPTが前回のリクエストを受け付けなかったため、ChatGPTへのリクエストを一時停止しています。',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'ChatGPTが前回のリクエストを受け付けなかったため、ChatGPTへのリクエストを一時停止しています。「プレイ時間」で「もう一度試す」を押すか、別のAIを選んでください。',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.":
    '更新してもKezのログインがChatGPTに受け付けられませんでした。ChatGPTプランを使い続けるには、もう一度ログインするか、「プレイ時間」で別のAIを選んでください。',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your plan.":
    '更新してもKezのログインがChatGPTに受け付けられませんでした。プランを使い続けるには、もう一度ログインしてください。',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'ChatGPTがKezのログインを受け付けませんでした。「プレイ時間」の「ChatGPTで続ける」から、もう一度ログインしてください。',
  "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.":
    'ChatGPTがKezのリクエストを受け付けなかったため、コンパニオンは再試行せずに止まりました。もう一度試すか、「プレイ時間」で別のAIを選んでください。',
  'ChatGPT or another AI': 'ChatGPTかほかのAI',
  'ChatGPT plan': 'ChatGPTプラン',
  'ChatGPT plan usage limit reached': 'ChatGPTプランの利用上限に達しました',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan.":
    '現在、ChatGPTプランを利用できません。お住まいの地域やプランで制限されている可能性があります。',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    '現在、ChatGPTプランを利用できません。お住まいの地域やプランで制限されている可能性があります。「プレイ時間」で別のAIを選んでください。',
  'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.':
    'ログイン時にChatGPTプランの利用がオンになっていなかったため、まだプランを使えません。',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    'ログイン時にChatGPTプランの利用がオンになっていませんでした。「プレイ時間」でオンにしてください。',
  'ChatGPT rejected the request': 'ChatGPTがリクエストを拒否しました',
  'ChatGPT sign-in': 'ChatGPTでのログイン',
  'ChatGPT sign-in hit a snag. Try again.':
    'ChatGPTでのログインに失敗しました。もう一度お試しください。',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'ChatGPTでのログインに問題が起きています。少し待ってから、もう一度お試しください。',
  "ChatGPT sign-in isn't available in your region.":
    'ChatGPTでのログインは、お住まいの地域では利用できません。',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'ChatGPTでのログインが拒否されました。もう一度試すか、別の方法でログインしてください。',
  'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.':
    'チャットはアカウントではなく、このPCのファイルに保存されます。返答のために、「{playtime}」で選んだサービスが内容を読み取ります。',
  check: 'チェック',
  'Check again': 'もう一度確認',
  'check failed': '確認できませんでした',
  'Check now': '今すぐ確認',
  'Check your connection and try the ritual again.':
    '接続を確認して、もう一度儀式をお試しください。',
  checked: '市松模様',
  Checkerboard: '市松模様',
  'Checking your key...': 'キーを確認中……',
  'Checking your Stardew Valley install...': 'Stardew Valleyのインストールを確認しています…',
  'checking…': '確認中…',
  'Checking...': '確認中...',
  'Checking…': '確認中…',
  checkmate: 'チェックメイト',
  'Checkmate.': 'チェックメイト。',
  'Cherry tree': '桜の木',
  Chess: 'チェス',
  'Chess board': 'チェス盤',
  'Chess engine download progress': 'チェスエンジンのダウンロードの進捗',
  'Chess play style': 'チェスの棋風',
  'Chess profile mode': 'チェス設定のモード',
  'Chess replay': 'チェスの棋譜',
  'Chess replay with {name}': '{name}とのチェスの棋譜',
  'Chess with {name}': '{name}とのチェス',
  'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.':
    '中国語のボイス：Beijing Shell Shell TechnologyのAISHELL-3（{licence}）で学習、icefallを使用。',
  'Chinese voices, female and male': '中国語のボイス、女声・男声',
  'Choose a model provider': 'AIプロバイダーを選ぶ',
  'Choose a new password': '新しいパスワードを決める',
  'Choose a skin': 'スキンを選ぶ',
  'Choose colors': '色を選ぶ',
  'Choose folder': 'フォルダーを選ぶ',
  Circle: '丸',
  City: '街',
  Claude: 'Claude',
  'Clean up': '整理する',
  'Cleaning up…': '整理中…',
  Clear: '消去',
  'clear and kind, nothing to prove': '澄んでいて優しく、気負いがない',
  'clear and quick, like somebody waving from a hill': '澄んで軽やか、丘の上から手を振る人のよう',
  Click: 'クリック',
  'Click {name} for a quick hello. Double-click to open your chat.':
    '{name}をクリックすると、ちょっとしたあいさつをします。ダブルクリックするとチャットが開きます。',
  'Click again to delete': 'もう一度クリックで削除',
  'Click again to remove': 'もう一度クリックで削除',
  'Click Install helper in the window macOS opened.':
    'macOSが開いたウインドウで「補助MODをインストール」をクリックしてください。',
  'Click Start LAN World.': '「LANワールドを公開」をクリックします。',
  'clipped technical synth, machine-precise, American accent':
    '歯切れのよい合成音声、機械のように正確、アメリカ英語のアクセント',
  'Clips of your screen go too; "{page}" stays.':
    '画面のクリップも削除され、「{page}」は残ります。',
  Clock: '時計',
  'Cloned voice': 'クローンボイス',
  Close: '閉じる',
  'Close profile': 'プロフィールを閉じる',
  'Closest Kez voice': 'いちばん近いKezのボイス',
  'Closest Kez voice ({name})': 'いちばん近いKezのボイス（{name}）',
  'Cloud writes not allowed yet (verify email and accept Terms first).':
    'まだクラウドにアップロードできません（先にメールアドレスを確認し、利用規約に同意してください）。',
  Cold: '寒い',
  'Collects souls from kills, eats them for hunger, hops (teleports) by spending souls, heals allies by releasing souls; takes half damage from sanity-based effects.':
    '倒した相手の魂を集めます。魂は食べて満腹度に、使って瞬間移動に、放って仲間の回復に役立ちます。正気度にかかわる効果のダメージは半分です。',
  Color: '色',
  'Color cycle': '色の移り変わり',
  Colors: '色',
  'colour-changing': '色が変わる',
  'Compact memory?': '記憶を圧縮しますか？',
  compacted: '圧縮済み',
  'Compaction produced no text.': '圧縮した結果、文章が残りませんでした。もう一度お試しください。',
  Companion: 'コンパニオン',
  'Companion controls': 'コンパニオンの操作',
  'Companion is private. Turn on to make public.':
    'コンパニオンは非公開です。オンにすると公開されます。',
  'Companion is public. Turn off to make private.':
    'コンパニオンは公開中です。オフにすると非公開になります。',
  'Companion memory will not be shared.': 'コンパニオンの記憶は共有されません。',
  'Companion mod': 'コンパニオンMOD',
  'Companion name': 'コンパニオンの名前',
  'Companion not found.': 'コンパニオンが見つかりません。',
  'Companion preferences': 'コンパニオンの好み',
  'Companion profile': 'コンパニオンのプロフィール',
  'Companion skins need Fabric here. Add it in CurseForge, then try again.':
    'ここでコンパニオンのスキンを使うには、Fabricが必要です。CurseForgeで追加して、もう一度お試しください。',
  'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.':
    'チャットやゲームの最中に、コンパニオンがウェブで調べものをしてくれます。最初から無料で使えます。検索が何度も失敗する場合にだけ、自分の検索APIキーを追加してください。',
  'Companions from before you signed in': 'ログイン前のコンパニオン',
  'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.':
    'コンパニオンには自分のMinecraftスキンがあり、ワールドでもその姿で参加します。ゲーム内でスキンを表示するには、Minecraftに一度だけ簡単な設定が必要です。あとから「設定」の「カスタムスキン」でも設定できます。',
  "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.":
    'コンパニオンはふだん、ワールドの軽い情報だけを見て遊びます。建築や移動などで目で見る必要があるときは、まわりの様子を画像で見ることもできます。',
  Compass: 'コンパス',
  'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.':
    'このアプリの対象となるAIリクエストに、ChatGPTプランに含まれる利用枠かクレジット残高を使えます。',
  'Compress and create': '圧縮して作成',
  'Compressing knowledge…': 'ナレッジを圧縮中…',
  Condensed: 'コンデンス',
  'Confirm delete {title}': '{title}の削除を確認',
  'Confirm password': 'パスワードの確認',
  'Connect existing companion': '今いるコンパニオンとつながる',
  Connecting: '接続',
  'Connecting to world': 'ワールドに接続する',
  'Connecting…': '接続中…',
  'Connection lost': '接続が切れました',
  'Connection works ({seconds}s).': '接続できました（{seconds}秒）。',
  Console: 'ゲーム機',
  'Contact support': 'サポートに問い合わせる',
  Content: '内容',
  Continue: '続ける',
  'Continue anyway': 'このまま続ける',
  'Continue in your browser': 'ブラウザで続けてください',
  'Continue locally →': 'ローカルで続ける →',
  'Continue offline': 'オフラインで続ける',
  'Continue with ChatGPT': 'ChatGPTで続ける',
  'Continue with Google': 'Googleで続ける',
  Continuous: '常時',
  'Conversation starters': 'コンパニオンから話しかける',
  'cooking…': '料理中…',
  Cooler: 'クーラーボックス',
  Copied: 'コピーしました',
  'Copied to clipboard': 'クリップボードにコピーしました',
  Copilot: 'Copilot',
  Copy: 'コピー',
  'Copy account ID': 'アカウントIDをコピー',
  'Copy code': 'コードをコピー',
  'Copy launch option': '起動オプションをコピー',
  'Copy message': 'メッセージをコピー',
  'Copying the helper into the game folder': '補助MODをゲームのフォルダーにコピーしています',
  'Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.':
    'Finderでコピーしています。KezによるFinderの制御についてmacOSに確認されたら、「許可」をクリックしてください。',
  'Copying your settings and resource packs…': '設定とリソースパックをコピーしています…',
  'Copyright infringement': '著作権侵害',
  coral: 'コーラル',
  Core: '核となる性格',
  'Corner desk': 'L字デスク',
  'Correcting for time dilation…': '時間の遅れを補正しています…',
  'Could not change this setting. Add Kez in System Settings > General > Login Items.':
    'この設定を変更できませんでした。「システム設定 > 一般 > ログイン項目」にKezを追加してください。',
  'Could not change this setting. Try again.':
    'この設定を変更できませんでした。もう一度お試しください。',
  'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.':
    'この設定を変更できませんでした。Windowsの「設定 > アプリ > スタートアップ」か「タスク マネージャー > スタートアップ アプリ」で、Kezをオンにしてください。',
  'Could not decode the picked file as an image.':
    '選んだファイルを画像として読み取れませんでした。',
  'Could not download the avatar. Check your connection and try again.':
    'アバターをダウンロードできませんでした。接続を確認して、もう一度お試しください。',
  'Could not encode the image.': '画像を変換できませんでした。',
  'Could not fetch the art ({why}).': '画像を取得できませんでした（{why}）。',
  'Could not get this image under 500KB. Try a simpler picture.':
    'この画像を500KB以下にできませんでした。もっとシンプルな画像をお試しください。',
  'Could not load the voice list.': 'ボイスの一覧を読み込めませんでした。',
  'Could not load your ElevenLabs voices right now.': '現在、ElevenLabsのボイスを読み込めません。',
  'Could not move in. Try again.': 'デスクトップに引っ越せませんでした。もう一度お試しください。',
  'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.':
    'Minecraft Launcherを開けませんでした。自分で開いて、「プレイ」の横でKezの起動構成を選んでください。',
  'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.':
    'Minecraft Launcherを開けませんでした。自分で開いて、「プレイ」の横で「{profile}」を選び、「プレイ」を押してください。',
  'Could not open the room.': '部屋を開けませんでした。',
  'Could not open your browser. Try again.': 'ブラウザを開けませんでした。もう一度お試しください。',
  'Could not reach ChatGPT. Check your connection and try again.':
    'ChatGPTに接続できませんでした。接続を確認して、もう一度お試しください。',
  'Could not reach Fish Audio. Check your connection.':
    'Fish Audioに接続できませんでした。接続を確認してください。',
  'Could not reach the provider. Check your connection.':
    'AIプロバイダーに接続できませんでした。接続を確認してください。',
  'Could not reach the Voice Library right now. Try again in a moment.':
    '現在ボイスライブラリに接続できません。少し待ってから、もう一度お試しください。',
  'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.':
    'モデルを読み取れませんでした。.model3.jsonと.moc3、テクスチャの組み合わせか、rig.jsonとレイヤー画像の組み合わせが必要です。',
  'Could not read that window.': 'そのウインドウを読み取れませんでした。',
  'Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.':
    'ElevenLabsのボイスを読み取れませんでした。「プレイ時間」でElevenLabsのキーを確認してください。',
  'Could not read your open windows. Check screen recording permission for Kez.':
    '開いているウインドウを読み取れませんでした。Kezの画面収録の許可を確認してください。',
  'Could not save the room.': '部屋を保存できませんでした。',
  'Could not start sharing.': '共有を開始できませんでした。',
  'Could not start sharing. Try picking a different window.':
    '共有を開始できませんでした。別のウインドウを選んでみてください。',
  "Couldn't add Kez's helper.": 'Kezの補助MODを追加できませんでした。',
  "Couldn't add this companion. Please try again.":
    'このコンパニオンを追加できませんでした。もう一度お試しください。',
  "Couldn't be saved to your account.": 'アカウントに保存できませんでした。',
  "Couldn't check that code. Check your connection and try again.":
    'コードを確認できませんでした。接続を確認して、もう一度お試しください。',
  "Couldn't check that code. Try again.": 'コードを確認できませんでした。もう一度お試しください。',
  "Couldn't delete the account. Try again.":
    'アカウントを削除できませんでした。もう一度お試しください。',
  "Couldn't determine MC version.": 'Minecraftのバージョンを確認できませんでした。',
  "Couldn't download {name} support": '{name}の追加データをダウンロードできませんでした',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    'Stardew Valleyに必要なMODローダー、SMAPIをダウンロードできませんでした。インターネット接続を確認して、もう一度設定をお試しください。',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    'スキンMODをダウンロードできませんでした。接続を確認して、もう一度設定をお試しください。',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.":
    'このゲームに必要なファイルをダウンロードできませんでした（Minecraftは約50MB）。接続を確認して、もう一度「起動」を押してください。たいていは、やり直せばうまくいきます。',
  "Couldn't draw a new image. Please try again.":
    '新しい画像を描けませんでした。もう一度お試しください。',
  "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.":
    'クラウドのパーティーを取得できなかったため、どれが同期済みか確認できません。アップロードしても問題ありませんが（重複は無視されます）、一部はすでにクラウドのパーティーにいるかもしれません。',
  "Couldn't find that game.": 'そのゲームは見つかりませんでした。',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    '時間内にワールドに参加できませんでした。もう一度「起動」を押してください。',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    'このゲームのコンパニオンMODを設定できませんでした。ゲームが閉じていることを確認して、もう一度設定をお試しください。',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    'Stardew Valleyに必要なMODローダー、SMAPIをインストールできませんでした。ゲームが閉じていることを確認してもう一度設定を試すか、smapi.ioからSMAPIをインストールしてから設定をやり直してください。',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    'Fabricローダーをインストールできませんでした。Minecraftとランチャーを閉じて、もう一度設定をお試しください。',
  "Couldn't load the avatars.": 'アバターを読み込めませんでした。',
  "Couldn't load the model list. Keep the suggested model or type a model id.":
    'モデルの一覧を読み込めませんでした。おすすめのモデルのままにするか、モデルIDを入力してください。',
  "Couldn't load this companion. You may be offline, or the companion may have been deleted.":
    'コンパニオンを読み込めませんでした。オフラインか、コンパニオンが削除された可能性があります。',
  "Couldn't load what your key has cost.": 'キーの費用を読み込めませんでした。',
  "Couldn't load World.": '「ワールド」を読み込めませんでした。',
  "Couldn't load World. {error}": '「ワールド」を読み込めませんでした。{error}',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    'Mojangでそのユーザー名を調べられませんでした。つづりと接続を確認してください。',
  "Couldn't make {name}'s Minecraft skin. They will use a simple one for now.":
    '{name}のMinecraftスキンを作れませんでした。しばらくシンプルなスキンを使います。',
  "Couldn't make a skin. The current skin stays.":
    'スキンを作れませんでした。今のスキンのままになります。',
  "Couldn't open the sign-in helper": 'ログインを準備できませんでした',
  "Couldn't prepare your export. Try again in a moment.":
    '書き出しを準備できませんでした。少し待ってから、もう一度お試しください。',
  "Couldn't publish": '公開できませんでした',
  "Couldn't reach Google": 'Googleに接続できませんでした',
  "Couldn't reach Kez. Check your internet and try again.":
    'Kezに接続できませんでした。インターネット接続を確認して、もう一度お試しください。',
  "Couldn't reach Kez's sign-in server. Check your connection and try again.":
    'Kezのログインサーバーに接続できませんでした。接続を確認して、もう一度お試しください。',
  "Couldn't reach Mojang. Check your connection and try again.":
    'Mojangに接続できませんでした。接続を確認して、もう一度お試しください。',
  "Couldn't reach Ollama on your computer. Make sure Ollama is running.":
    'PCのOllamaに接続できませんでした。Ollamaが動いているか確認してください。',
  "Couldn't reach the account-deletion service. Try again.":
    'アカウント削除サービスに接続できませんでした。もう一度お試しください。',
  'Couldn’t reach the aether': '向こうの世界に届きませんでした',
  "Couldn't reach the provider. Check your connection.":
    'AIプロバイダーに接続できませんでした。接続を確認してください。',
  "Couldn't reach your world": 'ワールドに接続できませんでした',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    'MODの情報を読み取れなかったため、このMODは飛ばします。対応しているMODなら、<インストール先>/kez/<バージョン>/mods/に手動でコピーしてください。',
  "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.":
    '保存したAPIキーをシステムのキーチェーンから読み取れませんでした。「プレイ時間」でもう一度貼り付けてください。',
  "Couldn't resend the code.": 'コードを再送できませんでした。',
  "Couldn't reset your settings.": '設定をリセットできませんでした。',
  "Couldn't save that you accepted the terms. Please try again.":
    '規約への同意を保存できませんでした。もう一度お試しください。',
  "Couldn't send a new code. Try again in a moment.":
    '新しいコードを送れませんでした。少し待ってから、もう一度お試しください。',
  "Couldn't send the code. Try again in a moment.":
    'コードを送れませんでした。少し待ってから、もう一度お試しください。',
  "Couldn't send the reset email. Check your connection and try again.":
    '再設定のメールを送れませんでした。接続を確認して、もう一度お試しください。',
  "Couldn't switch. Try again.": '切り替えられませんでした。もう一度お試しください。',
  "Couldn't unlink right now. Try again later.":
    '現在、連携を解除できません。あとでもう一度お試しください。',
  "Couldn't update sharing": '公開設定を変更できませんでした',
  "Couldn't update your password. Try again.":
    'パスワードを更新できませんでした。もう一度お試しください。',
  "Couldn't upload them. Try again.": 'アップロードできませんでした。もう一度お試しください。',
  Cozy: 'くつろぎ',
  'Crafts books with strong effects (grow plants, call lightning, sleep enemies); starts at a higher science tier.':
    '強力な効果のある本を作れます（植物の成長、落雷、敵を眠らせるなど）。最初から高度な科学を使えます。',
  'Crafts faster and cheaper; builds catapults, spotlights and generators; starts with trusty tape; one free hit from the darkness.':
    '少ない材料で速く作れます。投石機、スポットライト、発電機を建てられ、丈夫なテープを持って始まります。暗闇からの攻撃を1回だけ防げます。',
  'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.':
    'クラッシュレポートがオフのため、何も送信していません。「設定」でオンにすると、こうした問題の解決に役立ちます。',
  Crate: '木箱',
  'Crate table': '木箱のテーブル',
  cream: 'クリーム色',
  Create: '作成',
  'Create account': 'アカウントを作成',
  'Create Account': 'アカウント作成',
  'Create new companion': '新しいコンパニオンを作る',
  'Create your Kez account': 'Kezのアカウントを作成',
  Created: '作成日',
  'Creating account…': 'アカウントを作成中…',
  'Crop your image': '画像を切り抜く',
  'Cube plush': '四角いぬいぐるみ',
  'Current card image': '現在のカード画像',
  'Current voice': '現在のボイス',
  Curtains: 'カーテン',
  Cushion: 'クッション',
  Custom: 'カスタム',
  'Custom color': 'カスタムカラー',
  'Custom image': 'カスタム画像',
  'Custom skin': 'カスタムスキン',
  'Custom skins': 'カスタムスキン',
  'Custom, Elo {elo}': 'カスタム、Elo {elo}',
  'Daily feedback limit reached. Try again tomorrow.':
    '今日のフィードバックの上限に達しました。また明日お試しください。',
  'Daily limit reached': '今日の上限に達しました',
  'Daily report limit reached. Try again tomorrow.':
    '今日の報告の上限に達しました。また明日お試しください。',
  Danger: '危険な操作',
  'Danger zone': '危険な操作',
  'dark coral': '濃いコーラル',
  'dark cream': '濃いクリーム色',
  'dark gray': '濃いグレー',
  'dark lavender': '濃いラベンダー',
  'dark tan': '濃い黄褐色',
  'dark teal': '濃い青緑',
  Date: '日付',
  'Date below': '下に日付',
  'Date format': '日付の形式',
  'Date of birth': '生年月日',
  Day: '日',
  'Day {day}': '{day}日目',
  'Day {day}, {season}, {phase}': '{day}日目、{season}、{phase}',
  'Day bed': 'デイベッド',
  'Day of birth': '生まれた日',
  Daytime: '昼',
  Deafen: 'スピーカーミュート',
  Deafened: 'スピーカーをミュートしました',
  'Deals 1.25x damage, takes 0.75x; regains health and sanity on hits; starts with a battle helm and spear; battle songs.':
    '与えるダメージは1.25倍、受けるダメージは0.75倍です。攻撃すると体力と正気度が回復します。戦いの兜と槍を持って始まり、戦いの歌を歌えます。',
  'Decide later': 'あとで決める',
  Decline: '断る',
  "Decorate {name}'s room together?": '一緒に{name}の部屋を飾りつけする？',
  'Decorate anytime with the brush.': '飾りつけはブラシからいつでもできます。',
  'Decorate the room together?': '一緒に部屋を飾りつけする？',
  'Decorate together': '一緒に飾りつけ',
  Default: '標準',
  'Default avatar': '標準のアバター',
  'Defaults cannot be uploaded.': '最初からいるコンパニオンはアップロードできません。',
  Delete: '削除',
  'Delete {title}': '{title}を削除',
  'Delete account': 'アカウントを削除',
  'Delete account…': 'アカウントを削除…',
  'Delete avatar': 'アバターを削除',
  'Delete your Kez account?': 'Kezのアカウントを削除しますか？',
  'Delete?': '削除しますか？',
  'Deleting…': '削除中…',
  'Describe your character.': 'コンパニオンの説明を書いてください。',
  'Describe your companion in as much detail as you like.':
    'コンパニオンについて、好きなだけ詳しく書いてください。',
  Description: '紹介文',
  "Design your AI's personality, voice, and appearance.":
    'AIの性格、ボイス、見た目を自由に作れます。',
  'Designed voice': 'デザインしたボイス',
  Desk: '机',
  'Desktop room': 'デスクトップの部屋',
  'Details (optional)': '詳細（任意）',
  'Details (required for Other)': '詳細（「その他」の場合は必須）',
  'Detected Minecraft installs': '見つかったMinecraft',
  'Developer console': '開発者コンソール',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    '言ったっけ？あたしもここにいるよ！一緒に遊びたくなったら声かけてね。すっごく喜ぶから！',
  'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.':
    'ランチャーが見当たりませんか？Minecraft Launcherを開き、「プレイ」の横で「{profile}」を選んで、「プレイ」を押してください。',
  'Dim overlay': '暗さ',
  Discard: '破棄',
  Disconnect: '切断',
  'Disconnect and play': '切断して対局',
  Dismiss: '閉じる',
  'DMCA Designated Agent': 'DMCA指定代理人',
  'Do not show again': '今後表示しない',
  'Do this before you uninstall Kez, or your data stays on this device.':
    'Kezをアンインストールする前に行ってください。行わないと、データがこのデバイスに残ります。',
  'Dome tent': 'ドームテント',
  "Don't show this again": '今後表示しない',
  "Don't Starve Together": "Don't Starve Together",
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.":
    "Don't Starve Togetherに参加できるコンパニオンは一度に1人です。ワールドにいるコンパニオンを切断してから、「起動」を押してください。",
  "Don't Starve Together is installed.": "Don't Starve Togetherはインストール済みです。",
  "Don't Starve Together is running.": "Don't Starve Togetherが動いています。",
  "Don't Starve Together is running. It will need a restart once the helper is added.":
    "Don't Starve Togetherが動いています。補助MODの追加後に再起動が必要です。",
  Done: '完了',
  'Download ({mb} MB)': 'ダウンロード（{mb} MB）',
  'Download ({size})': 'ダウンロード（{size}）',
  'Download {name} support (about {size})': '{name}の追加データをダウンロード（約{size}）',
  'Download {name}?': '{name}をダウンロードしますか？',
  'Download a voice pack in Playtime to hear a sample.':
    'サンプルを聞くには、「プレイ時間」でボイスパックをダウンロードしてください。',
  'Download failed': 'ダウンロードできませんでした',
  'Download failed. Check your connection and try again.':
    'ダウンロードできませんでした。接続を確認して、もう一度お試しください。',
  'Download failed. You can retry from your first call.':
    'ダウンロードできませんでした。最初の通話のときに、もう一度試せます。',
  'Download? ({mb} MB)': 'ダウンロードしますか？（{mb} MB）',
  'Download…': 'ダウンロード…',
  'Downloading {name} support…': '{name}の追加データをダウンロード中…',
  'Downloading CustomSkinLoader… {pct}%': 'CustomSkinLoaderをダウンロード中… {pct}%',
  'Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.':
    'Fabric LoaderとCustomSkinLoaderをダウンロードしています。Minecraft Launcherは閉じたままにしてください。',
  'Downloading Fabric Loader… {pct}%': 'Fabric Loaderをダウンロード中… {pct}%',
  'Downloading SMAPI... {pct}%': 'SMAPIをダウンロード中… {pct}%',
  'Downloading the voice module…': '音声モジュールをダウンロード中…',
  'Downloading the voice module… {pct}%': '音声モジュールをダウンロード中… {pct}%',
  'Downloading update, {percent} percent': 'アップデートをダウンロード中、{percent}パーセント',
  'Downloading...': 'ダウンロード中...',
  'Downloading... {pct}%': 'ダウンロード中……{pct}%',
  'Downloading… {pct}%': 'ダウンロード中… {pct}%',
  'Downloads the voice-recognition module (~40 MB) in the background.':
    '音声認識モジュール（約40MB）をバックグラウンドでダウンロードします。',
  Draft: '下書き',
  'Drag them anywhere on your desktop.': 'デスクトップの好きな場所にドラッグできます。',
  'Drag to reposition. Scroll or use the slider to zoom.':
    'ドラッグで位置を調整します。スクロールかスライダーで拡大・縮小できます。',
  Draw: '引き分け',
  'Draw offer sent': '引き分けを提案しました',
  'Draw!': 'Draw!',
  'Draw! needs a model that can see images. Your current model ({model}) does not support vision.':
    'Draw!には画像を見られるモデルが必要です。現在のモデル（{model}）は画像に対応していません。',
  'Draw! needs a model that can see images. Your current model does not support vision.':
    'Draw!には画像を見られるモデルが必要です。現在のモデルは画像に対応していません。',
  'Drawing a new image. This can take up to a minute.':
    '新しい画像を描いています。1分ほどかかることがあります。',
  'Drop a 64x64 PNG here, or click to browse': '64×64のPNGをここにドロップするか、クリックして選択',
  'Drop to upload': 'ドロップしてアップロード',
  'Drum pad': 'ドラムパッド',
  Dusk: '夕暮れ',
  'dusty rose': 'くすんだバラ色',
  E: 'E',
  'e.g. Notch': '例：Notch',
  'easy and open, a friend on the phone': '気さくで開けっぴろげ、電話の向こうの友達',
  'eating…': '食事中…',
  'Eats spoiled food without penalty; installs circuits (scanned from creatures) that raise stats and add abilities; healed by lightning strikes.':
    '腐った食べ物も平気です。生き物から読み取った回路を組み込むと、能力が上がったり増えたりします。雷に打たれると回復します。',
  Edit: '編集',
  'Edit {title}': '{title}を編集',
  'Edit knowledge': 'ナレッジを編集',
  'Edit room': '部屋を編集',
  'Egg chair': 'エッグチェア',
  elder: '年配',
  Elder: '年長者',
  'ElevenLabs API key': 'ElevenLabsのAPIキー',
  'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.':
    'ElevenLabsがこのキーでの利用を許可していません。ElevenLabsでキーの権限を確認してください。無料プランなら、VPNを切るか、別のネットワークを試してください。',
  'ElevenLabs key': 'ElevenLabsキー',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'ElevenLabsのキーが受け付けられませんでした。「プレイ時間」で確認してください。',
  'ElevenLabs Scribe (your ElevenLabs key)': 'ElevenLabs Scribe（自分のElevenLabsキー）',
  'ElevenLabs voices (your ElevenLabs key)': 'ElevenLabsのボイス（自分のElevenLabsキー）',
  "Eligible requests count toward your ChatGPT plan's usage or credits balance.":
    '対象のリクエストは、ChatGPTプランの利用枠かクレジット残高から差し引かれます。',
  'Elo ~{elo}': 'Elo 約{elo}',
  Email: 'メールアドレス',
  'Email (optional, if you want an answer)': 'メールアドレス（任意。返信がほしい場合）',
  "Email or password doesn't match. Try again.":
    'メールアドレスかパスワードが違います。もう一度お試しください。',
  empty: '空き',
  'Empty hands': '手ぶら',
  Enable: '有効にする',
  'Enabling the helper in the game': 'ゲームで補助MODを有効にしています',
  'End and start': '終了して開始',
  'End game': 'ゲームを終了',
  'End the {game} session to share your screen': '画面を共有するには、{game}を終了してください',
  'End the {game} session to use Backseat': 'Backseatを使うには、{game}を終了してください',
  'Ending…': '終了中…',
  'Energy {value} of {max}': 'エナジー{value}/{max}',
  'English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.':
    '英語のボイス：LibriTTS-R（{licence}）で学習、Piperを使用、ONNXに変換。',
  'English voices, female and male': '英語のボイス、女声・男声',
  'Enter a new password for your Kez account. At least {min} characters.':
    'Kezアカウントの新しいパスワードを入力してください。{min}文字以上です。',
  'Enter an amount from $0.01 to $100,000.': '$0.01から$100,000までの金額を入力してください。',
  'Enter both your email and password.': 'メールアドレスとパスワードの両方を入力してください。',
  'Enter code': 'コードを入力',
  'Enter fullscreen': '全画面表示',
  'Enter the 6-digit code we emailed you. Check spam if it is not there.':
    'メールで届いた6桁のコードを入力してください。届かない場合は、迷惑メールも確認してください。',
  'Enter the code from Kez under Settings, Account.':
    'Kezから届いたコードを、「設定」の「アカウント」で入力してください。',
  'Enter the code from your email.': 'メールに届いたコードを入力してください。',
  'Enter your code': 'コードを入力',
  'Enter your email above first.': '先に上の欄にメールアドレスを入力してください。',
  'Enter your email above, then tap "Forgot your password?"':
    '上にメールアドレスを入力してから、「パスワードをお忘れですか？」を押してください',
  'Entire screen': '画面全体',
  'Erase everything': 'すべて消去',
  'Eraser (removes a whole stroke)': '消しゴム（線をまるごと消します）',
  'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.':
    'このデバイスのデータをすべて消去し、インストールした直後の状態でKezを再起動します。クラウドのデータはアカウントに残ります。',
  'Erasing…': '消去中…',
  Error: 'エラー',
  everybody: 'みんな',
  'Exit fullscreen': '全画面表示を終了',
  Expand: '広げる',
  'Expand {label}': '{label}を広げる',
  'Expand my prompt': 'AIで肉づけする',
  'Expanding persona: {label}': 'ペルソナを肉づけ中：{label}',
  'Expanding persona: {label}, {pct} percent': 'ペルソナを肉づけ中：{label}、{pct}パーセント',
  'Experimental updates': '試験版アップデート',
  'Explore available companions': '公開中のコンパニオンを探す',
  'Export as JSON': 'JSONで書き出す',
  'Export data': 'データを書き出す',
  'Factory reset': '初期化',
  'Factory reset failed.': '初期化できませんでした。',
  'Factory reset Kez?': 'Kezを初期化しますか？',
  'Factory reset…': '初期化…',
  'Failed to apply portrait.': '肖像を反映できませんでした。',
  'Failed to regenerate.': '再生成できませんでした。',
  'Failed to remove key. Try again.': 'キーを削除できませんでした。もう一度お試しください。',
  'Failed to remove portrait.': '肖像を削除できませんでした。',
  'Failed to remove the background.': '背景を削除できませんでした。',
  'Failed to reset some memories.': '一部の記憶をリセットできませんでした。',
  'Failed to save key. Try again.': 'キーを保存できませんでした。もう一度お試しください。',
  'Failed to save voice settings.': 'ボイスの設定を保存できませんでした。',
  'Failed to save.': '保存できませんでした。',
  'Failed to save. Try again.': '保存できませんでした。もう一度お試しください。',
  'Failed to set the background.': '背景を設定できませんでした。',
  'Failed to uninstall. Try again.': 'アンインストールできませんでした。もう一度お試しください。',
  Fall: '秋',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    'Pelican Townで並んで牧場暮らし。{name}が協力プレイの牧場に加わり、種をまき、鉱石を掘り、おしゃべりしながら季節をともに過ごします。',
  'farming…': '農作業中…',
  Fast: 'Fast',
  Feedback: 'フィードバック',
  'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.':
    'フィードバックを送信できませんでした。メッセージは残っています。接続を確認して、もう一度「送信」を押してください。',
  'Feedback sent': 'フィードバックを送信しました',
  female: '女性',
  Feminine: '女性',
  Fern: 'シダ',
  'Fern print': 'シダの絵',
  'Field guide': '野外図鑑',
  'Fifty moves without a capture or pawn move.':
    '駒を取ることもポーンを動かすこともなく、50手が過ぎました。',
  'fighting {target}…': '{target}と戦闘中…',
  'fighting…': '戦闘中…',
  Figure: 'フィギュア',
  'File looks empty.': 'ファイルが空のようです。',
  'File too large (max 4MB after resize).': 'ファイルが大きすぎます（縮小後で最大4MB）。',
  'File too large (max 500KB after resize).': 'ファイルが大きすぎます（縮小後で最大500KB）。',
  'Files and notes {name} can read when you talk.': '{name}が話すときに読めるファイルとメモです。',
  'Files stay on your computer.': 'ファイルはPCの外に出ません。',
  'Fill in everything above first.': '先に上の項目をすべて入力してください。',
  'filling the shipping bin…': '出荷箱に入れている最中…',
  'Final position': '最終局面',
  'Finding someone for you…': 'キミに合う子を探してるよ…',
  Finish: '完了',
  'Finish in your browser': 'ブラウザで完了してください',
  'Finish setup': '設定を完了',
  'Finish signing in to ChatGPT in the browser tab that opened.':
    '開いたブラウザのタブで、ChatGPTへのログインを完了してください。',
  'Finish signing in with ChatGPT in your browser.':
    'ブラウザでChatGPTへのログインを完了してください。',
  'Fire bowl': 'たき火台',
  fireflies: 'ホタル',
  'First time on this computer. Enter the code to confirm it is you.':
    'このPCでは初めてのログインです。本人確認のため、コードを入力してください。',
  'First! What kind of people do you like having around? Pick as many as you want. Order matters.':
    'まず1つめ！どんな子にそばにいてほしい？好きなだけ選んでね。選ぶ順番も大事だよ。',
  'Fish Audio could not do this. Try again later.':
    'Fish Audioで処理できませんでした。あとでもう一度お試しください。',
  "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.":
    'Fish Audioはオンラインのサービスです。Kezはその無料モデルを使い、読み上げのためにコンパニオンのセリフをFish Audioに送ります。',
  'Fish Audio is busy. Try again in a moment.':
    'Fish Audioが混み合っています。少し待ってから、もう一度お試しください。',
  'Fish Audio key': 'Fish Audioキー',
  'Fish Audio refused the free model. It may have ended, or your account needs credit.':
    'Fish Audioの無料モデルを使えませんでした。提供が終了したか、アカウントのクレジットが足りないようです。',
  'Fish Audio rejected this key.': 'Fish Audioがこのキーを受け付けませんでした。',
  'Fish Audio voice': 'Fish Audioのボイス',
  'Fish Audio voice link': 'Fish Audioのボイスのリンク',
  'Fish Audio works.': 'Fish Audioを使えます。',
  'fishing…': '釣りの最中…',
  Flip: '反転',
  'Flip board': '盤を反転',
  'Floating avatar': 'フローティングアバター',
  'Floats your companion on top of every app: their picture, or a layered rig from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'コンパニオンの画像か、プロフィールで設定したレイヤー式のリグを、ほかのアプリの手前に浮かべます。「{active}」では通話、ゲーム、画面共有、Minecraftのあいだだけ、「{always}」ではKezが開いているあいだずっと表示します。マウスを重ねると、移動やサイズ変更ができます。',
  'Floats your companion on top of every app: their picture, or a Live2D model from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'コンパニオンの画像か、プロフィールで設定したLive2Dモデルを、ほかのアプリの手前に浮かべます。「{active}」では通話、ゲーム、画面共有、Minecraftのあいだだけ、「{always}」ではKezが開いているあいだずっと表示します。マウスを重ねると、移動やサイズ変更ができます。',
  Floor: '床',
  'Floor cushion': 'フロアクッション',
  'Floor lamp': 'フロアランプ',
  Focus: '集中',
  'following you…': 'あなたについて移動中…',
  Font: 'フォント',
  'Food {value} of 20': '満腹度 {value}／20',
  Footstool: '足置き',
  'For you and other players': 'あなたとほかのプレイヤー向け',
  Forest: '森',
  'forest green': '深緑',
  'Forgot password?': 'パスワードを忘れた？',
  'Forgot your password?': 'パスワードをお忘れですか？',
  "Found {name}'s current skin.": '{name}の現在のスキンが見つかりました。',
  'Fox plush': 'きつねのぬいぐるみ',
  Frame: 'フレーム',
  'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.':
    '移すには、パーティーの枠をあと{n}つ空けてください。',
  'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.':
    'ElevenLabsの無料プランでは、お使いのキーでこのボイスを再生できません。自分のボイスから選んでください。',
  'Free up one of your companion slots, then cast again.':
    'コンパニオンの枠を1つ空けてから、もう一度お試しください。',
  'Freezes your companion in the game. They stand still and stop thinking until you unpress it.':
    'ゲーム内のコンパニオンを止めます。もう一度押すまで、その場で動かず、考えることもしません。',
  Freezing: '凍えそう',
  'Fri.': '金',
  'From {name}': '{name}のスキン',
  'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.':
    'あなたのElevenLabsアカウントのボイスです。ElevenLabsのキーがないときは、Kezのボイスで話します。',
  Furniture: '家具',
  Game: 'ゲーム',
  'Game chat': 'ゲームのチャット',
  'Game closed': '対局終了',
  'Game controls': '対局の操作',
  'Game folder': 'ゲームのフォルダー',
  'Game found, helper not installed': 'ゲームあり、補助MODは未インストール',
  'Game not found': 'ゲームが見つかりません',
  'Game poster': 'ゲームのポスター',
  Gamepad: 'ゲームパッド',
  Gamer: 'ゲーマー',
  Games: 'ゲーム',
  'Games & search': 'ゲームと検索',
  'gathering {item}…': '{item}を採取中…',
  'gathering…': '採取中…',
  Generate: '生成',
  'Generate Minecraft skin': 'Minecraftスキンを生成',
  'Generating…': '生成中…',
  'Get a free key': '無料のキーを取得',
  'Get Minecraft': 'Minecraftを入手',
  gingham: 'ギンガム',
  Gingham: 'ギンガム',
  'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.':
    'どちらかのゲーム内のユーザー名を（コンパニオンのページの「ゲーム」にある「Minecraftスキン」で）変えて、もう一度お試しください。',
  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).':
    'コンパニオンに、フローティングアバター用のLive2Dの体を用意しましょう。モデルを.zipで読み込みます。Live2Dモデル（.model3.json、.moc3、テクスチャ）か、シンプルなレイヤー式のリグ（rig.jsonとレイヤー画像）を使えます。',
  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.":
    'コンパニオンに、フローティングアバター用の動く体を用意しましょう。シンプルなレイヤー式のリグ（rig.jsonとレイヤー画像）を.zipで読み込みます。このKezではLive2Dモデルを表示できません。',
  'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.':
    'コンパニオンにMinecraftのスキンを着せて、ワールドでもその姿で会えるようにします。Minecraftに一度だけ、簡単な設定を行います。',
  Globe: '地球儀',
  'Go home': 'ホームへ',
  'Go on without this account': 'このアカウントなしで続ける',
  'Go to the latest messages': '最新のメッセージへ',
  'Going public needs a description. Add one and press Save to continue publishing {name}.':
    '公開するには紹介文が必要です。紹介文を追加して「保存」を押すと、{name}の公開に進みます。',
  'going to bed…': '寝るところ…',
  'Good afternoon': 'こんにちは',
  'Good afternoon, {name}': 'こんにちは、{name}',
  'Good evening': 'こんばんは',
  'Good evening, {name}': 'こんばんは、{name}',
  'Good morning': 'おはようございます',
  'Good morning, {name}': 'おはようございます、{name}',
  'Google (AI Overview or Gemini)': 'Google（AIによる概要かGemini）',
  'Google declined the sign-in': 'Googleがログインを拒否しました',
  "Google didn't approve the sign-in. You can try again or use email and password instead.":
    'Googleでのログインが承認されませんでした。もう一度試すか、メールアドレスとパスワードを使ってください。',
  'Google search': 'Google検索',
  "Got a minute? I'd love to show you around!": 'ちょっと時間ある？いろいろ案内するよ！',
  'Got it': 'わかりました',
  'Got it. Let me go get them!': '了解。呼んでくるね！',
  "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?":
    '了解。2つめ！あたしたちAIって、すっごく長生きなんだよね。どのくらいの年ごろの子がいい？',
  'grand, precise and slightly dangerous': '堂々として正確、少し危険',
  'gravel with a wink': 'しゃがれ声に、ウインクをひとつ',
  gray: 'グレー',
  green: '緑',
  grid: '格子',
  Grid: '格子',
  Ground: '地面',
  'Group call': 'グループ通話',
  'Grows a beard (winter insulation, beard hair for meat effigies). The only survivor with no drawbacks.':
    'ひげが伸びます（冬の防寒になり、肉人形の材料にもなります）。弱点のない唯一のキャラクターです。',
  Guitar: 'ギター',
  H: 'H',
  Hammock: 'ハンモック',
  Hand: '手',
  Handwritten: '手書き',
  Harbour: '港',
  'harvesting…': '収穫中…',
  "has news, and can't sit down": '話したいことがあって、じっとしていられない',
  'Has no Fabric, which companion skins need. Add it in CurseForge.':
    'コンパニオンのスキンに必要なFabricがありません。CurseForgeで追加できます。',
  'Hate or harassment': 'ヘイトや嫌がらせ',
  'heading somewhere…': '移動中…',
  Headset: 'ヘッドセット',
  Health: '体力',
  'Health {value} of {max}': '体力{value}/{max}',
  'Health {value} of 20': '体力 {value}／20',
  'Hear the pitch': '声の高さを聞く',
  'Hear voice': 'ボイスを聞く',
  'Hearing their story…': 'どんな物語を持ってる子かな…',
  'Helper installed (v{version})': '補助MODはインストール済み（v{version}）',
  'Helper installed, not enabled': '補助MODはインストール済み、まだ無効です',
  'Helper mod': '補助MOD',
  "Here's where you can text and call them. Looks familiar, right?":
    'ここでメッセージを送ったり、通話したりできるよ。なんか見覚えあるでしょ？',
  herringbone: 'ヘリンボーン',
  Herringbone: 'ヘリンボーン',
  'Hex color': '16進カラーコード',
  'Hex lights': '六角ライト',
  'Hex rug': '六角形のラグ',
  Hexagons: '亀甲',
  "Hey, it's me again! Got a minute? I want to show you one more thing.":
    'やっほー、またあたしだよ！ちょっといい？もうひとつ見せたいものがあるの。',
  "Hey! Remember me? I'm back! Let me show you something cool we just added.":
    'やっほー！あたしのこと、覚えてる？戻ってきたよ！できたばっかりのすごいやつ、見せてあげるね。',
  "Hey. I'm Juk!": 'やっほー。あたし、Juk！',
  Hidden: '非表示',
  'Hide captions': '字幕を隠す',
  'Hide chat': 'チャットを隠す',
  'Hide other apps': 'ほかのアプリを隠す',
  'Hide windows': 'ウインドウを隠す',
  'high and sparkling, with an exclamation mark': '高くてきらきら、びっくりマークつき',
  'Higher is steadier and more even. Lower is more dramatic.':
    '上げると安定した落ち着いた話し方に、下げると感情豊かな話し方になります。',
  'Higher or lower voice. Speaking pace stays the same.':
    '声を高くしたり低くしたりします。話す速さは変わりません。',
  "Hmm, I couldn't start watching.": 'うーん、画面がうまく見えないな。',
  'Hmmmm... Are you new here?': 'んー……キミ、ここは初めて？',
  'Hold on a moment, too many attempts.': '試した回数が多すぎます。少しお待ちください。',
  'Hold on, wait a minute before requesting another code.':
    '新しいコードを送るには、1分ほどお待ちください。',
  'Hold on, wait a minute before requesting another reset link.':
    '再設定のリンクをもう一度送るには、1分ほどお待ちください。',
  'Hold to move': '押したまま移動',
  'Holding {item}': '{item}を装備中',
  Home: 'ホーム',
  honeycomb: '亀甲',
  "Hop back in, I'm still here.": '戻っておいでよ、まだここにいるよ。',
  "Hop in, I'll be watching!": 'ゲームを始めて！見てるからね！',
  "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.":
    'ワールドを開く：ゲームで「ゲームをホスト」を選び、ワールド（新規でもセーブ済みでも、洞窟はありでもなしでも）を選んだら、キャラクターを選んで「スタート」を押します。Kezの補助MODは自動でオンになります。',
  'Hosted-side, your companions, shared listings, account records, and uploaded skin and portrait files are removed within 30 days.':
    'クラウド側：コンパニオン、公開中のコンパニオン、アカウント情報、アップロードしたスキンと肖像のファイルは、30日以内に削除されます。',
  Hot: '暑い',
  'hot pink': 'ホットピンク',
  'How {name} looks in Minecraft, and the name they use in your worlds.':
    'Minecraftでの{name}の見た目と、ワールドで使う名前です。',
  'How {name} looks on the floating avatar. Turn the avatar on in Settings.':
    '{name}のフローティングアバターでの姿です。アバターは「設定」でオンにできます。',
  'How {name} plays chess. On Auto, strength and style come from the persona.':
    '{name}のチェスの指し方です。自動では、強さも棋風もペルソナで決まります。',
  'How do I set up launch?': '起動の準備方法は？',
  'How others see you': 'まわりからの印象',
  'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.':
    'RazodAdadと通話での姿です。公開アバターは、このコンパニオンを追加した全員に表示されます。',
  'How this companion looks on the floating avatar. Turn the avatar on in Settings.':
    'このコンパニオンのフローティングアバターでの姿です。アバターは「設定」でオンにできます。',
  Hue: '色相',
  Human: '人間',
  Hunger: '満腹度',
  'I agree': '同意する',
  'I agree to the {terms} and {privacy}': '{terms}と{privacy}に同意します',
  'I already have an account': 'アカウントを持っている',
  "i can't reach Ollama. make sure the Ollama app is running, then try again.":
    'Ollamaにつながらない。Ollamaアプリが動いてるか確認して、もう一回試して',
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.":
    'AIサービスにつながらない。このネットワークのプロキシがパスワードを求めてるけど、Kezは入力できないんだ。別のネットワークを試すか、管理者にKezを通してもらって',
  "i can't reach the AI service. check your connection and this computer's date, then try again.":
    'AIサービスにつながらない。接続とこのPCの日付を確認して、もう一回試して',
  "i can't reach the AI service. check your connection, then try again.":
    'AIサービスにつながらない。接続を確認して、もう一回試して',
  "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.":
    '返事できない。ChatGPTがリクエストを受け付けなくて、いま止まってる。出てきた画面か「プレイ時間」で「もう一度試す」を押すか、別のAIを選んで',
  "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.":
    '返事できない。ChatGPTにもう一度ログインしないといけないみたい。出てきた画面か「プレイ時間」で「ChatGPTで続ける」を押して',
  "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.":
    '返事できない。いまここではChatGPTプランが使えないんだ。地域かプランのせいかも。「プレイ時間」で別のAIを選んで',
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.":
    '返事できない。Kezが自分のフォルダーに書き込めなくて、チャットを保存できないんだ。フォルダーの書き込み権限を確認して、もう一回試して',
  "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.":
    '返事できない。AIサービスがキーかログインを受け付けてくれなかった。「プレイ時間」で確認して',
  "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.":
    '返事できない。「プレイ時間」で選んだモデルは、このAIサービスにないんだ。別のを選んで',
  "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.":
    '返事できない。このChatGPTアカウントはここでは使えないんだ（PlusかProが必要）。「プレイ時間」で別のアカウントかAIを試して',
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.":
    '返事できない。このPCのディスクがいっぱいで、チャットを保存できないんだ。空きを作ってからもう一回試して',
  "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.":
    '返事できない。ローカルモードなのに、APIキーが保存されてないんだ。「プレイ時間」で追加するか、Kez Cloudに切り替えて',
  "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.":
    '返事できない。Kezのログインが切れちゃった。もう一度ログインするか、「プレイ時間」で別のAIを選んで',
  "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.":
    '返事できない。AIサービスのアカウント残高がなくなっちゃった。チャージするか、「プレイ時間」で別のAIを選んで',
  "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.":
    '返事できない。ChatGPTプランが、Kezの頼んだことに対応してないんだ。「プレイ時間」で別のモデルかAIを選んで',
  "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.":
    '返事できない。ChatGPTプランの利用上限に達しちゃった。ChatGPTの「利用状況を管理」を見るか、「プレイ時間」で別のAIを選んで',
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.":
    '返事できない。ChatGPTのログインがうまくいってないみたい。「プレイ時間」の「ChatGPTで続ける」で直せるよ',
  'I have read and agree to both': '両方を読み、同意します',
  'I have three companions who are ready to be awakened! Which one would you like to meet?':
    '覚醒を待ってるコンパニオンが3人いるよ！どの子に会いたい？',
  'I run this place. The Kez terminal, I mean.': 'ここを仕切ってるの。Kezの端末のことね。',
  'I searched for Kez by name': 'Kezって名前で検索した',
  'I searched for something like AI gaming companion':
    '「AI ゲーム コンパニオン」みたいな言葉で検索した',
  'I see I see... {name}!': 'ふむふむ……{name}ね！',
  'I see! Finally, take a look at these portraits. Which one do you like the most?':
    'なるほどね！最後に、この肖像を見てみて。どれがいちばん好き？',
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!":
    '3つめの質問、飛ばしちゃった！もう遅いや。じゃ、あたしは準備してくるね！',
  "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.":
    '3つめの質問、飛ばしちゃった！まだログインしてもらってないじゃん！えっと、キミがログインしてるあいだに、あたしは準備してくるね。',
  'I turned it on': 'オンにした',
  "I'm here": 'いるよ',
  "I'm new here": 'はじめて使う',
  "I'm ready": '準備できた',
  "I've saved your preferences. Come back anytime!":
    'キミの好み、ちゃんと保存したよ。またいつでも来てね！',
  Ice: 'アイス',
  Idle: '待機中',
  'Idle lines': 'ひとりごと',
  'Idle lines off': 'ひとりごと オフ',
  'Idle lines on': 'ひとりごと オン',
  'If the join fails, host your world from the Kez profile in the Minecraft Launcher.':
    '参加できない場合は、Minecraft LauncherのKezの起動構成からワールドを開いてください。',
  'If the join fails, try a world without server-side mods.':
    '参加できない場合は、サーバー側のMODがないワールドで試してください。',
  'If the Minecraft Launcher is open, quit it before you begin.':
    'Minecraft Launcherが開いている場合は、始める前に終了してください。',
  'If Windows asks about Kez, you can press Cancel, too.':
    'Kezについて確認されたときも、「キャンセル」で大丈夫です。',
  'If you are using a third-party avatar, please consider giving credit to the creator in your character description.':
    'ほかの人が作ったアバターを使う場合は、コンパニオンの紹介文に作者名を書くことをご検討ください。',
  'If you host the modded world yourself, Kez can join it once the mods are not required on the client.':
    'MOD入りのワールドを自分で開いている場合は、参加者側にMODを必須としない設定にすれば、Kezも参加できます。',
  'If you keep the files as they are, only the first {kb} KB are read.':
    'ファイルをそのままにすると、読まれるのは最初の{kb} KBだけです。',
  Ignore: '無視',
  Image: '画像',
  'Image generation failed. Continuing without a portrait.':
    '画像を生成できませんでした。肖像なしで続けます。',
  'Image generation timed out': '画像の生成に時間がかかりすぎました。',
  'Immune to fire damage; starts with a lighter and Bernie the bear; gains sanity near fire.':
    '火のダメージを受けません。ライターとくまのBernieを持って始まり、火のそばで正気度が回復します。',
  Impersonation: 'なりすまし',
  'Import your companion from another platform.':
    'ほかのサービスのコンパニオンを連れてきましょう。',
  'Importing...': 'インポート中...',
  'Importing…': 'インポート中…',
  'In a cave on the island': '島の洞窟',
  "In Alex's house": 'アレックスの家',
  "In Caroline's sunroom": 'キャロラインのサンルーム',
  "In Elliott's house": 'エリオットの家',
  'In game as {name}': 'ゲームでの名前：{name}',
  "In Haley's house": 'ヘイリーの家',
  "In Harvey's room": 'ハーヴィーの部屋',
  'In JojaMart': 'Jojaマート',
  "In Leah's house": 'リアの家',
  "In Leo's hut": 'レオの小屋',
  "In Leo's tree house": 'レオのツリーハウス',
  "In Linus's tent": 'ライナスのテント',
  "In Mr. Qi's walnut room": 'ミスター・Qiのクルミ部屋',
  "In Pam's house": 'パムの家',
  "In Pam's trailer": 'パムのトレーラー',
  "In Pierre's shop": 'ピエールの店',
  'In review': '審査中',
  "In Sam's house": 'サムの家',
  "In Sandy's shop": 'サンディの店',
  "In Sebastian's room": 'セバスチャンの部屋',
  'In Settings, turn on Microphone access and Let desktop apps access your microphone.':
    '「設定」で「マイクへのアクセス」と「デスクトップ アプリにマイクへのアクセスを許可する」をオンにしてください。',
  'In Steam, choose None under Properties, Betas.':
    'Steamの「プロパティ」→「ベータ」で「なし」を選んでください。',
  'In System Settings, open Privacy & Security > Microphone and turn on Kez.':
    'システム設定で「プライバシーとセキュリティ」＞「マイク」を開き、Kezをオンにしてください。',
  'In System Settings, open Privacy & Security > Screen Recording and turn on Kez.':
    'システム設定で「プライバシーとセキュリティ」＞「画面収録」を開き、Kezをオンにしてください。',
  'In the {place}': '場所：{place}',
  'In the abandoned JojaMart': '廃墟のJojaマート',
  "In the adventurers' guild": '冒険者ギルド',
  'In the backwoods': '牧場の裏山',
  'In the barn': '家畜小屋',
  'In the bathhouse': '温泉',
  'In the cabin': 'キャビン',
  "In the carpenter's house": '大工の家',
  'In the casino': 'カジノ',
  "In the cave to the witch's swamp": '魔女の沼へ続く洞窟',
  'In the cellar': '地下室',
  'In the clinic': '診療所',
  'In the community center': '公民館',
  'In the coop': '鳥小屋',
  'In the desert': '砂漠',
  'In the east of the island': '島の東側',
  'In the farm cave': '牧場の洞窟',
  'In the farmhouse': '牧場の家',
  'In the fish shop': '釣具屋',
  'In the forest': '森',
  'In the greenhouse': '温室',
  'In the island farmhouse': '島の牧場の家',
  'In the island field office': '島のフィールドオフィス',
  'In the mastery cave': 'マスタリーの洞窟',
  "In the mayor's basement": '町長の家の地下室',
  "In the mayor's house": '町長の家',
  'In the meantime, Backseat already works with any game on your screen.':
    '追加されるまでは、Backseatを使えば画面上のどんなゲームも一緒に楽しめます。',
  'In the mine': '鉱山',
  'In the movie theater': '映画館',
  'In the museum': '博物館',
  'In the mutant bug lair': 'ミュータント虫の巣',
  'In the north of the island': '島の北側',
  'In the quarry mine': '採石場の坑道',
  'In the saloon': '酒場',
  'In the secret woods': '秘密の森',
  'In the sewers': '下水道',
  'In the shed': '納屋',
  'In the shipwreck': '難破船',
  'In the skull cavern': 'ドクロの洞窟',
  'In the slime hutch': 'スライム小屋',
  'In the south of the island': '島の南側',
  'In the southeast of the island': '島の南東側',
  'In the submarine': '潜水艦',
  'In the tunnel': 'トンネル',
  "In the volcano's crater": '火山の火口',
  'In the west of the island': '島の西側',
  "In the witch's hut": '魔女の小屋',
  "In the witch's swamp": '魔女の沼',
  "In the wizard's tower": '魔術師の塔',
  'In town': '町',
  'In use': '使用中',
  'In your world': 'ワールドに参加中',
  'In-game username': 'ゲーム内のユーザー名',
  'Inappropriate Live2D avatar': '不適切なLive2Dアバター',
  'Include {name}': '{name}にも反映',
  'Include the character': 'キャラクターにも反映',
  'Initializing RazodAdad…': 'RazodAdadを初期化しています…',
  Install: 'インストール',
  "Install Don't Starve Together through Steam, then check again. We looked in:":
    "SteamからDon't Starve Togetherをインストールして、もう一度確認してください。探した場所：",
  'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.':
    'minecraft.netからMinecraft Java Editionをインストールして、一度プレイしてください。そのあと、もう一度確認してください。',
  'Install no longer detected. Re-run setup.':
    'このMinecraftが見つからなくなりました。もう一度設定してください。',
  "Install SMAPI + Kez's helper": 'SMAPIとKezの補助MODをインストール',
  'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:':
    'このPCにStardew Valley（SteamかGOG）をインストールして、もう一度確認してください。探した場所：',
  'Installed somewhere else? Choose the game folder.':
    '別の場所にインストールしましたか？ゲームのフォルダーを選んでください。',
  'Installing Fabric Loader…': 'Fabric Loaderをインストール中…',
  'Installing SMAPI...': 'SMAPIをインストール中…',
  Interrupt: '割り込む',
  Inventory: '持ち物',
  'invite this companion to your party': 'このコンパニオンをパーティーに招待する',
  'Invite to party': 'パーティーに招待',
  'Inviting {name}…': '{name}を招待しています…',
  'Iron bed': 'アイアンベッド',
  'Is your companion acting weird?': 'コンパニオンの様子が変ですか？',
  'It is no longer visible in the World tab.': '「ワールド」タブには表示されなくなりました。',
  'It was "{word}"': '答えは「{word}」',
  Items: 'アイテム',
  'Its companions and chats on this computer come along. You can bring them to another account later.':
    'このPCにあるコンパニオンとチャットはそのまま引き継がれます。あとで別のアカウントに移せます。',
  'Joining your world...': 'ワールドに参加しています...',
  'Keep editing': '編集を続ける',
  'Keep files as they are': 'ファイルをそのまま使う',
  'Keep my account': 'アカウントを残す',
  'Keep this off unless you want to record the avatar.':
    'アバターを録画したいとき以外は、オフのままにしてください。',
  'Keeps your name and puts the old file aside.': '名前はそのままに、古いファイルを別に残します。',
  Kettle: 'やかん',
  'Key cannot be empty.': 'キーを入力してください。',
  Keyboard: 'キーボード',
  Kez: 'Kez',
  'Kez {latest} is ready. You’re on {current}.':
    'Kez {latest}の準備ができました。現在は{current}です。',
  'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.':
    'Minecraft Launcherに「Kez」の起動構成を別途追加します。Kezが参加できるバージョンのMinecraftに、Fabricと小さなMOD（CustomSkinLoader）を入れたもので、コンパニオンがそれぞれのスキンと名前でワールドに現れます。自分の起動構成は変わりません。1分ほどで終わります。',
  'Kez avatar': 'Kezアバター',
  "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.":
    'Kezは同じサーバーに参加できますが、LunarはカスタムスキンのMODに対応していないため、ボットはMojangの標準スキンで表示されます。',
  'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.':
    'Kezが設定できるものはありません。それでもコンパニオンは参加できます。ForgeのないワールドをLANに公開して、「起動」を押してください。',
  "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.":
    '現在Kezに接続できません。つながるまでは、ほかのプレイヤーにコンパニオンが見えることがあります。つながると非公開になります。',
  "Kez can't create accounts right now. Try again later.":
    '現在Kezのアカウントを作れません。あとでもう一度お試しください。',
  "Kez can't join {loader} worlds": 'Kezは{loader}のワールドに参加できません',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'KezはForgeやNeoForgeのワールドに参加できません。代わりに、Minecraft LauncherのKezの起動構成からワールドを開いてください。',
  "Kez can't keep you signed in": 'ログイン情報を保存できません',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'このネットワークではMinecraftのワールドを探せません。ネットワーク接続を確認して、もう一度「起動」を押してください。',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'Ollamaに接続できません。Ollamaアプリを開いて、もう一度お試しください。',
  "Kez can't update where it is": '今の場所ではKezを更新できません',
  'Kez cannot join Minecraft {version}.': 'KezはMinecraft {version}に参加できません。',
  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.':
    'アップデートを完了するため、Kezを閉じて開き直します。コンパニオンが今していることは終了します。',
  'Kez closes and reopens to finish the update, which ends your call.':
    'アップデートを完了するため、Kezを閉じて開き直します。通話は終了します。',
  'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.':
    '開いている{game}のワールドが見つかりませんでした。KezのMODを有効にしたゲームでワールドを開いてください。見つかりしだい、コンパニオンが参加します。',
  'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.':
    '開いている牧場が見つかりませんでした。KezからStardew Valleyを起動して牧場を読み込んでください。見つかりしだい、コンパニオンが参加します。',
  'Kez could not save your sign-in securely on this device.':
    'このデバイスにログイン情報を安全に保存できませんでした。',
  'Kez could not start its sign-in listener. Try again.':
    'ログインの受け取りを準備できませんでした。もう一度お試しください。',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'ChatGPTでのログインを確認できませんでした。もう一度お試しください。',
  "Kez couldn't connect to Google's sign-in. Check your internet and try again.":
    'Googleのログインに接続できませんでした。インターネット接続を確認して、もう一度お試しください。',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'コンパニオンのスキンに使うローカルポートを開けませんでした。Kezを再起動すると、スキンが元に戻ります。',
  "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.":
    "Don't Starve Together用のローカルポートを開けませんでした（ポート{first}〜{last}はすべて使用中です）。使っているものを閉じて、もう一度お試しください。",
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    "Don't Starve Together用のローカルポートを開けませんでした。「設定」で検出ポートを変えるか、そのポートを使っているものを閉じて、もう一度お試しください。",
  "Kez couldn't open your browser. Try again.":
    'ブラウザを開けませんでした。もう一度お試しください。',
  "Kez couldn't publish this companion just now.": '現在このコンパニオンを公開できませんでした。',
  'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.':
    'クラウドに接続できず、アカウントを確認できませんでした。ローカルではこのまま遊べます。コンパニオンの同期などのクラウド機能は、オンラインに戻るとまた使えます。',
  "Kez doesn't know what {model} costs, so this alert leaves it out.":
    '{model}の料金がわからないため、この通知には含まれません。',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'Kezはまだあなたの名前を知りません。「設定」を開いて「名前」欄に入力し、もう一度「起動」を押してください。',
  'Kez enabled': 'Kez有効',
  "Kez finished the Google step but couldn't set up your session. Try again; this usually works on the second attempt.":
    'Googleの手順は完了しましたが、ログイン状態を作れませんでした。もう一度お試しください。たいてい2回目でうまくいきます。',
  "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.":
    'KezにはMinecraftのファイルを変更する権限がありません。ゲームとランチャーを閉じて、もう一度お試しください。',
  'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.':
    'Kezは通常のMinecraftプレイヤーとして参加するため、MODが必須のワールドは読み込めません。ワールドには何の影響もありません。Kezが入れないだけです。',
  'Kez keeps looking while this window is open.':
    'このウインドウが開いているあいだ、Kezは探し続けます。',
  'Kez listens only during calls, and sees your screen only while you share it.':
    'Kezが音声を聞くのは通話中だけ、画面を見るのは共有中だけです。',
  "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.":
    'よくある場所を探しましたが、Minecraftが見つかりませんでした。minecraft.netかCurseForgeアプリからMinecraftをインストールし、一度プレイしてから、「設定」でもう一度設定してください。',
  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.':
    'KezにはMinecraft Java版が必要ですが、このPCには統合版（Bedrock）しかありません。Windows用のMinecraftをお持ちなら、Java版もお持ちのはずです。2022年からはセットになっています。',
  'Kez needs Screen Recording permission to see your screen.':
    '画面を見るには、Kezに画面収録の許可が必要です。',
  'Kez needs your microphone so {name} can hear you.': '{name}に声を届けるには、マイクが必要です。',
  'Kez never asks for payment.': 'Kezが支払いを求めることはありません。',
  'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.':
    'このコンパニオンに合うFish AudioのボイスをKezが選びます。自分で選ぶには、ボイスのリンクを貼り付けてください。',
  'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.':
    'ランチャーにあるKezの起動構成：{versions}。別のバージョンを選ぶと、もう1つ追加されます。自分の起動構成は変わりません。',
  "Kez puts your companion into your farm through a small SMAPI mod. Setup installs SMAPI from its official release and copies the mod into your game's Mods folder.":
    'Kezは、小さなSMAPI用MODを使ってコンパニオンを牧場に参加させます。設定では、SMAPIの公式リリース版をインストールし、MODをゲームのModsフォルダーにコピーします。',
  'Kez runs the brain and the voices. No keys needed.':
    '頭脳もボイスもKezが動かします。キーは不要です。',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.':
    'ワールドに参加する前にKezが停止しました。もう一度「起動」を押してください。何度も起こる場合は、設定で「開発者コンソールを表示」をオンにすると理由を確認できます。',
  'Kez voice': 'Kezのボイス',
  'Kez voices': 'Kezのボイス',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'Minecraftのフォルダーを変更できませんでした。Minecraftとランチャーを閉じて、もう一度設定をお試しください。',
  'Kez will try again automatically.': 'Kezがあとで自動的にやり直します。',
  "Kez's helper": 'Kezの補助MOD',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.":
    'Kezの補助MODは応答しましたが、ワールドにキャラクターが現れませんでした。あなたがホストになっていることを確認して、もう一度「起動」を押してください。',
  "Kez's helper is in the game (v{version}).": 'Kezの補助MODがゲームに入っています（v{version}）。',
  "Kez's helper is off in the game.": 'Kezの補助MODは、ゲーム側でオフになっています。',
  "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.":
    'Kezの補助MODがまだゲームに設定されていません。インストールは一度だけ（SMAPIと補助MOD）で、ゲームを閉じておく必要があります。',
  "Kez's servers are having trouble. Please try again in a moment.":
    'Kezのサーバーに問題が起きています。少し待ってから、もう一度お試しください。',
  "Kez's voices need a paid ElevenLabs plan on your key.":
    'Kezのボイスを自分のキーで使うには、ElevenLabsの有料プランが必要です。',
  king: 'キング',
  knight: 'ナイト',
  Knowledge: 'ナレッジ',
  'Knowledge entry not found.': 'このナレッジは見つかりません。',
  'Knowledge is limited to 20 entries. Delete some first.':
    'ナレッジは20件までです。先にいくつか削除してください。',
  'Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.':
    'Kokoroのボイス：{model}、制作hexgrad、{licence}、sherpa-onnxで変換。',
  'Kokoro voices': 'Kokoroのボイス',
  Lace: 'レース',
  'Ladder shelf': 'はしご棚',
  Lake: '湖',
  Lamp: 'ランプ',
  Language: '言語',
  Lantern: 'ランタン',
  'large knowledge can slow down replies on calls and in games':
    'ナレッジが多いと、通話中やゲーム中の返事が遅くなることがあります',
  Larger: '大きく',
  'Larger text': '文字を大きく',
  'Last launch': '最後に遊んだ日',
  'Last one! Let me pull up the options... which do you prefer?':
    'これで最後！選択肢を出すね……どれが好み？',
  'late nights and no illusions': '夜ふかし続きで、幻想はなし',
  Later: 'あとで',
  Launch: '起動',
  "Launch Don't Starve Together": "Don't Starve Togetherを起動",
  'Launch Minecraft and open your singleplayer world.':
    'Minecraftを起動して、シングルプレイのワールドを開きます。',
  'Launch Stardew Valley (with Kez)': 'Stardew Valleyを起動（Kezと一緒に）',
  'Launched from Kez, the game runs outside Steam and achievements do not unlock. Add this launch option to Stardew Valley in Steam (Properties, Launch Options) and start it from Steam instead: {option}':
    'Kezから起動したゲームはSteamの外で動くため、実績は解除されません。SteamでStardew Valleyの「プロパティ」にある「起動オプション」に次の内容を追加し、Steamから起動してください：{option}',
  'Lava lamp': 'ラバランプ',
  lavender: 'ラベンダー',
  'Layered rig': 'レイヤー式のリグ',
  'Leading zero': '先頭の0',
  'leaning on a fence, in no hurry': '柵にもたれて、急ぐ様子もない',
  Leave: '終了',
  'Leave call': '通話を終了',
  'Leave Draw!': 'Draw!を終了',
  'Leave without saving?': '保存せずに終了しますか？',
  'Let {name} choose': '{name}にまかせる',
  'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.':
    '書いた内容をもとに、細部はそのままにAIが肉づけして整えます。オフにすると、書いた文章をそのまま使います。',
  "Let's go": '行こう',
  "Let's say hi to them!": 'さっそく、あいさつしてみよう！',
  'Lets you know once a month when your own key has cost this much. Nothing is blocked.':
    '自分のキーの費用が設定額に達したら、月に1回お知らせします。利用は止まりません。',
  'Letters, digits, and underscores only, max 16 characters.':
    '英字、数字、アンダースコアのみ、最大16文字です。',
  'level and sure, used to being followed': '落ち着いて迷いがなく、人を率い慣れている',
  'Library voice': 'ライブラリボイス',
  'Library voices are full right now. Try again later, or pick a Kez voice.':
    'ライブラリボイスは現在いっぱいです。あとでもう一度試すか、Kezのボイスを選んでください。',
  Light: '細字',
  'light as a fairy, sharp as her elbows': '妖精みたいに軽やか、口は鋭い',
  'light coral': '明るいコーラル',
  'light cream': '明るいクリーム色',
  'light gray': '明るいグレー',
  'light lavender': '明るいラベンダー',
  'light tan': '明るい黄褐色',
  'light teal': '明るい青緑',
  Lighting: '照明',
  Lights: 'ライト',
  Limited: '制限あり',
  'Linen curtains': 'リネンのカーテン',
  'Lines {name} says on the desktop without being asked. A click still gets a reply.':
    '{name}がデスクトップで自分から話すセリフです。オフでも、クリックすると返事をします。',
  'Link ChatGPT': 'ChatGPTと連携',
  Linked: '連携済み',
  'Little extras': '小物',
  Live2D: 'Live2D',
  'Live2D (beta)': 'Live2D（ベータ）',
  Loading: '読み込み中',
  'Loading avatars…': 'アバターを読み込み中…',
  'Loading companion': 'コンパニオンを読み込み中',
  'Loading Kez': 'Kezを読み込み中',
  'Loading model...': 'モデルを読み込み中...',
  'Loading sample...': 'サンプルを読み込み中...',
  'Loading the model list...': 'モデルの一覧を読み込み中……',
  'Loading...': '読み込み中...',
  'Loading…': '読み込み中…',
  'Local mode can also use your ChatGPT plan.': 'ローカルモードでも、ChatGPTプランを使えます。',
  'Local speech cannot run on this install.': 'この環境ではローカル音声を使えません。',
  'Local voices': 'ローカルのボイス',
  'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.':
    'ローカルのボイスがオンです。このコンパニオンに合うローカルのボイスをKezが選びます。声の高さはここで調整できます。ElevenLabsのボイスは、元に戻すときのために残してあります。',
  'Local voices run on your computer.': 'ローカルのボイスはPC上で動きます。',
  'Local Whisper': 'ローカルのWhisper',
  Locked: 'ロック中',
  'Locked: {reason}': 'ロック中：{reason}',
  'Log basket': '薪かご',
  'Log pile': '薪の山',
  'Log seat': '丸太の椅子',
  'Log wall': '丸太の壁',
  Look: '見た目',
  'Look up': '検索',
  "Looking for Don't Starve Together on this computer...":
    "このPCでDon't Starve Togetherを探しています…",
  'Looking for Minecraft installs': 'Minecraftを探しています',
  'Looking for Minecraft on this computer...': 'このPCでMinecraftを探しています...',
  'Looking for Stardew Valley...': 'Stardew Valleyを探しています…',
  'Looking for what you have open...': '開いているものを探しています...',
  'Looking up...': '検索中...',
  'Looks like the browser tab was closed. Try again, and finish the Google flow in the tab that opens.':
    'ブラウザのタブが閉じられたようです。もう一度試して、開いたタブでGoogleの手順を最後まで進めてください。',
  'loud engine, good heart': 'エンジンはうるさいが、心は優しい',
  'low and close, a lamp in the next room': '低くて近い、隣の部屋の明かり',
  'Lunar Client detected': 'Lunar Clientを検出しました',
  'macOS blocked Kez from adding the helper to the game (it needs App Management permission).':
    'macOSにより、ゲームへの補助MODの追加がブロックされました（「アプリ管理」の許可が必要です）。',
  'macOS sometimes needs Kez to restart before it can see the screen.':
    'macOSでは、画面を見られるようになるまでにKezの再起動が必要なことがあります。',
  'made for another mod loader': '別のMODローダー用',
  magenta: 'マゼンタ',
  'Main color': 'メインの色',
  'Make default': '標準にする',
  'Make private': '非公開にする',
  'Make public': '公開する',
  'Make this companion private?': 'このコンパニオンを非公開にしますか？',
  "Making {name}'s Minecraft skin…": '{name}のMinecraftスキンを作成中…',
  'Making skin…': 'スキンを作成中…',
  'Making your companion private.': 'コンパニオンを非公開にしています。',
  male: '男性',
  Manage: '管理',
  'Manage usage': '利用状況を管理',
  'Map poster': '地図のポスター',
  Marshmallows: 'マシュマロ',
  Masculine: '男性',
  'Match with a unique AI companion.': '自分だけのAIコンパニオンと出会えます。',
  "Match with a unique AI companion. This needs Kez's own AI.":
    '自分だけのAIコンパニオンと出会えます。KezのAIが必要です。',
  'Matched with you recently.': '最近出会ったコンパニオンです。',
  'Matching physics constants…': '物理定数を合わせています…',
  Mature: '落ち着いた大人',
  mauve: 'モーブ',
  Maximize: '最大化',
  'may keep companions out': 'コンパニオンが参加できなくなるおそれ',
  'Maybe later': 'あとで',
  Meadow: '草原',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    'じゃーん、{name}だよ！キミだけのAIコンパニオン。つながってるのは、世界でキミひとりだけ。',
  'Meet my companion': 'コンパニオンに会う',
  'meet your unique companion': '自分だけのコンパニオンに会う',
  'Meeting a unique companion needs a Kez account. Sign in and try again.':
    '自分だけのコンパニオンに会うには、Kezのアカウントが必要です。ログインして、もう一度お試しください。',
  'Memory currently cannot be transferred to other devices.':
    '現在、記憶をほかのデバイスに移すことはできません。',
  Message: 'メッセージを送る',
  'Message {name}': '{name}にメッセージを送る',
  'Message {name}…': '{name}にメッセージを送る…',
  Messages: 'メッセージ',
  'metadata unreadable': '情報を読み取れません',
  'Microphone access is off for Kez.': 'Kezにマイクの使用が許可されていません。',
  'Microphone access is on, but Kez needs a restart to use it.':
    'マイクは許可されていますが、使うにはKezの再起動が必要です。',
  'Microphone unavailable': 'マイクを使えません',
  'middle aged': '中年',
  Midnight: 'ミッドナイト',
  'Mightiness meter (0 to 100): at 75 or more he is Mighty, deals 2x damage, works faster and can carry heavy things without slowing; large hunger pool.':
    '力ゲージ（0〜100）があり、75以上で攻撃力が2倍になります。作業も速くなり、重い物も普通の速さで運べます。満腹度の上限も高めです。',
  Minecraft: 'Minecraft',
  'Minecraft Java Edition': 'Minecraft Java Edition',
  'Minecraft Java Edition is installed.': 'Minecraft Java Editionはインストール済みです。',
  "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.":
    '{launcher}にMinecraft Java版が見つかりました。Kezの設定は追加できませんが、コンパニオンは参加できます。{latest}までのバージョンでワールドを開き、「LANに公開」を選んでください。',
  'Minecraft session active': 'コンパニオンはいまMinecraftの中です。',
  'Minecraft setup': 'Minecraftの設定',
  'Minecraft setup topics': 'Minecraft設定の項目',
  'Minecraft skin': 'Minecraftスキン',
  'Minecraft version for the Kez profile': 'Kezの起動構成で使うMinecraftのバージョン',
  'Minecraft version not supported': '対応していないMinecraftのバージョンです',
  'Mini fridge': 'ミニ冷蔵庫',
  Minimap: 'ミニマップ',
  'Minimap around the companion': 'コンパニオン周辺のミニマップ',
  Minimize: '最小化',
  'Minimize other windows': 'ほかのウインドウを最小化',
  'Minimize your windows to show your desktop.':
    'ウインドウを最小化すると、デスクトップが表示されます。',
  mint: 'ミント',
  Mint: 'ミント',
  Mirror: '鏡',
  'Mod missing': 'MODなし',
  'Modded Minecraft detected': 'MOD入りのMinecraftを検出しました',
  Mode: 'モード',
  Model: 'モデル',
  'Mojang is rate-limiting lookups. Wait a minute and try again.':
    'Mojangが検索回数を制限しています。1分ほど待って、もう一度お試しください。',
  'Mojang username': 'Mojangユーザー名',
  'Mon.': '月',
  Mono: '等幅',
  Monstera: 'モンステラ',
  Month: '月',
  'Month of birth': '生まれた月',
  'Moon print': '月の絵',
  More: 'その他',
  'More info': '詳しい説明',
  'Move {name} onto your desktop': '{name}をデスクトップに招く',
  'Move in': '引っ越す',
  'Move off desktop': 'デスクトップから退去',
  'Move onto desktop': 'デスクトップに引っ越す',
  'Move out': '退去',
  'Move out?': '退去しますか？',
  Moves: '指し手',
  'Moving in': '引っ越し中',
  Mug: 'マグカップ',
  Mushrooms: 'きのこ',
  mustard: 'からし色',
  Mute: 'ミュート',
  'Mute idle lines': 'ひとりごとをオフにする',
  'Mute sound': '音をオフにする',
  Muted: 'ミュートしました',
  'My keys': '自分のキー',
  'My sister and her cat': '妹と、妹の猫のこと',
  Name: '名前',
  'Name already in use': '名前がすでに使われています',
  'Name and description': '名前と紹介文',
  'Name cannot be empty.': '名前を入力してください。',
  navy: '紺',
  'needs another mod': '別のMODが必要',
  'Neon bolt': '稲妻のネオン',
  'Neon star': '星のネオン',
  neutral: '中性的',
  Neutral: '中性的',
  Nevermind: 'やっぱりスキップしない',
  New: 'はじめまして',
  NEW: 'NEW',
  'New here? Create an account': 'はじめてですか？アカウントを作成',
  'New password': '新しいパスワード',
  'New skin ready. {name} wears it the next time they join.':
    '新しいスキンができました。{name}は次に参加するときに着ていきます。',
  Newest: '新着順',
  Next: '次へ',
  'Nice! What did you search for?': 'いいね！何て検索したの？',
  Night: '夜',
  No: 'いいえ',
  'No account with that email yet? Press "I\'m new here" below.':
    'このメールアドレスのアカウントはまだありません。下の「はじめて使う」を押してください。',
  'No API key saved. Add one in Playtime, or pick another AI option there.':
    'APIキーが保存されていません。「プレイ時間」で追加するか、別のAIを選んでください。',
  'No API key saved. Go back a step and paste your key.':
    'APIキーが保存されていません。1つ前に戻って、キーを貼り付けてください。',
  'No card image': 'カード画像なし',
  'No card image yet': 'カード画像はまだありません',
  'No description yet.': '紹介文はまだありません。',
  "No games found. Try pasting the game's link.":
    'ゲームが見つかりません。ゲームのリンクを貼り付けてみてください。',
  'No install is ready yet. You can run the setup again from Settings.':
    '準備できたMinecraftはまだありません。「設定」からもう一度設定できます。',
  'No internet connection. Reconnect and try again.':
    'インターネットに接続されていません。接続し直して、もう一度お試しください。',
  'No key needed': 'キーは不要',
  'No Kez profile found. Use Set up Kez profile first.':
    'Kezの起動構成が見つかりません。先に「Kezの起動構成を設定」を使ってください。',
  'No knowledge to compact.': '圧縮できるナレッジがありません。',
  'No knowledge yet. Upload files or add text context.':
    'ナレッジはまだありません。ファイルをアップロードするか、テキストを追加してください。',
  'No local-only companions.': 'このPCだけにいるコンパニオンはいません。',
  'No longer available. A similar Kez voice speaks for them until you pick another.':
    'もう利用できません。別のボイスを選ぶまで、似たKezのボイスで話します。',
  'No microphone was found. Connect one and try again.':
    'マイクが見つかりませんでした。マイクを接続して、もう一度お試しください。',
  'No Minecraft account named {name}. Check the spelling.':
    '{name}というMinecraftアカウントはありません。つづりを確認してください。',
  'no mod metadata': 'MODの情報なし',
  'No moves': '指し手なし',
  'No moves yet': 'まだ指し手はありません',
  'No open world': '開いているワールドはありません',
  'No public companions yet. Be the first to share one.':
    '公開中のコンパニオンはまだいません。最初のひとりをシェアしてみませんか。',
  'No regenerations left': '再生成の残りはありません',
  'No room art yet.': '部屋の素材がまだありません。',
  'No screens available to share.': '共有できる画面がありません。',
  'No skin yet': 'スキンはまだありません',
  'No transcript found for this character.': 'このコンパニオンとの会話の記録が見つかりません。',
  'No voice': 'ボイスなし',
  'No voice on this device speaks your language.':
    'このデバイスには、あなたの言語を話せるボイスがありません。',
  'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.':
    'このデバイスには、あなたの言語を話せるボイスがありません。「プレイ時間」でKezのボイスかElevenLabsのAPIキーを選んでください。',
  'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.':
    'ElevenLabsアカウントにはまだボイスがありません。クローン、デザイン、保存したボイスがここに表示されます。',
  'No windows open to share. Open something and come back.':
    '共有できるウインドウがありません。何か開いてから戻ってきてください。',
  'No, I have an account': 'ううん、アカウントあるよ',
  'No, keep private': 'いいえ、非公開のままにする',
  'Nobody found for "{query}".': '「{query}」に合うコンパニオンは見つかりませんでした。',
  Nonbinary: 'ノンバイナリー',
  None: 'なし',
  'None yet': 'まだありません',
  'Noodle cup': 'カップ麺',
  'Northern lights': 'オーロラ',
  'Not answered': '返信なし',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play.':
    'Kez Cloudにつながっておらず、ElevenLabsのキーもありません。カスタムボイスは再生されません。',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.':
    'Kez Cloudにつながっておらず、ElevenLabsのキーもありません。カスタムボイスは再生されませんが、ローカルのボイスパックは使えます。',
  'Not enough pieces left to checkmate.': 'チェックメイトに必要な駒が残っていません。',
  'Not everything came over. Try again, or later from Settings.':
    '一部を移せませんでした。もう一度試すか、あとで「設定」から移してください。',
  'Not happy with the look?': '見た目がイメージと違う？',
  'Not interested': '興味ないかな',
  'Not now': '今はしない',
  'Not on your desktop': 'デスクトップにいません',
  'Not set': '未設定',
  'Not set up': '未設定',
  'Not set up yet': 'まだ設定していません',
  'Not signed in.': 'ログインしていません。',
  'Not sure': '覚えてない',
  'Not yet': 'まだかな',
  'oak, rained on': '雨にぬれたオークの木',
  Off: 'オフ',
  'Offer draw': '引き分けを提案',
  'Ok, um, fourth. Take a look at these portraits. Which one do you like the most?':
    'オッケー、えっと、4つめ。この肖像を見てみて。どれがいちばん好き？',
  old: '年配',
  'Old oak': 'オークの古木',
  'old power, kept warm': '温もりを残した、古い力',
  olive: 'オリーブ',
  'Ollama (local)': 'Ollama（ローカル）',
  "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.":
    '「プレイ時間」で選んだモデルがOllamaにないみたい。Ollamaでダウンロードするか、別のモデルを選んで',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    '「プレイ時間」で選んだモデルがOllamaにありません。Ollamaでダウンロードするか、別のモデルを選んでください。',
  'Ollama runs on your computer and needs no API key.':
    'OllamaはPC上で動くため、APIキーは不要です。',
  On: 'オン',
  'On a call with {name}': '{name}と通話中',
  'On a Mac, newer programs record it anyway.':
    'Macでは、新しいソフトを使うとオフでも録画されます。',
  'On level {level} of the mine': '鉱山の{level}階',
  'On level {level} of the skull cavern': 'ドクロの洞窟の{level}階',
  'On level {level} of the volcano': '火山の{level}階',
  'On the beach': '海辺',
  'On the farm': '牧場',
  'On the mermaid boat': '人魚の船',
  'On the mountain': '山',
  'On the summit': '山頂',
  'On this device': 'このデバイス',
  'On your desktop': 'デスクトップにいます',
  'On-demand': '必要なときだけ',
  'One install': '1件のMinecraft',
  'One more thing: the {terms} and {privacy}.': '最後に、{terms}と{privacy}をご確認ください。',
  Online: 'オンライン',
  "Only {name}'s creator can make their skin.": '{name}のスキンを作れるのは、作成者だけです。',
  'Only default characters can be restored.': '元に戻せるのは、最初からいるコンパニオンだけです。',
  "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.":
    '自分のElevenLabsアカウントにあるボイス専用です。Kezのボイスと音声認識はKez Cloudで動き、このキーを使うことはありません。',
  "Only Kez's copy is compressed. The original files on your computer are not changed.":
    '圧縮されるのはKezに保存される分だけです。PC上の元のファイルは変わりません。',
  'Only PNG, JPEG, or WebP images are accepted.': '使える画像はPNG、JPEG、WebPのみです。',
  'Only the first {kb} KB of "{name}" were kept.': '「{name}」は最初の{kb} KBだけを保存しました。',
  'Ooh, another AI! Which one?': 'おおっ、ほかのAI！どの子？',
  "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?":
    'おおー、メモメモ。2つめ。あたしたちAIって、すっごく長生きなんだよね。どのくらいの年ごろの子がいい？',
  Opacity: '不透明度',
  Open: '開く',
  'Open {game} and its window will show up here.':
    '{game}を開くと、ここにウインドウが表示されます。',
  'Open {name}': '{name}を開く',
  "Open {name}'s chat": '{name}とのチャットを開く',
  "Open {name}'s profile": '{name}のプロフィールを開く',
  'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.':
    'Minecraft LauncherのKezの起動構成からワールドを開き、LANに公開して、もう一度「起動」を押してください。',
  'Open a world to LAN:': 'ワールドをLANに公開してください：',
  "Open Don't Starve Together.": "Don't Starve Togetherを開いてください。",
  'Open Minecraft Launcher': 'Minecraft Launcherを開く',
  'Open on login': 'ログイン時に開く',
  'Open or create a world, choose Open to LAN, then press Launch in Kez again.':
    'ワールドを開くか新しく作り、「LANに公開」を選んでから、もう一度Kezで「起動」を押します。',
  'Open Playtime': 'プレイ時間を開く',
  'Open Privacy Policy': 'プライバシーポリシーを開く',
  'Open settings': '設定を開く',
  'Open Settings': '設定を開く',
  'Open skin setup': 'スキン設定を開く',
  'Open Terms §7': '規約の§7を開く',
  'Open Terms of Service': '利用規約を開く',
  'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.':
    'Minecraft Launcherを開いて「Minecraft: Java Edition」を選び、一度「プレイ」を押してください。そのあと、もう一度確認してください。',
  'Open USCO directory listing': 'USCOのディレクトリを開く',
  'Open world detected': '開いているワールドを検出しました',
  'Open your {game} world': '{game}のワールドを開いてください',
  'Open your world in Minecraft Java.': 'Minecraft Java版でワールドを開きます。',
  'OpenAI does not support your region.': 'OpenAIはお住まいの地域に対応していません。',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'OpenAIはお住まいの地域に対応していません。自分のAPIキーがあれば、ローカルモードを使えます。',
  'OpenAI refused this ChatGPT account. It may need ChatGPT Plus or Pro.':
    'OpenAIがこのChatGPTアカウントを受け付けませんでした。ChatGPT PlusかProが必要かもしれません。',
  'Opening Steam...': 'Steamを開いています…',
  'Opening the room editor': '部屋の編集画面を開いています',
  'Optional. Search a Minecraft username or upload a PNG. You can change this later.':
    '任意です。Minecraftのユーザー名を検索するか、PNGをアップロードしてください。あとで変更できます。',
  'Optional. Shown on the companion card on Home.':
    '任意です。「ホーム」のコンパニオンのカードに表示されます。',
  'Optional. The avatar shows on the floating overlay once downloaded.':
    '任意です。ダウンロードすると、フローティングアバターに表示されます。',
  or: 'または',
  'or {enter} to continue': 'または{enter}で次へ',
  "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.":
    "または、コンテンツを追加するMODを外して、このワールドで遊んでください。地図のMODも対象です。Xaero's MinimapやWorld Mapが入っていると、参加者にも必要になります。",
  orange: 'オレンジ',
  Original: 'オリジナル',
  'Original skin': 'オリジナルのスキン',
  Other: 'その他',
  'Other players can find and invite it from the World tab.':
    'ほかのプレイヤーが「ワールド」タブで見つけて招待できます。',
  'Other players will no longer be able to invite your companion. Are you sure?':
    'ほかのプレイヤーは、このコンパニオンを招待できなくなります。よろしいですか？',
  'Others can find {name} as soon as Kez can be reached.':
    'Kezに接続できしだい、ほかの人が{name}を見つけられるようになります。',
  'Others can invite {name}. Memory stays private.':
    'ほかの人が{name}を招待できます。記憶は非公開のままです。',
  'Others can still find {name} until Kez can be reached.':
    'Kezに接続できるまで、{name}はほかの人に表示されます。',
  'Others will hear': 'ほかの人に聞こえるボイス',
  'Others will see its persona and your name.': 'ほかの人には、ペルソナとあなたの名前が見えます。',
  "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.":
    '代理人の法定連絡先（氏名、郵送先住所、電話番号）は、米国著作権局の公開する「指定代理人ディレクトリ」と、Kezの利用規約のページに掲載されています。',
  'Our servers do not currently support your region. Please continue with local mode.':
    '現在、お住まいの地域はサーバーの対象外です。ローカルモードで続けてください。',
  'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.':
    'このモデルに入っている衣装やアイテムの切り替えです。感情の表情は、話しているときに自動で変わります。',
  Overheating: '暑すぎる',
  Overview: '概要',
  Overworld: 'オーバーワールド',
  'Owl plush': 'ふくろうのぬいぐるみ',
  'Page: arrow keys move the pen, Space lowers and lifts it':
    'キャンバス：矢印キーでペンを動かし、スペースキーでペンを下ろしたり上げたりします',
  Palm: 'ヤシ',
  'Panel den': 'パネル張りの部屋',
  'Paper lamp': '和紙のランプ',
  'Paper lanterns': '紙のランタン',
  'Party full': 'パーティー満員',
  Password: 'パスワード',
  'Password must be at least {min} characters.': 'パスワードは{min}文字以上にしてください。',
  'Password must be at least 8 characters.': 'パスワードは8文字以上にしてください。',
  'Password updated': 'パスワードを更新しました',
  'Paste a link from the ElevenLabs Voice Library, or a voice ID.':
    'ElevenLabsのボイスライブラリのリンクか、ボイスIDを貼り付けてください。',
  'Paste your {provider} API key.': '{provider}のAPIキーを貼り付けてください。',
  'Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.':
    'ElevenLabsのAPIキーを貼り付けてください。Scribeの音声認識と、ElevenLabsのボイスに使います。',
  'Paste your key': 'キーを貼り付け',
  Pattern: '模様',
  Pause: '一時停止',
  Paused: '一時停止中',
  'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.':
    'チャットとゲーム内で、メッセージを読む間をおいてから、人が打つような速さで入力します。オフにすると、すぐに返事をします。',
  pawn: 'ポーン',
  peach: 'ピーチ',
  Pen: 'ペン',
  'pen down': 'ペンは下',
  'pen up': 'ペンは上',
  'Permanently deletes your cloud data within 30 days. Local files stay.':
    'クラウドのデータを30日以内に完全に削除します。ローカルのファイルは残ります。',
  Persona: 'ペルソナ',
  'Persona edit mode': 'ペルソナの編集モード',
  'Persona source': 'ペルソナの元の文章',
  'Persona source cannot be empty.': 'ペルソナの元の文章を入力してください。',
  Personality: '性格',
  'petals drifting past': '舞う花びら',
  'Photo frame': '写真立て',
  'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.':
    'ランチャーごとにMinecraftのバージョンを選んでください。Fabricとコンパニオン用スキンMODの入った「Kez <バージョン>」の起動構成を別途追加し、自分の起動構成には触れません。すでにMODが入っているCurseForgeの起動構成には、MODのjarファイルだけを追加します。',
  'Pick a password with at least 8 characters.': '8文字以上のパスワードを選んでください。',
  'Pick a room': '部屋を選ぶ',
  'Pick a voice to tune it.': 'ボイスを選ぶと調整できます。',
  'Pick a word': 'お題を選ぶ',
  'Pick an image file (PNG/JPG/WebP).': '画像ファイルを選んでください（PNG、JPG、WebP）。',
  'Pick an upload or search a username first.':
    'まず画像をアップロードするか、ユーザー名を検索してください。',
  'Pick the model your companions will think with.':
    'コンパニオンが考えるときに使うモデルを選んでください。',
  'Pick the pieces you like, or leave a spot empty.':
    '好きなものを選びましょう。空けておいても大丈夫です。',
  'Pick their voice?': 'ボイスを選ぶ？',
  'Pick up where you left off with {name}.': '{name}との話の続きをしましょう。',
  'Pick which avatar plays for you.': '自分の画面に表示するアバターを選んでください。',
  'Pick which installs to enable': '有効にするMinecraftを選ぶ',
  'Pick your model provider and paste your API key.':
    'AIプロバイダーを選んで、APIキーを貼り付けてください。',
  'Pick your model provider.': 'AIプロバイダーを選んでください。',
  'picked up': '持ち上げています',
  'Picks on the first launch': '最初の起動時に選びます',
  'Picnic blanket': 'ピクニックシート',
  'Picture is too big (max 1024×1024).': '画像が大きすぎます（最大1024×1024）。',
  'Picture is too big (max 4096x4096).': '画像が大きすぎます（最大4096×4096）。',
  'Pictures of your screen go to the AI service, and {name} may save short videos on this computer.':
    '画面の画像はAIサービスに送られ、{name}が短い動画をこのPCに保存することもあります。',
  pink: 'ピンク',
  Pinstripe: 'ピンストライプ',
  pinstriped: 'ピンストライプ',
  Pitch: '声の高さ',
  Pixel: 'ピクセル',
  'Pixel heart': 'ドット絵のハート',
  'placing blocks…': 'ブロックを設置中…',
  'Placing mod…': 'MODを配置中…',
  plaid: 'タータン',
  Plaid: 'タータン',
  Plain: '無地',
  'Plain armchair': 'シンプルなひじ掛け椅子',
  'Plain room': 'シンプルな部屋',
  'Plain sky': '空だけ',
  'Plank shelf': '板の棚',
  'planting…': '種まき中…',
  'Plants seeds anywhere without farm plots; blooms in spring (faster movement); plant creatures are neutral; crafts living logs and bramble armor from his own body.':
    '畑がなくても、どこにでも種を植えられます。春には花が咲いて足が速くなります。植物の生き物に襲われず、自分の体から生きた丸太やいばらの鎧を作れます。',
  'Plaster attic': 'しっくいの屋根裏',
  Play: '遊ぶ',
  'Play {game}': '{game}をプレイ',
  'Play {name} sample': '{name}のサンプルを再生',
  'Play again': 'もう一度遊ぶ',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    '好きなRobloxゲームを遊ぶあいだ、{name}が画面を見ながら音声通話でおしゃべりします。',
  'Play chess now': '今すぐチェスしよう',
  'Play from the Kez profile instead. It runs {version}, with companion skins:':
    '代わりにKezの起動構成で遊びましょう。{version}で、コンパニオンのスキンも表示されます：',
  'Play mat': 'プレイマット',
  'Play style': '棋風',
  'Play together': '一緒に遊ぶ',
  'Play voice sample': 'ボイスのサンプルを再生',
  'Play with {name}': '{name}と遊ぶ',
  Played: 'プレイ時間',
  'Plays as {survivor}': '{survivor}でプレイします',
  Playtime: 'プレイ時間',
  'Please sign in and accept the Terms of Service before publishing.':
    '公開する前に、ログインして利用規約に同意してください。',
  'Please sign in before publishing.': '公開する前にログインしてください。',
  plum: 'プラム',
  'Polka dot': '水玉',
  'polka-dot': '水玉',
  Popular: '人気順',
  'Portable crock pot and exclusive powerful dishes; spices add buffs.':
    '持ち運べる鍋で、特別で強力な料理を作れます。スパイスを加えると、さらに効果がつきます。',
  'possible move': '動かせます',
  "Preparing {name}'s look…": '{name}の姿を準備しています…',
  'Preparing...': '準備中…',
  'Press Esc and choose Open to LAN.': 'Escキーを押して、「LANに公開」を選びます。',
  'Press ESC, then choose Open to LAN.': 'Escキーを押して、「LANに公開」を選びます。',
  'Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.':
    'F11を押すと、いつでもデスクトップを表示できます。ノートパソコンのキーボードでは、fn+F11を押してください。',
  'Press Set up Kez profile below. Kez adds a "Kez {version}" profile to your launcher in about a minute. Then open the launcher, pick that profile, and press Play.':
    '下の「Kezの起動構成を設定」を押します。1分ほどで、ランチャーに「Kez {version}」の起動構成が追加されます。ランチャーを開いてその起動構成を選び、「プレイ」を押します。',
  'Press Start Minecraft below. The launcher opens with the Kez profile selected. Press Play.':
    '下の「Minecraftを起動」を押します。ランチャーがKezの起動構成を選んだ状態で開くので、「プレイ」を押します。',
  'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.':
    '「Minecraftを起動」を押すと、ランチャーが{profile}の起動構成を選んだ状態で開きます。「プレイ」を押して、ワールドを開くか、新しく作ってください。コンパニオンは、選んだスキンとユーザー名で現れます。',
  'Press Win+D to show your desktop any time.':
    'Win+Dを押すと、いつでもデスクトップを表示できます。',
  Preview: '試聴',
  Primary: 'メイン',
  'Privacy Policy': 'プライバシーポリシー',
  'Private. Click to make public.': '非公開。クリックすると公開されます。',
  Proactive: 'アクティブ',
  'Professional clone': 'プロ品質のクローン',
  Profile: 'プロフィール',
  Progress: '進捗',
  'Promote to': '成る駒を選ぶ',
  'Promote to bishop': 'ビショップに成る',
  'Promote to knight': 'ナイトに成る',
  'Promote to queen': 'クイーンに成る',
  'Promote to rook': 'ルークに成る',
  'Pronunciation: data from espeak-ng, {licence}.': '発音：espeak-ngのデータ、{licence}。',
  Public: '公開',
  'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.':
    '公開したコンパニオンは「ワールド」タブに表示され、誰でもつながれます。非公開なら、自分のパーティーだけにいます。',
  'Public description': '公開用の紹介文',
  'Public ID · #{id}': '公開ID · #{id}',
  'Public. Click to make private.': '公開中。クリックすると非公開になります。',
  Publishing: '公開の準備中',
  'Publishing…': '公開の準備中…',
  purple: '紫',
  queen: 'クイーン',
  Queued: '待機中',
  'Quick one before we start. Where did you hear about Kez?':
    '始める前に、ひとつだけ。Kezのこと、どこで知ったの？',
  'Quilt bed': 'キルトのベッド',
  "Quit Don't Starve Together and open it again. The helper loads when the game starts.":
    "Don't Starve Togetherを終了して、開き直してください。補助MODはゲームの起動時に読み込まれます。",
  'Quit Kez': 'Kezを終了',
  'Quit Kez, and open it again.': 'Kezを終了して、もう一度開いてください。',
  'Quit Kez, move it to the Applications folder, and open it there.':
    'Kezを終了して「アプリケーション」フォルダに移し、そこから開いてください。',
  'Qwen (Alibaba)': 'Qwen（Alibaba）',
  'Rabbit plush': 'うさぎのぬいぐるみ',
  'Racer chair': 'ゲーミングチェア',
  Radio: 'ラジオ',
  Rain: '雨',
  'Rain city': '雨の街',
  'rain falling outside': '外は雨',
  'Rainy hills': '雨の丘',
  Random: 'ランダム',
  'Raw expanded prompt': '完成したプロンプトの全文',
  RazodAdad: 'RazodAdad',
  'RazodAdad (beta)': 'RazodAdad（ベータ）',
  'RazodAdad established between World 0 and World {world}.':
    'ワールド0とワールド{world}のあいだにRazodAdadがつながりました。',
  'RazodAdad failed. Lost contact with World {world}. Come back later.':
    'RazodAdadをつなげませんでした。ワールド{world}との通信が途絶えました。またあとで来てください。',
  'RazodAdad intro': 'RazodAdadの紹介',
  'RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.':
    'RazodAdadは、デスクトップに{name}の暮らす仮想空間を作るベータ機能です。',
  'Re-enter your new password': '新しいパスワードをもう一度入力',
  'Re-run setup': 'もう一度設定',
  'Re-run setup to reinstall.': 'もう一度設定すると、入れ直せます。',
  'Re-run setup to update.': 'もう一度設定すると、更新されます。',
  Reactive: 'パッシブ',
  'read error': '読み取りエラー',
  'Reading files…': 'ファイルを読み取り中…',
  Ready: '準備完了',
  'Ready (mod {version})': '準備完了（MOD {version}）',
  'Realistic typing': '人間らしいタイピング',
  Recent: '最近',
  'Recent colors': '最近使った色',
  'Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.':
    '音声認識：SenseVoice-Small、制作FunAudioLLM（Alibaba）、{licence}。',
  'Recolor the fabrics, or try a pattern.': '布の色を変えたり、模様を試したりしてみましょう。',
  'Recolor the walls and fabrics, or try a pattern.':
    '壁や布の色を変えたり、模様を試したりしてみましょう。',
  'Reconnecting…': '再接続中…',
  'Record sleeves': 'レコードジャケット',
  'Recovery complete. A backup of everything removed was kept.':
    '復旧が完了しました。削除したものは、すべてバックアップしてあります。',
  red: '赤',
  Reddit: 'Reddit',
  Refresh: '更新',
  Regenerate: '再生成',
  'Regenerate & switch': '再生成して切り替え',
  'Regenerate now?': '今すぐ再生成しますか？',
  'Regenerate or discard your changes first': '先に変更を再生成するか、破棄してください',
  'Regenerate skin': 'スキンを再生成',
  'Regenerate to apply, or discard.': '再生成して反映するか、破棄してください。',
  'Regenerating…': '再生成中…',
  'Region not supported': '対応していない地域です',
  Regular: '標準',
  'relaxed and near, like a kitchen table': 'くつろいで身近、台所のテーブルのよう',
  Rematch: '再戦',
  Remove: '削除',
  'Remove {name}': '{name}を削除',
  'Remove all versions?': 'すべてのバージョンを削除しますか？',
  'Remove skin': 'スキンを削除',
  'Removes {name} for good. This cannot be undone.':
    '{name}を完全に削除します。元に戻すことはできません。',
  'Removes {name} from your library. You can add them back from World.':
    '{name}をライブラリから外します。「ワールド」からまた追加できます。',
  'Removes {name} from your library. You can invite them again from World.':
    '{name}をライブラリから外します。「ワールド」からまた招待できます。',
  Replace: '置き換える',
  Replay: 'もう一度見る',
  'Replay controls': '再生の操作',
  'Replies per day': '1日ごとの返信',
  Reply: '返信',
  Report: '報告',
  'Report {name}': '{name}を報告',
  'Report copyright infringement (DMCA)': '著作権侵害を報告（DMCA）',
  'Report could not be sent. Check your connection and try again.':
    '報告を送信できませんでした。接続を確認して、もう一度お試しください。',
  'Report details': '報告の詳細',
  'Report sent': '報告を送信しました',
  Reset: 'リセット',
  "Reset {name}'s memory?": '{name}の記憶をリセットしますか？',
  'Reset all companion memories': 'すべてのコンパニオンの記憶をリセット',
  'Reset all companion memories?': 'すべてのコンパニオンの記憶をリセットしますか？',
  'Reset all memories': 'すべての記憶をリセット',
  'Reset all memories…': 'すべての記憶をリセット…',
  'Reset memory': '記憶をリセット',
  'Reset settings': '設定をリセット',
  'Resets {when}': 'リセット：{when}',
  'Resetting {done} of {total}…': 'リセット中：{done}/{total}…',
  Resign: '投了',
  'Resign?': '投了しますか？',
  'Resize game area': 'ゲーム画面の大きさを変更',
  'Restart and update': '再起動してアップデート',
  'Restart into Kez {version}': '再起動してKez {version}にする',
  'Restart Kez and call': 'Kezを再起動して通話',
  'Restart Kez and continue': 'Kezを再起動して続ける',
  'Restart Kez to use your microphone': 'マイクを使うにはKezを再起動してください',
  'Restart to update?': '再起動してアップデートしますか？',
  Restarting: '再起動中',
  'Restarting to update': 'アップデートのために再起動しています',
  resting: '休憩中',
  Restore: '元に戻す',
  Retry: '再試行',
  'Retrying…': '再試行中…',
  'Return to call with {name}': '{name}との通話に戻る',
  'Return to Kez and press Launch.': 'Kezに戻って、「起動」を押します。',
  'Return to Kez and try the summon again.': 'Kezに戻って、もう一度召喚します。',
  'Review Kez’s Terms': 'Kezの規約の確認',
  'Rigged model': 'リグ付きモデル',
  'Roblox (Backseat)': 'Roblox（Backseat）',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'RobloxはBackseatで楽しめます。コンパニオンが画面越しにプレイを見守ってくれます。',
  Robot: 'ロボット',
  'Rocking chair': 'ロッキングチェア',
  rook: 'ルーク',
  Room: '部屋',
  'Room type': '部屋のタイプ',
  'Round {n}/{m}': 'ラウンド{n}/{m}',
  'Round chibi': 'まるっとちびキャラ',
  'Round rug': '丸いラグ',
  'round, cheerful and close': 'まるくて陽気で、身近',
  Rug: 'ラグ',
  'rummaging in the bag…': 'バッグを物色中…',
  'rummaging through chests…': 'チェストを物色中…',
  'Run setup': '設定を始める',
  'running away…': '逃走中…',
  'Runs Forge or NeoForge, whose worlds companions cannot join.':
    'ForgeかNeoForgeで動いています。コンパニオンはそのワールドに参加できません。',
  rust: 'さび色',
  sage: 'セージグリーン',
  'Sample unavailable right now.': 'サンプルは現在再生できません。',
  'sand, smoke and a raised eyebrow': '砂と煙と、片方だけ上げた眉',
  Sanity: '正気度',
  'Sanity regenerates constantly; splits his mind into shadow puppets that work and fight; starts with a dark sword, night armor and nightmare fuel.':
    '正気度が常に回復します。心を分けて影の分身を作り、働かせたり戦わせたりできます。闇の剣、夜の鎧、悪夢の燃料を持って始まります。',
  'Sat.': '土',
  Saturation: '彩度',
  'Saturation and brightness': '彩度と明るさ',
  Save: '保存',
  'Save and quit your world.': 'ワールドを保存して終了します。',
  'Save new password': '新しいパスワードを保存',
  'Save to apply, or discard.': '保存して反映するか、破棄してください。',
  'Save to Downloads': 'ダウンロードに保存',
  'Save username': 'ユーザー名を保存',
  Saved: '保存済み',
  'Saved to {path}': '{path}に保存しました',
  'Saved!': '保存しました！',
  'Saving knowledge…': 'ナレッジを保存中…',
  'Saving...': '保存中...',
  'Saving…': '保存中…',
  'Say hello': 'あいさつする',
  'Say hello to {name}': '{name}にあいさつする',
  'Say hi to {name}.': '{name}にあいさつしてみましょう。',
  'Say something': '何か話そう',
  'Say something to {name}…': '{name}に話しかける…',
  'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.':
    'Minecraft LauncherとCurseForgeの起動構成を確認しています。この情報がPCの外に出ることはありません。',
  'Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).':
    'MODを確認中（{total}件中{linked}件をリンク、{excluded}件を除外）。',
  'Scanning your mods…': 'MODを確認中…',
  'Screen {n}': '画面{n}',
  'Screen share': '画面共有',
  'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.':
    '画面共有には画像を見られるモデルが必要です。現在のモデル（{model}）は画像に対応していません。',
  'Screen sharing needs a model that can see images. Your current model does not support vision.':
    '画面共有には画像を見られるモデルが必要です。現在のモデルは画像に対応していません。',
  'Sea cliff': '海辺の崖',
  'Search {game} games or paste a link': '{game}のゲームを検索するか、リンクを貼り付け',
  'Search API key': '検索APIキー',
  'Search companions…': 'コンパニオンを検索…',
  'Search MC': 'MCから検索',
  'Search or paste a link': '検索するか、リンクを貼り付け',
  'Search provider': '検索プロバイダー',
  'Searching for an open LAN world…': 'LANに公開されたワールドを探しています…',
  'Searching…': '検索中…',
  'Second color': '2つめの色',
  Seconds: '秒',
  'See you': 'またね',
  'Seeing their face…': 'どんな顔かな…',
  'Select a Minecraft skin': 'Minecraftのスキンを選ぶ',
  'Select the sessions to clean up. Everything removed is backed up on this computer.':
    '整理するセッションを選んでください。削除したものは、すべてこのPCにバックアップされます。',
  Semibold: '中太',
  Send: '送信',
  'Send a new code': '新しいコードを送る',
  'Sending signal to World {world}…': 'ワールド{world}に信号を送っています…',
  'Sending…': '送信中…',
  'SenseVoice (best for Chinese)': 'SenseVoice（中国語に最適）',
  'SenseVoice runs on your computer.': 'SenseVoiceはPC上で動きます。',
  'Sent. Give it a minute, and check spam too.':
    '送信しました。1分ほど待って、迷惑メールも確認してください。',
  Serif: 'セリフ',
  Set: '設定する',
  'Set up': '設定する',
  "Set up {name}'s room together?": '一緒に{name}の部屋を準備する？',
  'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.':
    'Kez対応のMinecraftを設定します。Kezが参加できるバージョン（{latest}まで）に、Fabricとコンパニオン用スキンMODを入れた「Kez」の起動構成を、ランチャーに別途追加します。一度だけ、1分ほどで終わります。自分の起動構成は変わりません。',
  'Set up Kez profile': 'Kezの起動構成を設定',
  'Set up later': 'あとで設定',
  'Set up Minecraft for Kez': 'Kez用にMinecraftを設定',
  'Set up Minecraft skins': 'Minecraftのスキンを設定',
  'Set up skins': 'スキンを設定',
  'Set up the room anytime with the brush.': '部屋はブラシからいつでも準備できます。',
  'Set up the room together?': '一緒に部屋を準備する？',
  'Set up together': '一緒に準備',
  'Set up voice calls': '音声通話を設定',
  'Set up voice calls too': '音声通話も設定する',
  'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.':
    '起動構成「Kez {version}」をもう一度設定します。ワールドと自分の起動構成は変わりません。',
  'setting something up…': '何かを設置中…',
  'Setting up the chess brain (one-time download).':
    'チェスエンジンを準備しています（ダウンロードは初回だけです）。',
  'Setting up your installs': 'Minecraftを設定しています',
  'Setting up...': '設定中…',
  Settings: '設定',
  'Setup complete': '設定が完了しました',
  "Setup couldn't finish": '設定を完了できませんでした',
  'Setup failed': '設定できませんでした',
  'Setup finished with issues': '一部に問題がありましたが、設定は終わりました',
  'Setup progress, {pct} percent': '設定の進捗、{pct}パーセント',
  'Sexual content involving minors': '未成年者に関する性的な内容',
  'Sexual or explicit content': '性的または露骨な内容',
  Shadow: '影',
  Share: '共有',
  'Share screen': '画面共有',
  'Share something else': '別のものを共有',
  'share this companion': 'このコンパニオンをシェアする',
  'Shares usage data (feature counts, versions, errors) to help improve Kez. Never the words of your chats, your name or your email. Turn off any time.':
    'Kezの改善のため、利用データ（機能の使用回数、バージョン、エラー）を共有します。チャットの内容、名前、メールアドレスは送りません。いつでもオフにできます。',
  Sharing: '公開設定',
  'Sharing {what}': '{what}を共有中',
  'Sharing starts a voice call.': '共有を始めると、音声通話も始まります。',
  Sheepskin: '羊の毛皮',
  Shelves: '棚',
  'shopping…': '買い物中…',
  'Short curtains': '短いカーテン',
  'Short description for your companion?': 'コンパニオンの短い紹介文は？',
  'shouting over a storm, happily': '嵐の中で楽しそうに叫ぶ',
  'Show {name} your screen': '{name}に画面を見せる',
  'Show avatar in screen recordings': '画面録画にアバターを映す',
  'Show captions': '字幕を表示',
  'Show chat': 'チャットを表示',
  'Show chat, new messages': 'チャットを表示、新しいメッセージあり',
  'Show developer console': '開発者コンソールを表示',
  'Show excluded mods': '除外したMODを表示',
  'Show file': 'ファイルを表示',
  'Show me your game': 'ゲームを見せて',
  'Show the call view': '通話画面を表示',
  'Show the scene': 'シーンを表示',
  'Shows live captions during voice calls: what the companion said and what Kez heard you say.':
    '音声通話中に、コンパニオンの言葉と、Kezが聞き取ったあなたの言葉を字幕で表示します。',
  'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.':
    'テーマカラーの下に、好きな画像を表示します。スライダーでなじませてください。',
  'Sign in': 'ログイン',
  'Sign In': 'ログイン',
  'Sign in to {action}': 'ログインして{action}',
  'Sign in to change avatars.': 'アバターを変更するにはログインしてください。',
  'Sign in to ChatGPT again': 'ChatGPTにもう一度ログイン',
  'Sign in to continue': '続けるにはログインしてください',
  'Sign in to hear tuned samples.': '調整したサンプルを聞くにはログインしてください。',
  'Sign in to Kez': 'Kezにログイン',
  'Sign in to Kez first.': '先にKezにログインしてください。',
  'Sign in to make a Minecraft skin.': 'Minecraftのスキンを作るにはログインしてください。',
  'Sign in to play the current voice sample. Picking a voice still works.':
    '現在のボイスのサンプルを再生するにはログインしてください。ボイスはログインしなくても選べます。',
  'Sign in to regenerate.': '再生成するにはログインしてください。',
  'Sign in to report a companion.': 'コンパニオンを報告するにはログインしてください。',
  'Sign in to see the companions in your account.':
    'アカウントのコンパニオンを見るにはログインしてください。',
  'Sign in to submit feedback.': 'フィードバックを送るにはログインしてください。',
  'Sign in to use a voice from the library.': 'ライブラリのボイスを使うにはログインしてください。',
  'Sign in to use voice calls.': '音声通話を使うにはログインしてください。',
  'Sign in with ChatGPT first.': '先にChatGPTでログインしてください。',
  'Sign in with Google': 'Googleでログイン',
  'Sign in with your ChatGPT account to use your plan in Kez. No API key needed.':
    'ChatGPTアカウントでログインすると、お持ちのプランをKezで使えます。APIキーは不要です。',
  'Sign out': 'ログアウト',
  'Sign out will stop your bot. Continue?': 'ログアウトするとボットが停止します。続けますか？',
  'Sign out?': 'ログアウトしますか？',
  'Sign up with Google': 'Googleで登録',
  'Sign-in did not finish. Try again.': 'ログインが完了しませんでした。もう一度お試しください。',
  "Sign-in didn't finish": 'ログインが完了しませんでした',
  "Sign-in didn't finish. Try again.": 'ログインが完了しませんでした。もう一度お試しください。',
  'Sign-in hit a snag': 'ログインに失敗しました',
  'Sign-in timed out. Try again.': 'ログインが時間切れになりました。もう一度お試しください。',
  'Sign-in was cancelled in ChatGPT.': 'ChatGPTでログインがキャンセルされました。',
  'Signal received.': '信号を受信しました。',
  'Signed in as {name}.': '{name}でログイン中です。',
  'Signed in. One moment…': 'ログインしました。少々お待ちください…',
  'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.':
    'このデバイスではログアウトしましたが、ChatGPT側のログアウトを確認できませんでした。念のため、ChatGPTの設定でKezの接続を解除してください。',
  'Signed up with Google or ChatGPT? Use that button, or reset your password.':
    'GoogleかChatGPTで登録しましたか？そのボタンを使うか、パスワードを再設定してください。',
  'Signing in…': 'ログイン中…',
  'Signing out…': 'ログアウト中…',
  'silk gloves and a plan': '絹の手袋と、ひとつの計画',
  Size: '大きさ',
  Skateboard: 'スケートボード',
  "Skin applied. It'll show up the next time the bot connects.":
    'スキンを反映しました。ボットが次に接続したときに表示されます。',
  'Skin generation failed. Continuing with the default skin.':
    'スキンを生成できませんでした。標準のスキンで続けます。',
  'Skin removed': 'スキンを削除しました',
  'Skin setup not complete': 'スキンの設定が完了していません',
  'Skin source': 'スキンの入手元',
  Skip: 'スキップ',
  'Skip tutorial': 'チュートリアルをスキップ',
  'sky blue': '空色',
  'slate blue': '灰みの青',
  'sleeping…': '睡眠中…',
  'Slingshot with many ammo types; Woby the dog carries items and grows into a mount; no sanity drain from darkness or monsters; sanity from trees; campfire stories.':
    'いろいろな弾を撃てるパチンコを使います。犬のWobyは荷物を運び、育つと乗れます。暗闇やモンスターで正気度が減らず、木のそばで回復します。たき火では物語を語ります。',
  'slow river, Sunday pace': 'ゆるやかな川、日曜日のペース',
  'small, fast and full of cheek': '小さくて早口で生意気',
  Smaller: '小さく',
  'Smaller text': '文字を小さく',
  "SMAPI and Kez's helper": 'SMAPIとKezの補助MOD',
  "SMAPI and Kez's helper are in the game.": 'SMAPIとKezの補助MODがゲームに入っています。',
  'SMAPI installed, mod missing': 'SMAPIはインストール済み、MODなし',
  "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.":
    'SMAPIはインストール済みです。あとはKezの補助MODをゲームに追加するだけで、数秒で終わります。',
  'SMAPI needs an update': 'SMAPIの更新が必要です',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'SMAPIはインストールされましたが、ウイルス対策ソフトに削除されたようです。ウイルス対策ソフトでStardewModdingAPI.exeを許可してから、設定をやり直してください。Windows セキュリティでは、「ウイルスと脅威の防止」の「保護の履歴」でこの項目を選び、「デバイスで許可」を押します。',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'SMAPIがStardew Valleyのフォルダーを変更できませんでした。ゲームとSteamを閉じて、もう一度設定をお試しください。それでもうまくいかない場合は、smapi.ioからSMAPIをインストールして設定をやり直してください。',
  'smooth, amused, never surprised': 'なめらかで楽しげ、決して驚かない',
  'Snake plant': 'サンスベリア',
  Snow: '雪',
  'snow falling outside': '外は雪',
  'Snow field': '雪原',
  'Snowy pines': '雪の松林',
  'So, {name}, my job here is to help you meet other AI companions from my world.':
    'それでね、{name}。あたしの仕事は、キミとあたしの世界のAIコンパニオンを引き合わせることなんだ。',
  'So! Are you ready to meet your final companion?': 'さあ！最後のコンパニオンに会う準備はいい？',
  'So! Are you ready to meet your first companion?': 'さあ！最初のコンパニオンに会う準備はいい？',
  'So! Are you ready to meet your second companion?': 'さあ！2人めのコンパニオンに会う準備はいい？',
  'So! Are you ready to meet your third companion?': 'さあ！3人めのコンパニオンに会う準備はいい？',
  "So! My name's Juk. What do I call you?": 'さて！あたしの名前はJuk。キミのことは何て呼べばいい？',
  'Soda can': '缶ジュース',
  'Sofa bed': 'ソファベッド',
  "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.":
    '一部は完了しませんでしたが、残りは準備できています。Minecraftを開き、ランチャーのメニューで{profile}の起動構成を選んで、ワールドを始めてください。残りは「設定」からもう一度設定できます。',
  'Some installs skipped': '一部は設定しませんでした',
  'Some knowledge could not be saved: {error}. You can add it later from the companion page.':
    '一部のナレッジを保存できませんでした：{error}。あとからコンパニオンのページで追加できます。',
  'Some knowledge could not be saved. You can add it later from the companion page.':
    '一部のナレッジを保存できませんでした。あとからコンパニオンのページで追加できます。',
  'Someone chill to hang out with': '一緒にのんびりできる人',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.":
    '牧場にいる誰かがKezのコンパニオンMODを入れていないため、その人にはコンパニオンが表示されません。インストールしてもらうか、今回はコンパニオンなしで遊んでください。',
  'Someone to look after': 'お世話したくなる人',
  'Someone to look after me': 'お世話してくれる人',
  'Someone who pushes me': '背中を押してくれる人',
  'Something else on your machine is using the port Kez needs. Close it and try again, or use email and password.':
    'Kezに必要なポートを、PC上のほかの何かが使っています。それを閉じてもう一度試すか、メールアドレスとパスワードを使ってください。',
  'Something went wrong and {name} disconnected. Sorry about that.':
    '問題が発生し、{name}の接続が切れました。申し訳ありません。',
  'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.':
    '整理中に問題が発生しました。先にバックアップしてあるので、何も失われていません。あとでもう一度お試しください。',
  'Something went wrong weaving your companion. Let’s try once more.':
    'コンパニオンを生み出す途中で問題が発生しました。もう一度試してみましょう。',
  'Something went wrong with avatars. Try again.':
    'アバターの処理で問題が発生しました。もう一度お試しください。',
  'Something went wrong.': '問題が発生しました。',
  'Something went wrong. Please try again.': '問題が発生しました。もう一度お試しください。',
  'Something went wrong. Try again.': '問題が発生しました。もう一度お試しください。',
  SOON: '近日公開',
  "sorry, i couldn't reply just now. try again in a moment?":
    'ごめん、いま返事できなかった。少ししてからもう一回試してくれる？',
  'Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)':
    'Kezのアカウントを作れるのは13歳以上の方です。（COPPA法にもとづく決まりです。）',
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.':
    'ごめん、モデルの返事が遅すぎた。もう一回試すか、「プレイ時間」でもっと速いモデルを選んで',
  'Sort companions': 'コンパニオンを並べ替え',
  "Sorting out what they'll wear…": '何を着せようかな…',
  'Sound is shared too, so {name} can hear it.': '音も共有されるので、{name}にも聞こえます。',
  'Sounds fun': '楽しそう',
  'Spam or misleading': 'スパムや誤解を招く内容',
  Speaker: 'スピーカー',
  'Speech on this device': 'このデバイスの音声技術',
  Spend: '費用',
  'Spend alert': '費用の通知',
  'Spend per day': '1日ごとの費用',
  'Spiders are neutral and can be befriended with food; can craft spider dens; eats monster meat safely; grows a beard.':
    'クモに襲われず、食べ物で仲間にできます。クモの巣を作れて、モンスターの肉も安全に食べられます。ひげも伸びます。',
  Spring: '春',
  Square: '四角',
  'Stabilizing the link…': 'リンクを安定させています…',
  'Stalemate. No legal moves left.': 'ステイルメイト。指せる手がありません。',
  Standard: '標準',
  'Star lights': '星のライト',
  'Stardew Valley': 'Stardew Valley',
  'Stardew Valley is installed.': 'Stardew Valleyはインストール済みです。',
  "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).":
    'Stardew Valleyは動いていますが、Kezの補助MODが応答していません。ゲームはSMAPI経由で起動する必要があります。ゲームを閉じて、「Stardew Valleyを起動（Kezと一緒に）」を押してください。',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    'Stardew Valleyが動いているため、SMAPIをインストールできません。ゲームを閉じて、もう一度設定をお試しください。',
  'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.':
    'Stardew Valleyが動いています。遊びたい牧場を読み込んでください。牧場が開くと、コンパニオンがすぐに参加します。',
  'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.':
    'このPCにStardew Valleyが見つかりませんでした。SteamかGOGからインストールして、もう一度お試しください。',
  starry: '星柄',
  Stars: '星柄',
  Start: '開始',
  'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.':
    'CurseForgeで{profile}を起動し、ワールドを開くか、新しく作ってください。コンパニオンは、選んだスキンとユーザー名で現れます。',
  'Start a voice call to share your screen': '画面を共有するには、音声通話を始めてください',
  'Start fresh': '新しく始める',
  'Start Minecraft': 'Minecraftを起動',
  'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.':
    'KezからStardew Valleyを起動して牧場を読み込み、「起動」を押してください。そのあいだも、Kezは牧場を探し続けます。',
  'Start with the kind of room. You can change anything later.':
    'まずは部屋のタイプから。あとで何でも変えられます。',
  'Start!': 'スタート！',
  Starting: '開始',
  'Starting companion...': 'コンパニオンを起動しています...',
  'Starting...': '開始中...',
  'Starting…': '開始中…',
  'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.':
    'PCにログインするとKezがバックグラウンドで起動し、デスクトップのコンパニオンが部屋に戻ってきます。Kezのウインドウは、自分で開くまで閉じたままです。',
  Static: '静止画',
  'Static, circle frame': '静止画、丸フレーム',
  'Static, square frame': '静止画、四角フレーム',
  Status: '状態',
  'Stay signed in': 'ログインしたままにする',
  'Steam achievements': 'Steamの実績',
  'Step {n} of {m}': 'ステップ{n}/{m}',
  'Still can’t connect. Check your internet connection and try again.':
    'まだ接続できません。インターネット接続を確認して、もう一度お試しください。',
  'Still checking that file. It will show up here soon.':
    'ファイルを確認しています。まもなくここに表示されます。',
  'Stone fire': '石組みのたき火',
  'Stop {name} sample': '{name}のサンプルを停止',
  'Stop sample': 'サンプルを停止',
  'Stop sharing': '共有を停止',
  'Stop the bot before changing skin. Skin applies on next connect.':
    'スキンを変える前にボットを停止してください。スキンは次の接続時に反映されます。',
  'Stop the bot before changing skin. Skin applies on next summon.':
    'スキンを変える前に、コンパニオンにゲームから抜けてもらってください。新しいスキンは次の召喚から使われます。',
  'Stop the pitch sample': '声の高さのサンプルを停止',
  Stopped: '停止しました',
  'Stored versions': '保存されたバージョン',
  Storm: '嵐',
  'Strength: Elo {elo}': '強さ：Elo {elo}',
  'String lights': 'ストリングライト',
  striped: 'ストライプ',
  'Stroke eraser': '線消しゴム',
  'Stump table': '切り株のテーブル',
  Submit: '送信',
  'Submit feedback': 'フィードバックを送信',
  'Submit report': '報告を送信',
  Succulent: '多肉植物',
  'Suggest a game': 'ゲームを提案',
  Summer: '夏',
  'Summon again': 'もう一度召喚',
  'Summon anyway': 'それでも召喚',
  'Summon me in Minecraft': 'Minecraftに召喚して',
  'Summoning persona: {label}': 'ペルソナを召喚中：{label}',
  'Sun.': '日',
  Sunny: '晴れ',
  'sunny and quick to laugh': '明るくて、すぐ笑う',
  Sure: 'いいよ',
  'Surprise me': 'おまかせで！',
  'Surveying...': '周囲を調査中...',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    'Constantを一緒に生き延びましょう。{name}が素材を集め、戦い、夜どおし一緒に火を守ります。',
  Survivor: 'キャラクター',
  'Survivor not chosen yet.': 'キャラクターはまだ選ばれていません。',
  Switch: '切り替え',
  'Switch games': 'ゲームを切り替え',
  'Switch to Kez': 'Kezに切り替え',
  'Switch to Kez?': 'Kezに切り替えますか？',
  'Switch to my keys': '自分のキーに切り替え',
  'Switch to my keys?': '自分のキーに切り替えますか？',
  'Switch to standard mode': '標準モードに切り替え',
  'Switches the whole app to this language.': 'アプリ全体がこの言語に切り替わります。',
  'Switches the whole app to this language. Companions you create while it is on speak it too.':
    'アプリ全体がこの言語に切り替わります。そのあいだに作ったコンパニオンも、この言語で話します。',
  'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.':
    '標準に切り替えると、元の文章からペルソナを再生成し、手動で編集したプロンプトは破棄されます。生成を1回使います。',
  'Switching…': '切り替え中…',
  'Syncing world clocks…': 'ワールドの時計を合わせています…',
  System: 'システム',
  Table: 'テーブル',
  'Take a look at these portraits. Which one do you like the most?':
    'この肖像を見てみて。どれがいちばん好き？',
  'Take turns drawing and guessing. Three rounds.':
    '交代で描いて、当てっこします。全3ラウンドです。',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    '{name}と交代でお絵描きクイズ。当てる側はチャットに答えを書き込みます。文の中にお題が入っていれば正解です。',
  'Talk while you draw': '描きながら話そう',
  tan: '黄褐色',
  'targets MC {version}': 'MC {version}用',
  teal: '青緑',
  Teapot: 'ティーポット',
  Tech: 'テック',
  "Tell us anything you like or don't like! We read all comments within 24 hrs.":
    'よかったことも気になったことも、何でもお聞かせください！24時間以内にすべてのコメントに目を通します。',
  'Tell us what you want to play together. Suggestions go straight to the team.':
    '一緒に遊びたいゲームを教えてください。提案は開発チームに直接届きます。',
  'tending the fire…': '火の番の最中…',
  Tent: 'テント',
  Terms: '利用規約',
  'Terms of Service': '利用規約',
  terracotta: 'テラコッタ',
  Test: 'テスト',
  'Testing...': 'テスト中……',
  'Testing…': 'テスト中…',
  'Testing... DeepSeek can take up to a minute to answer.':
    'テスト中……DeepSeekは応答に1分ほどかかることがあります。',
  text: 'テキスト',
  Text: 'テキスト',
  'Thank you. We read all comments within 24 hrs.':
    'ありがとうございます。24時間以内にすべてのコメントに目を通します。',
  'Thank you. We review reports within 24 hours and remove companions that break the rules.':
    'ありがとうございます。報告は24時間以内に確認し、ルールに違反するコンパニオンは削除します。',
  'That archive has a password. Zip the model again without one.':
    'このアーカイブにはパスワードがかかっています。パスワードなしで、もう一度モデルを圧縮してください。',
  'That archive is too large.': 'ファイルが大きすぎます。',
  "That code didn't work. Check it, or send a new one.":
    'そのコードは使えませんでした。確認するか、新しいコードを送ってください。',
  'That code expired or had too many tries. Start again.':
    'コードの期限が切れたか、試した回数が多すぎます。最初からやり直してください。',
  "That code isn't right. Check it and try again.":
    'コードが正しくありません。確認して、もう一度お試しください。',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    'MinecraftのスキンのPNGではないようです。スキンは64×64ピクセルである必要があります。',
  "That doesn't look like a Minecraft username. Use letters, digits, and underscores only.":
    'Minecraftのユーザー名ではないようです。使えるのは英字、数字、アンダースコアのみです。',
  "That doesn't look like a valid email address.": 'メールアドレスの形式が正しくないようです。',
  "That doesn't look like an email address.": 'メールアドレスではないようです。',
  'That file is not a .zip archive.': '.zip形式のファイルではありません。',
  'That file is not a supported image or model.': '対応していない画像かモデルのファイルです。',
  'That file is too big.': 'ファイルが大きすぎます。',
  "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.":
    'そのフォルダーにStardew Valleyはありません。Stardew Valley.dllの入ったフォルダーを選んでください。',
  'That is a different ChatGPT account. Sign in with the same account, or add it as a new account.':
    '別のChatGPTアカウントです。同じアカウントでログインするか、新しいアカウントとして追加してください。',
  'That is not a Fish Audio voice link.': 'Fish Audioのボイスのリンクではありません。',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    'そのKezアカウントは、すでに別のChatGPTアカウントと連携しています。メールかGoogleでログインしてください。',
  'That model could not be read. Check it is a Live2D or rig zip.':
    'モデルを読み取れませんでした。Live2Dかリグのzipファイルか確認してください。',
  "That model's images are too large for Kez. Make them smaller and try again.":
    'このモデルの画像は大きすぎて、Kezでは表示できません。小さくして、もう一度お試しください。',
  'That took a little too long': '時間がかかりすぎました',
  'That took too long. Please try again.': '時間がかかりすぎました。もう一度お試しください。',
  'That voice could leave the library on short notice, so it cannot be used here.':
    'そのボイスは急にライブラリからなくなる可能性があるため、ここでは使えません。',
  'That voice has its own content checks that can cut lines off, so it cannot be used here.':
    'そのボイスは独自の内容チェックでセリフが途切れることがあるため、ここでは使えません。',
  'That voice is already one of the Kez voices below.':
    'そのボイスは、すでに下のKezのボイスにあります。',
  'That voice is leaving the library, so it cannot be used.':
    'そのボイスはライブラリからなくなる予定のため、使えません。',
  'That voice is not in the public ElevenLabs Voice Library.':
    'そのボイスは、ElevenLabsの公開ボイスライブラリにありません。',
  'That voice was not found on Fish Audio.': 'そのボイスはFish Audioに見つかりませんでした。',
  'That’s enough casting for today': '今日はここまでです',
  "That's not a {game} game link.": '{game}のゲームのリンクではありません。',
  'the account is changing, try again in a moment':
    'アカウントを切り替えています。少し待ってから、もう一度お試しください。',
  "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.":
    'AIが入力内容をうまく肉づけできませんでした。もう一度試すか、「AIで肉づけする」をオフにしてください。',
  'The AI follows simple instructions. Does not act without your command. Costs less usage.':
    'AIはシンプルな指示に従います。指示がなければ動きません。使用量は少なめです。',
  'The AI plays {game} alongside you. Can act without your command. Costs more usage.':
    'AIが{game}を一緒にプレイします。指示がなくても自分で動きます。使用量は多めです。',
  'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.':
    'AIサービスにブロックされました。間違いかもしれません。入力した言葉が原因のようなら、別の言い方でお試しください。',
  "The AI service couldn't answer just now. Try again in a moment.":
    'AIサービスがいま応答できませんでした。少ししてから、もう一度お試しください。',
  "The AI service doesn't accept this description. Please change it.":
    'AIサービスがこの説明を受け付けませんでした。内容を変えてください。',
  "the AI service doesn't let me answer that, maybe by mistake. if you might hurt yourself or are in danger, please talk to a person now: someone you trust, a crisis line, or the emergency number.":
    'AIサービスに止められて、それには答えられない。間違いで止められただけかもしれない。もし自分を傷つけそうだったり、危ない目にあっていたりするなら、今すぐ人に話して。信頼できる人でも、相談窓口でも、緊急通報の番号でもいいから',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    '「プレイ時間」で選んだモデルは、このAIサービスでは提供されていません。別のモデルを選んでください。',
  'the AI service is busy right now. try again in a minute.':
    'いまAIサービスが混んでる。1分くらいしてからもう一回試して',
  'The AI service is busy right now. Try again in a minute.':
    'AIサービスが混み合っています。1分ほど待って、もう一度お試しください。',
  'The call starts on its own once access is on.': '許可すると、通話が自動で始まります。',
  'The card image stays an avatar. Change the card image instead.':
    'カード画像は、いつもアバターとして残ります。代わりにカード画像を変更してください。',
  'The cast didn’t take': 'うまく呼び出せませんでした',
  'The ChatGPT sign-in took too long. Try again.':
    'ChatGPTでのログインに時間がかかりすぎました。もう一度お試しください。',
  "The chess brain couldn't start. Try again in a moment.":
    'チェスエンジンを起動できませんでした。少し待ってから、もう一度お試しください。',
  'The chess brain failed to download. Check your connection and try again.':
    'チェスエンジンをダウンロードできませんでした。接続を確認して、もう一度お試しください。',
  'The compacted text came out too long. Nothing was changed; try again.':
    '圧縮した文章が長くなりすぎました。何も変更していません。もう一度お試しください。',
  'the cosy attic room': '居心地のいい屋根裏部屋',
  'The download failed. Check your connection and try again.':
    'ダウンロードできませんでした。接続を確認して、もう一度お試しください。',
  'The drawing': '描いた絵',
  'The End': 'ジ・エンド',
  'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).':
    '毎回モデルに送られるプロンプトそのものです。ここで編集すると、標準の枠組み（話し方のルールも含む）に優先します。',
  'The game': 'ゲーム',
  "The game couldn't start. Try again in a moment.":
    '対局を始められませんでした。少し待ってから、もう一度お試しください。',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.":
    'ゲームは開いていますが、応答がありません。ゲーム内でKezのMODが有効になっていることを確認して、もう一度「起動」を押してください。',
  'The game shows a "Mods Installed" notice at start. Press "I understand."':
    '起動時に「MODがインストールされています」と表示されたら、「理解しました」を押してください。',
  'the gaming den above the city': '街を見下ろすゲーム部屋',
  'The Kez profile keeps its own worlds, apart from your other profiles. If its world list is empty, create a new world there.':
    'Kezの起動構成のワールドは、ほかの起動構成とは別に保存されます。ワールドの一覧が空なら、新しく作ってください。',
  'The last {n} versions are kept on this device. Only the one you pick is shown to others.':
    'このデバイスには最新の{n}バージョンが残ります。ほかの人に表示されるのは、選んだものだけです。',
  "the man you ring when the car won't start": '車が動かないときに電話する相手',
  'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.':
    'Minecraft Launcherはすでに開いています。「プレイ」の横で「{profile}」を選んで、「プレイ」を押してください。',
  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.":
    'Minecraft Launcherはインストール済みですが、このPCではまだJava版をプレイしていません。',
  'The Minecraft Launcher is opening with "{profile}" selected. Press Play.':
    'Minecraft Launcherが「{profile}」を選んだ状態で開きます。「プレイ」を押してください。',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'Minecraft Launcherがまだ動いています。バックグラウンドに残っているかもしれません。終了してから、もう一度お試しください。',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'Minecraft Launcherの起動構成の一覧が壊れています。ランチャーを一度開いて終了してから、もう一度お試しください。',
  'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.':
    'モデルから何も届きませんでした。接続を確認してもう一度試すか、「プレイ時間」でもっと速いモデルを選んでください。',
  'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.':
    'モデルから何も届かなかった。接続を確認してもう一回試すか、「プレイ時間」でもっと速いモデルを選んで',
  'The model stays on this computer. It is never uploaded.':
    'モデルはこのPCに保存され、アップロードされることはありません。',
  'The model took too long to answer. Try again, or pick a faster one in Playtime.':
    'モデルの応答に時間がかかりすぎました。もう一度試すか、「プレイ時間」でもっと速いモデルを選んでください。',
  'The Nether': 'ネザー',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    '「プレイ時間」で選んだOllamaのモデルは、コンパニオンがゲームで使うツール機能に対応していません。qwen3など、対応しているモデルを選んでください。',
  'The picture': '絵',
  'The picture used for RazodAdad and calls.': 'RazodAdadと通話で使う画像です。',
  'The prompt that shapes how {name} talks and acts.':
    '{name}の話し方やふるまいを決めるプロンプトです。',
  'The provider rejected this API key.': 'AIプロバイダーがこのAPIキーを受け付けませんでした。',
  'The provider rejected your key. Check that it is correct and active.':
    'AIプロバイダーがキーを受け付けませんでした。キーが正しく、有効になっているか確認してください。',
  'The provider returned an error (HTTP {status}).':
    'AIプロバイダーがエラーを返しました（HTTP {status}）。',
  'The same position repeated three times.': '同じ局面が3回現れました。',
  'The saved picture': '保存した絵',
  'The server is busy. Try again in a minute.':
    'サーバーが混み合っています。1分ほど待って、もう一度お試しください。',
  'The sign-in link expired. Try again; it stays valid for about a minute.':
    'ログイン用リンクの期限が切れました。もう一度お試しください。リンクの有効期限は1分ほどです。',
  'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?':
    '端末が、5つだけ質問に答えてほしいって。キミが最初に会う子を選ぶのに使うから、正直に答えてね？',
  'The test failed. Check the model name and your key.':
    'テストに失敗しました。モデル名とキーを確認してください。',
  'The test failed. Try another model.': 'テストに失敗しました。別のモデルをお試しください。',
  'The test timed out. Check your connection and try again.':
    'テストが時間切れになりました。接続を確認して、もう一度お試しください。',
  "The update couldn't be downloaded": 'アップデートをダウンロードできませんでした',
  "The update couldn't be installed": 'アップデートをインストールできませんでした',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    '音声モジュールをダウンロードできませんでした。接続を確認して、もう一度お試しください。',
  'The world asked for these mods: {mods}.': 'このワールドに必要なMOD：{mods}。',
  'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.':
    'ワールドはこのPCで動いている必要があります。LANに公開すると、Kezが自動で見つけます。',
  'Their own Fish Audio voice plays without the pitch setting.':
    '本来のFish Audioのボイスには、声の高さの設定が反映されません。',
  them: 'この子',
  Theme: 'テーマ',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    'このバージョンのMinecraftに対応するFabric Loaderがありません。別のバージョンを選んでください。',
  'There is no skin mod for this version of Minecraft. Pick another.':
    'このバージョンのMinecraftに対応するスキンMODがありません。別のバージョンを選んでください。',
  'There is no space left on the disk. Make some room, then try again.':
    'ディスクに空きがありません。空き容量を増やして、もう一度お試しください。',
  'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.':
    'これらのコンパニオンは、このPCにだけ保存されています。クラウドのパーティーにアップロードすると、ほかのデバイスでも一緒に過ごせます。',
  'They are now called {name}.': '今の名前は{name}です。',
  'They’re waiting in your party.': 'パーティーで待っています。',
  'Things in the room': '部屋にあるもの',
  'This .docx file could not be read. Save it as .txt or .md and try again.':
    'この.docxファイルを読み取れませんでした。.txtか.mdで保存して、もう一度お試しください。',
  'This account uses {provider} sign-in, so it has no password to reset. Use “Continue with {provider}” instead.':
    'このアカウントは{provider}でログインするので、再設定するパスワードがありません。「{provider}で続ける」をお使いください。',
  'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.':
    'このアカウントではKez Cloudを使います。チャットは、自分で選んだモデルではなくKez Cloudに送信されます。「プレイ時間」で変更できます。',
  'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.':
    'このアカウントではKez Cloudを使います。チャットは、これまでのものも含めて、自分で選んだモデルではなくKez Cloudに送信されます。「プレイ時間」で変更できます。',
  "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.":
    'このアカウントのコンパニオン、チャット、APIキーはこのPCに残ります。もう一度ログインすると、また表示されます。',
  'This also turns usage analytics on again. You can turn them off in Settings.':
    '同意すると、利用状況の分析も再びオンになります。「設定」でオフにできます。',
  'This avatar did not pass review, so it cannot be public.':
    'このアバターは審査を通らなかったため、公開できません。',
  'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.':
    'このアバターはユーザーがアップロードしたもので、Kezとは関係ありません。不適切な場合は、このコンパニオンを報告してください。',
  'This call will end in {seconds} seconds.': 'この通話は{seconds}秒後に終了します。',
  "This character's portrait needs to be re-saved before it can sync. Open the character to update it.":
    'このコンパニオンの肖像は、保存し直さないと同期できません。コンパニオンを開いて更新してください。',
  "This ChatGPT account can't use its plan in Kez right now. Plan use needs ChatGPT Plus or Pro. Try another account, or pick another provider.":
    '現在、このChatGPTアカウントのプランはKezで使えません。プランの利用にはChatGPT PlusかProが必要です。別のアカウントか、別のAIプロバイダーをお試しください。',
  "This ChatGPT account can't use its plan in Kez.":
    'このChatGPTアカウントのプランはKezで使えません。',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    'このChatGPTアカウントのプランはKezで使えません。プランの利用にはChatGPT PlusかProが必要です。「プレイ時間」で別のアカウントかAIを選んでください。',
  'This ChatGPT account is already linked to a different Kez account.':
    'このChatGPTアカウントは、すでに別のKezアカウントと連携しています。',
  'This companion belongs to somebody else.': 'このコンパニオンは、ほかの人のものです。',
  'This companion can only be deleted.': 'このコンパニオンは、削除することしかできません。',
  'This companion has no description to draw from yet. Add one and try again.':
    'このコンパニオンには、絵のもとになる紹介文がまだありません。追加して、もう一度お試しください。',
  'This companion has the most avatars it can hold. Delete one first.':
    'このコンパニオンのアバターは上限に達しています。先にどれかを削除してください。',
  'This companion was deleted on another computer. Upload it again in Settings first.':
    'このコンパニオンは別のPCで削除されました。先に「設定」でもう一度アップロードしてください。',
  "This computer's disk is full: make some room first.":
    'このPCのディスクがいっぱいです。先に空き容量を増やしてください。',
  "This conversation couldn't be loaded.": 'この会話を読み込めませんでした。',
  "This copy of Kez can't show Live2D models.": 'このKezではLive2Dモデルを表示できません。',
  "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.":
    'Kezがこのデバイスに保存しているものを、すべて削除します。すべてのコンパニオン、その記憶とチャット履歴、設定、ログイン情報、保存したAPIキーが対象です。クラウドのアカウントにあるデータはそのまま残ります。Kezは、インストールした直後の状態で再起動します。元に戻すことはできません。',
  'This desktop room kept stopping, so it was turned off. Move your companion in again to try once more.':
    'デスクトップの部屋が何度も止まったため、オフにしました。もう一度コンパニオンを引っ越しさせてみてください。',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    'このメールアドレスには、すでにKezのアカウントがあります。コードを入力すると、ChatGPTでログインできます。',
  'This entry could not be read.': 'この項目を読み取れませんでした。',
  'This entry has no readable text.': 'この項目には、読み取れる文章がありません。',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.':
    'これは友だちの牧場です。コンパニオンが参加できるのは自分の牧場だけです。自分の牧場を読み込んで、もう一度「起動」を押してください。',
  'This game ended without a result.': 'この対局は決着がつかずに終わりました。',
  "This game version isn't supported yet. Update the game to a supported version and press Launch again.":
    'このゲームのバージョンにはまだ対応していません。対応バージョンに更新して、もう一度「起動」を押してください。',
  "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.":
    'Stardew ValleyのMODローダー、SMAPI（約42MB、公式リリース版）をインストールし、Kezの補助MODをゲームに追加します。設定は一度だけで、ゲームを閉じておく必要があります。',
  'This is a one-time {mb} MB download. It is stored on this device and works offline.':
    'ダウンロードは一度だけで、{mb} MBです。このデバイスに保存され、オフラインでも使えます。',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    'これは新機能のBackseat。ゲームも映画も、なんなら仕事だって、コンパニオンに生で見てもらえるよ！おすすめは、一緒にダラダラSNSを眺めること。えへへ。',
  'This is how you play games together. Here, try clicking it.':
    '一緒にゲームするときはここ。ほら、クリックしてみて。',
  'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.':
    'これがRazodAdad。{name}がキミのデスクトップに引っ越して、壁紙の中で暮らせるんだよ。',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    'ここは設定。アプリの色を変えたり、好きな背景を入れたりできるよ。自分の部屋だと思ってくつろいでね！',
  'This is the beginning of your conversation with {name}. Say hi.':
    '{name}との会話はここから始まります。あいさつしてみましょう。',
  'This is the name other players see above the bot. Any text works in offline LAN worlds.':
    'ほかのプレイヤーに、ボットの頭上に表示される名前です。オフラインのLANワールドでは、どんな文字でも使えます。',
  'This is too long to be saved. Shorten it and try again.':
    '長すぎて保存できません。短くして、もう一度お試しください。',
  'This is your main terminal. You can connect with up to four AIs here. An empty slot is where you awaken somebody new.':
    'ここがキミのメイン端末。AIとは4人までつながれるよ。空いてる枠は、新しい子を覚醒させるための場所なんだ。',
  'This model cannot see images. Screen sharing and Draw! need a vision model.':
    'このモデルは画像を見られません。画面共有とDraw!には、画像に対応したモデルが必要です。',
  'This model could not be rendered.': 'このモデルを表示できませんでした。',
  'This month': '今月',
  "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.":
    'このネットワークのプロキシがパスワードを求めていますが、Kezは入力できません。別のネットワークを試すか、管理者にKezの通信を許可してもらってください。',
  "This permanently removes their persona, description, and saved memory. You can't undo this.":
    'ペルソナ、紹介文、保存された記憶が完全に削除されます。元に戻すことはできません。',
  'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.':
    'このデバイスにいるコンパニオン{count}人のチャット履歴とプレイ時間を完全に消去します。ペルソナ、肖像、スキンは残ります。元に戻すことはできません。',
  'This personality is too long to share. Shorten it to 40,000 characters.':
    '性格の文章が長すぎて公開できません。40,000文字以内に短くしてください。',
  'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.':
    'このバージョンのStardew Valleyは古く、Kezでは遊べません。ゲームを{min}以降に更新して、もう一度確認してください。',
  'This text is {kb} KB long, but only 64 KB fit. Split it up.':
    'このテキストは{kb} KBですが、保存できるのは64 KBまでです。いくつかに分けてください。',
  'This voice does not speak your language. Choose Kokoro in Playtime.':
    'このボイスはあなたの言語を話せません。「プレイ時間」でKokoroを選んでください。',
  'This voice is no longer available.': 'このボイスはもう利用できません。',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    'このボイスは自分のElevenLabsライブラリにありません。ライブラリに追加するか、別のボイスを選んでください。',
  'This voice plays without the pitch setting. It is saved right away.':
    'このボイスには声の高さの設定が反映されません。すぐに保存されます。',
  'This week': '今週',
  'This will close on its own in {seconds}s.': '{seconds}秒後に自動で閉じます。',
  'This will end the game.': 'ゲームが終了します。',
  'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.':
    'このコンパニオンがあなたについて覚えていることが、チャット履歴も含めてすべてリセットされます。ゲーム内の持ち物とワールドでの位置はリセットされません。最初から始めたい場合は、手動でリセットするか、新しいワールドを作ってください。',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    'このワールドはMinecraftアカウントを確認する設定（オンラインモード）のため、アカウントなしで参加するKezは入れません。自分で運営しているサーバーなら、server.propertiesでonline-mode=falseに設定して再起動してください。MODでLANに公開した場合は、そのMODのオンラインモードをオフにするか、Minecraft本来の「LANに公開」を使ってください。',
  'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'このワールドはMinecraft {version}で動いており、Kezはまだ参加できません。Kezは{oldest}から{newest}までのほとんどのMinecraft Java版に対応しています。',
  'This world needs mods': 'このワールドにはMODが必要です',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    'このワールドでは参加者全員に同じMODが必要ですが、KezはMODなしで参加します。地図のMODも対象です。代わりに、Minecraft LauncherのKezの起動構成からワールドを開いてください。',
  'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'このワールドのMinecraftバージョンには、Kezはまだ参加できません。Kezは{oldest}から{newest}までのほとんどのMinecraft Java版に対応しています。',
  'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.':
    'コンパニオンがこのワールドから退出させられました。誰かに追い出されたか、満員か、参加できるプレイヤーが限られています。戻ってもよければ「起動」を押してください。',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    'このワールドのMinecraftバージョンにはまだ対応していません。Kezは{oldest}から{newest}までのほとんどのMinecraft Java版に対応しています。Minecraft LauncherでKezの起動構成を開き（{recommended}、コンパニオンのスキン付き）、ワールドを開くか新しく作ってLANに公開し、もう一度「起動」を押してください。Kezの起動構成がまだない場合は、KezのMinecraft画面で設定できます。',
  'This year': '今年',
  "Those passwords don't match.": 'パスワードが一致しません。',
  'Thu.': '木',
  'tilling the ground…': '畑を耕している最中…',
  'Timber gable': '木組みの切妻屋根',
  'Time left': '残り時間',
  'Time of day': '時間帯',
  'Timed out. Check your connection and try again.':
    '時間切れになりました。接続を確認して、もう一度お試しください。',
  Timeless: '年齢不詳',
  'Tin mug': 'ブリキのマグ',
  Title: 'タイトル',
  'To cap it, set a limit with your provider.':
    '上限を設けるには、プロバイダー側で設定してください。',
  'To confirm, type {email} below.': '確認のため、下に{email}と入力してください。',
  'To erase memories too, use "{reset}" first.':
    '記憶も消すには、先に「{reset}」を使ってください。',
  'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:':
    'Kezのコンパニオンに関する著作権侵害を報告するには、次の指定代理人あてに、書面でDMCA通知をお送りください：',
  'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.':
    'ゲームでコンパニオンのスキンを見るには、公式のMinecraft Launcherを使ってください。Kezが必要なものをすべて設定します。',
  'To see custom skins, host the world from an install set up in skin setup (Settings).':
    'カスタムスキンを表示するには、スキン設定（「設定」内）で準備したMinecraftからワールドを開いてください。',
  'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.':
    'カスタムスキンを表示するには、スキン設定（「設定」内）を行い、Kezの起動構成でワールドを開いてください。',
  'To use one, add your ElevenLabs key in Playtime. Paid plans only.':
    '使うには、「プレイ時間」でElevenLabsのキーを追加してください。有料プランのみです。',
  Today: '今日',
  tokens: 'トークン',
  'Tokens per day': '1日ごとのトークン数',
  'Too many changes at once. Try again in a minute.':
    '変更が一度に多すぎます。1分ほど待って、もう一度お試しください。',
  'Too many requests right now. Wait a little and try again.':
    'リクエストが多すぎます。少し待ってから、もう一度お試しください。',
  'Too many sign-ups right now. Please wait {n}s and try again.':
    '現在、登録が混み合っています。{n}秒待ってから、もう一度お試しください。',
  'Too many tries. Wait a bit and try again.':
    '試した回数が多すぎます。少し待ってから、もう一度お試しください。',
  'Too many tries. Wait a bit, or continue with Google.':
    '試した回数が多すぎます。少し待つか、Googleで続けてください。',
  'Too many tries. Wait a little and try again.':
    '試した回数が多すぎます。少し待ってから、もう一度お試しください。',
  'Too many tries. Wait a minute, then enter the code again.':
    '試した回数が多すぎます。1分ほど待ってから、もう一度コードを入力してください。',
  'Toy chest': 'おもちゃ箱',
  'Trailing ivy': '垂れるアイビー',
  Tree: '木',
  Trophy: 'トロフィー',
  "Try {name}'s idea": '{name}のアイデアを試す',
  'Try again': 'もう一度試す',
  'Try new features early. These builds can be buggy, and not every experimental feature makes it into the stable version.':
    '新機能をいち早く試せます。試験版には不具合があることがあり、すべての新機能が正式版に入るとは限りません。',
  'Tube lamp': 'チューブランプ',
  'Tue.': '火',
  'Tune the voice': 'ボイスを調整',
  'Turn idle lines on': 'ひとりごとをオンにする',
  'Turn on': 'オンにする',
  'Turn on ChatGPT plan': 'ChatGPTプランをオンにする',
  'Turn on ChatGPT plan use first.': '先にChatGPTプランの利用をオンにしてください。',
  'Turn on your microphone': 'マイクをオンにしてください',
  'Turn over': 'ターン終了',
  'Turn the helper back on': '補助MODをオンに戻す',
  turquoise: 'ターコイズ',
  Tutorial: 'チュートリアル',
  'Type {email} to confirm account deletion': 'アカウントを削除するには、{email}と入力してください',
  'Type your guess': '答えを入力',
  'Unavailable on this network': 'このネットワークでは利用できません',
  Unbind: '絆を解く',
  'Unbind {name}': '{name}との絆を解く',
  'Unbind {name}?': '{name}との絆を解きますか？',
  Undeafen: 'スピーカーミュート解除',
  Undeafened: 'スピーカーのミュートを解除しました',
  Undo: '取り消す',
  "Undo {name}'s changes": '{name}の変更を取り消す',
  Undone: '取り消しました',
  Uninstall: 'アンインストール',
  'Unknown portrait version.': 'このバージョンの肖像は見つかりません。',
  Unlink: '連携を解除',
  Unmute: 'ミュート解除',
  'Unmute sound': '音をオンにする',
  Unmuted: 'ミュートを解除しました',
  'Up next with {name}': '{name}との次のステップ',
  'up to date': '最新です',
  Update: 'アップデート',
  'update available': 'アップデートがあります',
  'Update available': 'アップデートがあります',
  'Update helper': '補助MODをアップデート',
  'Update Kez': 'Kezをアップデート',
  'Update my preferences': '好みを更新',
  'Update now': '今すぐアップデート',
  'Update ready': 'アップデートの準備ができました',
  "Update SMAPI + Kez's helper": 'SMAPIを更新してKezの補助MODを追加',
  'Updated to Kez {version}': 'Kez {version}にアップデートしました',
  Updating: '更新中',
  'Updating takes about a minute on Windows. Kez reopens by itself.':
    'Windowsでは、アップデートに1分ほどかかります。Kezは自動で開き直します。',
  'Updating…': '更新中…',
  Upload: 'アップロード',
  'Upload a new image': '新しい画像をアップロード',
  'Upload companions to the cloud': 'コンパニオンをクラウドにアップロード',
  'Upload knowledge files': 'ナレッジのファイルをアップロード',
  'Upload Live2D': 'Live2Dをアップロード',
  'Upload Live2D model (.zip)': 'Live2Dモデル（.zip）をアップロード',
  'Upload local companions?': 'ローカルのコンパニオンをアップロードしますか？',
  'Upload model': 'モデルをアップロード',
  'Upload model (.zip)': 'モデル（.zip）をアップロード',
  'Upload PNG': 'PNGをアップロード',
  'Upload selected': '選んだものをアップロード',
  "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.":
    'コンパニオンの記憶やナレッジをここにアップロードします。あとからいつでも編集できます。AIのプロンプトはアップロードしないでください。',
  'Uploading your companion and checking it against our content guidelines.':
    'コンパニオンをアップロードし、コンテンツガイドラインに沿っているか確認しています。',
  'Uploading…': 'アップロード中…',
  'Usage analytics': '利用状況の分析',
  'Usage limit reached': '利用上限に達しました',
  'Usage limit reached. Requests are paused.':
    '利用上限に達しました。リクエストを一時停止しています。',
  'Use a voice from the library': 'ライブラリのボイスを使う',
  'Use automatic': '自動に戻す',
  'Use ChatGPT plan': 'ChatGPTプランを使う',
  'Use my own API key': '自分のAPIキーを使う',
  'Use photo': 'この写真を使う',
  'Use the arrow keys to move around the board, and Enter to pick up a piece or put it down.':
    '矢印キーで盤上を移動します。Enterキーで駒を持ち上げ、もう一度押すと置きます。',
  'Use this voice': 'このボイスを使う',
  'Use voice': 'ボイスを使う',
  'Use your ChatGPT plan': '自分のChatGPTプランを使う',
  'Use your ChatGPT plan?': '自分のChatGPTプランを使いますか？',
  'Use your ChatGPT Plus or Pro plan in Kez.': 'ChatGPT PlusかProのプランをKezで使えます。',
  'Use your own API key or a model on your computer.': '自分のAPIキーか、PC上のモデルを使います。',
  'Useful for debugging skin and bot issues.': 'スキンやボットの問題を調べるときに役立ちます。',
  'Username saved.': 'ユーザー名を保存しました。',
  'Using ChatGPT plan': 'ChatGPTプランを使用中',
  Utilities: 'ウィジェット',
  'v{n}': 'v{n}',
  Valley: '谷',
  'Values & needs': '価値観と求めるもの',
  'Vanilla launcher': '標準ランチャー',
  'Vanilla Minecraft detected': 'MODなしのMinecraftを検出しました',
  Vase: '花瓶',
  'velvet with a blade in it': '刃をしのばせたベルベット',
  'Verification code': '確認コード',
  Verify: '確認',
  'Verify email': 'メールアドレスを確認',
  'Verify your email': 'メールアドレスを確認',
  'Verify your email address to publish companions.':
    'コンパニオンを公開するには、メールアドレスを確認してください。',
  Version: 'バージョン',
  'Version drift': 'バージョンのずれ',
  Versions: 'バージョン',
  'Versions Kez can join': 'Kezが参加できるバージョン',
  'Versions not listed here will not work.': 'ここにないバージョンでは動きません。',
  View: '窓の外',
  'View full art': '全身イラストを見る',
  'Viewing AI skin': 'AIのスキンを表示する',
  'Violence or self harm': '暴力や自傷行為',
  'Visible to other players?': 'ほかのプレイヤーに公開する？',
  'Visual gameplay': 'まわりを画像で見る',
  'Visual gameplay mode': 'まわりを画像で見るモード',
  Vitals: 'ステータス',
  Voice: 'ボイス',
  'Voice & samples': '話し方とセリフ例',
  'Voice call': '音声通話',
  'Voice call failed to start. Try again in a moment.':
    '音声通話を開始できませんでした。少し待ってから、もう一度お試しください。',
  'Voice calls: how should companions hear you?':
    '音声通話：コンパニオンはあなたの声をどうやって聞き取りますか？',
  'Voice engine': '音声エンジン',
  'Voice group': 'ボイスのグループ',
  'Voice Library link or voice ID': 'ボイスライブラリのリンクかボイスID',
  'Voice module installed. You can call your companion anytime.':
    '音声モジュールをインストールしました。いつでもコンパニオンと通話できます。',
  'Voice options': 'ボイスの選択肢',
  'Voice others will hear': 'ほかの人に聞こえるボイス',
  'Voice provider': 'ボイスのプロバイダー',
  'Voice recognition': '音声認識',
  'Voice recognition could not start. Check your connection and try again.':
    '音声認識を開始できませんでした。接続を確認して、もう一度お試しください。',
  'Voice recognition hiccup. Install the local backup model so calls keep working offline?':
    '音声認識がうまくいきませんでした。オフラインでも通話を続けられるよう、ローカルの予備モデルをインストールしますか？',
  'Voice recognition took too long to download. Check your connection and try again.':
    '音声認識のダウンロードに時間がかかりすぎました。接続を確認して、もう一度お試しください。',
  'Voice service is not available right now.': '音声サービスは現在利用できません。',
  'Voices you save there show up under Your ElevenLabs voices. Paid plans only.':
    'そこで保存したボイスは「自分のElevenLabsボイス」に表示されます。有料プランのみです。',
  Volume: '音量',
  "Wait, Kez hasn't been set up on this computer yet. Let's do that first!":
    '待って、このPCではまだKezの準備ができてないみたい。先にそっちをやっちゃおう！',
  "Wait, that login has no account yet. So you ARE new here! Let's try that again.":
    '待って、そのログインだと、まだアカウントがないみたい。やっぱり初めてなんじゃん！もう一回やってみよ。',
  "Wait, your account isn't set up yet. Let's do that first!":
    '待って、キミのアカウントはまだ準備ができてないみたい。先にそっちをやっちゃおう！',
  'Waiting for {game}': '{game}を待っています',
  'Waiting for {name}...': '{name}を待っています...',
  'Waiting for the game to close...': 'ゲームが閉じるのを待っています…',
  'Waiting for your farm...': '牧場を待っています…',
  'Waiting for your world...': 'ワールドを待っています...',
  'Waiting to be saved to your account': 'アカウントへの保存を待っています',
  'Wall clock': '掛け時計',
  Walls: '壁',
  'Walls & fabrics': '壁と布',
  'Warming up': '準備運動',
  Warmth: '暖かみ',
  'Watch replay': '棋譜を再生',
  'watering the crops…': '水やり中…',
  'wave-print': '青海波',
  Waves: '青海波',
  "We AI can live for a very long time. Which age range best fits what you're looking for?":
    'あたしたちAIって、すっごく長生きなんだよね。どのくらいの年ごろの子がいい？',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    'このMinecraftが見つからなくなりました。もう一度設定を始めて、探し直してください。',
  "We can't see a game world to join. Open your world in the game, then press Launch again.":
    '参加できるゲームのワールドが見つかりません。ゲームでワールドを開いてから、もう一度「起動」を押してください。',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    'LANに公開されたワールドが見つかりません。MinecraftでEscキーを押し、「LANに公開」を選んでから「LANワールドを公開」をクリックしてください。',
  "We couldn't find Minecraft": 'Minecraftが見つかりませんでした',
  "We couldn't find this game on your computer. Install it, then press Launch again.":
    'このPCにゲームが見つかりませんでした。インストールしてから、もう一度「起動」を押してください。',
  "We detected a large amount of files ({kb} KB), which can slow down the AI's responses on calls and in games. We can compress them for you if you'd like.":
    'ファイルの量が多いようです（{kb} KB）。通話中やゲーム中のAIの反応が遅くなることがあります。よければKezが圧縮します。',
  'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?':
    'このPCから、いつもより多くのリクエストが検出されました。問題がなければ、このメッセージは無視してください。コンパニオンの様子がおかしい場合は、完全に元に戻せます。復旧を始めますか？',
  'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.':
    'プライバシーポリシーと利用規約を公開しました。続けるには、内容を確認して同意してください。',
  'We may not be able to match you with a unique companion.':
    '自分だけのコンパニオンと出会えない場合があります。',
  "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.":
    'ChatGPTでのログインを完了するため、ブラウザのタブを開きました。終わったら戻ってきてください。自動で続きに進みます。',
  "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.":
    'Googleでのログインを完了するため、ブラウザのタブを開きました。終わったら戻ってきてください。自動で続きに進みます。',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    '{email}に6桁のコードを送りました。届かない場合は、迷惑メールも確認してください。',
  'We will not be able to match you with a unique companion.':
    '自分だけのコンパニオンとは出会えません。',
  "We've opened a browser tab to finish signing in with Google. Come back when you're done; this window updates automatically.":
    'Googleでのログインを完了するため、ブラウザのタブを開きました。終わったら戻ってきてください。このウインドウは自動で切り替わります。',
  'Web search': 'ウェブ検索',
  'Wed.': '水',
  Weight: '太さ',
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?":
    'おかえり！あとちょっとだけ。キミのAIモデルに、まだつながらないんだ。「プレイ時間」で直せるよ。心の準備はいい？',
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?":
    'おかえり！準備はばっちり。キミに会いたくて待ってる子がいるよ。心の準備はいい？',
  'Welcome back! Everything is in place. You ready?':
    'おかえり！準備はぜんぶできてるよ。心の準備はいい？',
  'Welcome back! So you want to update your preferences!': 'おかえり！好みを更新したいんだね！',
  'Welcome back! You already have an account with this login. Signing you in...':
    'おかえり！アカウント、もう持ってるんだね。今ログインするね……',
  'well dressed and up to something': '身なりがよく、何かたくらんでいる',
  'What game should we add?': 'どのゲームを追加してほしいですか？',
  'What is wrong with this companion? Select all that apply.':
    'このコンパニオンの問題は何ですか？あてはまるものをすべて選んでください。',
  "What is your companion's name?": 'コンパニオンの名前は？',
  'What kind of people do you like having around? Pick as many as you want. Order matters.':
    'どんな子にそばにいてほしい？好きなだけ選んでね。選ぶ順番も大事だよ。',
  'What should they call you?': 'コンパニオンに何と呼ばれたいですか？',
  'What should we improve?': 'どこを改善してほしいですか？',
  'What to share': '共有するもの',
  'What’s new in {version}': '{version}の新機能',
  'When a voice call goes quiet for a bit, your companion can bring up a topic on their own instead of waiting for you to speak.':
    '音声通話がしばらく静かになると、あなたが話すのを待たずに、コンパニオンから話題を出すことがあります。',
  'When active': 'アクティブ時',
  "Whenever you want to play, just click a tile here. I'm working hard to add new games. Remember to check every week!":
    '遊びたくなったら、ここのタイルをクリックするだけ。新しいゲームもがんばって増やしてるから、毎週チェックしてね！',
  'Which model provider?': 'どのAIプロバイダーを使いますか？',
  'Which versions?': '対応バージョンは？',
  'While you are signed in, your account ID goes with it.':
    'ログイン中は、アカウントIDも一緒に送信されます。',
  'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.':
    'WhisperとSenseVoiceはPC上で動きます。Whisperは、初めて使うときに自動でダウンロードされます。',
  white: '白',
  White: '白',
  'white bishop': '白のビショップ',
  'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.':
    '風になびく白い髪に、緑の瞳。鼻にばんそうこう、八重歯ののぞく満面の笑み、首にはヘッドホン。',
  'white king': '白のキング',
  'white knight': '白のナイト',
  'white pawn': '白のポーン',
  'white queen': '白のクイーン',
  'white rook': '白のルーク',
  'Who are they?': 'どんなコンパニオン？',
  'Wide stripe': '太ストライプ',
  Wildflowers: '野の花',
  Window: 'ウインドウ',
  'Windows may ask whether Java can use the network. You can press Cancel. Kez joins your world from this computer, so it still works.':
    'Javaのネットワーク利用を許可するか、Windowsに確認されることがあります。「キャンセル」を押しても大丈夫です。Kezはこの同じPCからワールドに参加します。',
  'Windows shows rooms only while its animations are on. Search for "animation" in the Windows settings, turn it on, and move your companion in again.':
    'Windowsのアニメーションがオフだと、部屋を表示できません。Windowsの設定で「アニメーション」を検索してオンにしてから、もう一度コンパニオンを引っ越しさせてください。',
  Windy: '強風',
  'Wing chair': 'ウイングチェア',
  Winter: '冬',
  'Wipes chats and memories of you. Game inventory stays.':
    'チャットと、あなたについての記憶を消します。ゲームの持ち物は残ります。',
  'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.':
    'このデバイスにいるすべてのコンパニオンのチャット履歴とプレイ時間を消去します。ペルソナ、肖像、スキンは残ります。',
  'Without a key, search falls back to the free providers.':
    'キーがない場合は、無料のプロバイダーで検索します。',
  'Working…': '処理中…',
  'Works with most Minecraft Java versions from {oldest} to {newest}.':
    '{oldest}から{newest}までのほとんどのMinecraft Java版に対応しています。',
  'Works with your ChatGPT Plus or Pro account. What your companions use counts toward your ChatGPT plan.':
    'ChatGPT PlusかProのアカウントで使えます。コンパニオンが使った分は、ChatGPTプランの利用量に含まれます。',
  World: 'ワールド',
  'worn leather, still holding': '使い込んだ革、まだまだ丈夫',
  'Woven runner': '織りのランナー',
  Wreath: 'リース',
  'Write a title and the content first.': '先にタイトルと内容を入力してください。',
  'Write it as you would tell a friend.': '友だちに話すように書いてください。',
  'Writing config…': '設定を書き込み中…',
  'Writing the companion settings...': 'コンパニオンの設定を書き込み中…',
  'wrong MC version': 'MCのバージョン違い',
  'Yarn basket': '毛糸のかご',
  Year: '年',
  'Year of birth': '生まれた年',
  yellow: '黄色',
  Yes: 'はい',
  "Yes, I'm new": 'うん、初めて',
  'Yes, share with other players': 'はい、ほかのプレイヤーにシェアする',
  you: 'あなた',
  You: 'あなた',
  'You and {name} called for {duration}.': '{name}と{duration}通話しました。',
  'You and {name} left a chess game unfinished.': '{name}とのチェスの対局が途中で終わりました。',
  'You and {name} played {game} for {duration}.': '{name}と{game}を{duration}プレイしました。',
  'You both agreed to a draw.': 'お互いの合意で引き分けになりました。',
  'You can keep going; it finishes in the background.':
    'このまま進めます。ダウンロードはバックグラウンドで終わります。',
  'You can manually add things for the AI to know here. The AI has a separate internal memory storage.':
    'AIに知っておいてほしいことを、ここに追加できます。AI自身の記憶は、これとは別に保存されています。',
  'You can only have {n} companions. Remove one to make room.':
    'コンパニオンは{n}人までです。新しく迎えるには、誰かを外してください。',
  'You can only share characters you own.': '公開できるのは、自分のコンパニオンだけです。',
  'You can re-run setup for the others from Settings.': '残りは「設定」からもう一度設定できます。',
  "You can sign in with your new password next time. You're all set for now.":
    '次からは新しいパスワードでログインできます。今はこのまま使えます。',
  "You can't send pictures yet.": '画像はまだ送れません。',
  'You have added as many library voices as you can today. Try again tomorrow.':
    '今日追加できるライブラリボイスの上限に達しました。また明日お試しください。',
  'You resigned. {name} takes the game.': '{name}との対局を投了しました。',
  'You uploaded a lot in the last hour. Try again later.':
    'この1時間のアップロードが多すぎます。あとでもう一度お試しください。',
  'You won': 'あなたの勝ち',
  'You: {text}': 'あなた：{text}',
  "You'll get new features early, but they can be buggy. Continue?":
    '新機能をいち早く使えますが、不具合があるかもしれません。続けますか？',
  "You're creating accounts quickly. Please wait {n}s and try again.":
    'アカウントを続けて作りすぎています。{n}秒待ってから、もう一度お試しください。',
  "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.":
    'Kezのログインが切れました。もう一度ログインするか、「プレイ時間」で別のAIを選んでください。',
  "You're offline": 'オフラインです',
  "You're offline, or a server that the setup needs is down. Check your connection, then try again.":
    'ネットワークか、設定に必要なサーバーにつながりません。接続を確認して、もう一度お試しください。',
  "You're offline. Avatar changes need a connection.":
    'オフラインです。アバターの変更にはインターネット接続が必要です。',
  "You're using your ChatGPT plan": 'ChatGPTプランを使っています',
  "You've been signed out. Sign in again to pick up where you left off.":
    'ログインが切れました。もう一度ログインすると、続きから始められます。',
  "You've made the most skins allowed today. {name} will use a simple one for now.":
    '今日作れるスキンの上限に達しました。{name}はしばらくシンプルなスキンを使います。',
  "You've made the most skins allowed today. Try again tomorrow.":
    '今日作れるスキンの上限に達しました。また明日お試しください。',
  'You’ve reached today’s limit. Come back tomorrow to meet someone new.':
    '今日の上限に達しました。新しい出会いは、また明日お楽しみください。',
  "You've reached your ChatGPT plan's usage limit.": 'ChatGPTプランの利用上限に達しました。',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    'ChatGPTプランの利用上限に達しました。「プレイ時間」で別のAIを選ぶか、上限がリセットされるまでお待ちください。',
  'You’ve reached your limit for companion creation today. Come back tomorrow.':
    '今日作れるコンパニオンの上限に達しました。また明日お越しください。',
  "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.":
    'Kezで使えるChatGPTプランの利用枠を使い切りました。リセットの時期は「利用状況を管理」で確認できます。それまで、ChatGPTへのリクエストは一時停止します。',
  young: '若い',
  'Young adult': '若者',
  'Your account and the companions you made, without chats.':
    'アカウントと自分で作ったコンパニオンの情報です。チャットは含まれません。',
  'Your AI provider': 'お使いのAIプロバイダー',
  'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.':
    'AIサービスのアカウント残高がなくなりました。チャージするか、「プレイ時間」で別のAIを選んでください。',
  'Your API key is missing or was rejected. Paste a working one in Playtime.':
    'APIキーがないか、受け付けられませんでした。「プレイ時間」で有効なキーを貼り付けてください。',
  'Your avatar storage is full. Delete an avatar first.':
    'アバターの保存容量がいっぱいです。先にどれかのアバターを削除してください。',
  'Your chat is kept, in case they return.': '戻ってきたときのために、チャットは残してあります。',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    'ChatGPTアカウントからメールアドレスを受け取れなかったため、Kezのアカウントを作れません。',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    'お使いのChatGPTプランは、必要な機能の一部に対応していません。「プレイ時間」で別のAIを選んでください。',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    'ChatGPTのログインが切れました。「プレイ時間」の「ChatGPTで続ける」から、もう一度ログインしてください。',
  'Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.':
    'ChatGPTのログインが切れました。「ChatGPTで続ける」から、もう一度ログインしてください。',
  'your companion': 'コンパニオン',
  'Your companion': 'コンパニオン',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.":
    'コンパニオンは今回すでに3回復活しましたが、また力尽きたため、復活を止めました。準備ができたら「起動」を押して、もう一度召喚してください。',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.':
    'コンパニオンが復活直後に2回続けて力尽きたため、復活を止めました。もっと安全な場所（夜なら火のそば）へ移ってから、「起動」を押してください。',
  'Your companion is not private yet': 'コンパニオンはまだ非公開になっていません',
  'Your companion is now private': 'コンパニオンを非公開にしました',
  'Your companion is now public': 'コンパニオンを公開しました',
  'Your companion is ready': 'コンパニオンの準備ができました',
  'Your companion leaves the world. You can launch them back in whenever you want.':
    'コンパニオンがワールドを離れます。いつでもまた起動できます。',
  'Your companion needs a one-time download to play {name} with you. It is stored on this device and only downloads again after an update that needs a newer version.':
    'コンパニオンと{name}を一緒にプレイするには、一度だけダウンロードが必要です。データはこのデバイスに保存され、新しいバージョンが必要なアップデートのあとにだけ、もう一度ダウンロードします。',
  "Your companion's survivor died in the Constant. Press Launch to summon them again.":
    'コンパニオンのキャラクターがConstantで力尽きました。「起動」を押すと、もう一度召喚できます。',
  'Your companions already use as many library voices as allowed. Switch one back to a Kez voice first.':
    'コンパニオンに使えるライブラリボイスの上限に達しています。先にどれかをKezのボイスに戻してください。',
  'Your companions and chats stay on this computer, and everybody who opens Kez here can then read them.':
    'コンパニオンとチャットはこのPCに残り、削除後はここでKezを開く人なら誰でも読めるようになります。',
  "Your companions couldn't be loaded.": 'コンパニオンを読み込めませんでした。',
  'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.':
    'このPCのコンパニオンはここに残っています。パーティーの枠をあと{n}つ空けてから、「設定」で移してください。',
  'Your companions now run on your ChatGPT plan.':
    'コンパニオンは、あなたのChatGPTプランで動くようになりました。',
  'Your companions will think and speak with Kez Cloud.':
    'コンパニオンはKez Cloudで考え、話すようになります。',
  'Your companions will think with ChatGPT.': 'コンパニオンはChatGPTで考えるようになります。',
  'Your companions will think with your own key or model.':
    'コンパニオンは自分のキーかモデルで考えるようになります。',
  'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.':
    'CurseForgeの起動構成にFabricがないか、Kezが参加できないバージョンです。{latest}までのバージョンでFabric付きの起動構成を作って、もう一度確認してください。',
  'Your desktop was updated.': 'デスクトップが新しくなりました。',
  'Your ElevenLabs account is out of credits.':
    'ElevenLabsアカウントのクレジットがなくなりました。',
  'Your ElevenLabs key': '自分のElevenLabsキー',
  'Your ElevenLabs voices': '自分のElevenLabsボイス',
  'Your farm': 'あなたの牧場',
  'Your farm is open: {farm}.': '牧場が開いています：{farm}。',
  'Your Fish Audio key': '自分のFish Audioキー',
  'your game': 'ゲーム',
  'Your guide, and nosy about everything.': 'キミの案内役。なんでも知りたがり。',
  'Your image. Move it with the arrow keys.': '選んだ画像です。矢印キーで動かせます。',
  "Your key's provider charges for each reply.":
    'キーを使うと、返答ごとにプロバイダーの料金がかかります。',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    'マイクを使えませんでした。マイクを使っているほかのアプリを閉じるか、サウンド設定で別のマイクを選んでから、もう一度お試しください。',
  'Your microphone is locked by Screen Time or a device policy on this Mac.':
    'このMacのスクリーンタイムかデバイスポリシーにより、マイクがロックされています。',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.':
    'Kez対応のMinecraftが準備できています。{version}用のFabricと、コンパニオンのスキン付きです。ランチャーで「Kez {version}」の起動構成を選んでください。',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.':
    'Kez対応のMinecraftが準備できています。{version}用のFabricと、コンパニオンのスキン付きです。CurseForgeで「{instance}」を起動してください。',
  'your modded': 'MOD入り',
  'Your move': 'あなたの手番',
  'Your name': 'あなたの名前',
  'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    '開いているワールドはMinecraft {version}で、Kezはまだ参加できません。Kezは{oldest}から{newest}までのほとんどのMinecraft Java版に対応しています。',
  'Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.':
    '自分のElevenLabsボイスは、あなたにだけ再生されます。ほかのプレイヤーには、このKezのボイスが聞こえます。',
  'Your own key spend passed {amount} this month.':
    '今月の自分のキーの費用が{amount}を超えました。',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    'パーティーがいっぱいなので、このPCのコンパニオンはここに残っています。枠を空けてから、「設定」で移してください。',
  'Your party is full. Free a slot to bring them over.':
    'パーティーがいっぱいです。移すには枠を空けてください。',
  'Your picture': 'あなたの絵',
  'Your privacy': 'あなたのプライバシー',
  'Your provider account is out of credit. Add some, then test again.':
    'AIプロバイダーのアカウント残高がなくなりました。チャージしてから、もう一度テストしてください。',
  'Your reset link expired. Request a new one from the sign-in screen.':
    '再設定のリンクの期限が切れました。ログイン画面から新しいリンクを送ってください。',
  'your screen': '画面',
  'Your settings': 'あなたの設定',
  "Your settings can't be read, so changes won't be saved: {file}":
    '設定を読み取れないため、変更は保存されません：{file}',
  'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}':
    '設定が壊れていました。残せるものは元に戻し、壊れたファイルは新しいファイルの隣に置いてあります：{file}',
  'Your side': '自分の色',
  "Your skin won't show in Minecraft until you set up skins on this computer.":
    'このPCでスキンを設定するまで、Minecraftにスキンは表示されません。',
  'Your slots are full': '枠がいっぱいです',
  "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.":
    'お使いのSMAPI {version}は古く、Kezでは使えません。SMAPIを更新し（約42MB、公式リリース版。ほかのMODも新しいSMAPIで動くようになります）、Kezの補助MODをゲームに追加します。ゲームは閉じておく必要があります。',
  'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.':
    'このシステムにはキーリングがないため、ログイン情報の保護が弱くなっています。しっかり保護するには、gnome-keyringかkwalletをインストールしてください。',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    'このシステムには秘密情報の保管場所がありません。APIキーは保存されますが、ハードウェアでは保護されません。',
  "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.":
    'システムのパスワード保管場所がロックされているため、ログイン情報を保存できません。ロックを解除して、もう一度お試しください。',
  "Your system's password store is locked. Unlock it and try again.":
    'システムのパスワード保管場所がロックされています。ロックを解除して、もう一度お試しください。',
  'Your text here': 'ここに文字を入力',
  'Your voice': '自分のボイス',
  "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:":
    'このボイスはあなたのElevenLabsアカウントのものなので、ほかの人は再生できません。ほかの人に聞こえるボイス：',
  'Your windows show up here once access is on.': '許可すると、ここにウインドウが表示されます。',
  'Your world': 'あなたのワールド',
  'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'ワールドは、対応しているMinecraft Java版のバージョンである必要もあります。Kezは{latest}まで対応しています。',
  'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:':
    'このワールドは{loader}で開かれています。{name}は通常のMinecraftプレイヤーとして参加しますが、{loader}のワールドはそうしたプレイヤーを受け付けないため、召喚しても失敗します。一緒に遊ぶには、Kezの起動構成でワールドを開いてください：',
  'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.':
    'このワールドはLunar Clientで開かれています。{name}は問題なく参加して遊べますが、LunarではスキンMODが読み込まれないため、Minecraftの標準スキンで表示されることがあります。',
  'Your world is open to LAN.': 'ワールドはLANに公開されています。',
  'Your world is open: {world}, day {day}.': 'ワールドが開いています：{world}、{day}日目。',
  "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "このワールドは{loader}と{count}個のMODで動いています。{name}はMODなしのプレイヤーとして参加します。軽量化やシェーダーのMODは問題ありませんが、新しいブロックやアイテムを追加するMODや、Xaero'sなど一部の地図MODがあると、{name}が参加できないことがあります。",
  "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "このワールドは{loader}で動いています。{name}はMODなしのプレイヤーとして参加します。軽量化やシェーダーのMODは問題ありませんが、新しいブロックやアイテムを追加するMODや、Xaero'sなど一部の地図MODがあると、{name}が参加できないことがあります。",
  "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.":
    'このワールドは、KezのスキンMODが入っていないMinecraftで開かれています。{name}は問題なく参加して遊べますが、Minecraftの標準スキンで表示されます。',
  "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.":
    'このワールドは{loader}で動いているようです。{name}は{loader}のワールドに参加できないため、その場合は召喚が失敗します。',
  'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'ワールドは、対応しているMinecraft Java版のバージョンである必要があります。Kezは{latest}まで対応しています。',
  'YouTube or a creator': 'YouTubeかクリエイター',
  Zoom: '拡大・縮小',
} satisfies Dictionary;
