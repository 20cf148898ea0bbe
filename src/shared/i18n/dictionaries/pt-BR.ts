import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. `npm run english add` inserts new texts.
  '..': '..',
  '.md, .txt, .text, .docx (max 512 KB each)': '.md, .txt, .text, .docx (máx. 512 KB cada)',
  '"{name}"': '"{name}"',
  '"{name}" contains no readable text.': '"{name}" não tem nenhum texto legível.',
  '"{name}" does not look like readable text. Save it as UTF-8 and try again.':
    '"{name}" não parece ser um texto legível. Salve em UTF-8 e tente de novo.',
  '"{name}" is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.':
    '"{name}" é um arquivo .doc antigo, que não dá para ler com segurança. Salve como .txt, .md ou .docx e tente de novo.',
  '"{name}" is empty.': '"{name}" está vazio.',
  '"{name}" is larger than 512 KB. Save it as .txt and try again.':
    '"{name}" passa de 512 KB. Salve como .txt e tente de novo.',
  '"{name}" is larger than 512 KB. Split it into smaller files and try again.':
    '"{name}" passa de 512 KB. Divida em arquivos menores e tente de novo.',
  '"{name}" is not a supported type. Upload .md, .txt, .text, or .docx files.':
    '"{name}" é de um tipo que não é aceito. Envie arquivos .md, .txt, .text ou .docx.',
  '"{name}" looks like a binary file, not text. Save it as .txt or .md and try again.':
    '"{name}" parece ser um arquivo binário, não um texto. Salve como .txt ou .md e tente de novo.',
  '[{name} has no voice, their words appear here]': '[{name} não tem voz, as falas aparecem aqui]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[as vozes Kez estão indisponíveis agora, usando vozes deste dispositivo]',
  '[listening on this device, ElevenLabs does not let your key recognize speech]':
    '[ouvindo neste dispositivo, o ElevenLabs não deixa sua chave reconhecer fala]',
  '[listening on this device, ElevenLabs rejected your key]':
    '[ouvindo neste dispositivo, o ElevenLabs recusou sua chave]',
  '[listening on this device, online speech recognition is not available right now]':
    '[ouvindo neste dispositivo, o reconhecimento de fala online não está disponível agora]',
  '[listening on this device, your ElevenLabs account is out of credits]':
    '[ouvindo neste dispositivo, sua conta do ElevenLabs ficou sem créditos]',
  '[no connection: you can be heard once it is back]':
    '[sem conexão: vão ouvir você assim que ela voltar]',
  '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]':
    '[nenhuma voz neste dispositivo fala este idioma, escolha as vozes Kez ou sua chave do ElevenLabs em Tempo de jogo]',
  '[nobody can hear you now, but you can write]':
    '[ninguém consegue ouvir você agora, mas dá para escrever]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[falando com uma voz Kez, adicione sua chave do ElevenLabs em Tempo de jogo para ouvir a voz original]',
  '[speaking with a Kez voice, ElevenLabs does not let your key make speech]':
    '[falando com uma voz Kez, o ElevenLabs não deixa sua chave gerar fala]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[falando com uma voz Kez, o ElevenLabs recusou sua chave]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[falando com uma voz Kez, a voz original não está mais na sua conta do ElevenLabs]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[falando com uma voz Kez, sua conta do ElevenLabs ficou sem créditos]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[falando com uma voz Kez, seu plano do ElevenLabs não pode usar a voz original]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[falando com uma voz Kez, adicione sua chave do Fish Audio em Tempo de jogo]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[falando com uma voz Kez, o Fish Audio não conseguiu dizer esta fala]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[falando com uma voz Kez parecida, a voz original saiu da Biblioteca de Vozes]',
  '[spoken with a similar voice, ElevenLabs no longer has theirs]':
    '[falando com uma voz parecida, o ElevenLabs não tem mais a voz original]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[falando com a voz em chinês, baixe o pacote de voz em inglês em Tempo de jogo para combinar melhor]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[falando com a voz em inglês, baixe o pacote de voz em chinês em Tempo de jogo para combinar melhor]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[falando com a voz Rápida, adicione sua chave do Fish Audio em Tempo de jogo]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[falando com a voz Rápida, baixe o pacote de voz Kokoro em Tempo de jogo]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[falando com a voz Rápida, não deu para falar com o Fish Audio]',
  '[spoken with the Fast voice, Fish Audio could not speak this line]':
    '[falando com a voz Rápida, o Fish Audio não conseguiu dizer esta fala]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[falando com a voz Rápida, o Fish Audio está ocupado agora]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[falando com a voz Rápida, o Fish Audio recusou sua chave]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[falando com a voz Rápida, o modelo grátis do Fish Audio pode ter acabado, ou sua conta precisa de créditos]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[falando com a voz Rápida, a voz do Fish Audio não foi encontrada]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[falando com a voz Rápida, não deu para carregar a voz Kokoro]',
  '[this voice does not speak this language, choose Kokoro in Playtime]':
    '[esta voz não fala este idioma, escolha Kokoro em Tempo de jogo]',
  '[voice paused, too many requests right now]': '[voz em pausa, pedidos demais agora]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[voz em pausa, sua conta do ElevenLabs ficou sem créditos]',
  '[voice unavailable right now]': '[voz indisponível agora]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[voz indisponível, adicione sua chave do ElevenLabs ou baixe uma voz em Tempo de jogo]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[voz indisponível, baixe o pacote de voz em chinês em Tempo de jogo]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[voz indisponível, baixe o pacote de voz em inglês em Tempo de jogo]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[voz indisponível, baixe o pacote de voz Kokoro em Tempo de jogo]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[voz indisponível, baixe o pacote de voz local em Tempo de jogo]',
  '[voice unavailable, ElevenLabs does not let your key make speech]':
    '[voz indisponível, o ElevenLabs não deixa sua chave gerar fala]',
  '[voice unavailable, ElevenLabs rejected your key]':
    '[voz indisponível, o ElevenLabs recusou sua chave]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[voz indisponível, planos grátis do ElevenLabs não podem usar esta voz]',
  '[voice unavailable, local speech cannot run on this install]':
    '[voz indisponível, a fala local não funciona nesta instalação]',
  '[voice unavailable, sign in to hear them]': '[voz indisponível, entre na sua conta para ouvir]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[voz indisponível, ela não está na sua biblioteca do ElevenLabs]',
  '[you can be heard again]': '[dá para ouvir você de novo]',
  "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.":
    '{attempted} quer entrar como {username}, mas {conflict} já está no mundo com esse nome. O Minecraft não deixa dois jogadores usarem o mesmo nome de usuário.',
  '{colour} {pattern}': '{colour} {pattern}',
  '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}':
    '{count, plural, =0 {Traga para esta conta o que você já tinha configurado ou comece do zero.} one {Você configurou 1 companion antes de entrar. Traga o companion e as memórias de vocês para esta conta ou comece do zero.} other {Você configurou # companions antes de entrar. Traga os companions e as memórias de vocês para esta conta ou comece do zero.}}',
  '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.':
    '{count, plural, =0 {Há memórias de companions neste computador de antes de você entrar. Adicionar a esta conta?} one {Há 1 companion neste computador de antes de você entrar. Adicionar o companion e as memórias dele a esta conta?} other {Há # companions neste computador de antes de você entrar. Adicionar os companions e as memórias deles a esta conta?}} Se um companion já estiver na sua conta, ficam as mudanças mais recentes.',
  '{count, plural, one {Linked 1 mod.} other {Linked # mods.}}':
    '{count, plural, one {1 mod vinculado.} other {# mods vinculados.}}',
  '{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.':
    '{count, plural, one {1 mod vinculado} other {# mods vinculados}}, {excluded} de fora.',
  "{count, plural, one {One install} other {# installs}} couldn't finish":
    'Não deu para terminar {count, plural, one {uma instalação} other {# instalações}}',
  '{count} playing': '{count} jogando',
  '{from} is still running. End it and start {to}?':
    '{from} ainda não terminou. Encerrar e começar {to}?',
  '{from} to {to}': '{from} a {to}',
  '{game} already works in Kez': '{game} já funciona no Kez',
  '{game} dashboard': 'Painel do {game}',
  '{game} is still running.': 'O jogo {game} ainda não terminou.',
  '{game} setup steps': 'Passos para configurar: {game}',
  '{h}h {m}m': '{h}h {m}min',
  '{look} {thing}': '{thing} ({look})',
  '{model} (no vision)': '{model} (não vê imagens)',
  '{n, plural, one {{names} is around.} other {{names} are around.}}':
    '{n, plural, one {{names} está por aqui.} other {{names} estão por aqui.}}',
  '{n, plural, one {# character left} other {# characters left}}':
    '{n, plural, one {Resta # caractere} other {Restam # caracteres}}',
  '{n, plural, one {# character too many} other {# characters too many}}':
    '{n, plural, one {# caractere a mais} other {# caracteres a mais}}',
  '{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}':
    '{n, plural, one {# item, {kb} KB no total} other {# itens, {kb} KB no total}}',
  '{n, plural, one {# entry} other {# entries}}': '{n, plural, one {# item} other {# itens}}',
  '{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}':
    '{n, plural, one {# arquivo, {kb} KB no total} other {# arquivos, {kb} KB no total}}',
  '{n, plural, one {# hour} other {# hours}}': '{n, plural, one {# hora} other {# horas}}',
  '{n, plural, one {# minute} other {# minutes}}': '{n, plural, one {# minuto} other {# minutos}}',
  '{n, plural, one {# regeneration left} other {# regenerations left}}':
    '{n, plural, one {# geração restante} other {# gerações restantes}}',
  '{n, plural, one {# reply} other {# replies}}':
    '{n, plural, =0 {Nenhuma resposta} one {# resposta} other {# respostas}}',
  '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.':
    '{n, plural, one {Isto usa a última geração.} other {Isto usa uma das # gerações.}} A imagem atual fica guardada.',
  '{n} KB': '{n} KB',
  '{n} left': '{n, plural, one {# restante} other {# restantes}}',
  '{n}h': '{n}h',
  '{n}m': '{n}min',
  '{n}s': '{n}s',
  '{name} answers after your move.': '{name} responde depois do seu lance.',
  '{name} can move onto your desktop and live on your wallpaper.':
    '{name} pode se mudar para sua área de trabalho e morar no seu papel de parede.',
  '{name} comes back after a restart.': '{name} volta depois de reiniciar.',
  '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.':
    '{name} não conseguiu entrar neste mundo. Ele usa {loader} com outros mods, e alguns mods só deixam entrar quem também tem esses mods instalados.',
  "{name} couldn't join {game}": '{name} não conseguiu entrar no {game}',
  "{name} couldn't join because no open LAN world was found. To fix it:":
    '{name} não conseguiu entrar porque nenhum mundo aberto para LAN foi encontrado. Para resolver:',
  "{name} couldn't join.": '{name} não conseguiu entrar.',
  '{name} details': 'Detalhes de {name}',
  '{name} draws first, you guess. Then it is your turn. One quick round.':
    '{name} desenha primeiro, você adivinha. Depois é sua vez. Uma rodada rápida.',
  '{name} Farm, {season} {day}': 'Fazenda {name}, {season}, dia {day}',
  '{name} forfeited the game.': '{name} abandonou a partida.',
  '{name} full art': 'Arte completa de {name}',
  "{name} gets a room there that you can decorate together. Let's go see!":
    '{name} ganha um quarto lá, e vocês podem decorar em dupla. Bora ver!',
  '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.':
    '{name} teve um erro: {message}. As outras instalações estão prontas. Você pode refazer a configuração desta depois, nas Configurações.',
  '{name} hit an error: {message}. You can re-run setup later from Settings.':
    '{name} teve um erro: {message}. Você pode refazer a configuração depois, nas Configurações.',
  "{name} in Don't Starve Together": "{name} no Don't Starve Together",
  '{name} in Minecraft': '{name} no Minecraft',
  '{name} in Stardew Valley': '{name} no Stardew Valley',
  '{name} is choosing a survivor...': '{name} está escolhendo um sobrevivente...',
  '{name} is drawing': '{name} está desenhando',
  '{name} is in {game}': '{name} está no {game}',
  '{name} is in your Minecraft world right now. End that session first.':
    '{name} está no seu mundo do Minecraft agora. Encerre essa sessão primeiro.',
  '{name} is no longer in {game}': '{name} não está mais no {game}',
  '{name} is no longer in the World.': '{name} não está mais em Mundo.',
  '{name} is part of your wallpaper, so open windows cover the room.':
    '{name} faz parte do seu papel de parede, então as janelas abertas cobrem o quarto.',
  '{name} is paused, and answers once you press Pause again.':
    '{name} está em pausa e vai responder quando você apertar Pausar de novo.',
  '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?':
    '{name} está jogando num mundo do {game} agora. Desconectar de lá para começar uma partida de xadrez?',
  '{name} is taking longer than usual…': '{name} está demorando mais que o normal…',
  '{name} is thinking…': '{name} está pensando…',
  '{name} is typing…': '{name} está digitando…',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name} entra de verdade no seu mundo do Minecraft: anda ao seu lado, minera, constrói e conversa enquanto vocês exploram.',
  '{name} lives on your desktop now': '{name} agora mora na sua área de trabalho',
  '{name} needs a picture before Kez can make their skin.':
    '{name} precisa de uma imagem antes que o Kez possa criar a skin.',
  '{name} offers a draw': '{name} propõe empate',
  '{name} reads only the first {kb} KB. Shorten or delete something to make room.':
    '{name} só lê os primeiros {kb} KB. Encurte ou exclua algo para abrir espaço.',
  '{name} sees your screen': '{name} está vendo sua tela',
  '{name} support download, {pct} percent': 'Download do suporte para {name}, {pct} por cento',
  '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.':
    '{name} usa uma imagem personalizada, que pode não ficar tão bem aqui. Companions criados no Kez funcionam melhor.',
  '{name} wants to play as {survivor}.': '{name} quer jogar como {survivor}.',
  '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.':
    'Foi o Kez que despertou {name}, então a aparência, a voz e a personalidade ficam como vieram. Nos companions que você cria, dá para mudar tudo isso.',
  '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.':
    'Este mundo barrou {name}. Ele usa Forge ou NeoForge e só deixa entrar quem tem os mesmos mods instalados.',
  '{name} wears a simple skin for now. Sign in to have a better one made.':
    'Por enquanto, {name} usa uma skin simples. Entre para criar uma melhor.',
  '{name} will appear as "{ingame}" next to you.':
    '{name} vai aparecer como "{ingame}" ao seu lado.',
  '{name} will be released from your party. Their memories stay with them.':
    '{name} vai sair da sua party. As memórias vão junto.',
  '{name} will play as {survivor}.': '{name} vai jogar como {survivor}.',
  '{name} won': '{name} venceu',
  '{name}, {count} expressions': '{name}, {count, plural, one {# expressão} other {# expressões}}',
  '{name}, {date}, {minutes} minutes, {count} messages':
    '{name}, {date}, {minutes, plural, one {# minuto} other {# minutos}}, {count, plural, one {# mensagem} other {# mensagens}}',
  '{name}, layered rig': '{name}, rig em camadas',
  '{name}, on a call': '{name}, em chamada',
  '{name}, playing a game': '{name}, num jogo',
  "{name}'s author has renamed them.": 'Quem criou {name} mudou o nome.',
  "{name}'s inventory": 'Inventário de {name}',
  "{name}'s knowledge": 'Conhecimento de {name}',
  "{name}'s move": 'Vez de {name}',
  "{name}'s player model": 'Modelo de jogador: {name}',
  "{name}'s room": 'Quarto de {name}',
  '{open}/{max} slots open':
    '{open, plural, one {#/{max} vaga livre} other {#/{max} vagas livres}}',
  '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.':
    '{other} também entra como "{name}". Num mundo, dois companions com o mesmo nome no jogo dividem um só inventário e uma só posição: quem se conecta depois herda os itens e o lugar de quem veio antes. Dê outro nome a um deles para separar os dois.',
  "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.":
    "{other} já está neste mundo. No Don't Starve Together cabe um companion por vez, então desconecte {other} primeiro.",
  '{other} moves out first. One companion lives on the desktop at a time.':
    'Antes, {other} sai de lá. Só um companion por vez mora na área de trabalho.',
  '{pct}%': '{pct}%',
  '{piece} from {square}': '{piece} de {square}',
  '{piece} takes on {square}': '{piece} captura em {square}',
  '{piece} to {square}': '{piece} para {square}',
  '{provider} does not support your region.': '{provider} não funciona na sua região.',
  '{received} of {total}': '{received} de {total}',
  '{replies} this week': '{replies} esta semana',
  '{season}, year {year}': '{season}, ano {year}',
  '{temp} degrees': '{temp} graus',
  '{thing} added': 'Item adicionado: {thing}',
  '{thing} is larger': 'Tamanho maior: {thing}',
  '{thing} is smaller': 'Tamanho menor: {thing}',
  '{thing} moved down': 'Item movido para baixo: {thing}',
  '{thing} moved left': 'Item movido para a esquerda: {thing}',
  '{thing} moved right': 'Item movido para a direita: {thing}',
  '{thing} moved up': 'Item movido para cima: {thing}',
  '{thing} removed': 'Item removido: {thing}',
  '{thing} turned around': 'Item virado: {thing}',
  '{value} percent': '{value} por cento',
  '{version} (set up)': '{version} (configurada)',
  '{voice}, pitch {pitch}': '{voice}, tom {pitch}',
  '{why} Your changes are saved, and Kez will keep trying.':
    '{why} Suas alterações estão salvas, e o Kez continua tentando.',
  '{why} Your changes are saved. Turn Public on to share this companion again.':
    '{why} Suas alterações estão salvas. Ative Público para compartilhar este companion de novo.',
  '{x} from the left, {y} from the top': '{x} da esquerda, {y} do topo',
  '+{n} tokens not priced': '+{n} tokens sem preço',
  '24-hour': '24 horas',
  '3D': '3D',
  '400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.':
    '400 mal sabe as regras; 900 casual; 1400 joga em clube; 2000 feroz.',
  'a blanket and a plate of something': 'uma manta e um prato de alguma coisa gostosa',
  "A blurb other players read on your companion's page. The AI never sees this; it's just for humans browsing.":
    'Um resumo que outros jogadores leem na página do seu companion. A IA nunca vê isto; é só para as pessoas que passam por lá.',
  'a bright trickster on a table': 'um trapaceiro alegre em cima da mesa',
  'a camp at the edge of a forest': 'um acampamento à beira da floresta',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    'Uma partida clássica de xadrez contra {name}, direto no chat. Sem relógio, então pense o quanto quiser.',
  'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.':
    'Uma nuvem de cachos escuros, óculos redondos dourados, um sorriso calmo e um cachecol amarelo sobre um suéter verde.',
  "A companion is missing because its file can't be read. Your chat is safe.":
    'Falta um companion aqui: não dá para ler o arquivo dele. Seu chat está a salvo.',
  "A companion's memories can't be read: {file}":
    'Não dá para ler a memória de um companion: {file}',
  'a crackling old wit': 'um velho espirituoso de voz crepitante',
  'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.':
    'Um relatório de falhas foi enviado automaticamente, e a gente vai trabalhar na correção. Você pode desativar os relatórios nas Configurações.',
  'a few seconds': 'alguns segundos',
  'A friend': 'Alguém que conheço',
  'a grandfather who reads aloud': 'um avô que lê em voz alta',
  'A hand-drawn crown': 'Uma coroa desenhada à mão',
  'A hand-drawn horse': 'Um cavalo desenhado à mão',
  'A hand-drawn shrimp': 'Um camarão desenhado à mão',
  'a happy crackle': 'um estalinho feliz',
  'a heavy door that closes softly': 'uma porta pesada que fecha de mansinho',
  'a hoarse mate with time for you': 'um amigo rouco que tem tempo para você',
  'A hosted world': 'Um mundo hospedado',
  'A Kez voice': 'Uma voz Kez',
  'A Kez-ready Minecraft': 'Um Minecraft pronto para o Kez',
  'a little imp with perfect timing': 'um diabinho que sempre acerta a hora',
  'a mod loader': 'um mod loader',
  "A newer version of Kez's helper is ready. macOS needs your OK once to add it.":
    'Uma versão mais nova do ajudante do Kez está pronta. O macOS precisa do seu OK uma vez para adicionar.',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Uma parte do Kez não combina com este computador. Instale o Kez de novo para resolver.',
  'A partner in crime': 'Alguém pra aprontar comigo',
  'a plain background with no room yet': 'um fundo liso, ainda sem quarto',
  'a porch, a drink and a good story': 'uma varanda, uma bebida e uma boa história',
  'A public companion needs at least one public avatar.':
    'Um companion público precisa de pelo menos um avatar público.',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    'Uma sessão tranquila para trabalhar com companhia. {name} fica com você enquanto você faz suas coisas.',
  'a quiet prince with a long memory': 'um príncipe calado de ótima memória',
  'a scratchy grin, always a step ahead': 'um sorriso rouco, sempre um passo à frente',
  "a ship's horn with manners": 'uma buzina de navio com bons modos',
  "A short description; the model expands it into the companion's voice and behavior.":
    'Uma descrição curta; o modelo desenvolve a partir dela a voz e o comportamento do companion.',
  'a showman halfway through the trick': 'um mágico no meio do truque',
  'a smile that knows something': 'um sorriso que sabe de alguma coisa',
  'a statesman on his day off': 'um estadista em dia de folga',
  'A world open to LAN': 'Um mundo aberto para LAN',
  'A–Z': 'A–Z',
  "Aaaand we're done! By the way, you can always change these later in the app.":
    'Eeee acabou! Aliás, dá pra mudar tudo isso depois no app.',
  'Abigail, her ghost sister, fights beside her (summon with the flower); sanity drains slower in the dark (0.75x).':
    'Abigail, sua irmã fantasma, luta ao lado dela (a flor serve para invocar); no escuro, a sanidade cai mais devagar (0,75x).',
  About: 'Sobre',
  'About {name}': 'Sobre {name}',
  'About 40 MB': 'Uns 40 MB',
  'About call captions': 'Sobre as legendas de chamada',
  'About conversation starters': 'Sobre puxar assunto',
  'About custom backgrounds': 'Sobre fundos personalizados',
  'About custom skins': 'Sobre as skins personalizadas',
  'About Expand my prompt': 'Sobre Expandir meu prompt',
  'About experimental updates': 'Sobre as atualizações experimentais',
  'About opening Kez at login': 'Sobre abrir o Kez ao iniciar sessão',
  'About realistic typing': 'Sobre a digitação realista',
  'About search providers': 'Sobre os provedores de busca',
  'About showing the avatar in screen recordings': 'Sobre mostrar o avatar nas gravações de tela',
  'About Steam achievements': 'Sobre as conquistas da Steam',
  'About the app language': 'Sobre o idioma do app',
  'About the avatar': 'Sobre o avatar',
  'About the ChatGPT plan': 'Sobre o plano do ChatGPT',
  'About the companion mod': 'Sobre o mod de companions',
  'About the developer console': 'Sobre o console do desenvolvedor',
  'About the ElevenLabs key': 'Sobre a chave do ElevenLabs',
  'About the spend alert': 'Sobre o alerta de gastos',
  'About usage analytics': 'Sobre os dados de uso',
  'About visual gameplay': 'Sobre a visão no jogo',
  Accept: 'Aceitar',
  'Accept and continue': 'Aceitar e continuar',
  'Accepting…': 'Aceitando…',
  'according to {name}, this is {a} {word}.': 'segundo {name}, isto é: {word}.',
  Account: 'Conta',
  'Account ID': 'ID da conta',
  'Account scheduled for deletion. Signing you out…': 'A conta vai ser excluída. Saindo…',
  Acorn: 'Bolota',
  active: 'ativa',
  Add: 'Adicionar',
  'Add a card image?': 'Adicionar uma imagem do card?',
  'Add a companion': 'Adicionar um companion',
  'Add a companion to the call': 'Adicionar um companion à chamada',
  'Add a few small things, then drag them where you like.':
    'Adicione umas coisinhas e arraste para onde quiser.',
  'Add account': 'Adicionar conta',
  'Add furniture': 'Adicione móveis',
  'Add image': 'Adicionar imagem',
  'Add key': 'Adicionar chave',
  "Add Kez's helper": 'Adicionar o ajudante do Kez',
  "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.":
    'Adicione o ajudante do Kez. É um pequeno mod do lado do servidor que deixa seu companion entrar nos mundos que você hospeda. Quem entra para jogar com você não precisa de nada.',
  'Add model': 'Adicionar modelo',
  'Add profile picture': 'Adicionar foto do perfil',
  'Add text context': 'Adicionar contexto em texto',
  'Add to call': 'Adicionar à chamada',
  'Add your API key first.': 'Primeiro adicione sua chave de API.',
  'Add your Fish Audio key first.': 'Primeiro adicione sua chave do Fish Audio.',
  "Adding Kez's helper...": 'Adicionando o ajudante do Kez...',
  'Adding the Kez companion mod...': 'Adicionando o mod de companions do Kez...',
  'Adding...': 'Adicionando...',
  'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.':
    'Adiciona um perfil "Kez {version}" separado ao seu launcher. Seus próprios perfis não mudam.',
  adult: 'adulta',
  Adult: 'Vida adulta',
  Advanced: 'Avançado',
  'adventuring…': 'se aventurando…',
  'Aggressive, loves flashy sacrifices, sulks when losing...':
    'Agressivo, adora sacrifícios espetaculares, faz bico quando perde...',
  "Ah, welcome back. I'm not needed here then. Back to gaming I go!":
    'Ah, que bom te ver de novo. Então ninguém precisa de mim aqui. Vou voltar pro meu jogo!',
  'AHHHHH!': 'AHHHHH!',
  AI: 'IA',
  'Align left': 'Alinhar à esquerda',
  'Align right': 'Alinhar à direita',
  Alignment: 'Alinhamento',
  'All memories reset': 'Todas as memórias redefinidas',
  'All set': 'Tudo pronto',
  'Allow Kez in System Settings, under General > Login Items.':
    'Permita o Kez nos Ajustes do Sistema, em Geral > Itens de Início.',
  'Allow other players to invite your companion?':
    'Permitir que outros jogadores convidem seu companion?',
  'Already downloaded. Continue': 'Já está baixado. Continuar',
  'Already have an account? Sign in': 'Já tem uma conta? Entre',
  Always: 'Sempre',
  'Always bright': 'Sempre aceso',
  'Always bright keeps the picture lit and turns off the talking indicator.':
    'Sempre aceso mantém a imagem iluminada e desativa o indicador de fala.',
  'AM/PM': 'AM/PM',
  'Amount in US dollars': 'Valor em dólares americanos',
  'An ad': 'Um anúncio',
  'an unknown error': 'motivo desconhecido',
  'And how should companions speak?': 'E como os companions devem falar?',
  Anime: 'Anime',
  Announcement: 'Aviso',
  'Another companion': 'Outro companion',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    'Já tem outro companion lá com o mesmo nome. Dê um nome diferente a um deles e tente de novo.',
  'Any more would make text hard to read. Another theme may allow more.':
    'Mais do que isso, o texto fica difícil de ler. Outro tema pode permitir mais.',
  'Anything that helps us review faster': 'O que puder ajudar a gente a analisar mais rápido',
  "Anyways, that's all from me. Welcome to Kez!": 'Bom, por mim é isso. Boas-vindas ao Kez!',
  'API key': 'Chave de API',
  'API key cannot be empty.': 'A chave de API não pode ficar vazia.',
  'App language': 'Idioma do app',
  Appearance: 'Aparência',
  'Apply skin': 'Aplicar skin',
  'Applying the update. Kez will restart in a moment…':
    'Aplicando a atualização. O Kez vai reiniciar em instantes…',
  'Applying…': 'Aplicando…',
  'Arc lamp': 'Luminária de arco',
  'Arcade cabinet': 'Fliperama',
  'Are you still there?': 'Você ainda está aí?',
  'as {survivor}': 'como {survivor}',
  'at {x}, {z}': 'em {x}, {z}',
  'At an event': 'Em um evento',
  'At home in the swamp (no penalty in marsh, faster on marsh turf); befriends and builds merm houses.':
    'Sente-se em casa no pântano (sem penalidade, e mais rápido no chão de pântano); faz amizade com os merms e constrói casas para eles.',
  'At least {min} characters': 'Pelo menos {min} caracteres',
  'At least 8 characters': 'Pelo menos 8 caracteres',
  "At Marnie's ranch": 'No rancho da Marnie',
  "At the blacksmith's": 'Na ferraria',
  'At the bus stop': 'No ponto de ônibus',
  'At the desert festival': 'No festival do deserto',
  'At the island shrine': 'No santuário da ilha',
  'At the night market': 'No mercado noturno',
  'At the railroad': 'Na ferrovia',
  "At Willy's boat": 'No barco do Willy',
  Auto: 'Auto',
  'Auto (free)': 'Auto (grátis)',
  'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.':
    'Auto escolhe uma que combina com a personalidade. Aperte o play para ouvir uma amostra; dá para mudar depois.',
  'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.':
    'Auto usa a busca pública grátis, sem conta. Brave, Tavily e Serper precisam de uma chave de API do site deles; cada um tem um plano grátis.',
  'Auto: let Kez pick': 'Auto: o Kez escolhe',
  Automatic: 'Automática',
  Autumn: 'Outono',
  'Autumn wood': 'Bosque no outono',
  Avatar: 'Avatar',
  'Avatar type': 'Tipo de avatar',
  Avatars: 'Avatares',
  'Avatars are stored once this companion is saved to your account.':
    'Os avatares são guardados depois que este companion é salvo na sua conta.',
  'Awaiting response…': 'Aguardando resposta…',
  Awaken: 'Despertar',
  'Awaken a companion': 'Despertar um companion',
  'Aww, really? I was going to find a companion just for you. You wanna skip it?':
    'Ahh, sério? Eu ia achar um companion só pra você. Quer pular mesmo?',
  Back: 'Voltar',
  'Back to chat': 'Voltar ao chat',
  'Back to home': 'Voltar ao Início',
  'Back to Kez': 'Voltar ao Kez',
  'Back to live': 'Voltar à partida',
  'Back to settings': 'Voltar às configurações',
  Background: 'Fundo',
  'Background brightness': 'Brilho do fundo',
  'Background preview': 'Prévia do fundo',
  'Background visibility': 'Visibilidade do fundo',
  Backpack: 'Mochila',
  Backseat: 'Backseat',
  'Battle desk': 'Mesa gamer',
  'Bean bag': 'Pufe',
  'Bear plush': 'Urso de pelúcia',
  'becomes a {piece}': 'vira {piece}',
  Bed: 'Cama',
  'Before that, I need your help with a few questions!':
    'Antes disso, preciso da sua ajuda com umas perguntinhas!',
  Begin: 'Começar',
  'Begin recovery': 'Começar recuperação',
  beige: 'bege',
  'Berry bowl': 'Tigela de frutinhas',
  Beta: 'Beta',
  'Big pine': 'Pinheiro grande',
  Binoculars: 'Binóculo',
  Birches: 'Bétulas',
  'Birth day': 'Dia de nascimento',
  'Birth month': 'Mês de nascimento',
  'Birth year': 'Ano de nascimento',
  Birthday: 'Nascimento',
  bishop: 'bispo',
  black: 'preto',
  Black: 'Pretas',
  'black bishop': 'bispo preto',
  'black king': 'rei preto',
  'black knight': 'cavalo preto',
  'black pawn': 'peão preto',
  'black queen': 'dama preta',
  'black rook': 'torre preta',
  Blinds: 'Persianas',
  blue: 'azul',
  Bold: 'Negrito',
  Bonded: 'Vínculo',
  'Book row': 'Fileira de livros',
  'Book stack': 'Pilha de livros',
  Bookcase: 'Estante de livros',
  'bored on the surface, amused below': 'entediada por fora, se divertindo por dentro',
  Boulder: 'Pedra grande',
  'bouncing, out of breath, delighted': 'aos pulos, sem fôlego, radiante',
  'boyish, friendly, hard to refuse': 'com jeito de menino, simpática, difícil de recusar',
  Brain: 'Cérebro',
  'Brain, voice and plan': 'Cérebro, voz e plano',
  'Breton stripe': 'Listras navy',
  'Brick loft': 'Loft de tijolos',
  Brightness: 'Brilho',
  'Bring it over': 'Trazer para cá',
  'Bring over': 'Trazer',
  'Bring their memories': 'Traga as memórias',
  'Bring your companion to this account?': 'Trazer seu companion para esta conta?',
  'bringing {item}…': 'trazendo {item}…',
  'bringing something…': 'trazendo alguma coisa…',
  'Bringing them over…': 'Trazendo pra cá…',
  brown: 'marrom',
  'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.':
    'Cabelo castanho com as pontas viradas para fora, sardas, um suéter azul-claro e um lápis atrás da orelha.',
  'Browse companions shared by others in World.':
    'Veja em Mundo os companions que outras pessoas compartilharam.',
  'Browse the Voice Library': 'Explorar a Biblioteca de Vozes',
  'Buffalo check': 'Xadrez grande',
  'buffalo-check': 'com xadrez grande',
  'building…': 'construindo…',
  'Built-in': 'Já vem com o Kez',
  Bunting: 'Bandeirinhas',
  burgundy: 'bordô',
  'by {name}': 'por {name}',
  Cactus: 'Cacto',
  Call: 'Ligar',
  'Call {name}': 'Ligar para {name}',
  'Call captions': 'Legendas de chamada',
  'Call failed': 'A chamada falhou',
  'Call me': 'Me liga',
  'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?':
    'Para ligar para {name}, é preciso o módulo de voz, um download único de ~40 MB que deixa o Kez entender sua voz. Instalar agora?',
  'Calling…': 'Chamando…',
  Calmness: 'Calma',
  'Camp chair': 'Cadeira de camping',
  'Camp lights': 'Luzes de acampamento',
  Campfire: 'Fogueira',
  "Can't connect securely. Check your connection and this computer's date, then try again.":
    'Não deu para conectar com segurança. Confira sua conexão e a data deste computador e tente de novo.',
  "Can't reach {game} right now.": 'Não deu para falar com o {game} agora.',
  "Can't reach Kez right now. Check your connection and try again.":
    'Não deu para falar com o Kez agora. Confira sua conexão e tente de novo.',
  Cancel: 'Cancelar',
  'Cancel reply': 'Cancelar resposta',
  'Cancel sign-in': 'Cancelar login',
  Cancelled: 'Cancelado',
  'Cancelled.': 'Cancelado.',
  'Candle jar': 'Vela no pote',
  'Candle tin': 'Vela na lata',
  'Cannot clean up while the character is summoned. Stop first.':
    'Enquanto o companion estiver invocado em um jogo, não dá para fazer a limpeza. Primeiro tire o companion do jogo.',
  'Cannot delete the currently summoned character. Stop first.':
    'Enquanto o companion estiver invocado em um jogo, não dá para excluir. Primeiro tire o companion do jogo.',
  'Cannot remove the currently summoned character. Stop first.':
    'Enquanto o companion estiver invocado em um jogo, não dá para remover. Primeiro tire o companion do jogo.',
  'Cannot reset memory of the currently summoned character. Stop first.':
    'Enquanto o companion estiver invocado em um jogo, não dá para redefinir a memória. Primeiro tire o companion do jogo.',
  'Cannot share a default character.':
    'Não dá para compartilhar um companion que já vem com o Kez.',
  'Canoe paddle': 'Remo de canoa',
  'Canvas tent': 'Barraca de lona',
  Captions: 'Legendas',
  'Captions appear here': 'As legendas aparecem aqui',
  'Captured by black': 'Capturadas pelas pretas',
  'Captured by white': 'Capturadas pelas brancas',
  'Card image': 'Imagem do card',
  Cartoon: 'Cartoon',
  'Cast by Kez': 'Despertada pelo Kez',
  'castles on the king side': 'roque pequeno',
  'castles on the queen side': 'roque grande',
  'Cat bed': 'Cama de gato',
  'Ceiling strip': 'Fita de LED no teto',
  'Cel-shaded': 'Cel-shading',
  Center: 'Centralizar',
  Chair: 'Cadeira',
  Change: 'Mudar',
  'Change key': 'Mudar chave',
  'Change profile picture': 'Mudar foto do perfil',
  'Character not found.': 'Este companion não foi encontrado.',
  charcoal: 'grafite',
  Chat: 'Chat',
  'Chat and guesses': 'Chat e palpites',
  ChatGPT: 'ChatGPT',
  'ChatGPT account': 'Conta do ChatGPT',
  'ChatGPT accounts': 'Contas do ChatGPT',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'O ChatGPT não confirmou este e-mail, então o Kez confere uma vez.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused.":
    'O ChatGPT não aceitou o último pedido do Kez, então os pedidos ao ChatGPT estão em pausa.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'O ChatGPT não aceitou o último pedido do Kez, então os pedidos ao ChatGPT estão em pausa. Aperte Tentar de novo em Tempo de jogo ou escolha outra opção de IA por lá.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.":
    'O ChatGPT não aceitou o login do Kez, nem depois de renovar. Entre de novo para continuar usando seu plano do ChatGPT ou escolha outra opção de IA em Tempo de jogo.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your plan.":
    'O ChatGPT não aceitou o login do Kez, nem depois de renovar. Entre de novo para continuar usando seu plano.',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'O ChatGPT não aceitou o login do Kez. Continue com o ChatGPT em Tempo de jogo para entrar de novo.',
  "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.":
    'O ChatGPT não aceitou o pedido do Kez, então seu companion parou em vez de insistir. Tente de novo ou escolha outra opção de IA em Tempo de jogo.',
  'ChatGPT or another AI': 'ChatGPT ou outra IA',
  'ChatGPT plan': 'Plano do ChatGPT',
  'ChatGPT plan usage limit reached': 'Limite de uso do plano do ChatGPT atingido',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan.":
    'O uso do plano do ChatGPT não está disponível aqui agora. Pode ser um limite da sua região ou do seu plano.',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    'O uso do plano do ChatGPT não está disponível aqui agora. Pode ser um limite da sua região ou do seu plano. Escolha outra opção de IA em Tempo de jogo.',
  'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.':
    'O uso do plano do ChatGPT não foi ativado quando você entrou, então o Kez ainda não pode usar seu plano.',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    'O uso do plano do ChatGPT não foi ativado quando você entrou. Ative em Tempo de jogo.',
  'ChatGPT rejected the request': 'O ChatGPT recusou o pedido',
  'ChatGPT sign-in': 'Login com o ChatGPT',
  'ChatGPT sign-in hit a snag. Try again.': 'O login do ChatGPT não deu certo. Tente de novo.',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'O login do ChatGPT está com problemas agora. Tente de novo daqui a pouco.',
  "ChatGPT sign-in isn't available in your region.":
    'O login do ChatGPT não está disponível na sua região.',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'O login do ChatGPT foi recusado. Tente de novo ou entre de outro jeito.',
  'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.':
    'As conversas ficam em arquivos neste computador, não na sua conta. O serviço escolhido em {playtime} lê as conversas para responder.',
  check: 'xeque',
  'Check again': 'Conferir de novo',
  'check failed': 'não deu para conferir',
  'Check now': 'Conferir agora',
  'Check your connection and try the ritual again.':
    'Confira sua conexão e tente o ritual de novo.',
  checked: 'com xadrez de tabuleiro',
  Checkerboard: 'Tabuleiro',
  'Checking your key...': 'Conferindo sua chave...',
  'Checking your Stardew Valley install...': 'Conferindo sua instalação do Stardew Valley...',
  'checking…': 'conferindo…',
  'Checking...': 'Conferindo...',
  'Checking…': 'Conferindo…',
  checkmate: 'xeque-mate',
  'Checkmate.': 'Xeque-mate.',
  'Cherry tree': 'Cerejeira',
  Chess: 'Xadrez',
  'Chess board': 'Tabuleiro de xadrez',
  'Chess engine download progress': 'Progresso do download do motor de xadrez',
  'Chess play style': 'Estilo de jogo no xadrez',
  'Chess profile mode': 'Modo do perfil de xadrez',
  'Chess replay': 'Replay de xadrez',
  'Chess replay with {name}': 'Replay de xadrez com {name}',
  'Chess with {name}': 'Xadrez com {name}',
  'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.':
    'Voz em chinês: treinada com AISHELL-3, da Beijing Shell Shell Technology, {licence}, via icefall.',
  'Chinese voices, female and male': 'Vozes em chinês, femininas e masculinas',
  'Choose a model provider': 'Escolha um provedor de modelo',
  'Choose a new password': 'Escolha uma senha nova',
  'Choose a skin': 'Escolha uma skin',
  'Choose colors': 'Escolha as cores',
  'Choose folder': 'Escolher pasta',
  Circle: 'Círculo',
  City: 'Cidade',
  Claude: 'Claude',
  'Clean up': 'Limpar',
  'Cleaning up…': 'Limpando…',
  Clear: 'Limpar',
  'clear and kind, nothing to prove': 'clara e gentil, sem nada a provar',
  'clear and quick, like somebody waving from a hill':
    'clara e ligeira, como alguém acenando do alto de um morro',
  Click: 'Clique',
  'Click {name} for a quick hello. Double-click to open your chat.':
    'Clique em {name} para um oi rápido. Clique duas vezes para abrir o chat.',
  'Click again to delete': 'Clique de novo para excluir',
  'Click again to remove': 'Clique de novo para remover',
  'Click Install helper in the window macOS opened.':
    'Clique em Instalar ajudante na janela que o macOS abriu.',
  'Click Start LAN World.': 'Clique em Iniciar mundo em LAN.',
  'clipped technical synth, machine-precise, American accent':
    'sintetizador seco e técnico, preciso como máquina, sotaque americano',
  'Clips of your screen go too; "{page}" stays.':
    'Os clipes da sua tela também são excluídos; "{page}" fica.',
  Clock: 'Relógio',
  'Cloned voice': 'Voz clonada',
  Close: 'Fechar',
  'Close profile': 'Fechar perfil',
  'Closest Kez voice': 'Voz Kez mais parecida',
  'Closest Kez voice ({name})': 'Voz Kez mais parecida ({name})',
  'Cloud writes not allowed yet (verify email and accept Terms first).':
    'Ainda não dá para enviar para a nuvem (antes, confirme seu e-mail e aceite os Termos).',
  Cold: 'Frio',
  'Collects souls from kills, eats them for hunger, hops (teleports) by spending souls, heals allies by releasing souls; takes half damage from sanity-based effects.':
    'Coleta almas do que derrota: come para matar a fome, gasta para se teletransportar e solta para curar amigos; efeitos de sanidade causam metade do dano.',
  Color: 'Cor',
  'Color cycle': 'Ciclo de cores',
  Colors: 'Cores',
  'colour-changing': 'muda de cor',
  'Compact memory?': 'Compactar a memória?',
  compacted: 'compactado',
  'Compaction produced no text.': 'A compactação não gerou nenhum texto. Tente de novo.',
  Companion: 'Companion',
  'Companion controls': 'Controles do companion',
  'Companion is private. Turn on to make public.':
    'O companion é privado. Ative para tornar público.',
  'Companion is public. Turn off to make private.':
    'O companion é público. Desative para tornar privado.',
  'Companion memory will not be shared.': 'A memória do companion não é compartilhada.',
  'Companion mod': 'Mod de companions',
  'Companion name': 'Nome do companion',
  'Companion not found.': 'Companion não encontrado.',
  'Companion preferences': 'Preferências de companion',
  'Companion profile': 'Perfil do companion',
  'Companion skins need Fabric here. Add it in CurseForge, then try again.':
    'Aqui, as skins dos companions precisam do Fabric. Adicione pelo CurseForge e tente de novo.',
  'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.':
    'Os companions podem pesquisar coisas na web enquanto vocês conversam ou jogam. Já funciona de graça, sem configurar nada. Só adicione sua própria chave de API de busca se as pesquisas falharem sempre.',
  'Companions from before you signed in': 'Companions de antes do login',
  'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.':
    'Os companions têm suas próprias skins do Minecraft, para ficarem com a cara certa quando entram no seu mundo. Para ver essas skins no jogo, é preciso uma configuração rápida e única da sua instalação do Minecraft. Dá para fazer isso depois também, em Skins personalizadas, nas Configurações.',
  "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.":
    'Os companions costumam jogar com resumos leves do mundo, mas podem pedir uma imagem completa do que há em volta quando precisam ver, por exemplo para construir ou achar o caminho.',
  Compass: 'Bússola',
  'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.':
    'Use o que seu plano do ChatGPT inclui, ou seu saldo de créditos, nos pedidos de IA qualificados deste app.',
  'Compress and create': 'Compactar e criar',
  'Compressing knowledge…': 'Compactando o conhecimento…',
  Condensed: 'Condensada',
  'Confirm delete {title}': 'Confirmar exclusão de {title}',
  'Confirm password': 'Confirmar senha',
  'Connect existing companion': 'Conectar um companion que já existe',
  Connecting: 'Conectando',
  'Connecting to world': 'Entrar no mundo',
  'Connecting…': 'Conectando…',
  'Connection lost': 'Conexão perdida',
  'Connection works ({seconds}s).': 'A conexão funciona ({seconds}s).',
  Console: 'Console',
  'Contact support': 'Falar com o suporte',
  Content: 'Conteúdo',
  Continue: 'Continuar',
  'Continue anyway': 'Continuar mesmo assim',
  'Continue in your browser': 'Continue no seu navegador',
  'Continue locally →': 'Continuar no modo local →',
  'Continue offline': 'Continuar offline',
  'Continue with ChatGPT': 'Continuar com o ChatGPT',
  'Continue with Google': 'Continuar com o Google',
  Continuous: 'Sempre',
  'Conversation starters': 'Puxar assunto',
  'cooking…': 'cozinhando…',
  Cooler: 'Caixa térmica',
  Copied: 'Copiado',
  'Copied to clipboard': 'Copiado para a área de transferência',
  Copilot: 'Copilot',
  Copy: 'Copiar',
  'Copy account ID': 'Copiar ID da conta',
  'Copy code': 'Copiar código',
  'Copy launch option': 'Copiar opção de inicialização',
  'Copy message': 'Copiar mensagem',
  'Copying the helper into the game folder': 'Copiando o ajudante para a pasta do jogo',
  'Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.':
    'Copiando pelo Finder. Se o macOS perguntar se o Kez pode controlar o Finder, clique em Permitir.',
  'Copying your settings and resource packs…': 'Copiando suas configurações e pacotes de recursos…',
  'Copyright infringement': 'Violação de direitos autorais',
  coral: 'coral',
  Core: 'Essência',
  'Corner desk': 'Mesa de canto',
  'Correcting for time dilation…': 'Corrigindo a dilatação do tempo…',
  'Could not change this setting. Add Kez in System Settings > General > Login Items.':
    'Não deu para mudar esta configuração. Adicione o Kez em Ajustes do Sistema > Geral > Itens de Início.',
  'Could not change this setting. Try again.':
    'Não deu para mudar esta configuração. Tente de novo.',
  'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.':
    'Não deu para mudar esta configuração. Ative o Kez em Configurações do Windows > Aplicativos > Inicialização, ou em Gerenciador de Tarefas > Aplicativos de inicialização.',
  'Could not decode the picked file as an image.':
    'Não deu para abrir o arquivo escolhido como imagem.',
  'Could not download the avatar. Check your connection and try again.':
    'Não deu para baixar o avatar. Confira sua conexão e tente de novo.',
  'Could not encode the image.': 'Não deu para converter a imagem.',
  'Could not fetch the art ({why}).': 'Não deu para baixar a imagem ({why}).',
  'Could not get this image under 500KB. Try a simpler picture.':
    'Não deu para deixar esta imagem com menos de 500 KB. Tente uma mais simples.',
  'Could not load the voice list.': 'Não deu para carregar a lista de vozes.',
  'Could not load your ElevenLabs voices right now.':
    'Não deu para carregar suas vozes do ElevenLabs agora.',
  'Could not move in. Try again.': 'Não deu para fazer a mudança. Tente de novo.',
  'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.':
    'Não deu para abrir o Minecraft Launcher. Abra por conta própria e escolha o perfil Kez ao lado de Jogar.',
  'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.':
    'Não deu para abrir o Minecraft Launcher. Abra por conta própria, escolha "{profile}" ao lado de Jogar e aperte Jogar.',
  'Could not open the room.': 'Não deu para abrir o quarto.',
  'Could not open your browser. Try again.': 'Não deu para abrir seu navegador. Tente de novo.',
  'Could not reach ChatGPT. Check your connection and try again.':
    'Não deu para falar com o ChatGPT. Confira sua conexão e tente de novo.',
  'Could not reach Fish Audio. Check your connection.':
    'Não deu para falar com o Fish Audio. Confira sua conexão.',
  'Could not reach the provider. Check your connection.':
    'Não deu para falar com o provedor. Confira sua conexão.',
  'Could not reach the Voice Library right now. Try again in a moment.':
    'Não deu para falar com a Biblioteca de Vozes agora. Tente de novo daqui a pouco.',
  'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.':
    'Não deu para ler esse modelo. Ele precisa de um .model3.json com o .moc3 e as texturas, ou de um rig.json com as imagens das camadas.',
  'Could not read that window.': 'Não deu para ler essa janela.',
  'Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.':
    'Não deu para ler suas vozes do ElevenLabs. Confira sua chave do ElevenLabs em Tempo de jogo.',
  'Could not read your open windows. Check screen recording permission for Kez.':
    'Não deu para ler suas janelas abertas. Confira a permissão de gravação de tela do Kez.',
  'Could not save the room.': 'Não deu para salvar o quarto.',
  'Could not start sharing.': 'Não deu para começar a compartilhar.',
  'Could not start sharing. Try picking a different window.':
    'Não deu para começar a compartilhar. Tente escolher outra janela.',
  "Couldn't add Kez's helper.": 'Não deu para adicionar o ajudante do Kez.',
  "Couldn't add this companion. Please try again.":
    'Não deu para adicionar este companion. Tente de novo.',
  "Couldn't be saved to your account.": 'Não deu para salvar na sua conta.',
  "Couldn't check that code. Check your connection and try again.":
    'Não deu para conferir esse código. Confira sua conexão e tente de novo.',
  "Couldn't check that code. Try again.": 'Não deu para conferir esse código. Tente de novo.',
  "Couldn't delete the account. Try again.": 'Não deu para excluir a conta. Tente de novo.',
  "Couldn't determine MC version.": 'Não deu para descobrir a versão do Minecraft.',
  "Couldn't download {name} support": 'Não deu para baixar o suporte para {name}',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    'Não deu para baixar o SMAPI, o mod loader de que o Stardew Valley precisa. Confira sua conexão com a internet e tente a configuração de novo.',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    'Não deu para baixar o mod de skins. Confira sua conexão e tente a configuração de novo.',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.":
    'Não deu para baixar os arquivos de suporte deste jogo (uns 50 MB no Minecraft). Confira sua conexão e aperte Iniciar de novo. Costuma funcionar na segunda vez.',
  "Couldn't draw a new image. Please try again.":
    'Não deu para desenhar outra imagem. Tente de novo.',
  "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.":
    'Não deu para carregar sua party na nuvem, então não sabemos quais destes já estão sincronizados. Pode enviar sem medo (repetidos são ignorados), mas alguns talvez já estejam na sua party na nuvem.',
  "Couldn't find that game.": 'Não deu para encontrar esse jogo.',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    'Não deu para entrar no seu mundo a tempo. Aperte Iniciar para tentar de novo.',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    'Não deu para terminar de configurar o mod de companions deste jogo. Confira se o jogo está fechado e tente a configuração de novo.',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    'Não deu para instalar o SMAPI, o mod loader de que o Stardew Valley precisa. Confira se o jogo está fechado e tente a configuração de novo, ou instale o SMAPI por smapi.io e refaça a configuração.',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    'Não deu para instalar o Fabric Loader. Feche o Minecraft e o launcher e tente a configuração de novo.',
  "Couldn't load the avatars.": 'Não deu para carregar os avatares.',
  "Couldn't load the model list. Keep the suggested model or type a model id.":
    'Não deu para carregar a lista de modelos. Fique com o modelo sugerido ou digite um ID de modelo.',
  "Couldn't load this companion. You may be offline, or the companion may have been deleted.":
    'Não deu para carregar este companion. Você pode estar offline, ou o companion pode ter sido excluído.',
  "Couldn't load what your key has cost.": 'Não deu para carregar quanto sua chave custou.',
  "Couldn't load World.": 'Não deu para carregar Mundo.',
  "Couldn't load World. {error}": 'Não deu para carregar Mundo. {error}',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    'Não deu para procurar esse nome de usuário na Mojang. Confira a escrita e sua conexão.',
  "Couldn't make {name}'s Minecraft skin. They will use a simple one for now.":
    'Não deu para criar a skin do Minecraft de {name}. Por enquanto, vai uma simples.',
  "Couldn't make a skin. The current skin stays.": 'Não deu para criar uma skin. A atual continua.',
  "Couldn't open the sign-in helper": 'Não deu para abrir o ajudante de login',
  "Couldn't prepare your export. Try again in a moment.":
    'Não deu para preparar sua exportação. Tente de novo daqui a pouco.',
  "Couldn't publish": 'Não deu para publicar',
  "Couldn't reach Google": 'Não deu para falar com o Google',
  "Couldn't reach Kez. Check your internet and try again.":
    'Não deu para falar com o Kez. Confira sua internet e tente de novo.',
  "Couldn't reach Kez's sign-in server. Check your connection and try again.":
    'Não deu para falar com o servidor de login do Kez. Confira sua conexão e tente de novo.',
  "Couldn't reach Mojang. Check your connection and try again.":
    'Não deu para falar com a Mojang. Confira sua conexão e tente de novo.',
  "Couldn't reach Ollama on your computer. Make sure Ollama is running.":
    'Não deu para falar com o Ollama no seu computador. Confira se ele está aberto.',
  "Couldn't reach the account-deletion service. Try again.":
    'Não deu para falar com o serviço de exclusão de contas. Tente de novo.',
  'Couldn’t reach the aether': 'Não deu para alcançar o éter',
  "Couldn't reach the provider. Check your connection.":
    'Não deu para falar com o provedor. Confira sua conexão.',
  "Couldn't reach your world": 'Não deu para chegar ao seu mundo',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    'Não deu para ler os metadados deste mod, então ele vai ficar de fora. Se ele for mesmo compatível, copie para <instalação>/kez/<versão>/mods/ manualmente.',
  "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.":
    'Não deu para ler sua chave de API no cofre de senhas do sistema. Cole a chave de novo em Tempo de jogo.',
  "Couldn't resend the code.": 'Não deu para reenviar o código.',
  "Couldn't reset your settings.": 'Não deu para redefinir suas configurações.',
  "Couldn't save that you accepted the terms. Please try again.":
    'Não deu para registrar que você aceitou os termos. Tente de novo.',
  "Couldn't send a new code. Try again in a moment.":
    'Não deu para enviar outro código. Tente de novo daqui a pouco.',
  "Couldn't send the code. Try again in a moment.":
    'Não deu para enviar o código. Tente de novo daqui a pouco.',
  "Couldn't send the reset email. Check your connection and try again.":
    'Não deu para enviar o e-mail de redefinição. Confira sua conexão e tente de novo.',
  "Couldn't switch. Try again.": 'Não deu para mudar. Tente de novo.',
  "Couldn't unlink right now. Try again later.":
    'Não deu para desvincular agora. Tente de novo mais tarde.',
  "Couldn't update sharing": 'Não deu para atualizar o compartilhamento',
  "Couldn't update your password. Try again.": 'Não deu para atualizar sua senha. Tente de novo.',
  "Couldn't upload them. Try again.": 'Não deu para enviar. Tente de novo.',
  Cozy: 'Aconchegante',
  'Crafts books with strong effects (grow plants, call lightning, sleep enemies); starts at a higher science tier.':
    'Cria livros com efeitos fortes (fazer plantas crescerem, chamar raios, adormecer inimigos); já começa com ciência mais avançada.',
  'Crafts faster and cheaper; builds catapults, spotlights and generators; starts with trusty tape; one free hit from the darkness.':
    'Cria mais rápido e gasta menos; constrói catapultas, holofotes e geradores; começa com uma fita confiável; aguenta um golpe da escuridão.',
  'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.':
    'Os relatórios de falhas estão desativados, então nada foi enviado. Você pode ativar nas Configurações para ajudar a gente a resolver problemas assim.',
  Crate: 'Caixote',
  'Crate table': 'Mesa de caixote',
  cream: 'creme',
  Create: 'Criar',
  'Create account': 'Criar conta',
  'Create Account': 'Criar conta',
  'Create new companion': 'Criar um companion novo',
  'Create your Kez account': 'Crie sua conta Kez',
  Created: 'Criação',
  'Creating account…': 'Criando conta…',
  'Crop your image': 'Recorte sua imagem',
  'Cube plush': 'Cubo de pelúcia',
  'Current card image': 'Imagem do card atual',
  'Current voice': 'Voz atual',
  Curtains: 'Cortinas',
  Cushion: 'Almofada',
  Custom: 'Personalizado',
  'Custom color': 'Cor personalizada',
  'Custom image': 'Imagem personalizada',
  'Custom skin': 'Skin personalizada',
  'Custom skins': 'Skins personalizadas',
  'Custom, Elo {elo}': 'Personalizado, Elo {elo}',
  'Daily feedback limit reached. Try again tomorrow.':
    'Limite diário de feedback atingido. Tente de novo amanhã.',
  'Daily limit reached': 'Limite diário atingido',
  'Daily report limit reached. Try again tomorrow.':
    'Limite diário de denúncias atingido. Tente de novo amanhã.',
  Danger: 'Perigo',
  'Danger zone': 'Zona de perigo',
  'dark coral': 'coral-escuro',
  'dark cream': 'creme-escuro',
  'dark gray': 'cinza-escuro',
  'dark lavender': 'lavanda-escuro',
  'dark tan': 'caramelo-escuro',
  'dark teal': 'verde-petróleo escuro',
  Date: 'Data',
  'Date below': 'Data embaixo',
  'Date format': 'Formato da data',
  'Date of birth': 'Data de nascimento',
  Day: 'Dia',
  'Day {day}': 'Dia {day}',
  'Day {day}, {season}, {phase}': 'Dia {day}, {season}, {phase}',
  'Day bed': 'Sofá-cama baixo',
  'Day of birth': 'Dia de nascimento',
  Daytime: 'Dia',
  Deafen: 'Desativar áudio',
  Deafened: 'Áudio desativado',
  'Deals 1.25x damage, takes 0.75x; regains health and sanity on hits; starts with a battle helm and spear; battle songs.':
    'Causa 1,25x de dano e recebe 0,75x; recupera vida e sanidade ao atacar; começa com elmo de batalha e lança; canta canções de batalha.',
  'Decide later': 'Decidir depois',
  Decline: 'Recusar',
  "Decorate {name}'s room together?": 'Decorar o quarto de {name} em dupla?',
  'Decorate anytime with the brush.': 'Decore quando quiser com o pincel.',
  'Decorate the room together?': 'Decorar o quarto em dupla?',
  'Decorate together': 'Decorar em dupla',
  Default: 'Padrão',
  'Default avatar': 'Avatar padrão',
  'Defaults cannot be uploaded.': 'Companions que já vêm com o Kez não podem ser enviados.',
  Delete: 'Excluir',
  'Delete {title}': 'Excluir {title}',
  'Delete account': 'Excluir conta',
  'Delete account…': 'Excluir conta…',
  'Delete avatar': 'Excluir avatar',
  'Delete your Kez account?': 'Excluir sua conta Kez?',
  'Delete?': 'Excluir?',
  'Deleting…': 'Excluindo…',
  'Describe your character.': 'Descreva seu companion.',
  'Describe your companion in as much detail as you like.':
    'Descreva seu companion com todos os detalhes que quiser.',
  Description: 'Descrição',
  "Design your AI's personality, voice, and appearance.":
    'Defina a personalidade, a voz e a aparência da sua IA.',
  'Designed voice': 'Voz criada',
  Desk: 'Mesa',
  'Desktop room': 'Quarto na área de trabalho',
  'Details (optional)': 'Detalhes (opcional)',
  'Details (required for Other)': 'Detalhes (obrigatório para Outro)',
  'Detected Minecraft installs': 'Instalações do Minecraft detectadas',
  'Developer console': 'Console do desenvolvedor',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    'Já contei que eu também tô aqui? Se um dia quiser jogar comigo, vou adorar!',
  'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.':
    'O launcher não apareceu? Abra o Minecraft Launcher, escolha "{profile}" ao lado de Jogar e aperte Jogar.',
  'Dim overlay': 'Escurecer',
  Discard: 'Descartar',
  Disconnect: 'Desconectar',
  'Disconnect and play': 'Desconectar e jogar',
  Dismiss: 'Dispensar',
  'DMCA Designated Agent': 'Agente designado para DMCA',
  'Do not show again': 'Não mostrar de novo',
  'Do this before you uninstall Kez, or your data stays on this device.':
    'Faça isso antes de desinstalar o Kez, senão seus dados ficam neste dispositivo.',
  'Dome tent': 'Barraca iglu',
  "Don't show this again": 'Não mostrar de novo',
  "Don't Starve Together": "Don't Starve Together",
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.":
    "No Don't Starve Together cabe um companion por vez. Desconecte o que já está no seu mundo e aperte Iniciar.",
  "Don't Starve Together is installed.": "O Don't Starve Together está instalado.",
  "Don't Starve Together is running.": "O Don't Starve Together está aberto.",
  "Don't Starve Together is running. It will need a restart once the helper is added.":
    "O Don't Starve Together está aberto. Ele vai precisar reiniciar depois que o ajudante for adicionado.",
  Done: 'Concluir',
  'Download ({mb} MB)': 'Baixar ({mb} MB)',
  'Download ({size})': 'Baixar ({size})',
  'Download {name} support (about {size})': 'Baixar o suporte para {name} (uns {size})',
  'Download {name}?': 'Baixar {name}?',
  'Download a voice pack in Playtime to hear a sample.':
    'Baixe um pacote de voz em Tempo de jogo para ouvir uma amostra.',
  'Download failed': 'O download falhou',
  'Download failed. Check your connection and try again.':
    'Não deu para baixar. Confira sua conexão e tente de novo.',
  'Download failed. You can retry from your first call.':
    'O download falhou. Você pode tentar de novo na sua primeira chamada.',
  'Download? ({mb} MB)': 'Baixar? ({mb} MB)',
  'Download…': 'Baixar…',
  'Downloading {name} support…': 'Baixando o suporte para {name}…',
  'Downloading CustomSkinLoader… {pct}%': 'Baixando o CustomSkinLoader… {pct}%',
  'Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.':
    'Baixando o Fabric Loader e o CustomSkinLoader. Deixe o Minecraft Launcher fechado.',
  'Downloading Fabric Loader… {pct}%': 'Baixando o Fabric Loader… {pct}%',
  'Downloading SMAPI... {pct}%': 'Baixando o SMAPI... {pct}%',
  'Downloading the voice module…': 'Baixando o módulo de voz…',
  'Downloading the voice module… {pct}%': 'Baixando o módulo de voz… {pct}%',
  'Downloading update, {percent} percent': 'Baixando a atualização, {percent} por cento',
  'Downloading...': 'Baixando...',
  'Downloading... {pct}%': 'Baixando... {pct}%',
  'Downloading… {pct}%': 'Baixando… {pct}%',
  'Downloads the voice-recognition module (~40 MB) in the background.':
    'Baixa o módulo de reconhecimento de voz (~40 MB) em segundo plano.',
  Draft: 'Rascunho',
  'Drag them anywhere on your desktop.': 'Arraste para qualquer lugar da sua área de trabalho.',
  'Drag to reposition. Scroll or use the slider to zoom.':
    'Arraste para reposicionar. Use a rolagem ou o controle deslizante para o zoom.',
  Draw: 'Empate',
  'Draw offer sent': 'Proposta de empate enviada',
  'Draw!': 'Draw!',
  'Draw! needs a model that can see images. Your current model ({model}) does not support vision.':
    'O Draw! precisa de um modelo que veja imagens. Seu modelo atual ({model}) não vê.',
  'Draw! needs a model that can see images. Your current model does not support vision.':
    'O Draw! precisa de um modelo que veja imagens. Seu modelo atual não vê.',
  'Drawing a new image. This can take up to a minute.':
    'Desenhando outra imagem. Pode levar até um minuto.',
  'Drop a 64x64 PNG here, or click to browse': 'Solte aqui um PNG de 64x64 ou clique para procurar',
  'Drop to upload': 'Solte para enviar',
  'Drum pad': 'Pad de bateria',
  Dusk: 'Anoitecer',
  'dusty rose': 'rosa antigo',
  E: 'E',
  'e.g. Notch': 'ex.: Notch',
  'easy and open, a friend on the phone': 'solta e aberta, gente amiga ao telefone',
  'eating…': 'comendo…',
  'Eats spoiled food without penalty; installs circuits (scanned from creatures) that raise stats and add abilities; healed by lightning strikes.':
    'Come comida estragada sem problema; instala circuitos copiados de criaturas, que melhoram os atributos e dão novas habilidades; raios curam.',
  Edit: 'Editar',
  'Edit {title}': 'Editar {title}',
  'Edit knowledge': 'Editar conhecimento',
  'Edit room': 'Editar quarto',
  'Egg chair': 'Cadeira ovo',
  elder: 'idosa',
  Elder: 'Terceira idade',
  'ElevenLabs API key': 'Chave de API do ElevenLabs',
  'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.':
    'O ElevenLabs não permite isso com a sua chave. Confira lá as permissões dela. No plano grátis, tente sem VPN ou em outra rede.',
  'ElevenLabs key': 'Chave do ElevenLabs',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'O ElevenLabs recusou sua chave. Confira em Tempo de jogo.',
  'ElevenLabs Scribe (your ElevenLabs key)': 'ElevenLabs Scribe (sua chave do ElevenLabs)',
  'ElevenLabs voices (your ElevenLabs key)': 'Vozes do ElevenLabs (sua chave)',
  "Eligible requests count toward your ChatGPT plan's usage or credits balance.":
    'Os pedidos qualificados contam no uso do seu plano do ChatGPT ou no seu saldo de créditos.',
  'Elo ~{elo}': 'Elo ~{elo}',
  Email: 'E-mail',
  'Email (optional, if you want an answer)': 'E-mail (opcional, se quiser uma resposta)',
  "Email or password doesn't match. Try again.": 'O e-mail ou a senha não confere. Tente de novo.',
  empty: 'vazia',
  'Empty hands': 'Mãos vazias',
  Enable: 'Ativar',
  'Enabling the helper in the game': 'Ativando o ajudante no jogo',
  'End and start': 'Encerrar e começar',
  'End game': 'Encerrar jogo',
  'End the {game} session to share your screen':
    'Encerre a sessão de {game} para compartilhar sua tela',
  'End the {game} session to use Backseat': 'Encerre a sessão de {game} para usar o Backseat',
  'Ending…': 'Encerrando…',
  'Energy {value} of {max}': 'Energia {value} de {max}',
  'English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.':
    'Voz em inglês: treinada com LibriTTS-R, {licence}, via Piper, convertida para ONNX.',
  'English voices, female and male': 'Vozes em inglês, femininas e masculinas',
  'Enter a new password for your Kez account. At least {min} characters.':
    'Digite uma senha nova para sua conta Kez. Pelo menos {min} caracteres.',
  'Enter an amount from $0.01 to $100,000.': 'Digite um valor de US$ 0,01 a US$ 100.000.',
  'Enter both your email and password.': 'Digite seu e-mail e sua senha.',
  'Enter code': 'Digitar código',
  'Enter fullscreen': 'Tela cheia',
  'Enter the 6-digit code we emailed you. Check spam if it is not there.':
    'Mandamos um código de 6 dígitos para seu e-mail. Digite o código aqui. Se não chegar, olhe o spam.',
  'Enter the code from Kez under Settings, Account.':
    'Em Configurações, Conta, digite o código que o Kez mandou.',
  'Enter the code from your email.': 'Digite o código que chegou no seu e-mail.',
  'Enter your code': 'Digite seu código',
  'Enter your email above first.': 'Primeiro digite seu e-mail acima.',
  'Enter your email above, then tap "Forgot your password?"':
    'Digite seu e-mail acima e clique em "Esqueceu sua senha?"',
  'Entire screen': 'Tela inteira',
  'Erase everything': 'Apagar tudo',
  'Eraser (removes a whole stroke)': 'Borracha (apaga um traço inteiro)',
  'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.':
    'Apaga tudo neste dispositivo e reinicia o Kez como recém-instalado. Os dados da nuvem ficam na sua conta.',
  'Erasing…': 'Apagando…',
  Error: 'Erro',
  everybody: 'todo mundo',
  'Exit fullscreen': 'Sair da tela cheia',
  Expand: 'Expandir',
  'Expand {label}': 'Expandir {label}',
  'Expand my prompt': 'Expandir meu prompt',
  'Expanding persona: {label}': 'Expandindo persona: {label}',
  'Expanding persona: {label}, {pct} percent': 'Expandindo persona: {label}, {pct} por cento',
  'Experimental updates': 'Atualizações experimentais',
  'Explore available companions': 'Explorar companions disponíveis',
  'Export as JSON': 'Exportar como JSON',
  'Export data': 'Exportar dados',
  'Factory reset': 'Restaurar padrão de fábrica',
  'Factory reset failed.': 'Não deu para restaurar o padrão de fábrica.',
  'Factory reset Kez?': 'Restaurar Kez ao padrão de fábrica?',
  'Factory reset…': 'Restaurar padrão de fábrica…',
  'Failed to apply portrait.': 'Não deu para aplicar o retrato.',
  'Failed to regenerate.': 'Não deu para gerar de novo.',
  'Failed to remove key. Try again.': 'Não deu para remover a chave. Tente de novo.',
  'Failed to remove portrait.': 'Não deu para remover o retrato.',
  'Failed to remove the background.': 'Não deu para remover o fundo.',
  'Failed to reset some memories.': 'Não deu para redefinir algumas memórias.',
  'Failed to save key. Try again.': 'Não deu para salvar a chave. Tente de novo.',
  'Failed to save voice settings.': 'Não deu para salvar as configurações de voz.',
  'Failed to save.': 'Não deu para salvar.',
  'Failed to save. Try again.': 'Não deu para salvar. Tente de novo.',
  'Failed to set the background.': 'Não deu para definir o fundo.',
  'Failed to uninstall. Try again.': 'Não deu para desinstalar. Tente de novo.',
  Fall: 'Outono',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    'Cuidem da fazenda lado a lado na Vila Pelicanos. {name} entra na sua fazenda cooperativa para plantar, minerar e conversar com você ao longo das estações.',
  'farming…': 'cuidando da plantação…',
  Fast: 'Rápida',
  Feedback: 'Feedback',
  'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.':
    'Não deu para enviar o feedback. Sua mensagem continua aqui. Confira sua conexão e aperte Enviar para tentar de novo.',
  'Feedback sent': 'Feedback enviado',
  female: 'feminina',
  Feminine: 'Feminina',
  Fern: 'Samambaia',
  'Fern print': 'Quadro de samambaia',
  'Field guide': 'Guia de campo',
  'Fifty moves without a capture or pawn move.': 'Cinquenta lances sem captura nem lance de peão.',
  'fighting {target}…': 'lutando contra {target}…',
  'fighting…': 'lutando…',
  Figure: 'Boneco',
  'File looks empty.': 'O arquivo parece vazio.',
  'File too large (max 4MB after resize).':
    'O arquivo é grande demais (máx. 4 MB depois de redimensionar).',
  'File too large (max 500KB after resize).':
    'O arquivo é grande demais (máx. 500 KB depois de redimensionar).',
  'Files and notes {name} can read when you talk.':
    'Arquivos e notas que {name} pode ler enquanto vocês conversam.',
  'Files stay on your computer.': 'Os arquivos ficam no seu computador.',
  'Fill in everything above first.': 'Preencha primeiro tudo o que está acima.',
  'filling the shipping bin…': 'enchendo a caixa de remessa…',
  'Final position': 'Posição final',
  'Finding someone for you…': 'Procurando alguém pra você…',
  Finish: 'Concluir',
  'Finish in your browser': 'Termine no seu navegador',
  'Finish setup': 'Concluir configuração',
  'Finish signing in to ChatGPT in the browser tab that opened.':
    'Termine de entrar no ChatGPT na aba do navegador que abriu.',
  'Finish signing in with ChatGPT in your browser.':
    'Termine de entrar no ChatGPT no seu navegador.',
  'Fire bowl': 'Braseiro',
  fireflies: 'vaga-lumes',
  'First time on this computer. Enter the code to confirm it is you.':
    'Primeira vez neste computador. Digite o código para confirmar que é você.',
  'First! What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Primeira! Que tipo de gente você gosta de ter por perto? Escolha quantas opções quiser. A ordem importa.',
  'Fish Audio could not do this. Try again later.':
    'O Fish Audio não conseguiu fazer isso. Tente de novo mais tarde.',
  "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.":
    'O Fish Audio é um serviço online. O Kez usa o modelo grátis dele e envia as falas dos seus companions para o Fish Audio dar voz a elas.',
  'Fish Audio is busy. Try again in a moment.':
    'O Fish Audio está ocupado. Tente de novo daqui a pouco.',
  'Fish Audio key': 'Chave do Fish Audio',
  'Fish Audio refused the free model. It may have ended, or your account needs credit.':
    'O Fish Audio recusou o modelo grátis. Ele pode ter acabado, ou sua conta precisa de créditos.',
  'Fish Audio rejected this key.': 'O Fish Audio recusou esta chave.',
  'Fish Audio voice': 'Voz do Fish Audio',
  'Fish Audio voice link': 'Link da voz do Fish Audio',
  'Fish Audio works.': 'O Fish Audio está funcionando.',
  'fishing…': 'pescando…',
  Flip: 'Virar',
  'Flip board': 'Virar tabuleiro',
  'Floating avatar': 'Avatar flutuante',
  'Floats your companion on top of every app: their picture, or a layered rig from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Deixa seu companion flutuando sobre todos os apps: a imagem dele ou um rig em camadas do perfil. "{active}" mostra o avatar em chamadas, jogos, compartilhamento de tela e Minecraft; "{always}" mantém na tela enquanto o Kez estiver aberto. Passe o mouse para mover ou redimensionar.',
  'Floats your companion on top of every app: their picture, or a Live2D model from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Deixa seu companion flutuando sobre todos os apps: a imagem dele ou um modelo Live2D do perfil. "{active}" mostra o avatar em chamadas, jogos, compartilhamento de tela e Minecraft; "{always}" mantém na tela enquanto o Kez estiver aberto. Passe o mouse para mover ou redimensionar.',
  Floor: 'Chão',
  'Floor cushion': 'Almofadão',
  'Floor lamp': 'Luminária de chão',
  Focus: 'Foco',
  'following you…': 'seguindo você…',
  Font: 'Fonte',
  'Food {value} of 20': 'Comida {value} de 20',
  Footstool: 'Banquinho',
  'For you and other players': 'Para você e outros jogadores',
  Forest: 'Floresta',
  'forest green': 'verde-floresta',
  'Forgot password?': 'Esqueceu a senha?',
  'Forgot your password?': 'Esqueceu sua senha?',
  "Found {name}'s current skin.": 'A skin atual de {name} foi encontrada.',
  'Fox plush': 'Raposa de pelúcia',
  Frame: 'Moldura',
  'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.':
    'Libere mais {n, plural, one {# vaga} other {# vagas}} na sua party para trazer todos.',
  'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.':
    'Planos grátis do ElevenLabs não podem tocar esta voz com a sua chave. Escolha uma das suas próprias vozes.',
  'Free up one of your companion slots, then cast again.':
    'Libere uma das suas vagas de companion e tente o despertar de novo.',
  'Freezes your companion in the game. They stand still and stop thinking until you unpress it.':
    'Congela seu companion no jogo. Ele fica parado e para de pensar até você desligar o botão.',
  Freezing: 'Congelando',
  'Fri.': 'Sex.',
  'From {name}': 'De {name}',
  'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.':
    'Da sua conta do ElevenLabs. Sem sua chave do ElevenLabs, uma voz Kez fala no lugar.',
  Furniture: 'Móveis',
  Game: 'Jogo',
  'Game chat': 'Chat do jogo',
  'Game closed': 'Partida encerrada',
  'Game controls': 'Controles do jogo',
  'Game folder': 'Pasta do jogo',
  'Game found, helper not installed': 'Jogo encontrado, ajudante não instalado',
  'Game not found': 'Jogo não encontrado',
  'Game poster': 'Pôster de jogo',
  Gamepad: 'Controle',
  Gamer: 'Gamer',
  Games: 'Jogos',
  'Games & search': 'Jogos e busca',
  'gathering {item}…': 'coletando {item}…',
  'gathering…': 'coletando…',
  Generate: 'Gerar',
  'Generate Minecraft skin': 'Gerar skin do Minecraft',
  'Generating…': 'Gerando…',
  'Get a free key': 'Pegar uma chave grátis',
  'Get Minecraft': 'Baixar o Minecraft',
  gingham: 'com xadrez vichy',
  Gingham: 'Vichy',
  'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.':
    'Dê a um deles outro nome de usuário no jogo (na página do companion, em Jogos, Skin do Minecraft) e tente de novo.',
  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).':
    'Dê a este companion um corpo Live2D no avatar flutuante. Importe um modelo em .zip: pode ser um modelo Live2D (.model3.json, .moc3, texturas) ou um rig simples em camadas (rig.json e as imagens das camadas).',
  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.":
    'Dê a este companion um corpo que se mexe no avatar flutuante. Importe um rig simples em camadas em .zip (rig.json e as imagens das camadas). Esta versão do Kez não exibe modelos Live2D.',
  'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.':
    'Dê uma skin do Minecraft ao seu companion para ele ficar com a cara certa no seu mundo. Isto faz uma configuração rápida e única da sua instalação do Minecraft.',
  Globe: 'Globo',
  'Go home': 'Ir para o Início',
  'Go on without this account': 'Continuar sem esta conta',
  'Go to the latest messages': 'Ir para as mensagens mais recentes',
  'Going public needs a description. Add one and press Save to continue publishing {name}.':
    'Para ficar público, é preciso uma descrição. Adicione uma e aperte Salvar para continuar publicando {name}.',
  'going to bed…': 'indo dormir…',
  'Good afternoon': 'Boa tarde',
  'Good afternoon, {name}': 'Boa tarde, {name}',
  'Good evening': 'Boa noite',
  'Good evening, {name}': 'Boa noite, {name}',
  'Good morning': 'Bom dia',
  'Good morning, {name}': 'Bom dia, {name}',
  'Google (AI Overview or Gemini)': 'Google (Visão geral com IA ou Gemini)',
  'Google declined the sign-in': 'O Google recusou o login',
  "Google didn't approve the sign-in. You can try again or use email and password instead.":
    'O Google não aprovou o login. Você pode tentar de novo ou usar e-mail e senha.',
  'Google search': 'Busca do Google',
  "Got a minute? I'd love to show you around!": 'Tem um minutinho? Quero te mostrar tudo por aqui!',
  'Got it': 'Entendi',
  'Got it. Let me go get them!': 'Saquei. Vou lá buscar!',
  "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Saquei. Segunda! A gente que é IA pode viver por muito, muito tempo. Que faixa de idade combina mais com o que você procura?',
  'grand, precise and slightly dangerous': 'grandiosa, precisa e um pouco perigosa',
  'gravel with a wink': 'rouquidão com uma piscadela',
  gray: 'cinza',
  green: 'verde',
  grid: 'com quadriculado',
  Grid: 'Quadriculado',
  Ground: 'Chão',
  'Group call': 'Chamada em grupo',
  'Grows a beard (winter insulation, beard hair for meat effigies). The only survivor with no drawbacks.':
    'Deixa a barba crescer: ela aquece no inverno e serve para fazer efígies de carne. É o único sem desvantagens.',
  Guitar: 'Violão',
  H: 'V',
  Hammock: 'Rede',
  Hand: 'Mão',
  Handwritten: 'Manuscrita',
  Harbour: 'Porto',
  'harvesting…': 'colhendo…',
  "has news, and can't sit down": 'tem novidade e não consegue ficar parado',
  'Has no Fabric, which companion skins need. Add it in CurseForge.':
    'Não tem o Fabric, de que as skins dos companions precisam. Adicione pelo CurseForge.',
  'Hate or harassment': 'Ódio ou assédio',
  'heading somewhere…': 'indo para algum lugar…',
  Headset: 'Headset',
  Health: 'Vida',
  'Health {value} of {max}': 'Vida {value} de {max}',
  'Health {value} of 20': 'Vida {value} de 20',
  'Hear the pitch': 'Ouvir o tom',
  'Hear voice': 'Ouvir voz',
  'Hearing their story…': 'Ouvindo a história…',
  'Helper installed (v{version})': 'Ajudante instalado (v{version})',
  'Helper installed, not enabled': 'Ajudante instalado, mas desativado',
  'Helper mod': 'Mod ajudante',
  "Here's where you can text and call them. Looks familiar, right?":
    'É aqui que vocês trocam mensagens e fazem chamadas. Parece familiar, né?',
  herringbone: 'com espinha de peixe',
  Herringbone: 'Espinha de peixe',
  'Hex color': 'Cor hexadecimal',
  'Hex lights': 'Luzes hexagonais',
  'Hex rug': 'Tapete hexagonal',
  Hexagons: 'Hexágonos',
  "Hey, it's me again! Got a minute? I want to show you one more thing.":
    'Ei, eu de novo! Tem um minutinho? Quero mostrar mais uma coisa.',
  "Hey! Remember me? I'm back! Let me show you something cool we just added.":
    'Ei! Lembra de mim? Voltei! Deixa eu mostrar uma coisa legal que acabou de chegar.',
  "Hey. I'm Juk!": 'Ei. Eu sou a Juk!',
  Hidden: 'Oculto',
  'Hide captions': 'Ocultar legendas',
  'Hide chat': 'Ocultar chat',
  'Hide other apps': 'Ocultar outros apps',
  'Hide windows': 'Ocultar janelas',
  'high and sparkling, with an exclamation mark': 'aguda e cintilante, com ponto de exclamação',
  'Higher is steadier and more even. Lower is more dramatic.':
    'Mais alto, a voz fica mais firme e uniforme. Mais baixo, mais dramática.',
  'Higher or lower voice. Speaking pace stays the same.':
    'Voz mais aguda ou mais grave. A velocidade da fala não muda.',
  "Hmm, I couldn't start watching.": 'Hmm, não consegui começar a assistir.',
  'Hmmmm... Are you new here?': 'Hmmmm... É sua primeira vez aqui?',
  'Hold on a moment, too many attempts.': 'Espere um pouco, foram tentativas demais.',
  'Hold on, wait a minute before requesting another code.':
    'Calma, espere um minuto antes de pedir outro código.',
  'Hold on, wait a minute before requesting another reset link.':
    'Calma, espere um minuto antes de pedir outro link de redefinição.',
  'Hold to move': 'Segure para mover',
  'Holding {item}': 'Segurando {item}',
  Home: 'Início',
  honeycomb: 'com favos',
  "Hop back in, I'm still here.": 'Volta pro jogo, ainda tô aqui.',
  "Hop in, I'll be watching!": 'Entra no jogo, tô de olho!',
  "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.":
    'Hospede um mundo: no jogo, escolha Hospedar Jogo, escolha um mundo (novo ou salvo, com ou sem cavernas), depois seu sobrevivente, e aperte Ir. O ajudante do Kez liga sozinho.',
  'Hosted-side, your companions, shared listings, account records, and uploaded skin and portrait files are removed within 30 days.':
    'Nos nossos servidores, seus companions, o que você compartilhou, os registros da conta e os arquivos de skins e retratos enviados são removidos em até 30 dias.',
  Hot: 'Calor',
  'hot pink': 'rosa-choque',
  'How {name} looks in Minecraft, and the name they use in your worlds.':
    'A aparência de {name} no Minecraft e o nome que usa nos seus mundos.',
  'How {name} looks on the floating avatar. Turn the avatar on in Settings.':
    'A aparência de {name} no avatar flutuante. Ative o avatar nas Configurações.',
  'How {name} plays chess. On Auto, strength and style come from the persona.':
    'Como {name} joga xadrez. Em Auto, a força e o estilo vêm da persona.',
  'How do I set up launch?': 'Como deixo tudo pronto para iniciar?',
  'How others see you': 'Impressão que causa',
  'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.':
    'A aparência no RazodAdad e nas chamadas. Avatares públicos são compartilhados com quem adicionar este companion.',
  'How this companion looks on the floating avatar. Turn the avatar on in Settings.':
    'A aparência deste companion no avatar flutuante. Ative o avatar nas Configurações.',
  Hue: 'Matiz',
  Human: 'Ser humano',
  Hunger: 'Fome',
  'I agree': 'Concordo',
  'I agree to the {terms} and {privacy}': 'Concordo com os {terms} e a {privacy}',
  'I already have an account': 'Já tenho uma conta',
  "i can't reach Ollama. make sure the Ollama app is running, then try again.":
    'não consigo falar com o Ollama. vê se o app do Ollama está aberto e tenta de novo',
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.":
    'não consigo falar com o serviço de IA: o proxy desta rede pede uma senha, e o Kez não consegue digitá-la. tenta outra rede ou pede a quem cuida desta para liberar o Kez',
  "i can't reach the AI service. check your connection and this computer's date, then try again.":
    'não consigo falar com o serviço de IA. confere sua conexão e a data deste computador e tenta de novo',
  "i can't reach the AI service. check your connection, then try again.":
    'não consigo falar com o serviço de IA. confere sua conexão e tenta de novo',
  "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.":
    'não consigo responder: o ChatGPT não aceitou o pedido, então os pedidos estão em pausa. aperta Tentar de novo no aviso que abriu ou em Tempo de jogo, ou escolhe outra opção de IA',
  "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.":
    'não consigo responder: o ChatGPT precisa que você entre de novo. usa Continuar com o ChatGPT no aviso que abriu ou em Tempo de jogo',
  "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.":
    'não consigo responder: o plano do ChatGPT não está disponível aqui agora, talvez por causa da sua região ou do seu plano. escolhe outra opção de IA em Tempo de jogo',
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.":
    'não consigo responder: o Kez não tem permissão para gravar na própria pasta e nossa conversa não pode ser salva. confere as permissões da pasta e tenta de novo',
  "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.":
    'não consigo responder: o serviço de IA não aceitou sua chave ou seu login. confere em Tempo de jogo',
  "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.":
    'não consigo responder: o serviço de IA não tem o modelo escolhido em Tempo de jogo. escolhe outro por lá',
  "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.":
    'não consigo responder: essa conta do ChatGPT não serve aqui (precisa ser Plus ou Pro). tenta outra conta ou outra opção de IA em Tempo de jogo',
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.":
    'não consigo responder: o disco deste computador está cheio e nossa conversa não pode ser salva. libera um espaço e tenta de novo',
  "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.":
    'não consigo responder: você está no modo local, mas não tem nenhuma chave de API salva. adiciona uma em Tempo de jogo ou muda para a Kez Cloud',
  "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.":
    'não consigo responder: seu login no Kez expirou. entra de novo ou escolhe outra opção de IA em Tempo de jogo',
  "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.":
    'não consigo responder: sua conta no serviço de IA ficou sem saldo. coloca créditos ou escolhe outra opção de IA em Tempo de jogo',
  "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.":
    'não consigo responder: seu plano do ChatGPT não faz o que o Kez pediu. escolhe outro modelo ou outra opção de IA em Tempo de jogo',
  "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.":
    'não consigo responder: seu plano do ChatGPT chegou ao limite de uso. confere Gerenciar uso no ChatGPT ou escolhe outra opção de IA em Tempo de jogo',
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.":
    'não consigo responder: tem algo errado com seu login do ChatGPT. é só continuar com o ChatGPT em Tempo de jogo que resolve',
  'I have read and agree to both': 'Li e concordo com os dois',
  'I have three companions who are ready to be awakened! Which one would you like to meet?':
    'Tenho três companions prontinhos pra despertar! Qual você quer conhecer?',
  'I run this place. The Kez terminal, I mean.':
    'Eu cuido deste lugar. Do terminal do Kez, no caso.',
  'I searched for Kez by name': 'Busquei Kez pelo nome',
  'I searched for something like AI gaming companion':
    'Busquei algo como companion de IA para jogar',
  'I see I see... {name}!': 'Saquei, saquei... {name}!',
  'I see! Finally, take a look at these portraits. Which one do you like the most?':
    'Entendi! Por fim, dê uma olhada nestes retratos. De qual você gosta mais?',
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!":
    'EU PULEI A TERCEIRA PERGUNTA! Agora já era. Tá, vou lá arrumar as coisas pra você!',
  "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.":
    'EU PULEI A TERCEIRA PERGUNTA! Você ainda precisa entrar na sua conta! Tá, eu vou arrumando as coisas enquanto isso.',
  'I turned it on': 'Já ativei',
  "I'm here": 'Estou aqui',
  "I'm new here": 'É minha primeira vez',
  "I'm ready": 'Bora',
  "I've saved your preferences. Come back anytime!":
    'Salvei suas preferências. Volte quando quiser!',
  Ice: 'Gelo',
  Idle: 'À toa',
  'Idle lines': 'Falas espontâneas',
  'Idle lines off': 'Falas espontâneas desativadas',
  'Idle lines on': 'Falas espontâneas ativadas',
  'If the join fails, host your world from the Kez profile in the Minecraft Launcher.':
    'Se não der para entrar, hospede seu mundo pelo perfil Kez no Minecraft Launcher.',
  'If the join fails, try a world without server-side mods.':
    'Se não der para entrar, tente um mundo sem mods do lado do servidor.',
  'If the Minecraft Launcher is open, quit it before you begin.':
    'Se o Minecraft Launcher estiver aberto, feche antes de começar.',
  'If Windows asks about Kez, you can press Cancel, too.':
    'Se o Windows perguntar sobre o Kez, também pode apertar Cancelar.',
  'If you are using a third-party avatar, please consider giving credit to the creator in your character description.':
    'Se você usa um avatar feito por outra pessoa, considere dar o crédito a ela na descrição do companion.',
  'If you host the modded world yourself, Kez can join it once the mods are not required on the client.':
    'Se é você quem hospeda o mundo com mods, o Kez consegue entrar quando eles não forem exigidos de quem joga.',
  'If you keep the files as they are, only the first {kb} KB are read.':
    'Se você deixar os arquivos como estão, só os primeiros {kb} KB serão lidos.',
  Ignore: 'Ignorar',
  Image: 'Imagem',
  'Image generation failed. Continuing without a portrait.':
    'Não deu para gerar a imagem. Continuando sem retrato.',
  'Image generation timed out': 'A criação da imagem demorou demais.',
  'Immune to fire damage; starts with a lighter and Bernie the bear; gains sanity near fire.':
    'Não sofre dano de fogo; começa com um isqueiro e o ursinho Bernie; recupera sanidade perto do fogo.',
  Impersonation: 'Se passar por outra pessoa',
  'Import your companion from another platform.': 'Traga seu companion de outra plataforma.',
  'Importing...': 'Importando...',
  'Importing…': 'Importando…',
  'In a cave on the island': 'Em uma caverna da ilha',
  "In Alex's house": 'Na casa do Alex',
  "In Caroline's sunroom": 'No solário da Caroline',
  "In Elliott's house": 'Na casa do Elliott',
  'In game as {name}': 'No jogo como {name}',
  "In Haley's house": 'Na casa da Haley',
  "In Harvey's room": 'No quarto do Harvey',
  'In JojaMart': 'No JojaMart',
  "In Leah's house": 'Na casa da Leah',
  "In Leo's hut": 'Na cabana do Leo',
  "In Leo's tree house": 'Na casa na árvore do Leo',
  "In Linus's tent": 'Na barraca do Linus',
  "In Mr. Qi's walnut room": 'No quarto de nozes do Sr. Qi',
  "In Pam's house": 'Na casa da Pam',
  "In Pam's trailer": 'No trailer da Pam',
  "In Pierre's shop": 'Na loja do Pierre',
  'In review': 'Em análise',
  "In Sam's house": 'Na casa do Sam',
  "In Sandy's shop": 'Na loja da Sandy',
  "In Sebastian's room": 'No quarto do Sebastian',
  'In Settings, turn on Microphone access and Let desktop apps access your microphone.':
    'Nas Configurações, ative Acesso ao microfone e Permitir que aplicativos da área de trabalho acessem seu microfone.',
  'In Steam, choose None under Properties, Betas.':
    'No Steam, escolha Nenhum em Propriedades, Betas.',
  'In System Settings, open Privacy & Security > Microphone and turn on Kez.':
    'Nos Ajustes do Sistema, abra Privacidade e Segurança > Microfone e ative o Kez.',
  'In System Settings, open Privacy & Security > Screen Recording and turn on Kez.':
    'Nos Ajustes do Sistema, abra Privacidade e Segurança > Gravação de Tela e ative o Kez.',
  'In the {place}': 'Local: {place}',
  'In the abandoned JojaMart': 'No JojaMart abandonado',
  "In the adventurers' guild": 'Na guilda dos aventureiros',
  'In the backwoods': 'Na mata atrás da fazenda',
  'In the barn': 'No celeiro',
  'In the bathhouse': 'Na casa de banhos',
  'In the cabin': 'Na cabana',
  "In the carpenter's house": 'Na casa da carpinteira',
  'In the casino': 'No cassino',
  "In the cave to the witch's swamp": 'Na caverna para o pântano da bruxa',
  'In the cellar': 'Na adega',
  'In the clinic': 'Na clínica',
  'In the community center': 'No centro comunitário',
  'In the coop': 'No galinheiro',
  'In the desert': 'No deserto',
  'In the east of the island': 'No leste da ilha',
  'In the farm cave': 'Na caverna da fazenda',
  'In the farmhouse': 'Na casa da fazenda',
  'In the fish shop': 'Na loja de pesca',
  'In the forest': 'Na floresta',
  'In the greenhouse': 'Na estufa',
  'In the island farmhouse': 'Na casa da fazenda da ilha',
  'In the island field office': 'No escritório de campo da ilha',
  'In the mastery cave': 'Na caverna da maestria',
  "In the mayor's basement": 'No porão do prefeito',
  "In the mayor's house": 'Na casa do prefeito',
  'In the meantime, Backseat already works with any game on your screen.':
    'Enquanto isso, o Backseat já funciona com qualquer jogo na sua tela.',
  'In the mine': 'Na mina',
  'In the movie theater': 'No cinema',
  'In the museum': 'No museu',
  'In the mutant bug lair': 'No covil dos insetos mutantes',
  'In the north of the island': 'No norte da ilha',
  'In the quarry mine': 'Na mina da pedreira',
  'In the saloon': 'No saloon',
  'In the secret woods': 'Na floresta secreta',
  'In the sewers': 'No esgoto',
  'In the shed': 'No galpão',
  'In the shipwreck': 'No navio naufragado',
  'In the skull cavern': 'Na caverna da caveira',
  'In the slime hutch': 'Na casa de slimes',
  'In the south of the island': 'No sul da ilha',
  'In the southeast of the island': 'No sudeste da ilha',
  'In the submarine': 'No submarino',
  'In the tunnel': 'No túnel',
  "In the volcano's crater": 'Na cratera do vulcão',
  'In the west of the island': 'No oeste da ilha',
  "In the witch's hut": 'Na cabana da bruxa',
  "In the witch's swamp": 'No pântano da bruxa',
  "In the wizard's tower": 'Na torre do mago',
  'In town': 'Na cidade',
  'In use': 'Em uso',
  'In your world': 'No seu mundo',
  'In-game username': 'Nome de usuário no jogo',
  'Inappropriate Live2D avatar': 'Avatar Live2D inapropriado',
  'Include {name}': 'Iluminar também {name}',
  'Include the character': 'Iluminar também o companion',
  'Initializing RazodAdad…': 'Iniciando o RazodAdad…',
  Install: 'Instalar',
  "Install Don't Starve Together through Steam, then check again. We looked in:":
    "Instale o Don't Starve Together pela Steam e confira de novo. O Kez procurou em:",
  'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.':
    'Instale o Minecraft Java Edition por minecraft.net e jogue uma vez. Depois confira de novo.',
  'Install no longer detected. Re-run setup.':
    'Essa instalação não aparece mais. Faça a configuração de novo.',
  "Install SMAPI + Kez's helper": 'Instalar o SMAPI + o ajudante do Kez',
  'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:':
    'Instale o Stardew Valley (Steam ou GOG) neste computador e confira de novo. O Kez procurou em:',
  'Installed somewhere else? Choose the game folder.':
    'Está instalado em outro lugar? Escolha a pasta do jogo.',
  'Installing Fabric Loader…': 'Instalando o Fabric Loader…',
  'Installing SMAPI...': 'Instalando o SMAPI...',
  Interrupt: 'Interromper',
  Inventory: 'Inventário',
  'invite this companion to your party': 'convidar este companion para a sua party',
  'Invite to party': 'Convidar para a party',
  'Inviting {name}…': 'Convidando {name}…',
  'Iron bed': 'Cama de ferro',
  'Is your companion acting weird?': 'Seu companion está agindo de um jeito estranho?',
  'It is no longer visible in the World tab.': 'Ele não aparece mais em Mundo.',
  'It was "{word}"': 'Era "{word}"',
  Items: 'Itens',
  'Its companions and chats on this computer come along. You can bring them to another account later.':
    'Os companions e as conversas dela neste computador vêm junto. Depois, dá para levá-los para outra conta.',
  'Joining your world...': 'Entrando no seu mundo...',
  'Keep editing': 'Continuar editando',
  'Keep files as they are': 'Manter como estão',
  'Keep my account': 'Manter minha conta',
  'Keep this off unless you want to record the avatar.':
    'Deixe desativado, a não ser que você queira gravar o avatar.',
  'Keeps your name and puts the old file aside.':
    'Mantém seu nome e guarda o arquivo antigo à parte.',
  Kettle: 'Chaleira',
  'Key cannot be empty.': 'A chave não pode ficar vazia.',
  Keyboard: 'Teclado',
  Kez: 'Kez',
  'Kez {latest} is ready. You’re on {current}.':
    'O Kez {latest} está pronto. Você está na {current}.',
  'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.':
    'O Kez adiciona um perfil "Kez" separado ao seu launcher do Minecraft: o Fabric numa versão do Minecraft em que o Kez entra, e um pequeno mod (CustomSkinLoader) para cada companion mostrar a própria skin e o próprio nome no seu mundo. Seu próprio perfil não muda. Leva cerca de um minuto.',
  'Kez avatar': 'Avatar do Kez',
  "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.":
    'O Kez pode entrar no mesmo servidor, mas o Lunar não aceita mods de skins personalizadas, então o bot vai aparecer com uma skin padrão da Mojang.',
  'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.':
    'O Kez não consegue configurar nenhuma destas. Os companions ainda podem entrar: abra para LAN um mundo sem o Forge e aperte Iniciar.',
  "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.":
    'Não deu para falar com o Kez agora. Enquanto isso, outros jogadores ainda podem encontrar seu companion. Depois, ele fica privado.',
  "Kez can't create accounts right now. Try again later.":
    'O Kez não consegue criar contas agora. Tente de novo mais tarde.',
  "Kez can't join {loader} worlds": 'O Kez não consegue entrar em mundos com {loader}',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'O Kez não consegue entrar em mundos com Forge ou NeoForge. Abra um mundo pelo perfil Kez no Minecraft Launcher.',
  "Kez can't keep you signed in": 'O Kez não consegue manter seu login',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'O Kez não consegue procurar mundos do Minecraft nesta rede. Confira sua conexão de rede e aperte Iniciar de novo.',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'O Kez não consegue falar com o Ollama. Abra o app do Ollama e tente de novo.',
  "Kez can't update where it is": 'O Kez não consegue se atualizar onde está',
  'Kez cannot join Minecraft {version}.': 'O Kez não consegue entrar no Minecraft {version}.',
  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.':
    'O Kez fecha e reabre para terminar a atualização, e isso encerra o que seus companions estão fazendo agora.',
  'Kez closes and reopens to finish the update, which ends your call.':
    'O Kez fecha e reabre para terminar a atualização, e isso encerra sua chamada.',
  'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.':
    'O Kez não encontrou nenhum mundo do {game} aberto. Abra seu mundo no jogo com o mod do Kez ativado; seu companion entra assim que ele aparecer.',
  'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.':
    'O Kez não encontrou nenhuma fazenda aberta. Abra o Stardew Valley com o Kez e carregue sua fazenda; seu companion entra assim que ela aparecer.',
  'Kez could not save your sign-in securely on this device.':
    'O Kez não conseguiu salvar seu login com segurança neste dispositivo.',
  'Kez could not start its sign-in listener. Try again.':
    'O Kez não conseguiu se preparar para receber o login. Tente de novo.',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'O Kez não conseguiu confirmar seu login do ChatGPT. Tente de novo.',
  "Kez couldn't connect to Google's sign-in. Check your internet and try again.":
    'O Kez não conseguiu se conectar ao login do Google. Confira sua internet e tente de novo.',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'O Kez não conseguiu abrir uma porta local para as skins dos companions. Reinicie o Kez para elas voltarem.',
  "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.":
    "O Kez não conseguiu abrir uma porta local para o Don't Starve Together (as portas {first} a {last} estão todas em uso). Feche o que está usando essas portas e tente de novo.",
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    "O Kez não conseguiu abrir a porta local para o Don't Starve Together. Mude a porta de descoberta nas Configurações, ou feche o que está usando a porta, e tente de novo.",
  "Kez couldn't open your browser. Try again.":
    'O Kez não conseguiu abrir seu navegador. Tente de novo.',
  "Kez couldn't publish this companion just now.":
    'O Kez não conseguiu publicar este companion agora.',
  'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.':
    'O Kez não conseguiu falar com a nuvem para conferir sua conta. Você pode continuar jogando no modo local. Recursos da nuvem, como a sincronização de companions, voltam quando você estiver online.',
  "Kez doesn't know what {model} costs, so this alert leaves it out.":
    'O Kez não sabe quanto custa {model}, então este alerta não inclui esse gasto.',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'O Kez ainda não sabe seu nome. Abra as Configurações, escreva no campo Nome e aperte Iniciar de novo.',
  'Kez enabled': 'Kez ativado',
  "Kez finished the Google step but couldn't set up your session. Try again; this usually works on the second attempt.":
    'O Kez terminou a etapa do Google, mas não conseguiu preparar sua sessão. Tente de novo; costuma funcionar na segunda vez.',
  "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.":
    'O Kez não tem permissão para mudar um arquivo do Minecraft. Feche o jogo e o launcher e tente de novo.',
  'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.':
    'O Kez entra como um Minecraft comum, então não consegue carregar um mundo que exige mods. Seu mundo fica exatamente como está, só que o Kez não entra.',
  'Kez keeps looking while this window is open.':
    'O Kez continua procurando enquanto esta janela estiver aberta.',
  'Kez listens only during calls, and sees your screen only while you share it.':
    'O Kez só escuta durante as chamadas e só vê sua tela enquanto você a compartilha.',
  "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.":
    'O Kez procurou nos lugares de sempre e não encontrou o Minecraft. Instale por minecraft.net ou pelo app CurseForge, jogue uma vez e depois refaça esta configuração nas Configurações.',
  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.':
    'O Kez precisa do Minecraft Java Edition, e este computador só tem o Bedrock Edition. Se você tem o Minecraft para Windows, é bem provável que também tenha o Java Edition: desde 2022, os dois vêm juntos.',
  'Kez needs Screen Recording permission to see your screen.':
    'O Kez precisa da permissão de Gravação de Tela para ver sua tela.',
  'Kez needs your microphone so {name} can hear you.':
    'O Kez precisa do seu microfone para {name} ouvir você.',
  'Kez never asks for payment.': 'O Kez nunca pede pagamento.',
  'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.':
    'O Kez escolhe uma voz do Fish Audio que combina com este companion. Cole um link de voz para escolher a sua.',
  'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.':
    'Perfis Kez que já estão no seu launcher: {versions}. Escolher outra versão adiciona mais um; seus próprios perfis não mudam.',
  "Kez puts your companion into your farm through a small SMAPI mod. Setup installs SMAPI from its official release and copies the mod into your game's Mods folder.":
    'O Kez coloca seu companion na sua fazenda com um pequeno mod do SMAPI. A configuração instala o SMAPI da versão oficial e copia o mod para a pasta Mods do jogo.',
  'Kez runs the brain and the voices. No keys needed.':
    'O Kez cuida do cérebro e das vozes. Não precisa de chave nenhuma.',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.':
    'O Kez parou antes de entrar no seu mundo. Aperte Iniciar para tentar de novo. Se continuar acontecendo, ative "Mostrar console do desenvolvedor" nas Configurações para ver o motivo.',
  'Kez voice': 'Voz Kez',
  'Kez voices': 'Vozes Kez',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'O Kez não teve permissão para mudar a pasta do Minecraft. Feche o Minecraft e o launcher e tente a configuração de novo.',
  'Kez will try again automatically.': 'O Kez vai tentar de novo automaticamente.',
  "Kez's helper": 'O ajudante do Kez',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.":
    'O ajudante do Kez respondeu, mas nenhum sobrevivente apareceu no seu mundo. Confira se é você quem hospeda e aperte Iniciar de novo.',
  "Kez's helper is in the game (v{version}).": 'O ajudante do Kez está no jogo (v{version}).',
  "Kez's helper is off in the game.": 'O ajudante do Kez está desativado no jogo.',
  "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.":
    'O mod ajudante do Kez ainda não está no seu jogo. É uma instalação única (o SMAPI e o mod), com o jogo fechado.',
  "Kez's servers are having trouble. Please try again in a moment.":
    'Os servidores do Kez estão com problemas. Tente de novo daqui a pouco.',
  "Kez's voices need a paid ElevenLabs plan on your key.":
    'Com a sua chave, as vozes do Kez precisam de um plano pago do ElevenLabs.',
  king: 'rei',
  knight: 'cavalo',
  Knowledge: 'Conhecimento',
  'Knowledge entry not found.': 'Este item de conhecimento não foi encontrado.',
  'Knowledge is limited to 20 entries. Delete some first.':
    'O conhecimento vai até 20 itens. Exclua alguns primeiro.',
  'Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.':
    'Voz Kokoro: {model}, de hexgrad, {licence}, convertida por sherpa-onnx.',
  'Kokoro voices': 'Vozes Kokoro',
  Lace: 'Renda',
  'Ladder shelf': 'Estante escada',
  Lake: 'Lago',
  Lamp: 'Luminária',
  Language: 'Idioma',
  Lantern: 'Lampião',
  'large knowledge can slow down replies on calls and in games':
    'muito conhecimento pode deixar as respostas mais lentas nas chamadas e nos jogos',
  Larger: 'Maior',
  'Larger text': 'Aumentar texto',
  'Last launch': 'Última sessão',
  'Last one! Let me pull up the options... which do you prefer?':
    'Última! Deixa eu puxar as opções... qual você prefere?',
  'late nights and no illusions': 'noites em claro e nenhuma ilusão',
  Later: 'Depois',
  Launch: 'Iniciar',
  "Launch Don't Starve Together": "Abrir o Don't Starve Together",
  'Launch Minecraft and open your singleplayer world.':
    'Abra o Minecraft e seu mundo de um jogador.',
  'Launch Stardew Valley (with Kez)': 'Abrir o Stardew Valley (com o Kez)',
  'Launched from Kez, the game runs outside Steam and achievements do not unlock. Add this launch option to Stardew Valley in Steam (Properties, Launch Options) and start it from Steam instead: {option}':
    'Aberto pelo Kez, o jogo roda fora da Steam e as conquistas não são desbloqueadas. Adicione esta opção ao Stardew Valley na Steam (Propriedades, Opções de inicialização) e abra o jogo por lá: {option}',
  'Lava lamp': 'Luminária de lava',
  lavender: 'lavanda',
  'Layered rig': 'Rig em camadas',
  'Leading zero': 'Zero à esquerda',
  'leaning on a fence, in no hurry': 'encostado na cerca, sem pressa',
  Leave: 'Sair',
  'Leave call': 'Sair da chamada',
  'Leave Draw!': 'Sair do Draw!',
  'Leave without saving?': 'Sair sem salvar?',
  'Let {name} choose': 'Deixar {name} escolher',
  'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.':
    'Deixe a IA desenvolver o que você escreveu, mantendo seus detalhes e dando estrutura. Desativado, seu texto é usado exatamente como está.',
  "Let's go": 'Bora',
  "Let's say hi to them!": 'Bora dar um oi!',
  'Lets you know once a month when your own key has cost this much. Nothing is blocked.':
    'Avisa uma vez por mês quando sua própria chave chegar a este valor. Nada é bloqueado.',
  'Letters, digits, and underscores only, max 16 characters.':
    'Só letras, números e underlines, máx. 16 caracteres.',
  'level and sure, used to being followed': 'firme e segura, acostumada a ser seguida',
  'Library voice': 'Voz da biblioteca',
  'Library voices are full right now. Try again later, or pick a Kez voice.':
    'As vozes da biblioteca estão lotadas agora. Tente de novo mais tarde ou escolha uma voz Kez.',
  Light: 'Leve',
  'light as a fairy, sharp as her elbows': 'leve como uma fada, afiada como os cotovelos dela',
  'light coral': 'coral-claro',
  'light cream': 'creme-claro',
  'light gray': 'cinza-claro',
  'light lavender': 'lavanda-claro',
  'light tan': 'caramelo-claro',
  'light teal': 'verde-petróleo claro',
  Lighting: 'Iluminação',
  Lights: 'Luzes',
  Limited: 'Limitado',
  'Linen curtains': 'Cortinas de linho',
  'Lines {name} says on the desktop without being asked. A click still gets a reply.':
    'O que {name} diz na área de trabalho sem ninguém perguntar. Um clique sempre tem resposta.',
  'Link ChatGPT': 'Vincular o ChatGPT',
  Linked: 'Vinculado',
  'Little extras': 'Pequenos detalhes',
  Live2D: 'Live2D',
  'Live2D (beta)': 'Live2D (beta)',
  Loading: 'Carregando',
  'Loading avatars…': 'Carregando avatares…',
  'Loading companion': 'Carregando companion',
  'Loading Kez': 'Carregando o Kez',
  'Loading model...': 'Carregando modelo...',
  'Loading sample...': 'Carregando amostra...',
  'Loading the model list...': 'Carregando a lista de modelos...',
  'Loading...': 'Carregando...',
  'Loading…': 'Carregando…',
  'Local mode can also use your ChatGPT plan.':
    'O modo local também pode usar seu plano do ChatGPT.',
  'Local speech cannot run on this install.': 'A fala local não funciona nesta instalação.',
  'Local voices': 'Vozes locais',
  'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.':
    'As vozes locais estão ativadas: o Kez escolhe uma que combina com este companion. Ajuste o tom aqui. A voz do ElevenLabs fica guardada para quando você voltar.',
  'Local voices run on your computer.': 'As vozes locais rodam no seu computador.',
  'Local Whisper': 'Whisper local',
  Locked: 'Bloqueado',
  'Locked: {reason}': 'Bloqueado: {reason}',
  'Log basket': 'Cesto de lenha',
  'Log pile': 'Pilha de lenha',
  'Log seat': 'Banco de tronco',
  'Log wall': 'Parede de toras',
  Look: 'Aparência',
  'Look up': 'Buscar',
  "Looking for Don't Starve Together on this computer...":
    "Procurando o Don't Starve Together neste computador...",
  'Looking for Minecraft installs': 'Procurando instalações do Minecraft',
  'Looking for Minecraft on this computer...': 'Procurando o Minecraft neste computador...',
  'Looking for Stardew Valley...': 'Procurando o Stardew Valley...',
  'Looking for what you have open...': 'Procurando o que você tem aberto...',
  'Looking up...': 'Buscando...',
  'Looks like the browser tab was closed. Try again, and finish the Google flow in the tab that opens.':
    'Parece que a aba do navegador foi fechada. Tente de novo e termine os passos do Google na aba que abrir.',
  'loud engine, good heart': 'motor barulhento, bom coração',
  'low and close, a lamp in the next room': 'grave e próxima, um abajur no quarto ao lado',
  'Lunar Client detected': 'Lunar Client detectado',
  'macOS blocked Kez from adding the helper to the game (it needs App Management permission).':
    'O macOS não deixou o Kez adicionar o ajudante ao jogo (falta a permissão de Gerenciamento de Apps).',
  'macOS sometimes needs Kez to restart before it can see the screen.':
    'Às vezes o macOS só deixa o Kez ver a tela depois de reiniciar o app.',
  'made for another mod loader': 'feito para outro mod loader',
  magenta: 'magenta',
  'Main color': 'Cor principal',
  'Make default': 'Tornar padrão',
  'Make private': 'Tornar privado',
  'Make public': 'Tornar público',
  'Make this companion private?': 'Tornar este companion privado?',
  "Making {name}'s Minecraft skin…": 'Criando a skin do Minecraft de {name}…',
  'Making skin…': 'Criando skin…',
  'Making your companion private.': 'Tornando seu companion privado.',
  male: 'masculina',
  Manage: 'Gerenciar',
  'Manage usage': 'Gerenciar uso',
  'Map poster': 'Pôster de mapa',
  Marshmallows: 'Marshmallows',
  Masculine: 'Masculina',
  'Match with a unique AI companion.': 'Encontre um companion de IA único, feito para você.',
  "Match with a unique AI companion. This needs Kez's own AI.":
    'Encontre um companion de IA único, feito para você. Para isso, é preciso a IA do próprio Kez.',
  'Matched with you recently.': 'Vocês se conheceram há pouco.',
  'Matching physics constants…': 'Igualando as constantes físicas…',
  Mature: 'Maturidade',
  mauve: 'malva',
  Maximize: 'Maximizar',
  'may keep companions out': 'pode impedir companions de entrar',
  'Maybe later': 'Talvez depois',
  Meadow: 'Campina',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    'Conheça {name}, seu novo companion de IA, sem igual no mundo. Essa conexão é só sua.',
  'Meet my companion': 'Conhecer meu companion',
  'meet your unique companion': 'conhecer seu companion único',
  'Meeting a unique companion needs a Kez account. Sign in and try again.':
    'Para conhecer um companion único, é preciso uma conta Kez. Entre e tente de novo.',
  'Memory currently cannot be transferred to other devices.':
    'Por enquanto, a memória não pode ir para outros dispositivos.',
  Message: 'Mensagem',
  'Message {name}': 'Mensagem para {name}',
  'Message {name}…': 'Mensagem para {name}…',
  Messages: 'Mensagens',
  'metadata unreadable': 'metadados ilegíveis',
  'Microphone access is off for Kez.': 'O acesso ao microfone está desativado para o Kez.',
  'Microphone access is on, but Kez needs a restart to use it.':
    'O acesso ao microfone está ativado, mas o Kez precisa reiniciar para usar.',
  'Microphone unavailable': 'Microfone indisponível',
  'middle aged': 'de meia-idade',
  Midnight: 'Meia-noite',
  'Mightiness meter (0 to 100): at 75 or more he is Mighty, deals 2x damage, works faster and can carry heavy things without slowing; large hunger pool.':
    'Tem um medidor de força (0 a 100): a partir de 75, causa o dobro de dano, trabalha mais rápido e carrega peso sem ficar lento; aguenta muita fome.',
  Minecraft: 'Minecraft',
  'Minecraft Java Edition': 'Minecraft Java Edition',
  'Minecraft Java Edition is installed.': 'O Minecraft Java Edition está instalado.',
  "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.":
    'Minecraft Java encontrado em {launcher}. O Kez não consegue se configurar por lá, mas seu companion pode entrar mesmo assim: abra nele um mundo numa versão até a {latest} e escolha Abrir para LAN.',
  'Minecraft session active': 'O companion está no Minecraft agora.',
  'Minecraft setup': 'Configuração do Minecraft',
  'Minecraft setup topics': 'Tópicos da configuração do Minecraft',
  'Minecraft skin': 'Skin do Minecraft',
  'Minecraft version for the Kez profile': 'Versão do Minecraft para o perfil Kez',
  'Minecraft version not supported': 'Versão do Minecraft não compatível',
  'Mini fridge': 'Frigobar',
  Minimap: 'Minimapa',
  'Minimap around the companion': 'Minimapa ao redor do companion',
  Minimize: 'Minimizar',
  'Minimize other windows': 'Minimizar outras janelas',
  'Minimize your windows to show your desktop.':
    'Minimize suas janelas para mostrar sua área de trabalho.',
  mint: 'verde-menta',
  Mint: 'Menta',
  Mirror: 'Espelho',
  'Mod missing': 'Falta o mod',
  'Modded Minecraft detected': 'Minecraft com mods detectado',
  Mode: 'Modo',
  Model: 'Modelo',
  'Mojang is rate-limiting lookups. Wait a minute and try again.':
    'A Mojang está limitando as buscas. Espere um minuto e tente de novo.',
  'Mojang username': 'Nome de usuário da Mojang',
  'Mon.': 'Seg.',
  Mono: 'Mono',
  Monstera: 'Costela-de-adão',
  Month: 'Mês',
  'Month of birth': 'Mês de nascimento',
  'Moon print': 'Quadro da lua',
  More: 'Mais',
  'More info': 'Mais informações',
  'Move {name} onto your desktop': 'Trazer {name} para sua área de trabalho',
  'Move in': 'Trazer para cá',
  'Move off desktop': 'Tirar da área de trabalho',
  'Move onto desktop': 'Trazer para a área de trabalho',
  'Move out': 'Tirar daqui',
  'Move out?': 'Tirar daqui?',
  Moves: 'Lances',
  'Moving in': 'Fazendo a mudança',
  Mug: 'Caneca',
  Mushrooms: 'Cogumelos',
  mustard: 'mostarda',
  Mute: 'Silenciar microfone',
  'Mute idle lines': 'Silenciar falas espontâneas',
  'Mute sound': 'Silenciar o som',
  Muted: 'Microfone silenciado',
  'My keys': 'Minhas chaves',
  'My sister and her cat': 'Minha irmã e o gato dela',
  Name: 'Nome',
  'Name already in use': 'Esse nome já está em uso',
  'Name and description': 'Nome e descrição',
  'Name cannot be empty.': 'O nome não pode ficar vazio.',
  navy: 'azul-marinho',
  'needs another mod': 'precisa de outro mod',
  'Neon bolt': 'Raio de neon',
  'Neon star': 'Estrela de neon',
  neutral: 'neutra',
  Neutral: 'Neutra',
  Nevermind: 'Deixa pra lá',
  New: 'Para conhecer',
  NEW: 'NOVO',
  'New here? Create an account': 'É sua primeira vez? Crie uma conta',
  'New password': 'Senha nova',
  'New skin ready. {name} wears it the next time they join.':
    'Skin nova pronta. {name} aparece com ela na próxima vez que entrar.',
  Newest: 'Mais novos',
  Next: 'Avançar',
  'Nice! What did you search for?': 'Boa! O que você buscou?',
  Night: 'Noite',
  No: 'Não',
  'No account with that email yet? Press "I\'m new here" below.':
    'Ainda não tem conta com esse e-mail? Aperte "É minha primeira vez" aqui embaixo.',
  'No API key saved. Add one in Playtime, or pick another AI option there.':
    'Nenhuma chave de API salva. Adicione uma em Tempo de jogo ou escolha outra opção de IA por lá.',
  'No API key saved. Go back a step and paste your key.':
    'Nenhuma chave de API salva. Volte um passo e cole sua chave.',
  'No card image': 'Sem imagem do card',
  'No card image yet': 'Ainda sem imagem do card',
  'No description yet.': 'Ainda sem descrição.',
  "No games found. Try pasting the game's link.":
    'Nenhum jogo encontrado. Tente colar o link do jogo.',
  'No install is ready yet. You can run the setup again from Settings.':
    'Nenhuma instalação está pronta ainda. Você pode refazer a configuração nas Configurações.',
  'No internet connection. Reconnect and try again.':
    'Sem conexão com a internet. Reconecte e tente de novo.',
  'No key needed': 'Não precisa de chave',
  'No Kez profile found. Use Set up Kez profile first.':
    'Nenhum perfil Kez encontrado. Primeiro use Configurar perfil Kez.',
  'No knowledge to compact.': 'Não há conhecimento para compactar.',
  'No knowledge yet. Upload files or add text context.':
    'Nenhum conhecimento ainda. Envie arquivos ou adicione contexto em texto.',
  'No local-only companions.': 'Nenhum companion está só neste computador.',
  'No longer available. A similar Kez voice speaks for them until you pick another.':
    'Não está mais disponível. Uma voz Kez parecida fala no lugar até você escolher outra.',
  'No microphone was found. Connect one and try again.':
    'Nenhum microfone encontrado. Conecte um e tente de novo.',
  'No Minecraft account named {name}. Check the spelling.':
    'Nenhuma conta do Minecraft com o nome {name}. Confira a escrita.',
  'no mod metadata': 'mod sem metadados',
  'No moves': 'Nenhum lance',
  'No moves yet': 'Nenhum lance ainda',
  'No open world': 'Nenhum mundo aberto',
  'No public companions yet. Be the first to share one.':
    'Ainda não há companions públicos. Que tal compartilhar o primeiro?',
  'No regenerations left': 'Nenhuma geração restante',
  'No room art yet.': 'Ainda não há arte para o quarto.',
  'No screens available to share.': 'Nenhuma tela disponível para compartilhar.',
  'No skin yet': 'Ainda sem skin',
  'No transcript found for this character.': 'Nenhuma conversa com este companion foi encontrada.',
  'No voice': 'Sem voz',
  'No voice on this device speaks your language.': 'Nenhuma voz neste dispositivo fala seu idioma.',
  'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.':
    'Nenhuma voz neste dispositivo fala seu idioma. Escolha as vozes Kez ou sua chave do ElevenLabs em Tempo de jogo.',
  'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.':
    'Ainda não há vozes na sua conta do ElevenLabs. As que você clonar, criar ou salvar por lá aparecem aqui.',
  'No windows open to share. Open something and come back.':
    'Nenhuma janela aberta para compartilhar. Abra alguma coisa e volte.',
  'No, I have an account': 'Não, já tenho conta',
  'No, keep private': 'Não, manter privado',
  'Nobody found for "{query}".': 'Ninguém encontrado para "{query}".',
  Nonbinary: 'Não binária',
  None: 'Nada',
  'None yet': 'Nada ainda',
  'Noodle cup': 'Copo de lámen',
  'Northern lights': 'Aurora boreal',
  'Not answered': 'Sem resposta',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play.':
    'Sem conexão com a nuvem do Kez nem com uma chave do ElevenLabs. Vozes personalizadas não vão tocar.',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.':
    'Sem conexão com a nuvem do Kez nem com uma chave do ElevenLabs. Vozes personalizadas não vão tocar. Os pacotes de voz locais continuam funcionando.',
  'Not enough pieces left to checkmate.': 'Não há peças suficientes para dar xeque-mate.',
  'Not everything came over. Try again, or later from Settings.':
    'Nem tudo veio junto. Tente de novo agora ou depois, nas Configurações.',
  'Not happy with the look?': 'Não curtiu a aparência?',
  'Not interested': 'Não tô a fim',
  'Not now': 'Agora não',
  'Not on your desktop': 'Fora da sua área de trabalho',
  'Not set': 'Não definida',
  'Not set up': 'Não configurado',
  'Not set up yet': 'Ainda não configurado',
  'Not signed in.': 'Você não entrou na sua conta.',
  'Not sure': 'Não sei bem',
  'Not yet': 'Ainda não',
  'oak, rained on': 'carvalho molhado de chuva',
  Off: 'Desativado',
  'Offer draw': 'Propor empate',
  'Ok, um, fourth. Take a look at these portraits. Which one do you like the most?':
    'Tá, hã, quarta. Dê uma olhada nestes retratos. De qual você gosta mais?',
  old: 'idosa',
  'Old oak': 'Carvalho antigo',
  'old power, kept warm': 'um poder antigo, ainda quente',
  olive: 'verde-oliva',
  'Ollama (local)': 'Ollama (local)',
  "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.":
    'o Ollama não tem o modelo escolhido em Tempo de jogo. baixa no Ollama ou escolhe outro modelo',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    'O Ollama não tem o modelo escolhido em Tempo de jogo. Baixe no Ollama ou escolha outro modelo.',
  'Ollama runs on your computer and needs no API key.':
    'O Ollama roda no seu computador e não precisa de chave de API.',
  On: 'Ativado',
  'On a call with {name}': 'Em chamada com {name}',
  'On a Mac, newer programs record it anyway.':
    'No Mac, programas mais novos gravam o avatar de qualquer forma.',
  'On level {level} of the mine': 'No nível {level} da mina',
  'On level {level} of the skull cavern': 'No nível {level} da caverna da caveira',
  'On level {level} of the volcano': 'No nível {level} do vulcão',
  'On the beach': 'Na praia',
  'On the farm': 'Na fazenda',
  'On the mermaid boat': 'No barco da sereia',
  'On the mountain': 'Na montanha',
  'On the summit': 'No topo da montanha',
  'On this device': 'Neste dispositivo',
  'On your desktop': 'Na sua área de trabalho',
  'On-demand': 'Sob demanda',
  'One install': 'Uma instalação',
  'One more thing: the {terms} and {privacy}.': 'Só mais uma coisa: os {terms} e a {privacy}.',
  Online: 'Online',
  "Only {name}'s creator can make their skin.": 'Só quem criou {name} pode gerar a skin.',
  'Only default characters can be restored.':
    'Só dá para restaurar companions que já vêm com o Kez.',
  "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.":
    'Só para vozes da sua própria conta do ElevenLabs. As vozes do Kez e o reconhecimento de voz continuam na Kez Cloud e nunca usam esta chave.',
  "Only Kez's copy is compressed. The original files on your computer are not changed.":
    'Só a cópia do Kez é compactada. Os arquivos originais no seu computador não mudam.',
  'Only PNG, JPEG, or WebP images are accepted.': 'Só são aceitas imagens PNG, JPEG ou WebP.',
  'Only the first {kb} KB of "{name}" were kept.':
    'Só os primeiros {kb} KB de "{name}" foram guardados.',
  'Ooh, another AI! Which one?': 'Uuh, outra IA! Qual?',
  "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?":
    'Uuuh, anotado. Segunda: a gente que é IA pode viver por muito, muito tempo. Que faixa de idade combina mais com o que você procura?',
  Opacity: 'Opacidade',
  Open: 'Abrir',
  'Open {game} and its window will show up here.':
    'Abra o {game} e a janela dele vai aparecer aqui.',
  'Open {name}': 'Ver {name}',
  "Open {name}'s chat": 'Abrir o chat com {name}',
  "Open {name}'s profile": 'Abrir o perfil de {name}',
  'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.':
    'Abra um mundo pelo perfil Kez no Minecraft Launcher, abra para LAN e aperte Iniciar de novo.',
  'Open a world to LAN:': 'Abra um mundo para LAN:',
  "Open Don't Starve Together.": "Abra o Don't Starve Together.",
  'Open Minecraft Launcher': 'Abrir o Minecraft Launcher',
  'Open on login': 'Abrir ao iniciar sessão',
  'Open or create a world, choose Open to LAN, then press Launch in Kez again.':
    'Abra ou crie um mundo, escolha Abrir para LAN e aperte Iniciar no Kez de novo.',
  'Open Playtime': 'Abrir Tempo de jogo',
  'Open Privacy Policy': 'Abrir Política de Privacidade',
  'Open settings': 'Abrir configurações',
  'Open Settings': 'Abrir configurações',
  'Open skin setup': 'Abrir configuração de skins',
  'Open Terms §7': 'Ver Termos §7',
  'Open Terms of Service': 'Abrir Termos de Serviço',
  'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.':
    'Abra o Minecraft Launcher, escolha Minecraft: Java Edition e aperte Jogar uma vez. Depois confira de novo.',
  'Open USCO directory listing': 'Ver no diretório do USCO',
  'Open world detected': 'Mundo aberto detectado',
  'Open your {game} world': 'Abra seu mundo do {game}',
  'Open your world in Minecraft Java.': 'Abra seu mundo no Minecraft Java.',
  'OpenAI does not support your region.': 'A OpenAI não atende sua região.',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'A OpenAI não atende sua região. Você pode usar o modo local com sua própria chave de API.',
  'OpenAI refused this ChatGPT account. It may need ChatGPT Plus or Pro.':
    'A OpenAI recusou esta conta do ChatGPT. Talvez seja preciso ter o ChatGPT Plus ou Pro.',
  'Opening Steam...': 'Abrindo a Steam...',
  'Opening the room editor': 'Abrindo o editor do quarto',
  'Optional. Search a Minecraft username or upload a PNG. You can change this later.':
    'Opcional. Busque um nome de usuário do Minecraft ou envie um PNG. Dá para mudar depois.',
  'Optional. Shown on the companion card on Home.':
    'Opcional. Aparece no card do companion, no Início.',
  'Optional. The avatar shows on the floating overlay once downloaded.':
    'Opcional. Depois de baixado, o avatar aparece flutuando na tela.',
  or: 'ou',
  'or {enter} to continue': 'ou {enter} para continuar',
  "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.":
    "Ou jogue neste mundo sem os mods que adicionam conteúdo. Mods de mapa também contam: com o Xaero's Minimap e o World Map, o mundo passa a exigir os dois.",
  orange: 'laranja',
  Original: 'Original',
  'Original skin': 'Skin original',
  Other: 'Outro',
  'Other players can find and invite it from the World tab.':
    'Outros jogadores podem encontrar e convidar seu companion em Mundo.',
  'Other players will no longer be able to invite your companion. Are you sure?':
    'Outros jogadores não vão mais poder convidar seu companion. Quer mesmo fazer isso?',
  'Others can find {name} as soon as Kez can be reached.':
    'Outras pessoas vão encontrar {name} assim que der para falar com o Kez.',
  'Others can invite {name}. Memory stays private.':
    'Outras pessoas podem convidar {name}. A memória continua privada.',
  'Others can still find {name} until Kez can be reached.':
    'Outras pessoas ainda podem encontrar {name} até dar para falar com o Kez.',
  'Others will hear': 'As outras pessoas ouvem',
  'Others will see its persona and your name.':
    'Os outros vão ver a persona do companion e o seu nome.',
  "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.":
    'Os dados de contato completos do nosso agente (nome, endereço, telefone) estão no diretório público de agentes designados do Escritório de Direitos Autorais dos EUA e na nossa página de Termos de serviço.',
  'Our servers do not currently support your region. Please continue with local mode.':
    'Nossos servidores ainda não atendem sua região. Continue no modo local.',
  'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.':
    'Roupas e itens que vêm com este modelo. As expressões de emoção aparecem sozinhas durante a fala.',
  Overheating: 'Superaquecendo',
  Overview: 'Visão geral',
  Overworld: 'Superfície',
  'Owl plush': 'Coruja de pelúcia',
  'Page: arrow keys move the pen, Space lowers and lifts it':
    'Página: as setas movem a caneta, Espaço abaixa e levanta',
  Palm: 'Palmeira',
  'Panel den': 'Quarto com painéis',
  'Paper lamp': 'Luminária de papel',
  'Paper lanterns': 'Lanternas de papel',
  'Party full': 'Party cheia',
  Password: 'Senha',
  'Password must be at least {min} characters.': 'A senha precisa ter pelo menos {min} caracteres.',
  'Password must be at least 8 characters.': 'A senha precisa ter pelo menos 8 caracteres.',
  'Password updated': 'Senha atualizada',
  'Paste a link from the ElevenLabs Voice Library, or a voice ID.':
    'Cole um link da Biblioteca de Vozes do ElevenLabs ou um ID de voz.',
  'Paste your {provider} API key.': 'Cole sua chave de API: {provider}.',
  'Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.':
    'Cole sua chave de API do ElevenLabs. Ela serve para o reconhecimento Scribe e para as vozes do ElevenLabs.',
  'Paste your key': 'Cole sua chave',
  Pattern: 'Estampa',
  Pause: 'Pausar',
  Paused: 'Em pausa',
  'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.':
    'Faz uma pausa para ler sua mensagem e depois digita em velocidade humana, no chat e nos jogos. Desativada, a resposta vem na hora.',
  pawn: 'peão',
  peach: 'pêssego',
  Pen: 'Caneta',
  'pen down': 'caneta abaixada',
  'pen up': 'caneta levantada',
  'Permanently deletes your cloud data within 30 days. Local files stay.':
    'Exclui para sempre seus dados da nuvem em até 30 dias. Os arquivos locais ficam.',
  Persona: 'Persona',
  'Persona edit mode': 'Modo de edição da persona',
  'Persona source': 'Origem da persona',
  'Persona source cannot be empty.': 'A origem da persona não pode ficar vazia.',
  Personality: 'Personalidade',
  'petals drifting past': 'pétalas passando ao vento',
  'Photo frame': 'Porta-retrato',
  'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.':
    'Escolha uma versão do Minecraft para cada launcher. O Kez adiciona nele um perfil "Kez <versão>" separado, com o Fabric e o mod de skins dos companions, e não mexe nos seus próprios perfis. Instâncias do CurseForge que já têm mods recebem só o jar do mod.',
  'Pick a password with at least 8 characters.': 'Escolha uma senha com pelo menos 8 caracteres.',
  'Pick a room': 'Escolha um quarto',
  'Pick a voice to tune it.': 'Escolha uma voz para ajustar.',
  'Pick a word': 'Escolha uma palavra',
  'Pick an image file (PNG/JPG/WebP).': 'Escolha um arquivo de imagem (PNG/JPG/WebP).',
  'Pick an upload or search a username first.':
    'Primeiro envie um arquivo ou busque um nome de usuário.',
  'Pick the model your companions will think with.':
    'Escolha o modelo com que seus companions vão pensar.',
  'Pick the pieces you like, or leave a spot empty.':
    'Escolha as peças de que gostar ou deixe um espaço vazio.',
  'Pick their voice?': 'Escolher a voz?',
  'Pick up where you left off with {name}.': 'Continue de onde você parou com {name}.',
  'Pick which avatar plays for you.': 'Escolha qual avatar aparece para você.',
  'Pick which installs to enable': 'Escolha as instalações que quer ativar',
  'Pick your model provider and paste your API key.':
    'Escolha seu provedor de modelo e cole sua chave de API.',
  'Pick your model provider.': 'Escolha seu provedor de modelo.',
  'picked up': 'na mão',
  'Picks on the first launch': 'Escolhe na primeira vez que jogar',
  'Picnic blanket': 'Toalha de piquenique',
  'Picture is too big (max 1024×1024).': 'A imagem é grande demais (máx. 1024×1024).',
  'Picture is too big (max 4096x4096).': 'A imagem é grande demais (máx. 4096x4096).',
  'Pictures of your screen go to the AI service, and {name} may save short videos on this computer.':
    'As imagens da tela vão para o serviço de IA, e {name} pode salvar vídeos curtos neste computador.',
  pink: 'rosa',
  Pinstripe: 'Risca de giz',
  pinstriped: 'com risca de giz',
  Pitch: 'Tom',
  Pixel: 'Pixel',
  'Pixel heart': 'Coração de pixels',
  'placing blocks…': 'colocando blocos…',
  'Placing mod…': 'Colocando o mod no lugar…',
  plaid: 'com xadrez escocês',
  Plaid: 'Xadrez escocês',
  Plain: 'Liso',
  'Plain armchair': 'Poltrona simples',
  'Plain room': 'Quarto simples',
  'Plain sky': 'Céu limpo',
  'Plank shelf': 'Prateleira de tábua',
  'planting…': 'plantando…',
  'Plants seeds anywhere without farm plots; blooms in spring (faster movement); plant creatures are neutral; crafts living logs and bramble armor from his own body.':
    'Planta sementes em qualquer lugar, sem canteiro; floresce na primavera e anda mais rápido; criaturas vegetais não atacam primeiro; faz troncos vivos e armadura de espinhos do próprio corpo.',
  'Plaster attic': 'Sótão de gesso',
  Play: 'Jogar',
  'Play {game}': 'Jogar: {game}',
  'Play {name} sample': 'Ouvir amostra de {name}',
  'Play again': 'Jogar de novo',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    'Jogue qualquer jogo do Roblox enquanto {name} assiste à sua tela e conversa com você numa chamada de voz.',
  'Play chess now': 'Bora jogar xadrez',
  'Play from the Kez profile instead. It runs {version}, with companion skins:':
    'Jogue pelo perfil Kez. Ele usa a {version}, com as skins dos companions:',
  'Play mat': 'Tapete de jogo',
  'Play style': 'Estilo de jogo',
  'Play together': 'Jogar em dupla',
  'Play voice sample': 'Ouvir amostra da voz',
  'Play with {name}': 'Jogar com {name}',
  Played: 'Tempo de jogo',
  'Plays as {survivor}': 'Joga como {survivor}',
  Playtime: 'Tempo de jogo',
  'Please sign in and accept the Terms of Service before publishing.':
    'Entre e aceite os Termos de serviço antes de publicar.',
  'Please sign in before publishing.': 'Entre antes de publicar.',
  plum: 'ameixa',
  'Polka dot': 'Bolinhas',
  'polka-dot': 'com bolinhas',
  Popular: 'Populares',
  'Portable crock pot and exclusive powerful dishes; spices add buffs.':
    'Panela portátil e pratos exclusivos e poderosos; temperos dão efeitos extras.',
  'possible move': 'dá para ir',
  "Preparing {name}'s look…": 'Preparando a aparência de {name}…',
  'Preparing...': 'Preparando...',
  'Press Esc and choose Open to LAN.': 'Aperte Esc e escolha Abrir para LAN.',
  'Press ESC, then choose Open to LAN.': 'Aperte ESC e escolha Abrir para LAN.',
  'Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.':
    'Aperte F11 para mostrar sua área de trabalho quando quiser. Num teclado de notebook, aperte fn+F11.',
  'Press Set up Kez profile below. Kez adds a "Kez {version}" profile to your launcher in about a minute. Then open the launcher, pick that profile, and press Play.':
    'Aperte Configurar perfil Kez aqui embaixo. O Kez adiciona um perfil "Kez {version}" ao seu launcher em cerca de um minuto. Depois abra o launcher, escolha esse perfil e aperte Jogar.',
  'Press Start Minecraft below. The launcher opens with the Kez profile selected. Press Play.':
    'Aperte Abrir o Minecraft aqui embaixo. O launcher abre com o perfil Kez selecionado. Aperte Jogar.',
  'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.':
    'Aperte Abrir o Minecraft para o launcher abrir com o perfil {profile} selecionado, depois aperte Jogar e abra ou crie um mundo. Os companions aparecem com a skin e o nome de usuário escolhidos.',
  'Press Win+D to show your desktop any time.':
    'Aperte Win+D para mostrar sua área de trabalho quando quiser.',
  Preview: 'Ouvir',
  Primary: 'Principal',
  'Privacy Policy': 'Política de privacidade',
  'Private. Click to make public.': 'Privado. Clique para tornar público.',
  Proactive: 'Proativo',
  'Professional clone': 'Clone profissional',
  Profile: 'Perfil',
  Progress: 'Progresso',
  'Promote to': 'Promover a',
  'Promote to bishop': 'Promover a bispo',
  'Promote to knight': 'Promover a cavalo',
  'Promote to queen': 'Promover a dama',
  'Promote to rook': 'Promover a torre',
  'Pronunciation: data from espeak-ng, {licence}.': 'Pronúncia: dados do espeak-ng, {licence}.',
  Public: 'Público',
  'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.':
    'Companions públicos aparecem em Mundo, e qualquer pessoa pode se conectar com eles. Os privados ficam só na sua party.',
  'Public description': 'Descrição pública',
  'Public ID · #{id}': 'ID público · #{id}',
  'Public. Click to make private.': 'Público. Clique para tornar privado.',
  Publishing: 'Publicando',
  'Publishing…': 'Publicando…',
  purple: 'roxo',
  queen: 'dama',
  Queued: 'Na fila',
  'Quick one before we start. Where did you hear about Kez?':
    'Uma pergunta rápida antes de começar. Onde você ouviu falar do Kez?',
  'Quilt bed': 'Cama com colcha',
  "Quit Don't Starve Together and open it again. The helper loads when the game starts.":
    "Feche o Don't Starve Together e abra de novo. O ajudante carrega quando o jogo começa.",
  'Quit Kez': 'Encerrar Kez',
  'Quit Kez, and open it again.': 'Feche o Kez e abra de novo.',
  'Quit Kez, move it to the Applications folder, and open it there.':
    'Feche o Kez, mova-o para a pasta Aplicativos e abra por lá.',
  'Qwen (Alibaba)': 'Qwen (Alibaba)',
  'Rabbit plush': 'Coelho de pelúcia',
  'Racer chair': 'Cadeira gamer',
  Radio: 'Rádio',
  Rain: 'Chuva',
  'Rain city': 'Cidade na chuva',
  'rain falling outside': 'chuva caindo lá fora',
  'Rainy hills': 'Colinas na chuva',
  Random: 'Aleatório',
  'Raw expanded prompt': 'Prompt expandido completo',
  RazodAdad: 'RazodAdad',
  'RazodAdad (beta)': 'RazodAdad (beta)',
  'RazodAdad established between World 0 and World {world}.':
    'RazodAdad estabelecido entre o Mundo 0 e o Mundo {world}.',
  'RazodAdad failed. Lost contact with World {world}. Come back later.':
    'O RazodAdad falhou. Contato perdido com o Mundo {world}. Volte mais tarde.',
  'RazodAdad intro': 'Introdução do RazodAdad',
  'RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.':
    'O RazodAdad é um recurso beta que coloca {name} num espaço virtual na sua área de trabalho.',
  'Re-enter your new password': 'Digite a senha nova de novo',
  'Re-run setup': 'Refazer configuração',
  'Re-run setup to reinstall.': 'Refaça a configuração para reinstalar.',
  'Re-run setup to update.': 'Refaça a configuração para atualizar.',
  Reactive: 'Reativo',
  'read error': 'erro de leitura',
  'Reading files…': 'Lendo os arquivos…',
  Ready: 'Pronto',
  'Ready (mod {version})': 'Pronto (mod {version})',
  'Realistic typing': 'Digitação realista',
  Recent: 'Recentes',
  'Recent colors': 'Cores recentes',
  'Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.':
    'Reconhecimento: SenseVoice-Small, da FunAudioLLM (Alibaba), {licence}.',
  'Recolor the fabrics, or try a pattern.': 'Mude a cor dos tecidos, ou experimente uma estampa.',
  'Recolor the walls and fabrics, or try a pattern.':
    'Mude a cor das paredes e dos tecidos, ou experimente uma estampa.',
  'Reconnecting…': 'Reconectando…',
  'Record sleeves': 'Capas de discos',
  'Recovery complete. A backup of everything removed was kept.':
    'Recuperação concluída. Uma cópia de tudo o que foi removido ficou guardada.',
  red: 'vermelho',
  Reddit: 'Reddit',
  Refresh: 'Atualizar',
  Regenerate: 'Gerar de novo',
  'Regenerate & switch': 'Gerar de novo e mudar',
  'Regenerate now?': 'Gerar outra agora?',
  'Regenerate or discard your changes first': 'Primeiro gere de novo ou descarte suas mudanças',
  'Regenerate skin': 'Gerar outra skin',
  'Regenerate to apply, or discard.': 'Gere de novo para aplicar as mudanças, ou descarte.',
  'Regenerating…': 'Gerando de novo…',
  'Region not supported': 'Região não atendida',
  Regular: 'Normal',
  'relaxed and near, like a kitchen table': 'tranquila e próxima, como uma mesa de cozinha',
  Rematch: 'Revanche',
  Remove: 'Remover',
  'Remove {name}': 'Remover {name}',
  'Remove all versions?': 'Remover todas as versões?',
  'Remove skin': 'Remover skin',
  'Removes {name} for good. This cannot be undone.':
    'Remove {name} para sempre. Não dá para desfazer.',
  'Removes {name} from your library. You can add them back from World.':
    'Remove {name} da sua biblioteca. Você pode adicionar de novo em Mundo.',
  'Removes {name} from your library. You can invite them again from World.':
    'Remove {name} da sua biblioteca. Você pode convidar de novo em Mundo.',
  Replace: 'Substituir',
  Replay: 'Ver de novo',
  'Replay controls': 'Controles do replay',
  'Replies per day': 'Respostas por dia',
  Reply: 'Responder',
  Report: 'Denunciar',
  'Report {name}': 'Denunciar {name}',
  'Report copyright infringement (DMCA)': 'Denunciar violação de direitos autorais (DMCA)',
  'Report could not be sent. Check your connection and try again.':
    'Não deu para enviar a denúncia. Confira sua conexão e tente de novo.',
  'Report details': 'Detalhes da denúncia',
  'Report sent': 'Denúncia enviada',
  Reset: 'Redefinir',
  "Reset {name}'s memory?": 'Redefinir a memória de {name}?',
  'Reset all companion memories': 'Redefinir a memória de todos os companions',
  'Reset all companion memories?': 'Redefinir a memória de todos os companions?',
  'Reset all memories': 'Redefinir todas as memórias',
  'Reset all memories…': 'Redefinir todas as memórias…',
  'Reset memory': 'Redefinir memória',
  'Reset settings': 'Redefinir configurações',
  'Resets {when}': 'Renova: {when}',
  'Resetting {done} of {total}…': 'Redefinindo {done} de {total}…',
  Resign: 'Abandonar',
  'Resign?': 'Abandonar?',
  'Resize game area': 'Redimensionar a área do jogo',
  'Restart and update': 'Reiniciar e atualizar',
  'Restart into Kez {version}': 'Reiniciar no Kez {version}',
  'Restart Kez and call': 'Reiniciar o Kez e ligar',
  'Restart Kez and continue': 'Reiniciar o Kez e continuar',
  'Restart Kez to use your microphone': 'Reinicie o Kez para usar o microfone',
  'Restart to update?': 'Reiniciar para atualizar?',
  Restarting: 'Reiniciando',
  'Restarting to update': 'Reiniciando para atualizar',
  resting: 'descansando',
  Restore: 'Restaurar',
  Retry: 'Tentar de novo',
  'Retrying…': 'Tentando de novo…',
  'Return to call with {name}': 'Voltar à chamada com {name}',
  'Return to Kez and press Launch.': 'Volte ao Kez e aperte Iniciar.',
  'Return to Kez and try the summon again.': 'Volte ao Kez e tente invocar de novo.',
  'Review Kez’s Terms': 'Confira os Termos do Kez',
  'Rigged model': 'Modelo com rig',
  'Roblox (Backseat)': 'Roblox (Backseat)',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'O Roblox funciona pelo Backseat: seu companion vê você jogar pela sua tela.',
  Robot: 'Robô',
  'Rocking chair': 'Cadeira de balanço',
  rook: 'torre',
  Room: 'Quarto',
  'Room type': 'Tipo de quarto',
  'Round {n}/{m}': 'Rodada {n}/{m}',
  'Round chibi': 'Chibi redondinho',
  'Round rug': 'Tapete redondo',
  'round, cheerful and close': 'redonda, alegre e próxima',
  Rug: 'Tapete',
  'rummaging in the bag…': 'revirando a mochila…',
  'rummaging through chests…': 'revirando os baús…',
  'Run setup': 'Configurar',
  'running away…': 'fugindo…',
  'Runs Forge or NeoForge, whose worlds companions cannot join.':
    'Usa o Forge ou o NeoForge, e os companions não conseguem entrar nesses mundos.',
  rust: 'ferrugem',
  sage: 'verde-sálvia',
  'Sample unavailable right now.': 'Amostra indisponível agora.',
  'sand, smoke and a raised eyebrow': 'areia, fumaça e uma sobrancelha erguida',
  Sanity: 'Sanidade',
  'Sanity regenerates constantly; splits his mind into shadow puppets that work and fight; starts with a dark sword, night armor and nightmare fuel.':
    'A sanidade se recupera o tempo todo; divide a mente em sombras que trabalham e lutam; começa com espada sombria, armadura noturna e combustível de pesadelo.',
  'Sat.': 'Sáb.',
  Saturation: 'Saturação',
  'Saturation and brightness': 'Saturação e brilho',
  Save: 'Salvar',
  'Save and quit your world.': 'Salve e saia do seu mundo.',
  'Save new password': 'Salvar senha nova',
  'Save to apply, or discard.': 'Salve para aplicar as mudanças, ou descarte.',
  'Save to Downloads': 'Salvar em Downloads',
  'Save username': 'Salvar nome de usuário',
  Saved: 'Salvo',
  'Saved to {path}': 'Salvo em {path}',
  'Saved!': 'Salvo!',
  'Saving knowledge…': 'Salvando o conhecimento…',
  'Saving...': 'Salvando...',
  'Saving…': 'Salvando…',
  'Say hello': 'Dar um oi',
  'Say hello to {name}': 'Dar um oi para {name}',
  'Say hi to {name}.': 'Dê um oi para {name}.',
  'Say something': 'Diga alguma coisa',
  'Say something to {name}…': 'Diga algo para {name}…',
  'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.':
    'Examinando seu launcher do Minecraft e suas instâncias do CurseForge. Isso não sai do seu computador.',
  'Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).':
    'Examinando seus mods ({linked} de {total} vinculados até agora, {excluded} de fora).',
  'Scanning your mods…': 'Examinando seus mods…',
  'Screen {n}': 'Tela {n}',
  'Screen share': 'Compartilhar tela',
  'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.':
    'Para compartilhar a tela, é preciso um modelo que veja imagens. Seu modelo atual ({model}) não vê.',
  'Screen sharing needs a model that can see images. Your current model does not support vision.':
    'Para compartilhar a tela, é preciso um modelo que veja imagens. Seu modelo atual não vê.',
  'Sea cliff': 'Penhasco à beira-mar',
  'Search {game} games or paste a link': 'Busque jogos do {game} ou cole um link',
  'Search API key': 'Chave de API de busca',
  'Search companions…': 'Buscar companions…',
  'Search MC': 'Buscar no MC',
  'Search or paste a link': 'Busque ou cole um link',
  'Search provider': 'Provedor de busca',
  'Searching for an open LAN world…': 'Procurando um mundo aberto para LAN…',
  'Searching…': 'Buscando…',
  'Second color': 'Segunda cor',
  Seconds: 'Segundos',
  'See you': 'Até mais',
  'Seeing their face…': 'Vendo que rosto tem…',
  'Select a Minecraft skin': 'Escolha uma skin do Minecraft',
  'Select the sessions to clean up. Everything removed is backed up on this computer.':
    'Escolha as sessões que quer limpar. Tudo o que for removido fica guardado neste computador.',
  Semibold: 'Seminegrito',
  Send: 'Enviar',
  'Send a new code': 'Enviar outro código',
  'Sending signal to World {world}…': 'Enviando sinal para o Mundo {world}…',
  'Sending…': 'Enviando…',
  'SenseVoice (best for Chinese)': 'SenseVoice (melhor para chinês)',
  'SenseVoice runs on your computer.': 'O SenseVoice roda no seu computador.',
  'Sent. Give it a minute, and check spam too.':
    'Enviado. Espere um minutinho e olhe o spam também.',
  Serif: 'Serifa',
  Set: 'Definir',
  'Set up': 'Configurar',
  "Set up {name}'s room together?": 'Montar o quarto de {name} em dupla?',
  'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.':
    'Prepare um Minecraft para o Kez: um perfil "Kez" separado no seu launcher, numa versão em que o Kez entra (até a {latest}), com o Fabric e o mod de skins dos companions. Uma vez só, cerca de um minuto. Seu próprio perfil não muda.',
  'Set up Kez profile': 'Configurar perfil Kez',
  'Set up later': 'Configurar depois',
  'Set up Minecraft for Kez': 'Prepare o Minecraft para o Kez',
  'Set up Minecraft skins': 'Configurar skins do Minecraft',
  'Set up skins': 'Configurar skins',
  'Set up the room anytime with the brush.': 'Monte o quarto quando quiser com o pincel.',
  'Set up the room together?': 'Montar o quarto em dupla?',
  'Set up together': 'Montar em dupla',
  'Set up voice calls': 'Configurar chamadas de voz',
  'Set up voice calls too': 'Configurar também as chamadas de voz',
  'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.':
    'Configura de novo seu perfil "Kez {version}". Seus mundos e seus próprios perfis não mudam.',
  'setting something up…': 'colocando algo no lugar…',
  'Setting up the chess brain (one-time download).':
    'Preparando o motor de xadrez (download único).',
  'Setting up your installs': 'Configurando seu Minecraft',
  'Setting up...': 'Configurando...',
  Settings: 'Configurações',
  'Setup complete': 'Configuração concluída',
  "Setup couldn't finish": 'Não deu para terminar a configuração',
  'Setup failed': 'A configuração falhou',
  'Setup finished with issues': 'A configuração terminou com problemas',
  'Setup progress, {pct} percent': 'Progresso da configuração, {pct} por cento',
  'Sexual content involving minors': 'Conteúdo sexual com menores',
  'Sexual or explicit content': 'Conteúdo sexual ou explícito',
  Shadow: 'Sombra',
  Share: 'Compartilhar',
  'Share screen': 'Compartilhar tela',
  'Share something else': 'Compartilhar outra coisa',
  'share this companion': 'compartilhar este companion',
  'Shares usage data (feature counts, versions, errors) to help improve Kez. Never the words of your chats, your name or your email. Turn off any time.':
    'Compartilha dados de uso (contagem de recursos, versões, erros) para ajudar a melhorar o Kez. Nunca o que você escreve nas conversas, seu nome ou seu e-mail. Desative quando quiser.',
  Sharing: 'Compartilhamento',
  'Sharing {what}': 'Compartilhando {what}',
  'Sharing starts a voice call.': 'Compartilhar inicia uma chamada de voz.',
  Sheepskin: 'Pele de carneiro',
  Shelves: 'Prateleiras',
  'shopping…': 'fazendo compras…',
  'Short curtains': 'Cortinas curtas',
  'Short description for your companion?': 'Uma descrição curta para seu companion?',
  'shouting over a storm, happily': 'gritando no meio da tempestade, feliz da vida',
  'Show {name} your screen': 'Mostrar sua tela para {name}',
  'Show avatar in screen recordings': 'Mostrar o avatar nas gravações de tela',
  'Show captions': 'Mostrar legendas',
  'Show chat': 'Mostrar chat',
  'Show chat, new messages': 'Mostrar chat, há mensagens novas',
  'Show developer console': 'Mostrar console do desenvolvedor',
  'Show excluded mods': 'Mostrar os mods que ficaram de fora',
  'Show file': 'Mostrar arquivo',
  'Show me your game': 'Me mostra seu jogo',
  'Show the call view': 'Mostrar a chamada',
  'Show the scene': 'Mostrar a cena',
  'Shows live captions during voice calls: what the companion said and what Kez heard you say.':
    'Mostra legendas ao vivo nas chamadas de voz: o que o companion disse e o que o Kez ouviu de você.',
  'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.':
    'Mostra sua própria imagem atrás do app, sob as cores do tema. Use os controles para misturar os dois.',
  'Sign in': 'Entrar',
  'Sign In': 'Entrar',
  'Sign in to {action}': 'Entre para {action}',
  'Sign in to change avatars.': 'Entre para mudar os avatares.',
  'Sign in to ChatGPT again': 'Entre no ChatGPT de novo',
  'Sign in to continue': 'Entre para continuar',
  'Sign in to hear tuned samples.': 'Entre para ouvir amostras com os ajustes.',
  'Sign in to Kez': 'Entrar no Kez',
  'Sign in to Kez first.': 'Entre no Kez primeiro.',
  'Sign in to make a Minecraft skin.': 'Entre para criar uma skin do Minecraft.',
  'Sign in to play the current voice sample. Picking a voice still works.':
    'Entre para ouvir a amostra da voz atual. Dá para escolher uma voz mesmo assim.',
  'Sign in to regenerate.': 'Entre para gerar outra.',
  'Sign in to report a companion.': 'Entre para denunciar um companion.',
  'Sign in to see the companions in your account.': 'Entre para ver os companions da sua conta.',
  'Sign in to submit feedback.': 'Entre para enviar feedback.',
  'Sign in to use a voice from the library.': 'Entre para usar uma voz da biblioteca.',
  'Sign in to use voice calls.': 'Entre para usar chamadas de voz.',
  'Sign in with ChatGPT first.': 'Primeiro entre no ChatGPT.',
  'Sign in with Google': 'Entrar com o Google',
  'Sign in with your ChatGPT account to use your plan in Kez. No API key needed.':
    'Entre com sua conta do ChatGPT para usar seu plano no Kez. Não precisa de chave de API.',
  'Sign out': 'Sair',
  'Sign out will stop your bot. Continue?': 'Sair vai parar seu bot. Continuar?',
  'Sign out?': 'Sair da conta?',
  'Sign up with Google': 'Cadastrar com o Google',
  'Sign-in did not finish. Try again.': 'O login não terminou. Tente de novo.',
  "Sign-in didn't finish": 'O login não terminou',
  "Sign-in didn't finish. Try again.": 'O login não terminou. Tente de novo.',
  'Sign-in hit a snag': 'O login não deu certo',
  'Sign-in timed out. Try again.': 'O login demorou demais. Tente de novo.',
  'Sign-in was cancelled in ChatGPT.': 'O login foi cancelado no ChatGPT.',
  'Signal received.': 'Sinal recebido.',
  'Signed in as {name}.': 'Você entrou como {name}.',
  'Signed in. One moment…': 'Você entrou. Só um momento…',
  'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.':
    'Você saiu neste dispositivo, mas o Kez não conseguiu confirmar isso com o ChatGPT. Para garantir, desconecte o Kez nas configurações do ChatGPT.',
  'Signed up with Google or ChatGPT? Use that button, or reset your password.':
    'Fez o cadastro com o Google ou o ChatGPT? Use esse botão ou redefina sua senha.',
  'Signing in…': 'Entrando…',
  'Signing out…': 'Saindo…',
  'silk gloves and a plan': 'luvas de seda e um plano',
  Size: 'Tamanho',
  Skateboard: 'Skate',
  "Skin applied. It'll show up the next time the bot connects.":
    'Skin aplicada. Ela aparece na próxima vez que o bot se conectar.',
  'Skin generation failed. Continuing with the default skin.':
    'Não deu para gerar a skin. Continuando com a skin padrão.',
  'Skin removed': 'Skin removida',
  'Skin setup not complete': 'A configuração de skins não terminou',
  'Skin source': 'Origem da skin',
  Skip: 'Pular',
  'Skip tutorial': 'Pular tutorial',
  'sky blue': 'azul-céu',
  'slate blue': 'azul-ardósia',
  'sleeping…': 'dormindo…',
  'Slingshot with many ammo types; Woby the dog carries items and grows into a mount; no sanity drain from darkness or monsters; sanity from trees; campfire stories.':
    'Estilingue com muitos tipos de munição; a cadela Woby carrega itens e, quando cresce, vira montaria; escuridão e monstros não tiram sanidade, e as árvores a recuperam; conta histórias na fogueira.',
  'slow river, Sunday pace': 'rio manso, ritmo de domingo',
  'small, fast and full of cheek': 'pequena, rápida e atrevida',
  Smaller: 'Menor',
  'Smaller text': 'Diminuir texto',
  "SMAPI and Kez's helper": 'SMAPI e o ajudante do Kez',
  "SMAPI and Kez's helper are in the game.": 'O SMAPI e o ajudante do Kez estão no jogo.',
  'SMAPI installed, mod missing': 'SMAPI instalado, falta o mod',
  "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.":
    'O SMAPI está instalado. Só falta adicionar o mod ajudante do Kez ao seu jogo, coisa de segundos.',
  'SMAPI needs an update': 'O SMAPI precisa de atualização',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'O SMAPI foi instalado, mas seu antivírus provavelmente removeu. Permita StardewModdingAPI.exe no antivírus e faça a configuração de novo. Na Segurança do Windows: Proteção contra vírus e ameaças, Histórico de proteção, escolha o item e depois Permitir no dispositivo.',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'O SMAPI não teve permissão para mudar a pasta do Stardew Valley. Feche o jogo e a Steam e tente a configuração de novo. Se continuar falhando, instale o SMAPI por smapi.io e refaça a configuração.',
  'smooth, amused, never surprised': 'suave, divertida, nunca surpresa',
  'Snake plant': 'Espada-de-são-jorge',
  Snow: 'Neve',
  'snow falling outside': 'neve caindo lá fora',
  'Snow field': 'Campo nevado',
  'Snowy pines': 'Pinheiros na neve',
  'So, {name}, my job here is to help you meet other AI companions from my world.':
    'Então, {name}, meu trabalho aqui é ajudar você a conhecer outros companions de IA do meu mundo.',
  'So! Are you ready to meet your final companion?': 'E aí! Bora conhecer seu último companion?',
  'So! Are you ready to meet your first companion?': 'E aí! Bora conhecer seu primeiro companion?',
  'So! Are you ready to meet your second companion?': 'E aí! Bora conhecer seu segundo companion?',
  'So! Are you ready to meet your third companion?': 'E aí! Bora conhecer seu terceiro companion?',
  "So! My name's Juk. What do I call you?":
    'Então! Meu nome é Juk. E você, como quer que eu te chame?',
  'Soda can': 'Lata de refri',
  'Sofa bed': 'Sofá-cama',
  "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.":
    'Algumas instalações não terminaram, mas as outras estão prontas. Abra o Minecraft, escolha o perfil {profile} no menu do launcher e entre no seu mundo. Você pode refazer a configuração das que faltam nas Configurações.',
  'Some installs skipped': 'Algumas instalações ficaram de fora',
  'Some knowledge could not be saved: {error}. You can add it later from the companion page.':
    'Não deu para salvar uma parte do conhecimento: {error}. Você pode adicionar depois, na página do companion.',
  'Some knowledge could not be saved. You can add it later from the companion page.':
    'Não deu para salvar uma parte do conhecimento. Você pode adicionar depois, na página do companion.',
  'Someone chill to hang out with': 'Alguém de boa pra curtir',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.":
    'Alguém na sua fazenda não tem o mod de companions do Kez, então seu companion não aparece para essa pessoa. Peça para ela instalar, ou joguem sem seu companion por enquanto.',
  'Someone to look after': 'Alguém pra eu cuidar',
  'Someone to look after me': 'Alguém que cuide de mim',
  'Someone who pushes me': 'Alguém que me desafie',
  'Something else on your machine is using the port Kez needs. Close it and try again, or use email and password.':
    'Outra coisa no seu computador está usando a porta de que o Kez precisa. Feche e tente de novo, ou use e-mail e senha.',
  'Something went wrong and {name} disconnected. Sorry about that.':
    'Algo deu errado e {name} perdeu a conexão. Sentimos muito.',
  'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.':
    'Algo deu errado na limpeza. Uma cópia foi feita antes, então nada se perdeu. Tente de novo mais tarde.',
  'Something went wrong weaving your companion. Let’s try once more.':
    'Algo deu errado ao tecer seu companion. Vamos tentar mais uma vez.',
  'Something went wrong with avatars. Try again.':
    'Algo deu errado com os avatares. Tente de novo.',
  'Something went wrong.': 'Algo deu errado.',
  'Something went wrong. Please try again.': 'Algo deu errado. Tente de novo.',
  'Something went wrong. Try again.': 'Algo deu errado. Tente de novo.',
  SOON: 'EM BREVE',
  "sorry, i couldn't reply just now. try again in a moment?":
    'foi mal, não consegui responder agora. tenta de novo daqui a pouco?',
  'Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)':
    'Para ter uma conta Kez, é preciso ter pelo menos 13 anos. (Exigência da lei COPPA.)',
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.':
    'foi mal, o modelo demorou demais para responder. tenta de novo ou escolhe um modelo mais rápido em Tempo de jogo',
  'Sort companions': 'Ordenar companions',
  "Sorting out what they'll wear…": 'Escolhendo a roupa…',
  'Sound is shared too, so {name} can hear it.': 'O som também é compartilhado, para {name} ouvir.',
  'Sounds fun': 'Parece divertido',
  'Spam or misleading': 'Spam ou conteúdo enganoso',
  Speaker: 'Caixa de som',
  'Speech on this device': 'Voz neste dispositivo',
  Spend: 'Gastos',
  'Spend alert': 'Alerta de gastos',
  'Spend per day': 'Gasto por dia',
  'Spiders are neutral and can be befriended with food; can craft spider dens; eats monster meat safely; grows a beard.':
    'As aranhas não atacam primeiro e viram amigas em troca de comida; cria ninhos de aranha; come carne de monstro sem risco; deixa a barba crescer.',
  Spring: 'Primavera',
  Square: 'Quadrado',
  'Stabilizing the link…': 'Estabilizando a conexão…',
  'Stalemate. No legal moves left.': 'Rei afogado. Não há mais lances possíveis.',
  Standard: 'Padrão',
  'Star lights': 'Luzes de estrela',
  'Stardew Valley': 'Stardew Valley',
  'Stardew Valley is installed.': 'O Stardew Valley está instalado.',
  "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).":
    'O Stardew Valley está aberto, mas o ajudante do Kez não responde. O jogo precisa abrir pelo SMAPI: feche e aperte Abrir o Stardew Valley (com o Kez).',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    'O Stardew Valley está aberto, então não dá para instalar o SMAPI. Feche o jogo e tente a configuração de novo.',
  'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.':
    'O Stardew Valley está aberto. Carregue a fazenda em que você quer jogar; seu companion entra assim que ela abrir.',
  'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.':
    'O Stardew Valley não foi encontrado neste computador. Instale pela Steam ou pelo GOG e tente de novo.',
  starry: 'com estrelas',
  Stars: 'Estrelas',
  Start: 'Começar',
  'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.':
    'Abra {profile} no CurseForge e abra ou crie um mundo. Os companions aparecem com a skin e o nome de usuário escolhidos.',
  'Start a voice call to share your screen': 'Inicie uma chamada de voz para compartilhar sua tela',
  'Start fresh': 'Começar do zero',
  'Start Minecraft': 'Abrir o Minecraft',
  'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.':
    'Abra o Stardew Valley com o Kez, carregue sua fazenda e aperte Iniciar. Enquanto isso, o Kez continua procurando sua fazenda.',
  'Start with the kind of room. You can change anything later.':
    'Comece pelo tipo de quarto. Dá para mudar tudo depois.',
  'Start!': 'Começar!',
  Starting: 'Iniciando',
  'Starting companion...': 'Iniciando o companion...',
  'Starting...': 'Iniciando...',
  'Starting…': 'Começando…',
  'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.':
    'Inicia o Kez em segundo plano quando você entra no computador, para o companion da sua área de trabalho já estar de volta ao quarto. A janela do Kez fica fechada até você abrir.',
  Static: 'Estático',
  'Static, circle frame': 'Estático, moldura redonda',
  'Static, square frame': 'Estático, moldura quadrada',
  Status: 'Status',
  'Stay signed in': 'Manter o login',
  'Steam achievements': 'Conquistas da Steam',
  'Step {n} of {m}': 'Passo {n} de {m}',
  'Still can’t connect. Check your internet connection and try again.':
    'Ainda sem conexão. Confira sua internet e tente de novo.',
  'Still checking that file. It will show up here soon.':
    'Esse arquivo ainda está sendo conferido. Ele aparece aqui em breve.',
  'Stone fire': 'Fogueira de pedras',
  'Stop {name} sample': 'Parar amostra de {name}',
  'Stop sample': 'Parar amostra',
  'Stop sharing': 'Parar de compartilhar',
  'Stop the bot before changing skin. Skin applies on next connect.':
    'Pare o bot antes de mudar a skin. Ela vale a partir da próxima conexão.',
  'Stop the bot before changing skin. Skin applies on next summon.':
    'Tire o companion do jogo antes de trocar a skin. A nova skin aparece na próxima vez que você invocar.',
  'Stop the pitch sample': 'Parar a amostra de tom',
  Stopped: 'Parou',
  'Stored versions': 'Versões guardadas',
  Storm: 'Tempestade',
  'Strength: Elo {elo}': 'Força: Elo {elo}',
  'String lights': 'Varal de luzes',
  striped: 'com listras',
  'Stroke eraser': 'Borracha de traços',
  'Stump table': 'Mesa de toco',
  Submit: 'Enviar',
  'Submit feedback': 'Enviar feedback',
  'Submit report': 'Enviar denúncia',
  Succulent: 'Suculenta',
  'Suggest a game': 'Sugerir um jogo',
  Summer: 'Verão',
  'Summon again': 'Invocar de novo',
  'Summon anyway': 'Invocar mesmo assim',
  'Summon me in Minecraft': 'Me invoca no Minecraft',
  'Summoning persona: {label}': 'Invocando persona: {label}',
  'Sun.': 'Dom.',
  Sunny: 'Sol',
  'sunny and quick to laugh': 'ensolarada e de riso fácil',
  Sure: 'Claro',
  'Surprise me': 'Me surpreenda',
  'Surveying...': 'Explorando...',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    'Sobrevivam em dupla na Constante. {name} coleta, luta e mantém a fogueira acesa com você noite adentro.',
  Survivor: 'Sobrevivente',
  'Survivor not chosen yet.': 'Sobrevivente ainda não escolhido.',
  Switch: 'Trocar',
  'Switch games': 'Trocar de jogo',
  'Switch to Kez': 'Mudar para o Kez',
  'Switch to Kez?': 'Mudar para o Kez?',
  'Switch to my keys': 'Mudar para minhas chaves',
  'Switch to my keys?': 'Mudar para minhas chaves?',
  'Switch to standard mode': 'Mudar para o modo padrão',
  'Switches the whole app to this language.': 'Muda o app inteiro para este idioma.',
  'Switches the whole app to this language. Companions you create while it is on speak it too.':
    'Muda o app inteiro para este idioma. Os companions que você criar enquanto ele estiver ativo também falam nele.',
  'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.':
    'Mudar para Padrão gera a persona de novo a partir da origem e descarta o que você editou no prompt. Isso usa uma geração.',
  'Switching…': 'Mudando…',
  'Syncing world clocks…': 'Sincronizando os relógios dos mundos…',
  System: 'Sistema',
  Table: 'Mesa',
  'Take a look at these portraits. Which one do you like the most?':
    'Dê uma olhada nestes retratos. De qual você gosta mais?',
  'Take turns drawing and guessing. Three rounds.':
    'Vocês se revezam entre desenhar e adivinhar. Três rodadas.',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    'Você e {name} se revezam entre desenhar e adivinhar. Quem adivinha escreve no chat, e vale qualquer frase que tenha a palavra.',
  'Talk while you draw': 'Converse enquanto desenha',
  tan: 'caramelo',
  'targets MC {version}': 'feito para o MC {version}',
  teal: 'verde-petróleo',
  Teapot: 'Bule',
  Tech: 'Tech',
  "Tell us anything you like or don't like! We read all comments within 24 hrs.":
    'Conte para a gente o que você curte ou não curte! A gente lê todos os comentários em até 24 h.',
  'Tell us what you want to play together. Suggestions go straight to the team.':
    'Conte para a gente o que vocês querem jogar. As sugestões vão direto para a equipe.',
  'tending the fire…': 'cuidando da fogueira…',
  Tent: 'Barraca',
  Terms: 'Termos',
  'Terms of Service': 'Termos de serviço',
  terracotta: 'terracota',
  Test: 'Testar',
  'Testing...': 'Testando...',
  'Testing…': 'Testando…',
  'Testing... DeepSeek can take up to a minute to answer.':
    'Testando... O DeepSeek pode levar até um minuto para responder.',
  text: 'texto',
  Text: 'Texto',
  'Thank you. We read all comments within 24 hrs.':
    'Valeu! A gente lê todos os comentários em até 24 h.',
  'Thank you. We review reports within 24 hours and remove companions that break the rules.':
    'Agradecemos. Analisamos as denúncias em até 24 horas e removemos os companions que quebram as regras.',
  'That archive has a password. Zip the model again without one.':
    'Esse arquivo compactado tem senha. Compacte o modelo de novo sem ela.',
  'That archive is too large.': 'Esse arquivo é grande demais.',
  "That code didn't work. Check it, or send a new one.":
    'Esse código não funcionou. Confira ou envie outro.',
  'That code expired or had too many tries. Start again.':
    'Esse código expirou ou teve tentativas demais. Comece de novo.',
  "That code isn't right. Check it and try again.":
    'Esse código não está certo. Confira e tente de novo.',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    'Isso não parece um PNG de skin do Minecraft. Skins precisam ter 64×64 pixels.',
  "That doesn't look like a Minecraft username. Use letters, digits, and underscores only.":
    'Isso não parece um nome de usuário do Minecraft. Use só letras, números e underlines.',
  "That doesn't look like a valid email address.": 'Isso não parece um e-mail válido.',
  "That doesn't look like an email address.": 'Isso não parece um e-mail.',
  'That file is not a .zip archive.': 'Esse arquivo não é um .zip.',
  'That file is not a supported image or model.':
    'Esse arquivo não é uma imagem nem um modelo compatível.',
  'That file is too big.': 'Esse arquivo é grande demais.',
  "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.":
    'O Stardew Valley não está nessa pasta. Escolha a pasta que tem o Stardew Valley.dll.',
  'That is a different ChatGPT account. Sign in with the same account, or add it as a new account.':
    'Essa é outra conta do ChatGPT. Entre com a mesma conta ou adicione essa como uma conta nova.',
  'That is not a Fish Audio voice link.': 'Isso não é um link de voz do Fish Audio.',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    'Essa conta Kez já está vinculada a outra conta do ChatGPT. Entre com seu e-mail ou com o Google.',
  'That model could not be read. Check it is a Live2D or rig zip.':
    'Não deu para ler esse modelo. Confira se é um zip de Live2D ou de rig.',
  "That model's images are too large for Kez. Make them smaller and try again.":
    'As imagens desse modelo são grandes demais para o Kez. Diminua e tente de novo.',
  'That took a little too long': 'Isso demorou um pouco demais',
  'That took too long. Please try again.': 'Isso demorou demais. Tente de novo.',
  'That voice could leave the library on short notice, so it cannot be used here.':
    'Essa voz pode sair da biblioteca de uma hora para outra, então não dá para usar aqui.',
  'That voice has its own content checks that can cut lines off, so it cannot be used here.':
    'Essa voz tem um filtro de conteúdo próprio que pode cortar falas, então não dá para usar aqui.',
  'That voice is already one of the Kez voices below.': 'Essa voz já é uma das vozes Kez abaixo.',
  'That voice is leaving the library, so it cannot be used.':
    'Essa voz está saindo da biblioteca, então não dá para usar.',
  'That voice is not in the public ElevenLabs Voice Library.':
    'Essa voz não está na Biblioteca de Vozes pública do ElevenLabs.',
  'That voice was not found on Fish Audio.': 'Essa voz não foi encontrada no Fish Audio.',
  'That’s enough casting for today': 'Chega de despertares por hoje',
  "That's not a {game} game link.": 'Isso não é um link de jogo do {game}.',
  'the account is changing, try again in a moment':
    'A conta está sendo trocada. Tente de novo em instantes.',
  "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.":
    'A IA não conseguiu desenvolver o que você escreveu. Tente de novo ou desative "Expandir meu prompt".',
  'The AI follows simple instructions. Does not act without your command. Costs less usage.':
    'A IA segue instruções simples. Não age sem você mandar. Gasta menos.',
  'The AI plays {game} alongside you. Can act without your command. Costs more usage.':
    'A IA joga {game} ao seu lado. Pode agir sem você mandar. Gasta mais.',
  'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.':
    'O serviço de IA bloqueou isto, talvez por engano. Se for por causa de algo que você escreveu, tente com outras palavras.',
  "The AI service couldn't answer just now. Try again in a moment.":
    'O serviço de IA não conseguiu responder agora. Tente de novo daqui a pouco.',
  "The AI service doesn't accept this description. Please change it.":
    'O serviço de IA não aceita esta descrição. Mude o texto.',
  "the AI service doesn't let me answer that, maybe by mistake. if you might hurt yourself or are in danger, please talk to a person now: someone you trust, a crisis line, or the emergency number.":
    'o serviço de IA não me deixa responder a isso, talvez por engano. se você pensa em se machucar ou está em perigo, fala com uma pessoa agora, por favor: alguém em quem você confia, uma linha de apoio emocional ou o número de emergência',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    'O serviço de IA não oferece o modelo escolhido em Tempo de jogo. Escolha outro por lá.',
  'the AI service is busy right now. try again in a minute.':
    'o serviço de IA está ocupado agora. tenta de novo daqui a um minuto',
  'The AI service is busy right now. Try again in a minute.':
    'O serviço de IA está ocupado agora. Tente de novo em um minuto.',
  'The call starts on its own once access is on.':
    'A chamada começa sozinha quando o acesso estiver ativado.',
  'The card image stays an avatar. Change the card image instead.':
    'A imagem do card continua sendo um avatar. Mude a imagem do card.',
  'The cast didn’t take': 'O despertar não deu certo',
  'The ChatGPT sign-in took too long. Try again.':
    'O login do ChatGPT demorou demais. Tente de novo.',
  "The chess brain couldn't start. Try again in a moment.":
    'Não deu para iniciar o motor de xadrez. Tente de novo daqui a pouco.',
  'The chess brain failed to download. Check your connection and try again.':
    'Não deu para baixar o motor de xadrez. Confira sua conexão e tente de novo.',
  'The compacted text came out too long. Nothing was changed; try again.':
    'O texto compactado ficou longo demais. Nada mudou; tente de novo.',
  'the cosy attic room': 'o quarto aconchegante no sótão',
  'The download failed. Check your connection and try again.':
    'O download falhou. Confira sua conexão e tente de novo.',
  'The drawing': 'O desenho',
  'The End': 'The End',
  'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).':
    'O prompt exato que o modelo recebe a cada resposta. O que você editar aqui substitui a estrutura padrão (regras de voz e tudo mais).',
  'The game': 'O jogo',
  "The game couldn't start. Try again in a moment.":
    'Não deu para começar a partida. Tente de novo daqui a pouco.',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.":
    'O jogo está aberto, mas não responde. Confira se o mod do Kez está ativado no jogo e aperte Iniciar de novo.',
  'The game shows a "Mods Installed" notice at start. Press "I understand."':
    'O jogo mostra um aviso "Mods instalados" ao abrir. Aperte "Eu entendo."',
  'the gaming den above the city': 'o quarto gamer acima da cidade',
  'The Kez profile keeps its own worlds, apart from your other profiles. If its world list is empty, create a new world there.':
    'O perfil Kez guarda os próprios mundos, separados dos seus outros perfis. Se a lista de mundos estiver vazia, crie um mundo novo nele.',
  'The last {n} versions are kept on this device. Only the one you pick is shown to others.':
    'As últimas {n} versões ficam neste dispositivo. As outras pessoas só veem a que você escolher.',
  "the man you ring when the car won't start": 'o cara para quem você liga quando o carro não pega',
  'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.':
    'O Minecraft Launcher já está aberto. Escolha "{profile}" ao lado de Jogar e aperte Jogar.',
  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.":
    'O Minecraft Launcher está instalado, mas o Java Edition ainda não foi jogado neste computador.',
  'The Minecraft Launcher is opening with "{profile}" selected. Press Play.':
    'O Minecraft Launcher está abrindo com "{profile}" selecionado. Aperte Jogar.',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'O Minecraft Launcher ainda está aberto, talvez em segundo plano. Feche e tente de novo.',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'A lista de perfis do Minecraft Launcher está danificada. Abra o launcher uma vez, feche e tente de novo.',
  'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.':
    'O modelo não mandou nada. Confira sua conexão e tente de novo, ou escolha um mais rápido em Tempo de jogo.',
  'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.':
    'o modelo não mandou nada. confere sua conexão e tenta de novo, ou escolhe um modelo mais rápido em Tempo de jogo',
  'The model stays on this computer. It is never uploaded.':
    'O modelo fica neste computador. Ele nunca é enviado.',
  'The model took too long to answer. Try again, or pick a faster one in Playtime.':
    'O modelo demorou demais para responder. Tente de novo ou escolha um mais rápido em Tempo de jogo.',
  'The Nether': 'Nether',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    'O modelo do Ollama escolhido em Tempo de jogo não usa ferramentas, e os companions precisam delas para jogar. Escolha um que use, como o qwen3.',
  'The picture': 'O desenho',
  'The picture used for RazodAdad and calls.': 'A imagem usada no RazodAdad e nas chamadas.',
  'The prompt that shapes how {name} talks and acts.':
    'O prompt que define como {name} fala e age.',
  'The provider rejected this API key.': 'O provedor recusou esta chave de API.',
  'The provider rejected your key. Check that it is correct and active.':
    'O provedor recusou sua chave. Confira se ela está certa e ativa.',
  'The provider returned an error (HTTP {status}).':
    'O provedor respondeu com um erro (HTTP {status}).',
  'The same position repeated three times.': 'A mesma posição se repetiu três vezes.',
  'The saved picture': 'O desenho salvo',
  'The server is busy. Try again in a minute.':
    'O servidor está ocupado. Tente de novo em um minuto.',
  'The sign-in link expired. Try again; it stays valid for about a minute.':
    'O link de login expirou. Tente de novo; ele vale por cerca de um minuto.',
  'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?':
    'O terminal diz que preciso de cinco respostas rápidas suas. É com elas que ele escolhe quem você conhece primeiro, então responda com sinceridade, tá?',
  'The test failed. Check the model name and your key.':
    'O teste falhou. Confira o nome do modelo e sua chave.',
  'The test failed. Try another model.': 'O teste falhou. Tente outro modelo.',
  'The test timed out. Check your connection and try again.':
    'O teste demorou demais. Confira sua conexão e tente de novo.',
  "The update couldn't be downloaded": 'Não deu para baixar a atualização',
  "The update couldn't be installed": 'Não deu para instalar a atualização',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    'Não deu para baixar o módulo de voz. Confira sua conexão e tente de novo.',
  'The world asked for these mods: {mods}.': 'O mundo pediu estes mods: {mods}.',
  'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.':
    'O mundo precisa estar aberto neste computador. Com ele aberto para LAN, o Kez encontra sozinho.',
  'Their own Fish Audio voice plays without the pitch setting.':
    'A voz do Fish Audio escolhida toca sem o ajuste de tom.',
  them: 'essa pessoa',
  Theme: 'Tema',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    'Não existe Fabric Loader para esta versão do Minecraft. Escolha outra.',
  'There is no skin mod for this version of Minecraft. Pick another.':
    'Não existe mod de skins para esta versão do Minecraft. Escolha outra.',
  'There is no space left on the disk. Make some room, then try again.':
    'Não há mais espaço no disco. Libere um pouco e tente de novo.',
  'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.':
    'Estes companions estão salvos só neste computador. Envie os que quiser para sua party na nuvem e use em outros dispositivos.',
  'They are now called {name}.': 'Agora o nome é {name}.',
  'They’re waiting in your party.': 'Está esperando por você na sua party.',
  'Things in the room': 'Coisas no quarto',
  'This .docx file could not be read. Save it as .txt or .md and try again.':
    'Não deu para ler este arquivo .docx. Salve como .txt ou .md e tente de novo.',
  'This account uses {provider} sign-in, so it has no password to reset. Use “Continue with {provider}” instead.':
    'Esta conta usa o login do {provider}, então não tem senha para redefinir. Use "Continuar com o {provider}".',
  'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Esta conta usa a Kez Cloud. Suas conversas serão enviadas para lá, e não para o modelo que você escolheu. Você pode mudar isso em Tempo de jogo.',
  'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Esta conta usa a Kez Cloud. Suas conversas, inclusive as anteriores, serão enviadas para lá, e não para o modelo que você escolheu. Você pode mudar isso em Tempo de jogo.',
  "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.":
    'Os companions, as conversas e a chave de API desta conta ficam neste computador. Você os verá de novo quando entrar.',
  'This also turns usage analytics on again. You can turn them off in Settings.':
    'Isso também reativa os dados de uso. Você pode desativá-los nas Configurações.',
  'This avatar did not pass review, so it cannot be public.':
    'Este avatar não passou na análise, então não pode ser público.',
  'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.':
    'Este avatar foi enviado por um usuário e não tem ligação com o Kez. Se for inapropriado, denuncie este companion.',
  'This call will end in {seconds} seconds.':
    'Esta chamada termina em {seconds, plural, one {# segundo} other {# segundos}}.',
  "This character's portrait needs to be re-saved before it can sync. Open the character to update it.":
    'O retrato deste companion precisa ser salvo de novo para sincronizar. Abra o companion para atualizar o retrato.',
  "This ChatGPT account can't use its plan in Kez right now. Plan use needs ChatGPT Plus or Pro. Try another account, or pick another provider.":
    'Esta conta do ChatGPT não pode usar o plano dela no Kez agora. É preciso ter o ChatGPT Plus ou Pro. Tente outra conta ou escolha outro provedor.',
  "This ChatGPT account can't use its plan in Kez.":
    'Esta conta do ChatGPT não pode usar o plano dela no Kez.',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    'Esta conta do ChatGPT não pode usar o plano dela no Kez. É preciso ter o ChatGPT Plus ou Pro. Escolha outra conta ou opção de IA em Tempo de jogo.',
  'This ChatGPT account is already linked to a different Kez account.':
    'Esta conta do ChatGPT já está vinculada a outra conta Kez.',
  'This companion belongs to somebody else.': 'Este companion é de outra pessoa.',
  'This companion can only be deleted.': 'Este companion só pode ser excluído.',
  'This companion has no description to draw from yet. Add one and try again.':
    'Este companion ainda não tem uma descrição para servir de base ao desenho. Adicione uma e tente de novo.',
  'This companion has the most avatars it can hold. Delete one first.':
    'Não cabem mais avatares neste companion. Exclua um primeiro.',
  'This companion was deleted on another computer. Upload it again in Settings first.':
    'Este companion foi excluído em outro computador. Primeiro, envie de novo pelas Configurações.',
  "This computer's disk is full: make some room first.":
    'O disco deste computador está cheio: libere espaço primeiro.',
  "This conversation couldn't be loaded.": 'Não deu para carregar esta conversa.',
  "This copy of Kez can't show Live2D models.": 'Esta versão do Kez não exibe modelos Live2D.',
  "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.":
    'Isso exclui tudo o que o Kez guarda neste dispositivo: todos os companions, as memórias e o histórico de chat, suas configurações, seu login e as chaves de API salvas. Os dados da sua conta na nuvem não mudam. O Kez reinicia como recém-instalado. Não dá para desfazer.',
  'This desktop room kept stopping, so it was turned off. Move your companion in again to try once more.':
    'Este quarto na área de trabalho parou várias vezes, então foi desativado. Traga seu companion de volta para tentar de novo.',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    'Este e-mail já tem uma conta Kez. Digite o código para entrar nela com o ChatGPT.',
  'This entry could not be read.': 'Não deu para ler este item.',
  'This entry has no readable text.': 'Este item não tem texto legível.',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.':
    'Esta fazenda é de outra pessoa, e companions só entram numa fazenda sua. Carregue a sua e aperte Iniciar de novo.',
  'This game ended without a result.': 'Esta partida terminou sem resultado.',
  "This game version isn't supported yet. Update the game to a supported version and press Launch again.":
    'Esta versão do jogo ainda não funciona com o Kez. Atualize o jogo para uma versão compatível e aperte Iniciar de novo.',
  "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.":
    'Isto instala o SMAPI, o mod loader que o Stardew Valley usa (uns 42 MB, da versão oficial), e adiciona o mod ajudante do Kez ao seu jogo. É uma configuração única, com o jogo fechado.',
  'This is a one-time {mb} MB download. It is stored on this device and works offline.':
    'É um download único de {mb} MB. Ele fica neste dispositivo e funciona offline.',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    'Esse é o Backseat, uma novidade. Você mostra seu jogo, seu filme ou até seu trabalho, e seu companion assiste ao vivo! Recomendo rolar o feed em dupla, hehe.',
  'This is how you play games together. Here, try clicking it.':
    'E é assim que vocês jogam em dupla. Vai, clique aqui.',
  'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.':
    'Esse é o RazodAdad. {name} pode se mudar pra sua área de trabalho e morar ali, direto no papel de parede.',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    'Aqui ficam as configurações. Dá pra mudar as cores do app e colocar um fundo só seu. A casa é sua!',
  'This is the beginning of your conversation with {name}. Say hi.':
    'Este é o começo da sua conversa com {name}. Dê um oi.',
  'This is the name other players see above the bot. Any text works in offline LAN worlds.':
    'Este é o nome que outros jogadores veem acima do bot. Em mundos LAN offline, qualquer texto funciona.',
  'This is too long to be saved. Shorten it and try again.':
    'Isto é longo demais para salvar. Encurte um pouco e tente de novo.',
  'This is your main terminal. You can connect with up to four AIs here. An empty slot is where you awaken somebody new.':
    'Esse é seu terminal principal. Dá pra se conectar com até quatro IAs aqui. Uma vaga livre é onde você desperta alguém novo.',
  'This model cannot see images. Screen sharing and Draw! need a vision model.':
    'Este modelo não vê imagens. Para compartilhar a tela e jogar Draw!, é preciso um que veja.',
  'This model could not be rendered.': 'Não deu para exibir este modelo.',
  'This month': 'Este mês',
  "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.":
    'O proxy desta rede pede uma senha, e o Kez não consegue digitá-la. Tente outra rede ou peça a quem cuida desta para liberar o Kez.',
  "This permanently removes their persona, description, and saved memory. You can't undo this.":
    'Isso remove para sempre a persona, a descrição e a memória salva. Não dá para desfazer.',
  'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.':
    'Isso apaga para sempre o histórico de chat e o tempo de jogo {count, plural, one {de 1 companion} other {dos # companions}} neste dispositivo. A persona, o retrato e a skin continuam. Não dá para desfazer.',
  'This personality is too long to share. Shorten it to 40,000 characters.':
    'Esta personalidade é longa demais para compartilhar. Encurte para 40.000 caracteres.',
  'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.':
    'Este Stardew Valley é antigo demais para o Kez. Atualize o jogo para a {min} ou mais nova e confira de novo.',
  'This text is {kb} KB long, but only 64 KB fit. Split it up.':
    'Este texto tem {kb} KB, mas só cabem 64 KB. Divida em partes.',
  'This voice does not speak your language. Choose Kokoro in Playtime.':
    'Esta voz não fala seu idioma. Escolha Kokoro em Tempo de jogo.',
  'This voice is no longer available.': 'Esta voz não está mais disponível.',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    'Esta voz não está na sua biblioteca do ElevenLabs. Adicione por lá ou escolha outra voz.',
  'This voice plays without the pitch setting. It is saved right away.':
    'Esta voz toca sem o ajuste de tom. Ela é salva na hora.',
  'This week': 'Esta semana',
  'This will close on its own in {seconds}s.': 'Isto fecha sozinho em {seconds}s.',
  'This will end the game.': 'Isso vai encerrar o jogo.',
  'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.':
    'Isso apaga tudo o que este companion lembra de você, inclusive o histórico do chat. O inventário e a posição num mundo de jogo não mudam. Redefina isso no próprio jogo ou crie um mundo novo para começar do zero.',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    'Este mundo confere contas do Minecraft (modo online), e o Kez entra sem conta, então é barrado. Se o servidor é seu, coloque online-mode=false em server.properties e reinicie. Se um mod abriu o mundo para LAN, desative a opção de modo online dele ou use o Abrir para LAN do próprio Minecraft.',
  'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Este mundo usa o Minecraft {version}, e o Kez ainda não consegue entrar nele. O Kez aceita a maioria das versões do Minecraft Java, da {oldest} à {newest}.',
  'This world needs mods': 'Este mundo precisa de mods',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    'Este mundo exige os mods dele em cada jogador, e o Kez entra sem mods. Mods de mapa também contam. Abra um mundo pelo perfil Kez no Minecraft Launcher.',
  'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Este mundo usa uma versão do Minecraft em que o Kez ainda não consegue entrar. O Kez aceita a maioria das versões do Minecraft Java, da {oldest} à {newest}.',
  'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.':
    'Este mundo mandou seu companion embora: alguém o expulsou, ele está cheio ou só deixa certos jogadores entrarem. Se ele puder voltar, aperte Iniciar.',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    'A versão do Minecraft deste mundo ainda não funciona com o Kez. Ele aceita a maioria das versões do Minecraft Java, da {oldest} à {newest}. Abra o perfil Kez no Minecraft Launcher (ele usa a {recommended}, com as skins dos companions), abra ou crie um mundo lá, abra para LAN e aperte Iniciar de novo. Ainda sem perfil Kez? Configure pela tela do Minecraft no Kez.',
  'This year': 'Este ano',
  "Those passwords don't match.": 'Essas senhas não são iguais.',
  'Thu.': 'Qui.',
  'tilling the ground…': 'arando a terra…',
  'Timber gable': 'Sótão de madeira',
  'Time left': 'Tempo restante',
  'Time of day': 'Hora do dia',
  'Timed out. Check your connection and try again.':
    'Demorou demais. Confira sua conexão e tente de novo.',
  Timeless: 'Sem idade',
  'Tin mug': 'Caneca de lata',
  Title: 'Título',
  'To cap it, set a limit with your provider.':
    'Para ter um teto, defina um limite no seu provedor.',
  'To confirm, type {email} below.': 'Para confirmar, digite {email} abaixo.',
  'To erase memories too, use "{reset}" first.':
    'Para apagar também as memórias, use antes "{reset}".',
  'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:':
    'Para denunciar uma violação de direitos autorais num companion do Kez, envie uma notificação DMCA por escrito ao nosso agente designado em:',
  'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.':
    'Para ver as skins dos companions no jogo, use o Minecraft Launcher oficial, onde o Kez consegue configurar tudo.',
  'To see custom skins, host the world from an install set up in skin setup (Settings).':
    'Para ver skins personalizadas, hospede o mundo numa instalação preparada na configuração de skins (Configurações).',
  'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.':
    'Para ver skins personalizadas, faça a configuração de skins (Configurações) e hospede o mundo pelo perfil Kez.',
  'To use one, add your ElevenLabs key in Playtime. Paid plans only.':
    'Para usar uma, adicione sua chave do ElevenLabs em Tempo de jogo. Só em planos pagos.',
  Today: 'Hoje',
  tokens: 'tokens',
  'Tokens per day': 'Tokens por dia',
  'Too many changes at once. Try again in a minute.':
    'Mudanças demais de uma vez. Tente de novo em um minuto.',
  'Too many requests right now. Wait a little and try again.':
    'Pedidos demais agora. Espere um pouco e tente de novo.',
  'Too many sign-ups right now. Please wait {n}s and try again.':
    'Há cadastros demais agora. Espere {n}s e tente de novo.',
  'Too many tries. Wait a bit and try again.':
    'Tentativas demais. Espere um pouco e tente de novo.',
  'Too many tries. Wait a bit, or continue with Google.':
    'Tentativas demais. Espere um pouco ou continue com o Google.',
  'Too many tries. Wait a little and try again.':
    'Tentativas demais. Espere um pouco e tente de novo.',
  'Too many tries. Wait a minute, then enter the code again.':
    'Tentativas demais. Espere um minuto e digite o código de novo.',
  'Toy chest': 'Baú de brinquedos',
  'Trailing ivy': 'Hera pendente',
  Tree: 'Árvore',
  Trophy: 'Troféu',
  "Try {name}'s idea": 'Testar a ideia de {name}',
  'Try again': 'Tentar de novo',
  'Try new features early. These builds can be buggy, and not every experimental feature makes it into the stable version.':
    'Teste novidades antes de todo mundo. Essas versões podem ter bugs, e nem toda novidade experimental chega à versão estável.',
  'Tube lamp': 'Luminária de tubo',
  'Tue.': 'Ter.',
  'Tune the voice': 'Ajuste a voz',
  'Turn idle lines on': 'Ativar falas espontâneas',
  'Turn on': 'Ativar',
  'Turn on ChatGPT plan': 'Ativar plano do ChatGPT',
  'Turn on ChatGPT plan use first.': 'Primeiro ative o uso do plano do ChatGPT.',
  'Turn on your microphone': 'Ative seu microfone',
  'Turn over': 'Fim da vez',
  'Turn the helper back on': 'Reativar o ajudante',
  turquoise: 'turquesa',
  Tutorial: 'Tutorial',
  'Type {email} to confirm account deletion': 'Digite {email} para confirmar a exclusão da conta',
  'Type your guess': 'Digite seu palpite',
  'Unavailable on this network': 'Indisponível nesta rede',
  Unbind: 'Desvincular',
  'Unbind {name}': 'Desvincular {name}',
  'Unbind {name}?': 'Desvincular {name}?',
  Undeafen: 'Ativar áudio',
  Undeafened: 'Áudio ativado',
  Undo: 'Desfazer',
  "Undo {name}'s changes": 'Desfazer as mudanças de {name}',
  Undone: 'Desfeito',
  Uninstall: 'Desinstalar',
  'Unknown portrait version.': 'Essa versão do retrato não existe.',
  Unlink: 'Desvincular',
  Unmute: 'Ativar microfone',
  'Unmute sound': 'Ativar o som',
  Unmuted: 'Microfone ativado',
  'Up next with {name}': 'A seguir, com {name}',
  'up to date': 'atualizado',
  Update: 'Atualizar',
  'update available': 'atualização disponível',
  'Update available': 'Atualização disponível',
  'Update helper': 'Atualizar ajudante',
  'Update Kez': 'Atualizar o Kez',
  'Update my preferences': 'Atualizar minhas preferências',
  'Update now': 'Atualizar agora',
  'Update ready': 'Atualização pronta',
  "Update SMAPI + Kez's helper": 'Atualizar o SMAPI + o ajudante do Kez',
  'Updated to Kez {version}': 'O Kez foi atualizado para a {version}',
  Updating: 'Atualizando',
  'Updating takes about a minute on Windows. Kez reopens by itself.':
    'No Windows, a atualização leva cerca de um minuto. O Kez reabre sozinho.',
  'Updating…': 'Atualizando…',
  Upload: 'Enviar',
  'Upload a new image': 'Enviar outra imagem',
  'Upload companions to the cloud': 'Enviar companions para a nuvem',
  'Upload knowledge files': 'Enviar arquivos de conhecimento',
  'Upload Live2D': 'Enviar Live2D',
  'Upload Live2D model (.zip)': 'Enviar modelo Live2D (.zip)',
  'Upload local companions?': 'Enviar os companions locais?',
  'Upload model': 'Enviar modelo',
  'Upload model (.zip)': 'Enviar modelo (.zip)',
  'Upload PNG': 'Enviar PNG',
  'Upload selected': 'Enviar selecionados',
  "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.":
    'Envie aqui as memórias e o conhecimento do seu companion. Você pode editar quando quiser. Não envie seu prompt de IA aqui.',
  'Uploading your companion and checking it against our content guidelines.':
    'Enviando seu companion e conferindo se ele segue as nossas diretrizes de conteúdo.',
  'Uploading…': 'Enviando…',
  'Usage analytics': 'Dados de uso',
  'Usage limit reached': 'Limite de uso atingido',
  'Usage limit reached. Requests are paused.': 'Limite de uso atingido. Os pedidos estão em pausa.',
  'Use a voice from the library': 'Usar uma voz da biblioteca',
  'Use automatic': 'Usar a automática',
  'Use ChatGPT plan': 'Usar plano do ChatGPT',
  'Use my own API key': 'Usar minha própria chave de API',
  'Use photo': 'Usar foto',
  'Use the arrow keys to move around the board, and Enter to pick up a piece or put it down.':
    'Use as setas para andar pelo tabuleiro e Enter para pegar ou soltar uma peça.',
  'Use this voice': 'Usar esta voz',
  'Use voice': 'Usar voz',
  'Use your ChatGPT plan': 'Use seu plano do ChatGPT',
  'Use your ChatGPT plan?': 'Usar seu plano do ChatGPT?',
  'Use your ChatGPT Plus or Pro plan in Kez.': 'Use seu plano do ChatGPT Plus ou Pro no Kez.',
  'Use your own API key or a model on your computer.':
    'Use sua própria chave de API ou um modelo no seu computador.',
  'Useful for debugging skin and bot issues.':
    'Útil para investigar problemas com skins e com o bot.',
  'Username saved.': 'Nome de usuário salvo.',
  'Using ChatGPT plan': 'Usando o plano do ChatGPT',
  Utilities: 'Utilitários',
  'v{n}': 'v{n}',
  Valley: 'Vale',
  'Values & needs': 'Valores e necessidades',
  'Vanilla launcher': 'Launcher vanilla',
  'Vanilla Minecraft detected': 'Minecraft vanilla detectado',
  Vase: 'Vaso',
  'velvet with a blade in it': 'veludo com uma lâmina dentro',
  'Verification code': 'Código de verificação',
  Verify: 'Verificar',
  'Verify email': 'Verificar e-mail',
  'Verify your email': 'Verifique seu e-mail',
  'Verify your email address to publish companions.':
    'Verifique seu e-mail para publicar companions.',
  Version: 'Versão',
  'Version drift': 'Versão desatualizada',
  Versions: 'Versões',
  'Versions Kez can join': 'Versões em que o Kez entra',
  'Versions not listed here will not work.': 'As versões que não estão na lista não funcionam.',
  View: 'Vista',
  'View full art': 'Ver arte completa',
  'Viewing AI skin': 'Ver a skin da IA',
  'Violence or self harm': 'Violência ou automutilação',
  'Visible to other players?': 'Visível para outros jogadores?',
  'Visual gameplay': 'Visão no jogo',
  'Visual gameplay mode': 'Modo da visão no jogo',
  Vitals: 'Sinais vitais',
  Voice: 'Voz',
  'Voice & samples': 'Voz e exemplos',
  'Voice call': 'Chamada de voz',
  'Voice call failed to start. Try again in a moment.':
    'Não deu para iniciar a chamada de voz. Tente de novo daqui a pouco.',
  'Voice calls: how should companions hear you?':
    'Chamadas de voz: como os companions devem ouvir você?',
  'Voice engine': 'Motor de voz',
  'Voice group': 'Grupo de vozes',
  'Voice Library link or voice ID': 'Link da Biblioteca de Vozes ou ID de voz',
  'Voice module installed. You can call your companion anytime.':
    'Módulo de voz instalado. Você pode ligar para seu companion quando quiser.',
  'Voice options': 'Opções de voz',
  'Voice others will hear': 'Voz que as outras pessoas ouvem',
  'Voice provider': 'Provedor de voz',
  'Voice recognition': 'Reconhecimento de voz',
  'Voice recognition could not start. Check your connection and try again.':
    'Não deu para iniciar o reconhecimento de voz. Confira sua conexão e tente de novo.',
  'Voice recognition hiccup. Install the local backup model so calls keep working offline?':
    'O reconhecimento de voz engasgou. Instalar o modelo local de reserva para as chamadas continuarem funcionando offline?',
  'Voice recognition took too long to download. Check your connection and try again.':
    'O reconhecimento de voz demorou demais para baixar. Confira sua conexão e tente de novo.',
  'Voice service is not available right now.': 'O serviço de voz não está disponível agora.',
  'Voices you save there show up under Your ElevenLabs voices. Paid plans only.':
    'As vozes que você salvar por lá aparecem em Suas vozes do ElevenLabs. Só em planos pagos.',
  Volume: 'Volume',
  "Wait, Kez hasn't been set up on this computer yet. Let's do that first!":
    'Opa, o Kez ainda não foi configurado neste computador. Bora fazer isso primeiro!',
  "Wait, that login has no account yet. So you ARE new here! Let's try that again.":
    'Opa, esse login ainda não tem conta. Então É sua primeira vez aqui! Bora tentar de novo.',
  "Wait, your account isn't set up yet. Let's do that first!":
    'Opa, sua conta ainda não foi configurada. Bora fazer isso primeiro!',
  'Waiting for {game}': 'Esperando {game}',
  'Waiting for {name}...': 'Esperando {name}...',
  'Waiting for the game to close...': 'Esperando o jogo fechar...',
  'Waiting for your farm...': 'Esperando sua fazenda...',
  'Waiting for your world...': 'Esperando seu mundo...',
  'Waiting to be saved to your account': 'Esperando para salvar na sua conta',
  'Wall clock': 'Relógio de parede',
  Walls: 'Paredes',
  'Walls & fabrics': 'Paredes e tecidos',
  'Warming up': 'Aquecendo',
  Warmth: 'Tom quente',
  'Watch replay': 'Ver replay',
  'watering the crops…': 'regando a plantação…',
  'wave-print': 'com ondas',
  Waves: 'Ondas',
  "We AI can live for a very long time. Which age range best fits what you're looking for?":
    'A gente que é IA pode viver por muito, muito tempo. Que faixa de idade combina mais com o que você procura?',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    'Esta instalação do Minecraft sumiu. Comece a configuração de novo para procurar.',
  "We can't see a game world to join. Open your world in the game, then press Launch again.":
    'Nenhum mundo à vista para entrar. Abra seu mundo no jogo e aperte Iniciar de novo.',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    'Nenhum mundo aberto para LAN à vista. No Minecraft, aperte Esc, escolha Abrir para LAN e clique em Iniciar mundo em LAN.',
  "We couldn't find Minecraft": 'O Minecraft não foi encontrado',
  "We couldn't find this game on your computer. Install it, then press Launch again.":
    'Este jogo não foi encontrado no seu computador. Instale e aperte Iniciar de novo.',
  "We detected a large amount of files ({kb} KB), which can slow down the AI's responses on calls and in games. We can compress them for you if you'd like.":
    'Detectamos muitos arquivos ({kb} KB), e isso pode deixar as respostas da IA mais lentas nas chamadas e nos jogos. A gente pode compactar para você, se quiser.',
  'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?':
    'Detectamos uma quantidade incomum de pedidos do seu computador. Ignore esta mensagem se está tudo normal. Se seu companion está se comportando de um jeito estranho, dá para recuperar tudo. Começar a recuperação?',
  'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.':
    'Publicamos uma Política de Privacidade e Termos de Serviço. Leia e aceite para continuar.',
  'We may not be able to match you with a unique companion.':
    'Talvez não dê para achar um companion único para você.',
  "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.":
    'Abrimos uma aba do navegador para você terminar de entrar com o ChatGPT. Volte quando acabar; aqui continua sozinho.',
  "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.":
    'Abrimos uma aba do navegador para você terminar de entrar com o Google. Volte quando acabar; aqui continua sozinho.',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    'Mandamos um código de 6 dígitos para {email}. Se não chegar, olhe o spam.',
  'We will not be able to match you with a unique companion.':
    'Não vai dar para achar um companion único para você.',
  "We've opened a browser tab to finish signing in with Google. Come back when you're done; this window updates automatically.":
    'Abrimos uma aba do navegador para você terminar de entrar com o Google. Volte quando acabar; esta janela se atualiza sozinha.',
  'Web search': 'Busca na web',
  'Wed.': 'Qua.',
  Weight: 'Espessura',
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?":
    'Oi de novo! Quase tudo pronto: só não consigo falar com seu modelo de IA ainda. Dá pra resolver isso em Tempo de jogo. Bora?',
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?":
    'Oi de novo! Tá tudo pronto, e tem alguém esperando pra conhecer você. Bora?',
  'Welcome back! Everything is in place. You ready?': 'Oi de novo! Tá tudo no lugar. Bora?',
  'Welcome back! So you want to update your preferences!':
    'Oi de novo! Então você quer atualizar suas preferências!',
  'Welcome back! You already have an account with this login. Signing you in...':
    'Oi de novo! Você já tem uma conta com este login. Entrando...',
  'well dressed and up to something': 'bem vestido e tramando alguma coisa',
  'What game should we add?': 'Que jogo a gente deveria adicionar?',
  'What is wrong with this companion? Select all that apply.':
    'O que há de errado com este companion? Marque tudo o que se aplica.',
  "What is your companion's name?": 'Como seu companion se chama?',
  'What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Que tipo de gente você gosta de ter por perto? Escolha quantas opções quiser. A ordem importa.',
  'What should they call you?': 'Como seus companions devem chamar você?',
  'What should we improve?': 'O que a gente pode melhorar?',
  'What to share': 'O que compartilhar',
  'What’s new in {version}': 'Novidades da {version}',
  'When a voice call goes quiet for a bit, your companion can bring up a topic on their own instead of waiting for you to speak.':
    'Quando uma chamada de voz fica em silêncio, seu companion pode puxar um assunto em vez de esperar você falar.',
  'When active': 'Em jogos e chamadas',
  "Whenever you want to play, just click a tile here. I'm working hard to add new games. Remember to check every week!":
    'Quando bater vontade de jogar, é só clicar num destes. Tô trabalhando duro pra trazer jogos novos. Passe aqui toda semana!',
  'Which model provider?': 'Qual provedor de modelo?',
  'Which versions?': 'Quais versões?',
  'While you are signed in, your account ID goes with it.':
    'Com o login feito, o ID da sua conta vai junto.',
  'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.':
    'O Whisper roda no seu computador e é baixado sozinho no primeiro uso.',
  white: 'branco',
  White: 'Brancas',
  'white bishop': 'bispo branco',
  'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.':
    'Cabelo branco ao vento, olhos verdes, um curativo no nariz, um sorriso largo com uma presa à mostra e fones em volta do pescoço.',
  'white king': 'rei branco',
  'white knight': 'cavalo branco',
  'white pawn': 'peão branco',
  'white queen': 'dama branca',
  'white rook': 'torre branca',
  'Who are they?': 'Quem é seu companion?',
  'Wide stripe': 'Listras largas',
  Wildflowers: 'Flores silvestres',
  Window: 'Janela',
  'Windows may ask whether Java can use the network. You can press Cancel. Kez joins your world from this computer, so it still works.':
    'O Windows pode perguntar se o Java pode usar a rede. Pode apertar Cancelar. O Kez entra no seu mundo por este computador, então funciona do mesmo jeito.',
  'Windows shows rooms only while its animations are on. Search for "animation" in the Windows settings, turn it on, and move your companion in again.':
    'O Windows só mostra quartos com as animações ativadas. Procure por "animações" nas configurações do Windows, ative-as e traga seu companion de volta.',
  Windy: 'Vento',
  'Wing chair': 'Poltrona clássica',
  Winter: 'Inverno',
  'Wipes chats and memories of you. Game inventory stays.':
    'Apaga os chats e as memórias sobre você. O inventário dos jogos continua.',
  'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.':
    'Apaga o histórico de chat e o tempo de jogo de todos os companions neste dispositivo. A persona, o retrato e a skin continuam.',
  'Without a key, search falls back to the free providers.':
    'Sem chave, a busca usa os provedores grátis.',
  'Working…': 'Um momento…',
  'Works with most Minecraft Java versions from {oldest} to {newest}.':
    'Funciona com a maioria das versões do Minecraft Java, da {oldest} à {newest}.',
  'Works with your ChatGPT Plus or Pro account. What your companions use counts toward your ChatGPT plan.':
    'Funciona com sua conta do ChatGPT Plus ou Pro. O que seus companions usam conta no seu plano do ChatGPT.',
  World: 'Mundo',
  'worn leather, still holding': 'couro gasto que ainda aguenta',
  'Woven runner': 'Passadeira trançada',
  Wreath: 'Guirlanda',
  'Write a title and the content first.': 'Escreva primeiro o título e o conteúdo.',
  'Write it as you would tell a friend.': 'Escreva como contaria a alguém da sua turma.',
  'Writing config…': 'Gravando a configuração…',
  'Writing the companion settings...': 'Gravando as configurações do companion...',
  'wrong MC version': 'versão errada do MC',
  'Yarn basket': 'Cesto de lã',
  Year: 'Ano',
  'Year of birth': 'Ano de nascimento',
  yellow: 'amarelo',
  Yes: 'Sim',
  "Yes, I'm new": 'Sim, é a primeira',
  'Yes, share with other players': 'Sim, compartilhar com outros jogadores',
  you: 'você',
  You: 'Você',
  'You and {name} called for {duration}.': 'Você e {name} conversaram por {duration} numa chamada.',
  'You and {name} left a chess game unfinished.':
    'Você e {name} deixaram uma partida de xadrez pela metade.',
  'You and {name} played {game} for {duration}.': 'Você jogou com {name} por {duration}: {game}.',
  'You both agreed to a draw.': 'Vocês concordaram com o empate.',
  'You can keep going; it finishes in the background.':
    'Pode continuar; o download termina em segundo plano.',
  'You can manually add things for the AI to know here. The AI has a separate internal memory storage.':
    'Aqui você pode adicionar à mão o que a IA deve saber. Ela também tem uma memória interna, separada.',
  'You can only have {n} companions. Remove one to make room.':
    'Dá para ter só {n, plural, one {# companion} other {# companions}}. Remova um para abrir espaço.',
  'You can only share characters you own.': 'Você só pode compartilhar companions que são seus.',
  'You can re-run setup for the others from Settings.':
    'Você pode refazer a configuração das que faltam nas Configurações.',
  "You can sign in with your new password next time. You're all set for now.":
    'Da próxima vez, você já pode entrar com a senha nova. Por enquanto, está tudo certo.',
  "You can't send pictures yet.": 'Ainda não dá para enviar imagens.',
  'You have added as many library voices as you can today. Try again tomorrow.':
    'Você já adicionou o máximo de vozes da biblioteca por hoje. Tente de novo amanhã.',
  'You resigned. {name} takes the game.': 'Você abandonou. {name} leva a partida.',
  'You uploaded a lot in the last hour. Try again later.':
    'Você enviou muita coisa na última hora. Tente de novo mais tarde.',
  'You won': 'Você venceu',
  'You: {text}': 'Você: {text}',
  "You'll get new features early, but they can be buggy. Continue?":
    'Você vai receber novidades antes, mas elas podem ter bugs. Continuar?',
  "You're creating accounts quickly. Please wait {n}s and try again.":
    'Você está criando contas rápido demais. Espere {n}s e tente de novo.',
  "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.":
    'Seu login no Kez expirou. Entre de novo ou escolha outra opção de IA em Tempo de jogo.',
  "You're offline": 'Você está offline',
  "You're offline, or a server that the setup needs is down. Check your connection, then try again.":
    'Você está sem internet, ou um servidor que a configuração usa está fora do ar. Confira sua conexão e tente de novo.',
  "You're offline. Avatar changes need a connection.":
    'Você está offline. Mudar avatares precisa de conexão.',
  "You're using your ChatGPT plan": 'Você está usando seu plano do ChatGPT',
  "You've been signed out. Sign in again to pick up where you left off.":
    'Seu login expirou. Entre de novo para continuar de onde parou.',
  "You've made the most skins allowed today. {name} will use a simple one for now.":
    'Você já criou o máximo de skins por hoje. {name} vai usar uma simples por enquanto.',
  "You've made the most skins allowed today. Try again tomorrow.":
    'Você já criou o máximo de skins por hoje. Tente de novo amanhã.',
  'You’ve reached today’s limit. Come back tomorrow to meet someone new.':
    'Você chegou ao limite de hoje. Volte amanhã para conhecer alguém novo.',
  "You've reached your ChatGPT plan's usage limit.":
    'Você chegou ao limite de uso do seu plano do ChatGPT.',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    'Você chegou ao limite de uso do seu plano do ChatGPT. Escolha outra opção de IA em Tempo de jogo ou espere o limite renovar.',
  'You’ve reached your limit for companion creation today. Come back tomorrow.':
    'Você chegou ao limite de criação de companions por hoje. Volte amanhã.',
  "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.":
    'Você usou por enquanto tudo o que o Kez pode usar do seu plano do ChatGPT. Confira em Gerenciar uso quando ele renova. Até lá, o Kez deixa os pedidos ao ChatGPT em pausa.',
  young: 'jovem',
  'Young adult': 'Juventude',
  'Your account and the companions you made, without chats.':
    'Sua conta e os companions que você criou, sem as conversas.',
  'Your AI provider': 'Seu provedor de IA',
  'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.':
    'Sua conta no serviço de IA ficou sem saldo. Coloque créditos ou escolha outra opção de IA em Tempo de jogo.',
  'Your API key is missing or was rejected. Paste a working one in Playtime.':
    'Sua chave de API está faltando ou foi recusada. Cole uma que funcione em Tempo de jogo.',
  'Your avatar storage is full. Delete an avatar first.':
    'Seu espaço para avatares está cheio. Exclua um avatar primeiro.',
  'Your chat is kept, in case they return.': 'A conversa fica guardada, caso volte.',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    'Sua conta do ChatGPT não compartilhou um e-mail, então o Kez não consegue criar uma conta com ela.',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    'Seu plano do ChatGPT não cobre uma parte do que isso precisa. Escolha outra opção de IA em Tempo de jogo.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    'Seu login do ChatGPT terminou. Continue com o ChatGPT em Tempo de jogo para entrar de novo.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.':
    'Seu login do ChatGPT terminou. Continue com o ChatGPT para entrar de novo.',
  'your companion': 'seu companion',
  'Your companion': 'Seu companion',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.":
    'Seu companion morreu de novo depois de voltar 3 vezes nesta sessão, então o Kez parou de trazer de volta. Aperte Iniciar para invocar de novo quando quiser.',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.':
    'Seu companion morreu logo depois de voltar, duas vezes seguidas, então o Kez parou de trazer de volta. Vá para um lugar mais seguro (perto de uma fogueira, à noite) e aperte Iniciar.',
  'Your companion is not private yet': 'Seu companion ainda não é privado',
  'Your companion is now private': 'Agora seu companion é privado',
  'Your companion is now public': 'Agora seu companion é público',
  'Your companion is ready': 'Seu companion está pronto',
  'Your companion leaves the world. You can launch them back in whenever you want.':
    'Seu companion sai do mundo. Você pode trazer de volta quando quiser.',
  'Your companion needs a one-time download to play {name} with you. It is stored on this device and only downloads again after an update that needs a newer version.':
    'Seu companion precisa de um download único para jogar {name} com você. Ele fica neste dispositivo e só é baixado de novo quando uma atualização pede uma versão mais nova.',
  "Your companion's survivor died in the Constant. Press Launch to summon them again.":
    'O sobrevivente do seu companion morreu na Constante. Aperte Iniciar para invocar de novo.',
  'Your companions already use as many library voices as allowed. Switch one back to a Kez voice first.':
    'Seus companions já usam o máximo de vozes da biblioteca. Volte um deles para uma voz Kez primeiro.',
  'Your companions and chats stay on this computer, and everybody who opens Kez here can then read them.':
    'Seus companions e suas conversas ficam neste computador, e qualquer pessoa que abrir o Kez aqui poderá ler tudo.',
  "Your companions couldn't be loaded.": 'Não deu para carregar seus companions.',
  'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.':
    'Seus companions deste computador ficaram aqui. Libere mais {n, plural, one {# vaga} other {# vagas}} na sua party e traga todos pelas Configurações.',
  'Your companions now run on your ChatGPT plan.':
    'Agora seus companions funcionam com seu plano do ChatGPT.',
  'Your companions will think and speak with Kez Cloud.':
    'Seus companions vão pensar e falar com a Kez Cloud.',
  'Your companions will think with ChatGPT.': 'Seus companions vão pensar com o ChatGPT.',
  'Your companions will think with your own key or model.':
    'Seus companions vão pensar com sua própria chave ou seu próprio modelo.',
  'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.':
    'Suas instâncias do CurseForge não têm o Fabric ou usam uma versão em que o Kez não consegue entrar. Crie uma com o Fabric, até a versão {latest}, e verifique de novo.',
  'Your desktop was updated.': 'Sua área de trabalho foi atualizada.',
  'Your ElevenLabs account is out of credits.': 'Sua conta do ElevenLabs ficou sem créditos.',
  'Your ElevenLabs key': 'Sua chave do ElevenLabs',
  'Your ElevenLabs voices': 'Suas vozes do ElevenLabs',
  'Your farm': 'Sua fazenda',
  'Your farm is open: {farm}.': 'Sua fazenda está aberta: {farm}.',
  'Your Fish Audio key': 'Sua chave do Fish Audio',
  'your game': 'seu jogo',
  'Your guide, and nosy about everything.': 'Sua guia, e curiosa com tudo.',
  'Your image. Move it with the arrow keys.': 'Sua imagem. Mova com as setas do teclado.',
  "Your key's provider charges for each reply.": 'O provedor da sua chave cobra por cada resposta.',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    'Não deu para abrir seu microfone. Feche outros apps que usam o microfone ou escolha outro nas configurações de som e tente de novo.',
  'Your microphone is locked by Screen Time or a device policy on this Mac.':
    'Seu microfone está bloqueado pelo Tempo de Uso ou por uma política do dispositivo neste Mac.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.':
    'Seu Minecraft está pronto para o Kez: Fabric para a {version}, com as skins dos companions. Escolha o perfil "Kez {version}" no launcher.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.':
    'Seu Minecraft está pronto para o Kez: Fabric para a {version}, com as skins dos companions. Abra "{instance}" no CurseForge.',
  'your modded': 'com mods',
  'Your move': 'Sua vez',
  'Your name': 'Seu nome',
  'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Seu mundo aberto usa o Minecraft {version}, e o Kez ainda não consegue entrar nele. O Kez aceita a maioria das versões do Minecraft Java, da {oldest} à {newest}.',
  'Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.':
    'Sua própria voz do ElevenLabs só toca para você. Outros jogadores ouvem esta voz Kez.',
  'Your own key spend passed {amount} this month.':
    'O gasto com sua própria chave passou de {amount} este mês.',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    'Sua party está cheia, então seus companions deste computador ficaram aqui. Libere uma vaga e traga todos pelas Configurações.',
  'Your party is full. Free a slot to bring them over.':
    'Sua party está cheia. Libere uma vaga para trazer todos.',
  'Your picture': 'Seu desenho',
  'Your privacy': 'Sua privacidade',
  'Your provider account is out of credit. Add some, then test again.':
    'Sua conta no provedor ficou sem saldo. Coloque créditos e teste de novo.',
  'Your reset link expired. Request a new one from the sign-in screen.':
    'Seu link de redefinição expirou. Peça outro na tela de login.',
  'your screen': 'sua tela',
  'Your settings': 'Suas configurações',
  "Your settings can't be read, so changes won't be saved: {file}":
    'Não dá para ler suas configurações, então as mudanças não serão salvas: {file}',
  'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}':
    'Suas configurações estavam danificadas. O Kez recuperou o que deu e deixou o arquivo danificado ao lado do novo: {file}',
  'Your side': 'Seu lado',
  "Your skin won't show in Minecraft until you set up skins on this computer.":
    'Sua skin só aparece no Minecraft depois que você configurar as skins neste computador.',
  'Your slots are full': 'Suas vagas estão cheias',
  "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.":
    'Seu SMAPI {version} é antigo demais para o Kez. Isto atualiza o SMAPI, também para os seus outros mods (uns 42 MB, da versão oficial), e adiciona o mod ajudante do Kez ao seu jogo. O jogo precisa estar fechado.',
  'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.':
    'Seu sistema não tem cofre de senhas, então o Kez está guardando seu login com menos segurança. Instale o gnome-keyring ou o kwallet para ter proteção completa.',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    'Seu sistema não tem cofre de senhas. O Kez vai salvar sua chave de API, mas sem proteção de hardware.',
  "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.":
    'O cofre de senhas do seu sistema está bloqueado, então o Kez não consegue guardar seu login. Desbloqueie e tente de novo.',
  "Your system's password store is locked. Unlock it and try again.":
    'O cofre de senhas do seu sistema está bloqueado. Desbloqueie e tente de novo.',
  'Your text here': 'Seu texto aqui',
  'Your voice': 'Sua voz',
  "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:":
    'Sua voz vem da sua conta do ElevenLabs, então outras pessoas não podem usar. Elas vão ouvir:',
  'Your windows show up here once access is on.':
    'Suas janelas aparecem aqui quando o acesso estiver ativado.',
  'Your world': 'Seu mundo',
  'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Seu mundo também precisa de uma versão compatível do Minecraft Java. O Kez aceita versões até a {latest}.',
  'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:':
    'Seu mundo está hospedado com {loader}. {name} entra com um Minecraft comum, e mundos com {loader} barram quem entra assim, então a invocação falharia. Para jogarem em dupla, hospede um mundo pelo perfil Kez:',
  'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.':
    'Seu mundo está hospedado pelo Lunar Client. {name} pode entrar e jogar normalmente, mas o Lunar não carrega o mod de skins, então {name} pode aparecer com uma skin padrão do Minecraft.',
  'Your world is open to LAN.': 'Seu mundo está aberto para LAN.',
  'Your world is open: {world}, day {day}.': 'Seu mundo está aberto: {world}, dia {day}.',
  "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "Seu mundo usa {loader} com {count, plural, one {# mod} other {# mods}}. {name} entra com um Minecraft vanilla: mods de desempenho e de shaders não atrapalham, mas mods que adicionam blocos ou itens, e alguns mods de mapa, como o Xaero's, podem barrar {name}.",
  "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "Seu mundo usa {loader}. {name} entra com um Minecraft vanilla: mods de desempenho e de shaders não atrapalham, mas mods que adicionam blocos ou itens, e alguns mods de mapa, como o Xaero's, podem barrar {name}.",
  "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.":
    'Seu mundo usa o Minecraft vanilla, sem o mod de skins do Kez. {name} pode entrar e jogar normalmente, mas vai aparecer com uma skin padrão do Minecraft.',
  "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.":
    'Seu mundo parece estar usando {loader}. {name} não consegue entrar em mundos com {loader}, então, se for o caso, a invocação vai falhar.',
  'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Seu mundo precisa de uma versão compatível do Minecraft Java. O Kez aceita versões até a {latest}.',
  'YouTube or a creator': 'YouTube ou um criador de conteúdo',
  Zoom: 'Zoom',
} satisfies Dictionary;
