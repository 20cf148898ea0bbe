import type { Dictionary } from '../dictionary';

export default {
  // In the order of the alphabet.
  '[{name} has no voice, their words appear here]': '[{name}没有声音，TA 说的话会显示在这里]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[Kez 声音暂时不可用，已改用这台设备上的声音]',
  '[nobody can hear you now, but you can write]': '[现在听不到你说话，不过你可以打字]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[正在使用 Kez 的声音，请在「游玩时长」中添加 ElevenLabs 密钥，听 TA 自己的声音]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[正在使用 Kez 的声音，ElevenLabs 拒绝了你的密钥]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[正在使用 Kez 的声音，TA 的声音已不在你的 ElevenLabs 账户中]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[正在使用 Kez 的声音，你的 ElevenLabs 账户额度已用完]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[正在使用 Kez 的声音，你的 ElevenLabs 套餐不能使用 TA 的声音]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[已用 Kez 的声音说出，请在「游玩时长」中添加 Fish Audio 密钥]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[已用 Kez 的声音说出，Fish Audio 没能读出这句话]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[已用相似的 Kez 声音说出，TA 在声音库中的声音已下架]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[已用中文语音代读，在「游玩时长」中下载英文语音包会更自然]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[已用英文语音代读，在「游玩时长」中下载中文语音包会更自然]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[已用快速语音代读，请在「游玩时长」中添加 Fish Audio 密钥]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[已用快速语音代读，请在「游玩时长」中下载 Kokoro 语音包]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[已用快速语音代读，无法连接 Fish Audio]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[已用快速语音代读，Fish Audio 现在正忙]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[已用快速语音代读，Fish Audio 拒绝了你的密钥]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[已用快速语音代读，Fish Audio 的免费模型可能已停用，或你的账户需要充值]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[已用快速语音代读，找不到这个 Fish Audio 声音]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[已用快速语音代读，Kokoro 声音无法加载]',
  '[voice paused, too many requests right now]': '[语音已暂停，现在请求太多了]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[语音已暂停，你的 ElevenLabs 账户额度已用完]',
  '[voice unavailable right now]': '[语音暂时不可用]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[语音不可用，请在「游玩时长」中添加 ElevenLabs 密钥或下载声音]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[语音不可用，请在「游玩时长」中下载中文语音包]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[语音不可用，请在「游玩时长」中下载英文语音包]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[语音不可用，请在「游玩时长」中下载 Kokoro 语音包]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[语音不可用，请在「游玩时长」中下载本地语音包]',
  '[voice unavailable, ElevenLabs rejected your key]': '[语音不可用，ElevenLabs 拒绝了你的密钥]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[语音不可用，ElevenLabs 免费套餐不能使用这个声音]',
  '[voice unavailable, local speech cannot run on this install]':
    '[语音不可用，当前安装无法运行本地语音]',
  '[voice unavailable, sign in to hear them]': '[语音不可用，登录后才能听到 TA 的声音]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[语音不可用，这个声音不在你的 ElevenLabs 声音库中]',
  '[you can be heard again]': '[又能听到你说话了]',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name}会像真正的玩家一样加入你的 Minecraft 世界，走在你身边，边挖矿、盖房子，边聊天，陪你一起探索。',
  '{provider} does not support your region.': '{provider} 不支持你所在的地区。',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    '就在聊天里和{name}下一盘经典的国际象棋。不计时，想多久都行。',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Kez 的某个组件与这台电脑不匹配。重新安装 Kez 即可修复。',
  'a plain background with no room yet': '还没有布置房间的纯色背景',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    '安安静静地一起做事。{name}陪着你，直到你忙完手头的事。',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    '已经有一位同名的伙伴在里面了。请给其中一位换个名字，然后重试。',
  'Anthropic is throttling requests. Wait a minute and try again.':
    'Anthropic 正在限制请求频率。请等一分钟再试。',
  "Anyways, that's all from me. Welcome to Kez!": '好啦，我要说的就这些。欢迎来到 Kez！',
  'Call me': '给我打电话',
  "Can't reach Kez right now. Check your connection and try again.":
    '现在无法连接 Kez。请检查网络后重试。',
  'Cancelled.': '已取消。',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'ChatGPT 没有确认过这个邮箱，所以 Kez 需要验证一次。',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'ChatGPT 没有接受 Kez 上次的请求，因此已暂停向 ChatGPT 发送请求。请在「游玩时长」中点击「重试」，或换一个 AI 选项。',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'ChatGPT 没有接受 Kez 的登录。请在「游玩时长」中通过 ChatGPT 继续，重新登录。',
  'ChatGPT plan': 'ChatGPT 套餐',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    '这里暂时无法使用 ChatGPT 套餐，可能是你所在的地区或套餐有限制。请在「游玩时长」中换一个 AI 选项。',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    '你登录时没有启用 ChatGPT 套餐。请在「游玩时长」中启用。',
  'ChatGPT sign-in hit a snag. Try again.': 'ChatGPT 登录遇到了问题。请重试。',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'ChatGPT 登录暂时出了问题。请稍后重试。',
  "ChatGPT sign-in isn't available in your region.": '你所在的地区无法使用 ChatGPT 登录。',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'ChatGPT 登录被拒绝了。请重试，或换一种登录方式。',
  'Checking…': '验证中…',
  Chess: '国际象棋',
  'colour-changing': '变色',
  'Companion skins need Fabric or Forge here. Add one in CurseForge, then try again.':
    '要显示伙伴的皮肤，这里需要 Fabric 或 Forge。请在 CurseForge 中添加一个，然后重试。',
  "Couldn't check that code. Try again.": '无法验证这个验证码。请重试。',
  "Couldn't determine MC version.": '无法确定 MC 版本。',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    '无法下载星露谷物语所需的模组加载器 SMAPI。请检查网络连接，然后重新设置。',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    '无法下载皮肤模组。请检查网络，然后重新设置。',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Play again. A retry usually works.":
    '无法下载这款游戏所需的支持文件（Minecraft 约 50 MB）。请检查网络，然后再次点击「一起玩」。通常重试一次就好。',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    '没能及时加入你的世界。点击启动重试。',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    '没能完成这款游戏的伙伴模组设置。请确认游戏已关闭，然后重新设置。',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    '无法安装星露谷物语所需的模组加载器 SMAPI。请确认游戏已关闭，然后重新设置；也可以从 smapi.io 安装 SMAPI，再重新运行设置。',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    '无法安装 Fabric 加载器。请关闭 Minecraft 和启动器，然后重新设置。',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    '无法在 Mojang 查到这个用户名。请检查拼写和网络。',
  "Couldn't reach Kez. Check your internet and try again.": '无法连接 Kez。请检查网络后重试。',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    '无法读取模组信息，因此会跳过这个模组。如果它确实兼容，请手动复制到 <install>/kez/<version>/mods/。',
  "Couldn't read your saved API key from the system keychain. Re-run onboarding to re-save it.":
    '无法从系统钥匙串读取已保存的 API 密钥。请重新进行初始设置，再保存一次。',
  "Couldn't send a new code. Try again in a moment.": '无法重新发送验证码。请稍后重试。',
  "Couldn't store that you accept the terms. Please try again.": '没能记录你已同意条款。请重试。',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    '对了，我说过没？我也在这儿呀！想找我玩的话，我会超开心的！',
  "Don't Starve Together": '饥荒联机版',
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Play.":
    '《饥荒联机版》一次只能容纳一位伙伴。请先让世界里的那位伙伴断开连接，然后点击「一起玩」。',
  'Draw!': '你画我猜！',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'ElevenLabs 拒绝了你的密钥。请在「游玩时长」中检查。',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    '在鹈鹕镇一起种田。{name}会加入你的联机农场，和你一起播种、挖矿，聊着天度过四季。',
  'File looks empty.': '文件似乎是空的。',
  'File too large (max 500KB after resize).': '文件太大（调整大小后最大 500 KB）。',
  fireflies: '萤火虫',
  'First time on this computer. Enter the code to confirm it is you.':
    '这是你第一次在这台电脑上使用。请输入验证码，确认是你本人。',
  Focus: '专注',
  "Here's where you can text and call them. Looks familiar, right?":
    '在这儿可以给 TA 发消息、打电话。是不是很眼熟呀？',
  'Install no longer detected. Re-run setup.': '找不到这个安装了。请重新运行设置。',
  "Just click a tile to launch the game. I'm working hard to add new games. Remember to check every week!":
    '点一下卡片就能开始游戏啦。我正在努力添加新游戏，记得每周都来看看哦！',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'Kez 无法加入 Forge 或 NeoForge 的世界。请改为从 Minecraft 启动器的 Kez 配置打开世界。',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'Kez 无法在这个网络中查找 Minecraft 世界。请检查网络连接，然后再次点击启动。',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'Kez 无法连接 Ollama。请打开 Ollama 应用，然后重试。',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'Kez 无法确认你的 ChatGPT 登录。请重试。',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'Kez 无法为伙伴皮肤打开本地端口。重启 Kez 即可恢复皮肤。',
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    'Kez 无法为《饥荒联机版》打开本地端口。请在「设置」中更改发现端口，或关闭占用它的程序，然后重试。',
  "Kez couldn't open your browser. Try again.": 'Kez 无法打开你的浏览器。请重试。',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'Kez 还不知道你的名字。请打开「设置」，在“名字”一栏填写，然后再次点击启动。',
  'Kez has no permission to change a file of Minecraft. Close the game and its launcher, then try again.':
    'Kez 没有权限修改 Minecraft 的文件。请关闭游戏和启动器后重试。',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, the console at the bottom of the app has the reason.':
    'Kez 还没加入你的世界就停止了。点击启动重试。如果反复出现，可以在应用底部的控制台里查看原因。',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'Kez 没有权限修改 Minecraft 文件夹。请关闭 Minecraft 和启动器，然后重新设置。',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Play again.":
    'Kez 助手有响应，但你的世界里没有出现生存者。请确认你是房主，然后再次点击「一起玩」。',
  "Kez's servers are having trouble. Please try again in a moment.":
    'Kez 的服务器出了点问题。请稍后重试。',
  "Let's say hi to them!": '快跟 TA 打个招呼吧！',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    '这是{name}，专属于你的全新 AI 伙伴！TA 只和你一个人相连哦。',
  'Microphone access is off for Kez.': 'Kez 的麦克风权限已关闭。',
  Minecraft: 'Minecraft',
  'No internet connection. Reconnect and try again.': '没有网络连接。请重新联网后重试。',
  'No microphone was found. Connect one and try again.': '没有找到麦克风。请连接麦克风后重试。',
  'Ollama (local)': 'Ollama（本地）',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    'Ollama 里没有你在「游玩时长」中选择的模型。请在 Ollama 中下载它，或换一个模型。',
  'Only PNG, JPEG, or WebP images are accepted.': '只支持 PNG、JPEG 或 WebP 图片。',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'OpenAI 不支持你所在的地区。你可以改用本地模式，使用自己的 API 密钥。',
  'petals drifting past': '花瓣随风飘过',
  'Picture is too big (max 1024×1024).': '图片太大（最大 1024×1024）。',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    '随便玩哪款 Roblox 游戏，{name}都会看着你的屏幕，在语音通话里陪你聊天。',
  'Play chess now': '现在就下棋',
  'Qwen (Alibaba)': 'Qwen（阿里巴巴）',
  'rain falling outside': '窗外下着雨',
  'Roblox (Backseat)': 'Roblox（Backseat）',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'Roblox 可以通过 Backseat 来玩：你的伙伴会透过屏幕看着你玩。',
  'Screen share': '屏幕共享',
  'Send a new code': '重新发送验证码',
  'Sending…': '发送中…',
  'Sent. Give it a minute, and check spam too.': '已发送。请稍等一分钟，也看看垃圾邮件。',
  'Show me your game': '让我看看你的游戏',
  'Sign in to Kez first.': '请先登录 Kez。',
  'Sign in to use voice calls.': '登录后即可使用语音通话。',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'SMAPI 已安装，但很可能被杀毒软件删除了。请在杀毒软件中允许 StardewModdingAPI.exe，然后重新运行设置。Windows 安全中心的操作路径：「病毒和威胁防护」>「保护历史记录」，选中该项，然后选择「允许在设备上」。',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'SMAPI 没有权限修改星露谷物语文件夹。请关闭游戏和 Steam，然后重新设置。如果仍然失败，请从 smapi.io 安装 SMAPI，再重新运行设置。',
  'snow falling outside': '窗外飘着雪',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without them for now.":
    '你的农场里有人没装 Kez 伙伴模组，所以看不到你的伙伴。请让对方安装，或者先不带伙伴一起玩。',
  'Something went wrong. Please try again.': '出了点问题。请重试。',
  'Stardew Valley': '星露谷物语',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    '星露谷物语正在运行，无法安装 SMAPI。请关闭游戏，然后重新设置。',
  'Summon me in Minecraft': '叫我进 Minecraft',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    '一起在永恒大陆活下去。{name}会陪你采集、战斗，守着火堆熬过长夜。',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    '和{name}轮流画、轮流猜。猜的人在聊天里打字，只要句子里有那个词就算猜中。',
  'That code expired or had too many tries. Start again.':
    '验证码已过期，或尝试次数过多。请重新开始。',
  "That code isn't right. Check it and try again.": '验证码不正确。请检查后重试。',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    '这不像是 Minecraft 皮肤的 PNG 图片。皮肤必须是 64×64 像素。',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    '该 Kez 账户已关联另一个 ChatGPT 账户。请改用邮箱或 Google 登录。',
  'That took too long. Please try again.': '花的时间太长了。请重试。',
  "The AI service didn't accept your key or sign-in. Check it in Playtime.":
    'AI 服务没有接受你的密钥或登录。请在「游玩时长」中检查。',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    'AI 服务不提供你在「游玩时长」中选择的模型。请在那里换一个。',
  'The AI service is busy right now. Try again in a minute.': 'AI 服务现在正忙。请过一分钟再试。',
  'The ChatGPT sign-in took too long. Try again.': 'ChatGPT 登录用时过长。请重试。',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Play again.":
    '游戏开着，但没有响应。请确认已在游戏中启用 Kez 模组，然后再次点击「一起玩」。',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'Minecraft 启动器仍在运行，可能是在后台。请退出后重试。',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'Minecraft 启动器的配置列表已损坏。请打开一次启动器，退出后重试。',
  'The network is gone, or a server that the setup needs. Check your connection, then try again.':
    '网络已断开，或连不上设置所需的服务器。请检查网络后重试。',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    '你在「游玩时长」中选择的 Ollama 模型不会使用工具，而伙伴玩游戏需要这项能力。请换一个支持的模型，例如 qwen3。',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    '无法下载语音模块。请检查网络后重试。',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    '这个 Minecraft 版本没有对应的 Fabric 加载器。请换一个版本。',
  'There is no skin mod for this version of Minecraft. Pick another.':
    '这个 Minecraft 版本没有对应的皮肤模组。请换一个版本。',
  'There is no space left on the disk. Make some room, then try again.':
    '磁盘空间已满。请腾出一些空间后重试。',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    '这个 ChatGPT 账户无法在 Kez 中使用其套餐。使用套餐需要 ChatGPT Plus 或 Pro。请在「游玩时长」中换一个账户或 AI 选项。',
  'This ChatGPT account is already linked to a different Kez account.':
    '这个 ChatGPT 账户已关联另一个 Kez 账户。',
  "This computer's disk is full: make some room first.": '这台电脑的磁盘已满，请先腾出一些空间。',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    '这个邮箱已有 Kez 账户。输入验证码，即可用 ChatGPT 登录该账户。',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Play again.':
    '这个农场是朋友的，而伙伴只能加入你自己的农场。请载入你的农场，然后再次点击「一起玩」。',
  "This game version isn't supported yet. Update the game to a supported version and press Play again.":
    '暂不支持这个游戏版本。请把游戏更新到受支持的版本，然后再次点击「一起玩」。',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    '这是新功能 Backseat。不管是游戏、电影还是工作，都可以共享出来，让你的伙伴陪你一起看！我最推荐一起刷手机刷到停不下来，嘿嘿。',
  'This is how you play games together. Here, try clicking it.':
    '想一起玩游戏就从这里开始。来，点一下试试～',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    '这里是设置，可以换应用的颜色，还能放上自己的背景图。别客气，当自己家就好！',
  'This is too long to be saved. Shorten it and try again.': '内容太长，无法保存。请缩短后重试。',
  'This is your main terminal. You can connect with up to four AIs here. Just click an empty slot to awaken.':
    '这里是你的主界面，最多可以连接四位 AI。点一下空位就能唤醒新伙伴啦。',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    '这个声音不在你的 ElevenLabs 声音库中。请先在那里添加，或换一个声音。',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    '这个世界会验证 Minecraft 账户（在线模式），而 Kez 加入时没有账户，所以被拒之门外。如果这是你自己开的服务器，请在 server.properties 中设置 online-mode=false，然后重启服务器。如果世界是由模组对局域网开放的，请关闭该模组的在线模式选项，或改用 Minecraft 自带的「对局域网开放」。',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    '这个世界要求每位玩家都装有它的模组，而 Kez 加入时不带模组。地图模组也算在内。请改为从 Minecraft 启动器的 Kez 配置打开世界。',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    '暂不支持这个世界的 Minecraft 版本。Kez 支持从 {oldest} 到 {newest} 的大多数 Minecraft Java 版本。请在 Minecraft 启动器中打开 Kez 配置（版本 {recommended}，带伙伴皮肤），在那里打开或新建一个世界，对局域网开放，然后再次点击启动。还没有 Kez 配置？可以在 Kez 的 Minecraft 页面里设置。',
  'Too many requests right now. Wait a little and try again.': '现在请求太多了。请稍等片刻再试。',
  'Too many tries. Wait a bit and try again.': '尝试次数过多。请稍等片刻再试。',
  'Too many tries. Wait a bit, or continue with Google.':
    '尝试次数过多。请稍等片刻，或通过 Google 继续。',
  'Verification code': '验证码',
  Verify: '验证',
  'Voice call failed to start. Try again in a moment.': '语音通话没能接通。请稍后重试。',
  'Voice recognition could not start. Check your connection and try again.':
    '语音识别无法启动。请检查网络后重试。',
  'Voice recognition took too long to download. Check your connection and try again.':
    '语音识别的下载时间过长。请检查网络后重试。',
  'Voice service is not available right now.': '语音服务暂时不可用。',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    '找不到这个 Minecraft 安装了。请重新开始设置，再查找一次。',
  "We can't see a game world to join. Open your world in the game, then press Play again.":
    '没有看到可以加入的游戏世界。请先在游戏中打开你的世界，然后再次点击「一起玩」。',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    '没有看到对局域网开放的世界。请在 Minecraft 中按 Esc，选择「对局域网开放」，然后点击「创建局域网世界」。',
  "We couldn't find this game on your computer. Install it, then press Play again.":
    '在你的电脑上找不到这款游戏。请先安装，然后再次点击「一起玩」。',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    '我们已向 {email} 发送了 6 位验证码。如果没收到，请看看垃圾邮件。',
  'You can only have {n} companions. Remove one to make room.':
    '你最多只能有 {n} 位伙伴。请移除一位来腾出位置。',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    '你的 ChatGPT 套餐用量已达上限。请在「游玩时长」中换一个 AI 选项，或等待用量重置。',
  'Your account with the AI service has nothing left. Top it up, or pick another AI option in Playtime.':
    '你在 AI 服务的账户余额已用完。请充值，或在「游玩时长」中换一个 AI 选项。',
  'Your AI provider': '你的 AI 服务商',
  'Your Anthropic API key was rejected. Open Settings → re-run onboarding to paste a fresh key.':
    '你的 Anthropic API 密钥被拒绝了。请打开「设置」→ 重新进行初始设置，粘贴新的密钥。',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    '你的 ChatGPT 账户没有提供邮箱地址，所以 Kez 无法用它创建账户。',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    '你的 ChatGPT 套餐不支持这里所需的部分功能。请在「游玩时长」中换一个 AI 选项。',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    '你的 ChatGPT 登录已失效。请在「游玩时长」中通过 ChatGPT 继续，重新登录。',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Play to summon them again when you're ready.":
    '你的伙伴这次已经复活 3 次，又再次死去，所以 Kez 不再让 TA 复活了。准备好后，点击「一起玩」再次召唤 TA。',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Play.':
    '你的伙伴连续两次刚复活就死去，所以 Kez 不再让 TA 复活了。请换到更安全的地方（夜里待在火堆旁），然后点击「一起玩」。',
  "Your companion's survivor died in the Constant. Press Play to summon them again.":
    '你伙伴的生存者在永恒大陆死去了。点击「一起玩」再次召唤 TA。',
  'Your ElevenLabs account is out of credits.': '你的 ElevenLabs 账户额度已用完。',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    '无法打开麦克风。请关闭其他正在使用它的应用，或在系统声音设置中换一个麦克风，然后重试。',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    '你的队伍满了，这台电脑上的伙伴只好先留在原处。请腾出一个位置，再到「设置」里把他们带过来。',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    '你的系统没有密码存储功能。Kez 会保存你的 API 密钥，但它不受硬件保护。',
} satisfies Dictionary;
