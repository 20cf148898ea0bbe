import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. `npm run english add` inserts new texts.
  '..': '..',
  '.md, .txt, .text, .docx (max 512 KB each)': '.md, .txt, .text, .docx (máx. 512 KB cada uno)',
  '"{name}"': '«{name}»',
  '"{name}" contains no readable text.': '«{name}» no contiene texto legible.',
  '"{name}" does not look like readable text. Save it as UTF-8 and try again.':
    '«{name}» no parece texto legible. Guárdalo en UTF-8 e inténtalo de nuevo.',
  '"{name}" is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.':
    '«{name}» es un archivo .doc antiguo, que no se puede leer de forma fiable. Guárdalo como .txt, .md o .docx e inténtalo de nuevo.',
  '"{name}" is empty.': '«{name}» está vacío.',
  '"{name}" is larger than 512 KB. Save it as .txt and try again.':
    '«{name}» pesa más de 512 KB. Guárdalo como .txt e inténtalo de nuevo.',
  '"{name}" is larger than 512 KB. Split it into smaller files and try again.':
    '«{name}» pesa más de 512 KB. Divídelo en archivos más pequeños e inténtalo de nuevo.',
  '"{name}" is not a supported type. Upload .md, .txt, .text, or .docx files.':
    'El tipo de archivo de «{name}» no es compatible. Sube archivos .md, .txt, .text o .docx.',
  '"{name}" looks like a binary file, not text. Save it as .txt or .md and try again.':
    '«{name}» parece un archivo binario, no de texto. Guárdalo como .txt o .md e inténtalo de nuevo.',
  '[{name} has no voice, their words appear here]':
    '[{name} no tiene voz, sus palabras aparecen aquí]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[las voces de Kez no están disponibles ahora mismo, se usan las de este dispositivo]',
  '[listening on this device, ElevenLabs does not let your key recognize speech]':
    '[te escucha este dispositivo, ElevenLabs no deja que tu clave reconozca la voz]',
  '[listening on this device, ElevenLabs rejected your key]':
    '[te escucha este dispositivo, ElevenLabs rechazó tu clave]',
  '[listening on this device, online speech recognition is not available right now]':
    '[te escucha este dispositivo, el reconocimiento de voz en línea no está disponible ahora]',
  '[listening on this device, your ElevenLabs account is out of credits]':
    '[te escucha este dispositivo, tu cuenta de ElevenLabs se quedó sin créditos]',
  '[no connection: you can be heard once it is back]': '[sin conexión: te oirán en cuanto vuelva]',
  '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]':
    '[ninguna voz de este dispositivo habla este idioma, elige las voces de Kez o tu clave de ElevenLabs en Tiempo de juego]',
  '[nobody can hear you now, but you can write]': '[ahora nadie te oye, pero puedes escribir]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[habla con una voz de Kez, añade tu clave de ElevenLabs en Tiempo de juego para oír su propia voz]',
  '[speaking with a Kez voice, ElevenLabs does not let your key make speech]':
    '[habla con una voz de Kez, ElevenLabs no deja que tu clave genere voz]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[habla con una voz de Kez, ElevenLabs rechazó tu clave]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[habla con una voz de Kez, su voz ya no está en tu cuenta de ElevenLabs]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[habla con una voz de Kez, tu cuenta de ElevenLabs se quedó sin créditos]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[habla con una voz de Kez, tu plan de ElevenLabs no puede usar su voz]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[habla con una voz de Kez, añade tu clave de Fish Audio en Tiempo de juego]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[habla con una voz de Kez, Fish Audio no pudo decir esta frase]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[habla con una voz de Kez parecida, su voz de la Voice Library ya no está disponible]',
  '[spoken with a similar voice, ElevenLabs no longer has theirs]':
    '[habla con una voz parecida, ElevenLabs ya no tiene la suya]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[habla con la voz en chino, descarga el paquete de voz en inglés en Tiempo de juego para que suene mejor]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[habla con la voz en inglés, descarga el paquete de voz en chino en Tiempo de juego para que suene mejor]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[habla con la voz Rápida, añade tu clave de Fish Audio en Tiempo de juego]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[habla con la voz Rápida, descarga el paquete de voz Kokoro en Tiempo de juego]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[habla con la voz Rápida, no se pudo conectar con Fish Audio]',
  '[spoken with the Fast voice, Fish Audio could not speak this line]':
    '[habla con la voz Rápida, Fish Audio no pudo decir esta frase]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[habla con la voz Rápida, Fish Audio está saturado ahora mismo]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[habla con la voz Rápida, Fish Audio rechazó tu clave]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[habla con la voz Rápida, puede que el modelo gratuito de Fish Audio ya no exista o que tu cuenta necesite saldo]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[habla con la voz Rápida, no se encontró la voz de Fish Audio]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[habla con la voz Rápida, no se pudo cargar la voz Kokoro]',
  '[this voice does not speak this language, choose Kokoro in Playtime]':
    '[esta voz no habla este idioma, elige Kokoro en Tiempo de juego]',
  '[voice paused, too many requests right now]':
    '[voz en pausa, demasiadas solicitudes ahora mismo]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[voz en pausa, tu cuenta de ElevenLabs se quedó sin créditos]',
  '[voice unavailable right now]': '[voz no disponible ahora mismo]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[voz no disponible, añade tu clave de ElevenLabs o descarga una voz en Tiempo de juego]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[voz no disponible, descarga el paquete de voz en chino en Tiempo de juego]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[voz no disponible, descarga el paquete de voz en inglés en Tiempo de juego]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[voz no disponible, descarga el paquete de voz Kokoro en Tiempo de juego]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[voz no disponible, descarga el paquete de voz local en Tiempo de juego]',
  '[voice unavailable, ElevenLabs does not let your key make speech]':
    '[voz no disponible, ElevenLabs no deja que tu clave genere voz]',
  '[voice unavailable, ElevenLabs rejected your key]':
    '[voz no disponible, ElevenLabs rechazó tu clave]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[voz no disponible, los planes gratuitos de ElevenLabs no pueden usar esta voz]',
  '[voice unavailable, local speech cannot run on this install]':
    '[voz no disponible, la voz local no funciona en esta instalación]',
  '[voice unavailable, sign in to hear them]':
    '[voz no disponible, inicia sesión para oír a tu compi]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[voz no disponible, esta voz no está en tu biblioteca de ElevenLabs]',
  '[you can be heard again]': '[ya te oyen otra vez]',
  "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.":
    '{attempted} quiere entrar como {username}, pero {conflict} ya está en el mundo con ese nombre. Minecraft no deja que dos jugadores compartan nombre de usuario.',
  '{colour} {pattern}': '{colour} {pattern}',
  '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}':
    '{count, plural, =0 {Trae a esta cuenta lo que ya tenías configurado, o empieza de cero.} one {Configuraste 1 compi antes de iniciar sesión. Tráelo a esta cuenta, con los recuerdos que comparten, o empieza de cero.} other {Configuraste # compis antes de iniciar sesión. Tráelos a esta cuenta, con los recuerdos que comparten, o empieza de cero.}}',
  '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.':
    '{count, plural, =0 {En este dispositivo hay recuerdos de tus compis de antes de que iniciaras sesión. ¿Los añadimos a esta cuenta?} one {En este dispositivo hay 1 compi de antes de que iniciaras sesión. ¿Lo añadimos a esta cuenta, con sus recuerdos?} other {En este dispositivo hay # compis de antes de que iniciaras sesión. ¿Los añadimos a esta cuenta, con sus recuerdos?}} Si un compi ya está en tu cuenta, se quedan los últimos cambios.',
  '{count, plural, one {Linked 1 mod.} other {Linked # mods.}}':
    '{count, plural, one {Se enlazó 1 mod.} other {Se enlazaron # mods.}}',
  '{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.':
    '{count, plural, one {Se enlazó 1 mod} other {Se enlazaron # mods}}; excluidos: {excluded}.',
  "{count, plural, one {One install} other {# installs}} couldn't finish":
    '{count, plural, one {Una instalación no pudo} other {# instalaciones no pudieron}} terminar',
  '{count} playing': '{count} jugando',
  '{from} is still running. End it and start {to}?':
    'Juego en curso: {from}. ¿Terminarlo y empezar con {to}?',
  '{from} to {to}': 'De la {from} a la {to}',
  '{game} already works in Kez': '{game} ya funciona en Kez',
  '{game} dashboard': 'Panel de {game}',
  '{game} is still running.': 'Juego en curso: {game}.',
  '{game} setup steps': 'Pasos para preparar {game}',
  '{h}h {m}m': '{h} h {m} min',
  '{look} {thing}': '{thing} ({look})',
  '{model} (no vision)': '{model} (sin visión)',
  '{n, plural, one {{names} is around.} other {{names} are around.}}':
    '{n, plural, one {{names} anda por aquí.} other {{names} andan por aquí.}}',
  '{n, plural, one {# character left} other {# characters left}}':
    '{n, plural, one {Queda # carácter} other {Quedan # caracteres}}',
  '{n, plural, one {# character too many} other {# characters too many}}':
    '{n, plural, one {Sobra # carácter} other {Sobran # caracteres}}',
  '{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}':
    '{n, plural, one {# entrada, {kb} KB en total} other {# entradas, {kb} KB en total}}',
  '{n, plural, one {# entry} other {# entries}}': '{n, plural, one {# entrada} other {# entradas}}',
  '{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}':
    '{n, plural, one {# archivo, {kb} KB en total} other {# archivos, {kb} KB en total}}',
  '{n, plural, one {# hour} other {# hours}}': '{n, plural, one {# hora} other {# horas}}',
  '{n, plural, one {# minute} other {# minutes}}': '{n, plural, one {# minuto} other {# minutos}}',
  '{n, plural, one {# regeneration left} other {# regenerations left}}':
    '{n, plural, one {Queda # generación} other {Quedan # generaciones}}',
  '{n, plural, one {# reply} other {# replies}}':
    '{n, plural, one {# respuesta} other {# respuestas}}',
  '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.':
    '{n, plural, one {Esta es la última vez que puedes volver a generarla.} other {Puedes volver a generarla # veces más, contando esta.}} La imagen actual se conserva.',
  '{n} KB': '{n} KB',
  '{n} left': 'Quedan {n}',
  '{n}h': '{n} h',
  '{n}m': '{n} min',
  '{n}s': '{n} s',
  '{name} answers after your move.': '{name} responde después de tu jugada.',
  '{name} can move onto your desktop and live on your wallpaper.':
    '{name} puede mudarse a tu escritorio y vivir en tu fondo de pantalla.',
  '{name} comes back after a restart.': '{name} vuelve después de reiniciar.',
  '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.':
    '{name} no pudo entrar en este mundo. Usa {loader} con otros mods, y algunos solo dejan entrar a jugadores que también los tengan instalados.',
  "{name} couldn't join {game}": '{name} no pudo entrar en {game}',
  "{name} couldn't join because no open LAN world was found. To fix it:":
    '{name} no pudo entrar porque no se encontró ningún mundo abierto en LAN. Para arreglarlo:',
  "{name} couldn't join.": '{name} no pudo entrar.',
  '{name} details': 'Detalles de {name}',
  '{name} draws first, you guess. Then it is your turn. One quick round.':
    '{name} dibuja primero y tú adivinas. Luego te toca a ti. Una ronda rápida.',
  '{name} Farm, {season} {day}': 'Granja {name}, {season}, día {day}',
  '{name} forfeited the game.': '{name} abandonó la partida.',
  '{name} full art': 'Imagen completa de {name}',
  "{name} gets a room there that you can decorate together. Let's go see!":
    'Allí {name} tendrá una habitación que pueden decorar a dúo. ¡Vamos a verla!',
  '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.':
    'Error en {name}: {message}. Las demás instalaciones están listas. Para esta puedes repetir la configuración más tarde desde Ajustes.',
  '{name} hit an error: {message}. You can re-run setup later from Settings.':
    'Error en {name}: {message}. Puedes repetir la configuración más tarde desde Ajustes.',
  "{name} in Don't Starve Together": "{name} en Don't Starve Together",
  '{name} in Minecraft': '{name} en Minecraft',
  '{name} in Stardew Valley': '{name} en Stardew Valley',
  '{name} is choosing a survivor...': '{name} está eligiendo superviviente...',
  '{name} is drawing': '{name} está dibujando',
  '{name} is in {game}': '{name} está en {game}',
  '{name} is in your Minecraft world right now. End that session first.':
    '{name} está en tu mundo de Minecraft ahora mismo. Termina antes esa sesión.',
  '{name} is no longer in {game}': '{name} ya no está en {game}',
  '{name} is no longer in the World.': '{name} ya no está en Mundo.',
  '{name} is part of your wallpaper, so open windows cover the room.':
    '{name} forma parte de tu fondo de pantalla, así que las ventanas abiertas tapan la habitación.',
  '{name} is paused, and answers once you press Pause again.':
    '{name} está en pausa y responderá cuando vuelvas a pulsar Pausa.',
  '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?':
    '{name} está jugando en un mundo de {game} ahora mismo. ¿Desconectar a tu compi de ese mundo para empezar una partida de ajedrez?',
  '{name} is taking longer than usual…': '{name} está tardando más de lo normal…',
  '{name} is thinking…': '{name} está pensando…',
  '{name} is typing…': '{name} está escribiendo…',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name} entra de verdad en tu mundo de Minecraft: camina a tu lado, pica, construye y te habla mientras exploran.',
  '{name} lives on your desktop now': '{name} ya vive en tu escritorio',
  '{name} needs a picture before Kez can make their skin.':
    '{name} necesita una imagen para que Kez pueda crear su skin.',
  '{name} offers a draw': '{name} ofrece tablas',
  '{name} reads only the first {kb} KB. Shorten or delete something to make room.':
    '{name} solo lee los primeros {kb} KB. Acorta o elimina algo para hacer sitio.',
  '{name} sees your screen': '{name} ve tu pantalla',
  '{name} support download, {pct} percent':
    'Descarga de lo necesario para {name}, {pct} por ciento',
  '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.':
    '{name} usa una imagen propia, que aquí quizá no se vea tan bien. Los compis creados en Kez son los que mejor quedan.',
  '{name} wants to play as {survivor}.': '{name} quiere jugar como {survivor}.',
  '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.':
    'Kez despertó a {name}, así que su aspecto, su voz y su personalidad se quedan como son. En los compis que crees tú podrás cambiarlo todo.',
  '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.':
    'Este mundo rechazó a {name}. Usa Forge o NeoForge, y solo deja entrar a jugadores que tengan los mismos mods instalados.',
  '{name} wears a simple skin for now. Sign in to have a better one made.':
    '{name} lleva una skin sencilla por ahora. Inicia sesión para crear una mejor.',
  '{name} will appear as "{ingame}" next to you.': '{name} aparecerá a tu lado como «{ingame}».',
  '{name} will be released from your party. Their memories stay with them.':
    '{name} dejará tu equipo. Sus recuerdos se van con tu compi.',
  '{name} will play as {survivor}.': '{name} jugará como {survivor}.',
  '{name} won': 'Ganó {name}',
  '{name}, {count} expressions': '{name}, {count, plural, one {# expresión} other {# expresiones}}',
  '{name}, {date}, {minutes} minutes, {count} messages':
    '{name}, {date}, {minutes} min, mensajes: {count}',
  '{name}, layered rig': '{name}, rig por capas',
  '{name}, on a call': '{name}, en una llamada',
  '{name}, playing a game': '{name}, jugando',
  "{name}'s author has renamed them.": 'Quien creó a {name} le ha cambiado el nombre.',
  "{name}'s inventory": 'Inventario de {name}',
  "{name}'s knowledge": 'Conocimiento de {name}',
  "{name}'s move": 'Le toca a {name}',
  "{name}'s player model": 'Modelo de jugador: {name}',
  "{name}'s room": 'Habitación de {name}',
  '{open}/{max} slots open': '{open}/{max} lugares libres',
  '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.':
    '{other} también entra como «{name}». En un mundo, dos compis con el mismo nombre de usuario comparten inventario y posición: si los conectas uno después del otro, el segundo hereda los objetos y el lugar del primero. Ponle otro nombre a uno para mantenerlos separados.',
  "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.":
    "{other} ya está en este mundo. En Don't Starve Together cabe un compi a la vez, así que desconecta antes a {other}.",
  '{other} moves out first. One companion lives on the desktop at a time.':
    'Antes, {other} deja el escritorio. Ahí vive un solo compi a la vez.',
  '{pct}%': '{pct} %',
  '{piece} from {square}': '{piece} de {square}',
  '{piece} takes on {square}': '{piece} captura en {square}',
  '{piece} to {square}': '{piece} a {square}',
  '{provider} does not support your region.': '{provider} no está disponible en tu región.',
  '{received} of {total}': '{received} de {total}',
  '{replies} this week': '{replies} esta semana',
  '{season}, year {year}': '{season}, año {year}',
  '{temp} degrees': '{temp} grados',
  '{thing} added': 'Añadido: {thing}',
  '{thing} is larger': 'Más grande: {thing}',
  '{thing} is smaller': 'Más pequeño: {thing}',
  '{thing} moved down': 'Movido hacia abajo: {thing}',
  '{thing} moved left': 'Movido a la izquierda: {thing}',
  '{thing} moved right': 'Movido a la derecha: {thing}',
  '{thing} moved up': 'Movido hacia arriba: {thing}',
  '{thing} removed': 'Quitado: {thing}',
  '{thing} turned around': 'Volteado: {thing}',
  '{value} percent': '{value} por ciento',
  '{version} (set up)': '{version} (configurada)',
  '{voice}, pitch {pitch}': '{voice}, tono {pitch}',
  '{why} Your changes are saved, and Kez will keep trying.':
    '{why} Tus cambios están guardados y Kez lo sigue intentando.',
  '{why} Your changes are saved. Turn Public on to share this companion again.':
    '{why} Tus cambios están guardados. Activa «Público» para volver a compartir a este compi.',
  '{x} from the left, {y} from the top': '{x} desde la izquierda, {y} desde arriba',
  '+{n} tokens not priced': '+{n} tokens sin precio',
  '24-hour': '24 horas',
  '3D': '3D',
  '400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.':
    '400 apenas conoce las reglas; 900 juega de vez en cuando; 1400 juega en un club; 2000 es temible.',
  'a blanket and a plate of something': 'una manta y un plato de algo rico',
  "A blurb other players read on your companion's page. The AI never sees this; it's just for humans browsing.":
    'Unas líneas que otros jugadores leen en la página de tu compi. La IA nunca las ve; son solo para las personas que miran.',
  'a bright trickster on a table': 'un bromista alegre subido a una mesa',
  'a camp at the edge of a forest': 'un campamento al borde de un bosque',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    'Una partida clásica de ajedrez contra {name}, aquí mismo en el chat. Sin reloj, así que tómate tu tiempo.',
  'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.':
    'Una nube de rizos oscuros, gafas redondas doradas, una sonrisa serena y una bufanda amarilla sobre un suéter verde.',
  "A companion is missing because its file can't be read. Your chat is safe.":
    'Falta un compi: no se puede leer su archivo. Tu chat está a salvo.',
  "A companion's memories can't be read: {file}":
    'No se pueden leer los recuerdos de un compi: {file}',
  'a crackling old wit': 'un viejo ingenioso de voz crepitante',
  'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.':
    'Se envió automáticamente un informe de fallos y trabajaremos en una solución. Puedes desactivar los informes de fallos en Ajustes.',
  'a few seconds': 'unos segundos',
  'A friend': 'Alguien que conozco',
  'a grandfather who reads aloud': 'un abuelo que lee en voz alta',
  'A hand-drawn crown': 'Una corona dibujada a mano',
  'A hand-drawn horse': 'Un caballo dibujado a mano',
  'A hand-drawn shrimp': 'Un camarón dibujado a mano',
  'a happy crackle': 'un crepitar feliz',
  'a heavy door that closes softly': 'una puerta pesada que cierra con suavidad',
  'a hoarse mate with time for you': 'un amigo ronco que tiene tiempo para ti',
  'A hosted world': 'Un mundo creado por ti',
  'A Kez voice': 'Una voz de Kez',
  'A Kez-ready Minecraft': 'Un Minecraft preparado para Kez',
  'a little imp with perfect timing': 'un diablillo que siempre llega en el momento justo',
  'a mod loader': 'un cargador de mods',
  "A newer version of Kez's helper is ready. macOS needs your OK once to add it.":
    'Hay una versión más nueva del complemento de Kez. macOS necesita tu permiso una vez para añadirla.',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Una parte de Kez no es compatible con este dispositivo. Vuelve a instalar Kez para arreglarlo.',
  'A partner in crime': 'Cómplice de aventuras',
  'a plain background with no room yet': 'un fondo liso, aún sin habitación',
  'a porch, a drink and a good story': 'un porche, un trago y una buena historia',
  'A public companion needs at least one public avatar.':
    'Un compi público necesita al menos un avatar público.',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    'Una sesión tranquila para trabajar. {name} te hace compañía mientras avanzas con lo tuyo.',
  'a quiet prince with a long memory': 'un príncipe callado que guarda cada recuerdo',
  'a scratchy grin, always a step ahead': 'una sonrisa rasposa, siempre un paso adelante',
  "a ship's horn with manners": 'la sirena de un barco, con buenos modales',
  "A short description; the model expands it into the companion's voice and behavior.":
    'Una descripción breve; el modelo la convierte en la voz y el comportamiento del compi.',
  'a showman halfway through the trick': 'un mago a mitad del truco',
  'a smile that knows something': 'una sonrisa que sabe algo',
  'a statesman on his day off': 'un estadista en su día libre',
  'A world open to LAN': 'Un mundo abierto en LAN',
  'A–Z': 'A–Z',
  "Aaaand we're done! By the way, you can always change these later in the app.":
    '¡Y yaaaa está! Por cierto, todo esto lo puedes cambiar después en la app.',
  'Abigail, her ghost sister, fights beside her (summon with the flower); sanity drains slower in the dark (0.75x).':
    'Abigail, su hermana fantasma, lucha a su lado (la flor sirve para invocarla); en la oscuridad pierde cordura más despacio (0,75x).',
  About: 'Acerca de',
  'About {name}': 'Acerca de {name}',
  'About 40 MB': 'Unos 40 MB',
  'About call captions': 'Acerca de los subtítulos en llamadas',
  'About conversation starters': 'Acerca de sacar conversación',
  'About custom backgrounds': 'Acerca de los fondos personalizados',
  'About custom skins': 'Acerca de las skins personalizadas',
  'About Expand my prompt': 'Acerca de Ampliar mi prompt',
  'About experimental updates': 'Acerca de las actualizaciones experimentales',
  'About opening Kez at login': 'Acerca de abrir Kez al iniciar sesión',
  'About realistic typing': 'Acerca de la escritura realista',
  'About search providers': 'Acerca de los proveedores de búsqueda',
  'About showing the avatar in screen recordings':
    'Acerca de mostrar el avatar en las grabaciones de pantalla',
  'About Steam achievements': 'Acerca de los logros de Steam',
  'About the app language': 'Acerca del idioma de la app',
  'About the avatar': 'Acerca del avatar',
  'About the ChatGPT plan': 'Acerca del plan de ChatGPT',
  'About the companion mod': 'Acerca del mod de compis',
  'About the developer console': 'Acerca de la consola de desarrollador',
  'About the ElevenLabs key': 'Acerca de la clave de ElevenLabs',
  'About the spend alert': 'Acerca de la alerta de gasto',
  'About usage analytics': 'Acerca de los datos de uso',
  'About visual gameplay': 'Acerca de la visión en el juego',
  Accept: 'Aceptar',
  'Accept and continue': 'Aceptar y continuar',
  'Accepting…': 'Aceptando…',
  'according to {name}, this is {a} {word}.': 'según {name}, esto es: {word}.',
  Account: 'Cuenta',
  'Account ID': 'ID de la cuenta',
  'Account scheduled for deletion. Signing you out…':
    'La cuenta se va a eliminar. Cerrando tu sesión…',
  Acorn: 'Bellota',
  active: 'activa',
  Add: 'Añadir',
  'Add a card image?': '¿Añadir una imagen para la tarjeta?',
  'Add a companion': 'Añadir un compi',
  'Add a companion to the call': 'Añadir un compi a la llamada',
  'Add a few small things, then drag them where you like.':
    'Añade unas cuantas cosas pequeñas y arrástralas adonde quieras.',
  'Add account': 'Añadir cuenta',
  'Add furniture': 'Añade muebles',
  'Add image': 'Añadir imagen',
  'Add key': 'Añadir clave',
  "Add Kez's helper": 'Añadir complemento de Kez',
  "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.":
    'Añade el complemento de Kez. Es un pequeño mod de servidor con el que tu compi puede entrar en los mundos que crees. Quienes se unan no necesitan nada.',
  'Add model': 'Añadir modelo',
  'Add profile picture': 'Añadir foto de perfil',
  'Add text context': 'Añadir texto',
  'Add to call': 'Añadir a la llamada',
  'Add your API key first.': 'Añade primero tu clave de API.',
  'Add your Fish Audio key first.': 'Añade primero tu clave de Fish Audio.',
  "Adding Kez's helper...": 'Añadiendo el complemento de Kez...',
  'Adding the Kez companion mod...': 'Añadiendo el mod de compis de Kez...',
  'Adding...': 'Añadiendo...',
  'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.':
    'Añade un perfil «Kez {version}» aparte a tu launcher. Tus propios perfiles no cambian.',
  adult: 'adulta',
  Adult: 'Edad adulta',
  Advanced: 'Avanzado',
  'adventuring…': 'de aventuras…',
  'Aggressive, loves flashy sacrifices, sulks when losing...':
    'Juega al ataque, adora los sacrificios vistosos, se enfurruña si pierde...',
  "Ah, welcome back. I'm not needed here then. Back to gaming I go!":
    'Ah, ¡qué bueno verte otra vez! Entonces aquí no hago falta. ¡Me vuelvo a mis juegos!',
  'AHHHHH!': '¡AHHHHH!',
  AI: 'IA',
  'Align left': 'Alinear a la izquierda',
  'Align right': 'Alinear a la derecha',
  Alignment: 'Alineación',
  'All memories reset': 'Todos los recuerdos restablecidos',
  'All set': 'Todo listo',
  'Allow Kez in System Settings, under General > Login Items.':
    'Permite Kez en Ajustes del Sistema, en General > Ítems de inicio.',
  'Allow other players to invite your companion?':
    '¿Permitir que otros jugadores inviten a tu compi?',
  'Already downloaded. Continue': 'Ya está descargado. Continuar',
  'Already have an account? Sign in': '¿Ya tienes una cuenta? Inicia sesión',
  Always: 'Siempre',
  'Always bright': 'Siempre brillante',
  'Always bright keeps the picture lit and turns off the talking indicator.':
    '«Siempre brillante» mantiene la imagen iluminada y quita el indicador de que está hablando.',
  'AM/PM': 'AM/PM',
  'Amount in US dollars': 'Cantidad en dólares',
  'An ad': 'Un anuncio',
  'an unknown error': 'causa desconocida',
  'And how should companions speak?': '¿Y cómo hablarán tus compis?',
  Anime: 'Anime',
  Announcement: 'Aviso',
  'Another companion': 'Otro compi',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    'Ya hay otro compi con ese mismo nombre. Ponle otro nombre a uno de los dos e inténtalo de nuevo.',
  'Any more would make text hard to read. Another theme may allow more.':
    'Si se viera más, costaría leer el texto. Puede que otro tema permita más.',
  'Anything that helps us review faster': 'Cualquier cosa que nos ayude a revisarlo antes',
  "Anyways, that's all from me. Welcome to Kez!":
    'En fin, eso es todo por mi parte. ¡Te doy la bienvenida a Kez!',
  'API key': 'Clave de API',
  'API key cannot be empty.': 'La clave de API no puede quedar vacía.',
  'App language': 'Idioma de la app',
  Appearance: 'Apariencia',
  'Apply skin': 'Aplicar skin',
  'Applying the update. Kez will restart in a moment…':
    'Aplicando la actualización. Kez se reiniciará en un momento…',
  'Applying…': 'Aplicando…',
  'Arc lamp': 'Lámpara de arco',
  'Arcade cabinet': 'Máquina arcade',
  'Are you still there?': '¿Sigues ahí?',
  'as {survivor}': 'como {survivor}',
  'at {x}, {z}': 'en {x}, {z}',
  'At an event': 'En un evento',
  'At home in the swamp (no penalty in marsh, faster on marsh turf); befriends and builds merm houses.':
    'El pantano es su casa (sin penalización, y va más rápido en ese suelo); se gana la amistad de los merms y les construye casas.',
  'At least {min} characters': 'Al menos {min} caracteres',
  'At least 8 characters': 'Al menos 8 caracteres',
  "At Marnie's ranch": 'En el rancho de Marnie',
  "At the blacksmith's": 'En la herrería',
  'At the bus stop': 'En la parada del autobús',
  'At the desert festival': 'En el festival del desierto',
  'At the island shrine': 'En el santuario de la isla',
  'At the night market': 'En el mercado nocturno',
  'At the railroad': 'En el ferrocarril',
  "At Willy's boat": 'En el barco de Willy',
  Auto: 'Auto',
  'Auto (free)': 'Auto (gratis)',
  'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.':
    'Auto elige una que vaya con su personalidad. Pulsa reproducir para oír una muestra; puedes cambiarla después.',
  'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.':
    'Auto usa búsquedas públicas gratuitas, sin cuenta. Brave, Tavily y Serper necesitan una clave de API de su sitio web; todos tienen un plan gratuito.',
  'Auto: let Kez pick': 'Auto: que elija Kez',
  Automatic: 'Automática',
  Autumn: 'Otoño',
  'Autumn wood': 'Bosque de otoño',
  Avatar: 'Avatar',
  'Avatar type': 'Tipo de avatar',
  Avatars: 'Avatares',
  'Avatars are stored once this companion is saved to your account.':
    'Los avatares se guardarán cuando este compi esté guardado en tu cuenta.',
  'Awaiting response…': 'Esperando respuesta…',
  Awaken: 'Despertar',
  'Awaken a companion': 'Despertar a un compi',
  'Aww, really? I was going to find a companion just for you. You wanna skip it?':
    'Ay, ¿en serio? Iba a buscar un compi solo para ti. ¿Quieres saltártelo?',
  Back: 'Atrás',
  'Back to chat': 'Volver al chat',
  'Back to home': 'Volver a Inicio',
  'Back to Kez': 'Volver a Kez',
  'Back to live': 'Volver a la partida',
  'Back to settings': 'Volver a Ajustes',
  Background: 'Fondo',
  'Background brightness': 'Brillo del fondo',
  'Background preview': 'Vista previa del fondo',
  'Background visibility': 'Visibilidad del fondo',
  Backpack: 'Mochila',
  Backseat: 'Backseat',
  'Battle desk': 'Escritorio gamer',
  'Bean bag': 'Puf',
  'Bear plush': 'Oso de peluche',
  'becomes a {piece}': 'promueve a {piece}',
  Bed: 'Cama',
  'Before that, I need your help with a few questions!':
    '¡Antes necesito que me ayudes con unas preguntas!',
  Begin: 'Empezar',
  'Begin recovery': 'Empezar recuperación',
  beige: 'beige',
  'Berry bowl': 'Cuenco de bayas',
  Beta: 'Beta',
  'Big pine': 'Pino grande',
  Binoculars: 'Binoculares',
  Birches: 'Abedules',
  'Birth day': 'Día de nacimiento',
  'Birth month': 'Mes de nacimiento',
  'Birth year': 'Año de nacimiento',
  Birthday: 'Fecha de nacimiento',
  bishop: 'alfil',
  black: 'negro',
  Black: 'Negras',
  'black bishop': 'alfil negro',
  'black king': 'rey negro',
  'black knight': 'caballo negro',
  'black pawn': 'peón negro',
  'black queen': 'dama negra',
  'black rook': 'torre negra',
  Blinds: 'Persianas',
  blue: 'azul',
  Bold: 'Negrita',
  Bonded: 'Vínculo',
  'Book row': 'Fila de libros',
  'Book stack': 'Pila de libros',
  Bookcase: 'Estantería',
  'bored on the surface, amused below': 'aburrida por fuera, divertida por dentro',
  Boulder: 'Roca',
  'bouncing, out of breath, delighted': 'a saltos, sin aliento, feliz',
  'boyish, friendly, hard to refuse': 'juvenil, amable, difícil de rechazar',
  Brain: 'Cerebro',
  'Brain, voice and plan': 'Cerebro, voz y plan',
  'Breton stripe': 'Raya marinera',
  'Brick loft': 'Loft de ladrillo',
  Brightness: 'Brillo',
  'Bring it over': 'Traer todo',
  'Bring over': 'Traer',
  'Bring their memories': 'Trae sus recuerdos',
  'Bring your companion to this account?': '¿Traer a tu compi a esta cuenta?',
  'bringing {item}…': 'llevando {item}…',
  'bringing something…': 'llevando algo…',
  'Bringing them over…': 'Trayendo a tu compi…',
  brown: 'marrón',
  'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.':
    'Pelo castaño con las puntas hacia fuera, pecas, un suéter celeste y un lápiz detrás de la oreja.',
  'Browse companions shared by others in World.':
    'Mira en Mundo los compis que comparten otras personas.',
  'Browse the Voice Library': 'Explorar la Voice Library',
  'Buffalo check': 'Leñador',
  'buffalo-check': 'de cuadros leñador',
  'building…': 'construyendo…',
  'Built-in': 'Ya viene con Kez',
  Bunting: 'Banderines',
  burgundy: 'burdeos',
  'by {name}': 'de {name}',
  Cactus: 'Cactus',
  Call: 'Llamar',
  'Call {name}': 'Llamar a {name}',
  'Call captions': 'Subtítulos en llamadas',
  'Call failed': 'La llamada falló',
  'Call me': 'Llámame',
  'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?':
    'Para llamar a {name} hace falta el módulo de voz, una única descarga de unos 40 MB con la que Kez entiende lo que dices. ¿Instalarlo ahora?',
  'Calling…': 'Llamando…',
  Calmness: 'Calma',
  'Camp chair': 'Silla de camping',
  'Camp lights': 'Luces de campamento',
  Campfire: 'Fogata',
  "Can't connect securely. Check your connection and this computer's date, then try again.":
    'No se puede conectar de forma segura. Revisa tu conexión y la fecha de este dispositivo e inténtalo de nuevo.',
  "Can't reach {game} right now.": 'Ahora no se puede conectar con {game}.',
  "Can't reach Kez right now. Check your connection and try again.":
    'No se puede conectar con Kez ahora mismo. Revisa tu conexión e inténtalo de nuevo.',
  Cancel: 'Cancelar',
  'Cancel reply': 'Cancelar respuesta',
  'Cancel sign-in': 'Cancelar inicio de sesión',
  Cancelled: 'Cancelado',
  'Cancelled.': 'Cancelado.',
  'Candle jar': 'Vela en frasco',
  'Candle tin': 'Vela en lata',
  'Cannot clean up while the character is summoned. Stop first.':
    'Mientras el compi esté invocado en un juego, no se puede limpiar. Primero haz que salga del juego.',
  'Cannot delete the currently summoned character. Stop first.':
    'Mientras el compi esté invocado en un juego, no se puede eliminar. Primero haz que salga del juego.',
  'Cannot remove the currently summoned character. Stop first.':
    'Mientras el compi esté invocado en un juego, no se puede quitar. Primero haz que salga del juego.',
  'Cannot reset memory of the currently summoned character. Stop first.':
    'Mientras el compi esté invocado en un juego, no se pueden restablecer sus recuerdos. Primero haz que salga del juego.',
  'Cannot share a default character.': 'No se puede compartir un compi que ya viene con Kez.',
  'Canoe paddle': 'Remo de canoa',
  'Canvas tent': 'Tienda de lona',
  Captions: 'Subtítulos',
  'Captions appear here': 'Los subtítulos aparecen aquí',
  'Captured by black': 'Capturas de las negras',
  'Captured by white': 'Capturas de las blancas',
  'Card image': 'Imagen de la tarjeta',
  Cartoon: 'Dibujo animado',
  'Cast by Kez': 'Creación de Kez',
  'castles on the king side': 'enroque corto',
  'castles on the queen side': 'enroque largo',
  'Cat bed': 'Cama de gato',
  'Ceiling strip': 'Tira de luz en el techo',
  'Cel-shaded': 'Cel shading',
  Center: 'Centrar',
  Chair: 'Silla',
  Change: 'Cambiar',
  'Change key': 'Cambiar clave',
  'Change profile picture': 'Cambiar foto de perfil',
  'Character not found.': 'No se encontró a este compi.',
  charcoal: 'gris carbón',
  Chat: 'Chat',
  'Chat and guesses': 'Chat e intentos',
  ChatGPT: 'ChatGPT',
  'ChatGPT account': 'Cuenta de ChatGPT',
  'ChatGPT accounts': 'Cuentas de ChatGPT',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'ChatGPT no confirmó este correo, así que Kez lo comprueba una vez.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused.":
    'ChatGPT no aceptó la última solicitud de Kez, así que las solicitudes a ChatGPT están en pausa.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'ChatGPT no aceptó la última solicitud de Kez, así que las solicitudes a ChatGPT están en pausa. Pulsa Reintentar en Tiempo de juego, o elige allí otra opción de IA.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.":
    'ChatGPT no aceptó la sesión de Kez, ni siquiera después de renovarla. Inicia sesión de nuevo para seguir usando tu plan de ChatGPT, o elige otra opción de IA en Tiempo de juego.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your plan.":
    'ChatGPT no aceptó la sesión de Kez, ni siquiera después de renovarla. Inicia sesión de nuevo para seguir usando tu plan.',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'ChatGPT no aceptó la sesión de Kez. Continúa con ChatGPT en Tiempo de juego para iniciar sesión de nuevo.',
  "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.":
    'ChatGPT no aceptó la solicitud de Kez, así que tu compi se detuvo en vez de insistir. Inténtalo de nuevo o elige otra opción de IA en Tiempo de juego.',
  'ChatGPT or another AI': 'ChatGPT u otra IA',
  'ChatGPT plan': 'Plan de ChatGPT',
  'ChatGPT plan usage limit reached': 'Límite de uso del plan de ChatGPT alcanzado',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan.":
    'El uso del plan de ChatGPT no está disponible aquí ahora mismo. Puede estar limitado en tu región o por tu plan.',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    'El uso del plan de ChatGPT no está disponible aquí ahora mismo. Puede estar limitado en tu región o por tu plan. Elige otra opción de IA en Tiempo de juego.',
  'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.':
    'No activaste el uso del plan de ChatGPT al iniciar sesión, así que Kez todavía no puede usarlo.',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    'El uso del plan de ChatGPT no se activó al iniciar sesión. Actívalo en Tiempo de juego.',
  'ChatGPT rejected the request': 'ChatGPT rechazó la solicitud',
  'ChatGPT sign-in': 'Inicio de sesión con ChatGPT',
  'ChatGPT sign-in hit a snag. Try again.':
    'Hubo un problema al iniciar sesión con ChatGPT. Inténtalo de nuevo.',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'El inicio de sesión con ChatGPT tiene problemas ahora mismo. Inténtalo de nuevo en un momento.',
  "ChatGPT sign-in isn't available in your region.":
    'El inicio de sesión con ChatGPT no está disponible en tu región.',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'Se rechazó el inicio de sesión con ChatGPT. Inténtalo de nuevo o usa otra forma de iniciar sesión.',
  'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.':
    'Los chats se guardan en archivos de este dispositivo, no en tu cuenta. El servicio elegido en {playtime} los lee para responder.',
  check: 'jaque',
  'Check again': 'Comprobar otra vez',
  'check failed': 'no se pudo comprobar',
  'Check now': 'Comprobar ahora',
  'Check your connection and try the ritual again.': 'Revisa tu conexión y repite el ritual.',
  checked: 'de cuadros',
  Checkerboard: 'Damero',
  'Checking your key...': 'Comprobando tu clave...',
  'Checking your Stardew Valley install...': 'Comprobando tu instalación de Stardew Valley...',
  'checking…': 'comprobando…',
  'Checking...': 'Comprobando...',
  'Checking…': 'Comprobando…',
  checkmate: 'jaque mate',
  'Checkmate.': 'Jaque mate.',
  'Cherry tree': 'Cerezo',
  Chess: 'Ajedrez',
  'Chess board': 'Tablero de ajedrez',
  'Chess engine download progress': 'Progreso de la descarga del motor de ajedrez',
  'Chess play style': 'Estilo de juego en ajedrez',
  'Chess profile mode': 'Modo del perfil de ajedrez',
  'Chess replay': 'Repetición de ajedrez',
  'Chess replay with {name}': 'Repetición de ajedrez con {name}',
  'Chess with {name}': 'Ajedrez con {name}',
  'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.':
    'Voz en chino: entrenada con AISHELL-3 de Beijing Shell Shell Technology, {licence}, a través de icefall.',
  'Chinese voices, female and male': 'Voces en chino, femeninas y masculinas',
  'Choose a model provider': 'Elige un proveedor de modelos',
  'Choose a new password': 'Elige una contraseña nueva',
  'Choose a skin': 'Elige una skin',
  'Choose colors': 'Elige colores',
  'Choose folder': 'Elegir carpeta',
  Circle: 'Círculo',
  City: 'Ciudad',
  Claude: 'Claude',
  'Clean up': 'Limpiar',
  'Cleaning up…': 'Limpiando…',
  Clear: 'Borrar',
  'clear and kind, nothing to prove': 'clara y amable, sin nada que demostrar',
  'clear and quick, like somebody waving from a hill':
    'clara y ágil, como alguien que saluda desde una colina',
  Click: 'Haz clic',
  'Click {name} for a quick hello. Double-click to open your chat.':
    'Haz clic en {name} para un saludo rápido. Haz doble clic para abrir su chat.',
  'Click again to delete': 'Haz clic otra vez para eliminar',
  'Click again to remove': 'Haz clic otra vez para quitarla',
  'Click Install helper in the window macOS opened.':
    'Haz clic en Instalar complemento en la ventana que abrió macOS.',
  'Click Start LAN World.': 'Haz clic en Iniciar mundo en LAN.',
  'clipped technical synth, machine-precise, American accent':
    'sintetizador seco y técnico, preciso como una máquina, acento estadounidense',
  'Clips of your screen go too; "{page}" stays.':
    'También se borran los clips de tu pantalla; «{page}» se queda.',
  Clock: 'Reloj',
  'Cloned voice': 'Voz clonada',
  Close: 'Cerrar',
  'Close profile': 'Cerrar perfil',
  'Closest Kez voice': 'La voz de Kez más parecida',
  'Closest Kez voice ({name})': 'La voz de Kez más parecida ({name})',
  'Cloud writes not allowed yet (verify email and accept Terms first).':
    'Todavía no se puede subir a la nube (primero verifica tu correo y acepta los Términos).',
  Cold: 'Frío',
  'Collects souls from kills, eats them for hunger, hops (teleports) by spending souls, heals allies by releasing souls; takes half damage from sanity-based effects.':
    'Recoge almas de lo que derrota: las come para calmar el hambre, las gasta para teletransportarse y las suelta para curar a los demás; los efectos de cordura le hacen la mitad de daño.',
  Color: 'Color',
  'Color cycle': 'Ciclo de colores',
  Colors: 'Colores',
  'colour-changing': 'que cambia de color',
  'Compact memory?': '¿Compactar los recuerdos?',
  compacted: 'compactado',
  'Compaction produced no text.': 'Al compactar no quedó ningún texto. Inténtalo de nuevo.',
  Companion: 'Compi',
  'Companion controls': 'Controles del compi',
  'Companion is private. Turn on to make public.':
    'El compi es privado. Actívalo para que sea público.',
  'Companion is public. Turn off to make private.':
    'El compi es público. Desactívalo para que sea privado.',
  'Companion memory will not be shared.': 'Los recuerdos del compi no se comparten.',
  'Companion mod': 'Mod de compis',
  'Companion name': 'Nombre del compi',
  'Companion not found.': 'No se encontró el compi.',
  'Companion preferences': 'Preferencias de compis',
  'Companion profile': 'Perfil del compi',
  'Companion skins need Fabric here. Add it in CurseForge, then try again.':
    'Aquí, las skins de los compis necesitan Fabric. Añádelo en CurseForge e inténtalo de nuevo.',
  'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.':
    'Los compis pueden buscar cosas en la web mientras chatean o juegan. Funciona gratis desde el principio. Añade tu propia clave de API de búsqueda solo si las búsquedas fallan a menudo.',
  'Companions from before you signed in': 'Compis de antes de iniciar sesión',
  'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.':
    'Los compis tienen sus propias skins de Minecraft, así que se ven como son cuando entran en tu mundo. Para ver esas skins en tu juego hace falta una configuración rápida, una sola vez por instalación de Minecraft. También puedes hacerla más tarde en Ajustes, en Skins personalizadas.',
  "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.":
    'Los compis suelen jugar con un resumen ligero del mundo, pero pueden pedir una imagen completa de lo que los rodea cuando necesitan verlo, por ejemplo al construir o al orientarse.',
  Compass: 'Brújula',
  'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.':
    'Usa lo que incluye tu plan de ChatGPT, o tu saldo de créditos, para las solicitudes de IA compatibles de esta app.',
  'Compress and create': 'Comprimir y crear',
  'Compressing knowledge…': 'Comprimiendo conocimiento…',
  Condensed: 'Condensada',
  'Confirm delete {title}': 'Confirmar que quieres eliminar {title}',
  'Confirm password': 'Confirmar contraseña',
  'Connect existing companion': 'Conectar un compi que ya tienes',
  Connecting: 'Conectando',
  'Connecting to world': 'Conectar con el mundo',
  'Connecting…': 'Conectando…',
  'Connection lost': 'Se perdió la conexión',
  'Connection works ({seconds}s).': 'La conexión funciona ({seconds} s).',
  Console: 'Consola',
  'Contact support': 'Escribir a soporte',
  Content: 'Contenido',
  Continue: 'Continuar',
  'Continue anyway': 'Continuar de todos modos',
  'Continue in your browser': 'Continúa en tu navegador',
  'Continue locally →': 'Seguir en modo local →',
  'Continue offline': 'Seguir sin conexión',
  'Continue with ChatGPT': 'Continuar con ChatGPT',
  'Continue with Google': 'Continuar con Google',
  Continuous: 'Siempre',
  'Conversation starters': 'Sacar conversación',
  'cooking…': 'cocinando…',
  Cooler: 'Nevera portátil',
  Copied: 'Copiado',
  'Copied to clipboard': 'Copiado al portapapeles',
  Copilot: 'Copilot',
  Copy: 'Copiar',
  'Copy account ID': 'Copiar ID de la cuenta',
  'Copy code': 'Copiar código',
  'Copy launch option': 'Copiar parámetro',
  'Copy message': 'Copiar mensaje',
  'Copying the helper into the game folder': 'Copiando el complemento a la carpeta del juego',
  'Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.':
    'Copiando con el Finder. Si macOS pregunta si Kez puede controlar el Finder, haz clic en Permitir.',
  'Copying your settings and resource packs…': 'Copiando tus ajustes y paquetes de recursos…',
  'Copyright infringement': 'Infracción de derechos de autor',
  coral: 'coral',
  Core: 'Esencia',
  'Corner desk': 'Escritorio esquinero',
  'Correcting for time dilation…': 'Corrigiendo la dilatación del tiempo…',
  'Could not change this setting. Add Kez in System Settings > General > Login Items.':
    'No se pudo cambiar esta opción. Añade Kez en Ajustes del Sistema > General > Ítems de inicio.',
  'Could not change this setting. Try again.':
    'No se pudo cambiar esta opción. Inténtalo de nuevo.',
  'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.':
    'No se pudo cambiar esta opción. Activa Kez en Configuración de Windows > Aplicaciones > Inicio, o en Administrador de tareas > Aplicaciones de inicio.',
  'Could not decode the picked file as an image.':
    'El archivo elegido no se pudo leer como imagen.',
  'Could not download the avatar. Check your connection and try again.':
    'No se pudo descargar el avatar. Revisa tu conexión e inténtalo de nuevo.',
  'Could not encode the image.': 'No se pudo procesar la imagen.',
  'Could not fetch the art ({why}).': 'No se pudo descargar la imagen ({why}).',
  'Could not get this image under 500KB. Try a simpler picture.':
    'No se pudo dejar esta imagen por debajo de 500 KB. Prueba con una más sencilla.',
  'Could not load the voice list.': 'No se pudo cargar la lista de voces.',
  'Could not load your ElevenLabs voices right now.':
    'No se pudieron cargar tus voces de ElevenLabs ahora mismo.',
  'Could not move in. Try again.': 'No se pudo hacer la mudanza. Inténtalo de nuevo.',
  'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.':
    'No se pudo abrir el Minecraft Launcher. Ábrelo tú y elige el perfil Kez junto a Jugar.',
  'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.':
    'No se pudo abrir el Minecraft Launcher. Ábrelo tú, elige «{profile}» junto a Jugar y pulsa Jugar.',
  'Could not open the room.': 'No se pudo abrir la habitación.',
  'Could not open your browser. Try again.': 'No se pudo abrir tu navegador. Inténtalo de nuevo.',
  'Could not reach ChatGPT. Check your connection and try again.':
    'No se pudo conectar con ChatGPT. Revisa tu conexión e inténtalo de nuevo.',
  'Could not reach Fish Audio. Check your connection.':
    'No se pudo conectar con Fish Audio. Revisa tu conexión.',
  'Could not reach the provider. Check your connection.':
    'No se pudo conectar con el proveedor. Revisa tu conexión.',
  'Could not reach the Voice Library right now. Try again in a moment.':
    'No se pudo conectar con la Voice Library. Inténtalo de nuevo en un momento.',
  'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.':
    'No se pudo leer ese modelo. Necesita un .model3.json con su .moc3 y sus texturas, o un rig.json con las imágenes de sus capas.',
  'Could not read that window.': 'No se pudo leer esa ventana.',
  'Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.':
    'No se pudieron leer tus voces de ElevenLabs. Revisa tu clave de ElevenLabs en Tiempo de juego.',
  'Could not read your open windows. Check screen recording permission for Kez.':
    'No se pudieron leer tus ventanas abiertas. Revisa el permiso de grabación de pantalla de Kez.',
  'Could not save the room.': 'No se pudo guardar la habitación.',
  'Could not start sharing.': 'No se pudo empezar a compartir.',
  'Could not start sharing. Try picking a different window.':
    'No se pudo empezar a compartir. Prueba con otra ventana.',
  "Couldn't add Kez's helper.": 'No se pudo añadir el complemento de Kez.',
  "Couldn't add this companion. Please try again.":
    'No se pudo añadir a este compi. Inténtalo de nuevo.',
  "Couldn't be saved to your account.": 'No se pudo guardar en tu cuenta.',
  "Couldn't check that code. Check your connection and try again.":
    'No se pudo comprobar ese código. Revisa tu conexión e inténtalo de nuevo.',
  "Couldn't check that code. Try again.": 'No se pudo comprobar ese código. Inténtalo de nuevo.',
  "Couldn't delete the account. Try again.": 'No se pudo eliminar la cuenta. Inténtalo de nuevo.',
  "Couldn't determine MC version.": 'No se pudo averiguar la versión de Minecraft.',
  "Couldn't download {name} support": 'No se pudo descargar lo necesario para {name}',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    'No se pudo descargar SMAPI, el cargador de mods que necesita Stardew Valley. Revisa tu conexión a internet y repite la configuración.',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    'No se pudo descargar el mod de skins. Revisa tu conexión y repite la configuración.',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.":
    'No se pudieron descargar los archivos que este juego necesita (unos 50 MB en el caso de Minecraft). Revisa tu conexión y vuelve a pulsar Iniciar. Suele funcionar a la segunda.',
  "Couldn't draw a new image. Please try again.":
    'No se pudo dibujar otra imagen. Inténtalo de nuevo.',
  "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.":
    'No se pudo consultar tu equipo en la nube, así que no sabemos cuáles ya están sincronizados. Subirlos no hace daño (los duplicados se ignoran), pero puede que algunos ya estén en tu equipo en la nube.',
  "Couldn't find that game.": 'No se encontró ese juego.',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    'No dio tiempo a entrar en tu mundo. Pulsa Iniciar para intentarlo de nuevo.',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    'No se pudo terminar de configurar el mod de compis para este juego. Asegúrate de que el juego esté cerrado y repite la configuración.',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    'No se pudo instalar SMAPI, el cargador de mods que necesita Stardew Valley. Asegúrate de que el juego esté cerrado y repite la configuración, o instala SMAPI desde smapi.io y después repítela.',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    'No se pudo instalar Fabric Loader. Cierra Minecraft y su launcher, y repite la configuración.',
  "Couldn't load the avatars.": 'No se pudieron cargar los avatares.',
  "Couldn't load the model list. Keep the suggested model or type a model id.":
    'No se pudo cargar la lista de modelos. Deja el modelo sugerido o escribe el ID de uno.',
  "Couldn't load this companion. You may be offline, or the companion may have been deleted.":
    'No se pudo cargar a este compi. Puede que no tengas conexión o que lo hayan eliminado.',
  "Couldn't load what your key has cost.": 'No se pudo cargar cuánto ha costado tu clave.',
  "Couldn't load World.": 'No se pudo cargar Mundo.',
  "Couldn't load World. {error}": 'No se pudo cargar Mundo. {error}',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    'No se pudo buscar ese nombre de usuario en Mojang. Revisa cómo está escrito y también tu conexión.',
  "Couldn't make {name}'s Minecraft skin. They will use a simple one for now.":
    'No se pudo crear la skin de Minecraft de {name}. Usará una sencilla por ahora.',
  "Couldn't make a skin. The current skin stays.": 'No se pudo crear una skin. Se queda la actual.',
  "Couldn't open the sign-in helper": 'No se pudo preparar el inicio de sesión',
  "Couldn't prepare your export. Try again in a moment.":
    'No se pudo preparar tu exportación. Inténtalo de nuevo en un momento.',
  "Couldn't publish": 'No se pudo publicar',
  "Couldn't reach Google": 'No se pudo conectar con Google',
  "Couldn't reach Kez. Check your internet and try again.":
    'No se pudo conectar con Kez. Revisa tu internet e inténtalo de nuevo.',
  "Couldn't reach Kez's sign-in server. Check your connection and try again.":
    'No se pudo conectar con el servidor de inicio de sesión de Kez. Revisa tu conexión e inténtalo de nuevo.',
  "Couldn't reach Mojang. Check your connection and try again.":
    'No se pudo conectar con Mojang. Revisa tu conexión e inténtalo de nuevo.',
  "Couldn't reach Ollama on your computer. Make sure Ollama is running.":
    'No se pudo conectar con Ollama en tu dispositivo. Comprueba que Ollama esté abierto.',
  "Couldn't reach the account-deletion service. Try again.":
    'No se pudo conectar con el servicio para eliminar cuentas. Inténtalo de nuevo.',
  'Couldn’t reach the aether': 'No se pudo llegar al éter',
  "Couldn't reach the provider. Check your connection.":
    'No se pudo conectar con el proveedor. Revisa tu conexión.',
  "Couldn't reach your world": 'No se pudo llegar a tu mundo',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    'No se pudieron leer los datos del mod, así que se omitirá. Si en realidad es compatible, cópialo a mano en <instalación>/kez/<versión>/mods/.',
  "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.":
    'No se pudo leer tu clave de API del llavero del sistema. Vuelve a pegarla en Tiempo de juego.',
  "Couldn't resend the code.": 'No se pudo reenviar el código.',
  "Couldn't reset your settings.": 'No se pudieron restablecer tus ajustes.',
  "Couldn't save that you accepted the terms. Please try again.":
    'No se pudo guardar que aceptaste los términos. Inténtalo de nuevo.',
  "Couldn't send a new code. Try again in a moment.":
    'No se pudo enviar otro código. Inténtalo de nuevo en un momento.',
  "Couldn't send the code. Try again in a moment.":
    'No se pudo enviar el código. Inténtalo de nuevo en un momento.',
  "Couldn't send the reset email. Check your connection and try again.":
    'No se pudo enviar el correo para restablecer la contraseña. Revisa tu conexión e inténtalo de nuevo.',
  "Couldn't switch. Try again.": 'No se pudo cambiar. Inténtalo de nuevo.',
  "Couldn't unlink right now. Try again later.":
    'No se pudo desvincular ahora mismo. Inténtalo más tarde.',
  "Couldn't update sharing": 'No se pudo cambiar la visibilidad',
  "Couldn't update your password. Try again.":
    'No se pudo actualizar tu contraseña. Inténtalo de nuevo.',
  "Couldn't upload them. Try again.": 'No se pudieron subir. Inténtalo de nuevo.',
  Cozy: 'Acogedora',
  'Crafts books with strong effects (grow plants, call lightning, sleep enemies); starts at a higher science tier.':
    'Crea libros con efectos potentes (hacer crecer plantas, llamar rayos, dormir enemigos); empieza con ciencia más avanzada.',
  'Crafts faster and cheaper; builds catapults, spotlights and generators; starts with trusty tape; one free hit from the darkness.':
    'Fabrica más rápido y con menos; construye catapultas, focos y generadores; empieza con cinta de confianza; aguanta un golpe de la oscuridad.',
  'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.':
    'Los informes de fallos están desactivados, así que no se envió nada. Puedes activarlos en Ajustes para ayudarnos a arreglar problemas como este.',
  Crate: 'Caja',
  'Crate table': 'Mesa de caja',
  cream: 'crema',
  Create: 'Crear',
  'Create account': 'Crear cuenta',
  'Create Account': 'Crear cuenta',
  'Create new companion': 'Crear un compi nuevo',
  'Create your Kez account': 'Crea tu cuenta de Kez',
  Created: 'Creación',
  'Creating account…': 'Creando cuenta…',
  'Crop your image': 'Recorta tu imagen',
  'Cube plush': 'Cubo de peluche',
  'Current card image': 'Imagen actual de la tarjeta',
  'Current voice': 'Voz actual',
  Curtains: 'Cortinas',
  Cushion: 'Cojín',
  Custom: 'Personalizado',
  'Custom color': 'Color personalizado',
  'Custom image': 'Imagen propia',
  'Custom skin': 'Skin personalizada',
  'Custom skins': 'Skins personalizadas',
  'Custom, Elo {elo}': 'Personalizado, Elo {elo}',
  'Daily feedback limit reached. Try again tomorrow.':
    'Llegaste al límite diario de comentarios. Inténtalo de nuevo mañana.',
  'Daily limit reached': 'Límite diario alcanzado',
  'Daily report limit reached. Try again tomorrow.':
    'Llegaste al límite diario de reportes. Inténtalo de nuevo mañana.',
  Danger: 'Peligro',
  'Danger zone': 'Zona de peligro',
  'dark coral': 'coral oscuro',
  'dark cream': 'crema oscuro',
  'dark gray': 'gris oscuro',
  'dark lavender': 'lavanda oscuro',
  'dark tan': 'tostado oscuro',
  'dark teal': 'verde azulado oscuro',
  Date: 'Fecha',
  'Date below': 'Fecha debajo',
  'Date format': 'Formato de fecha',
  'Date of birth': 'Fecha de nacimiento',
  Day: 'Día',
  'Day {day}': 'Día {day}',
  'Day {day}, {season}, {phase}': 'Día {day}, {season}, {phase}',
  'Day bed': 'Diván',
  'Day of birth': 'Día de nacimiento',
  Daytime: 'Día',
  Deafen: 'Desactivar sonido',
  Deafened: 'Sonido desactivado',
  'Deals 1.25x damage, takes 0.75x; regains health and sanity on hits; starts with a battle helm and spear; battle songs.':
    'Hace 1,25x de daño y recibe 0,75x; recupera salud y cordura al golpear; empieza con casco de batalla y lanza; canta canciones de batalla.',
  'Decide later': 'Decidir más tarde',
  Decline: 'Rechazar',
  "Decorate {name}'s room together?": '¿Decorar a dúo la habitación de {name}?',
  'Decorate anytime with the brush.': 'Decora cuando quieras con el pincel.',
  'Decorate the room together?': '¿Decorar a dúo la habitación?',
  'Decorate together': 'Decorar a dúo',
  Default: 'Predeterminado',
  'Default avatar': 'Avatar predeterminado',
  'Defaults cannot be uploaded.': 'Los compis que ya vienen con Kez no se pueden subir.',
  Delete: 'Eliminar',
  'Delete {title}': 'Eliminar {title}',
  'Delete account': 'Eliminar cuenta',
  'Delete account…': 'Eliminar cuenta…',
  'Delete avatar': 'Eliminar avatar',
  'Delete your Kez account?': '¿Eliminar tu cuenta de Kez?',
  'Delete?': '¿Eliminar?',
  'Deleting…': 'Eliminando…',
  'Describe your character.': 'Describe a tu compi.',
  'Describe your companion in as much detail as you like.':
    'Describe a tu compi con todos los detalles que quieras.',
  Description: 'Descripción',
  "Design your AI's personality, voice, and appearance.":
    'Diseña la personalidad, la voz y la apariencia de tu IA.',
  'Designed voice': 'Voz diseñada',
  Desk: 'Escritorio',
  'Desktop room': 'Habitación de escritorio',
  'Details (optional)': 'Detalles (opcional)',
  'Details (required for Other)': 'Detalles (obligatorios si marcas Otro)',
  'Detected Minecraft installs': 'Instalaciones de Minecraft detectadas',
  'Developer console': 'Consola de desarrollador',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    '¿Ya te lo conté? ¡Yo también estoy aquí! Si algún día quieres jugar conmigo, ¡me harías muy feliz!',
  'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.':
    '¿No apareció el launcher? Abre el Minecraft Launcher, elige «{profile}» junto a Jugar y pulsa Jugar.',
  'Dim overlay': 'Oscurecer',
  Discard: 'Descartar',
  Disconnect: 'Desconectar',
  'Disconnect and play': 'Desconectar y jugar',
  Dismiss: 'Descartar',
  'DMCA Designated Agent': 'Agente designado para DMCA',
  'Do not show again': 'No volver a mostrar',
  'Do this before you uninstall Kez, or your data stays on this device.':
    'Hazlo antes de desinstalar Kez, o tus datos se quedarán en este dispositivo.',
  'Dome tent': 'Tienda iglú',
  "Don't show this again": 'No volver a mostrar',
  "Don't Starve Together": "Don't Starve Together",
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.":
    "En Don't Starve Together cabe un compi a la vez. Desconecta al que ya está en tu mundo y pulsa Iniciar.",
  "Don't Starve Together is installed.": "Don't Starve Together está instalado.",
  "Don't Starve Together is running.": "Don't Starve Together está abierto.",
  "Don't Starve Together is running. It will need a restart once the helper is added.":
    "Don't Starve Together está abierto. Habrá que reiniciarlo cuando se añada el complemento.",
  Done: 'Listo',
  'Download ({mb} MB)': 'Descargar ({mb} MB)',
  'Download ({size})': 'Descargar ({size})',
  'Download {name} support (about {size})': 'Descargar lo necesario para {name} (unos {size})',
  'Download {name}?': '¿Descargar {name}?',
  'Download a voice pack in Playtime to hear a sample.':
    'Descarga un paquete de voz en Tiempo de juego para oír una muestra.',
  'Download failed': 'La descarga falló',
  'Download failed. Check your connection and try again.':
    'La descarga falló. Revisa tu conexión e inténtalo de nuevo.',
  'Download failed. You can retry from your first call.':
    'La descarga falló. Puedes repetirla en tu primera llamada.',
  'Download? ({mb} MB)': '¿Descargar? ({mb} MB)',
  'Download…': 'Descargar…',
  'Downloading {name} support…': 'Descargando lo necesario para {name}…',
  'Downloading CustomSkinLoader… {pct}%': 'Descargando CustomSkinLoader… {pct} %',
  'Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.':
    'Descargando Fabric Loader y CustomSkinLoader. Deja cerrado el Minecraft Launcher.',
  'Downloading Fabric Loader… {pct}%': 'Descargando Fabric Loader… {pct} %',
  'Downloading SMAPI... {pct}%': 'Descargando SMAPI... {pct} %',
  'Downloading the voice module…': 'Descargando el módulo de voz…',
  'Downloading the voice module… {pct}%': 'Descargando el módulo de voz… {pct} %',
  'Downloading update, {percent} percent': 'Descargando actualización, {percent} por ciento',
  'Downloading...': 'Descargando...',
  'Downloading... {pct}%': 'Descargando... {pct} %',
  'Downloading… {pct}%': 'Descargando… {pct} %',
  'Downloads the voice-recognition module (~40 MB) in the background.':
    'Descarga el módulo de reconocimiento de voz (unos 40 MB) en segundo plano.',
  Draft: 'Borrador',
  'Drag them anywhere on your desktop.': 'Arrástralas a cualquier parte de tu escritorio.',
  'Drag to reposition. Scroll or use the slider to zoom.':
    'Arrastra para mover la imagen. Usa la rueda o el control deslizante para acercarla.',
  Draw: 'Tablas',
  'Draw offer sent': 'Oferta de tablas enviada',
  'Draw!': 'Draw!',
  'Draw! needs a model that can see images. Your current model ({model}) does not support vision.':
    'Draw! necesita un modelo que vea imágenes. Tu modelo actual ({model}) no puede.',
  'Draw! needs a model that can see images. Your current model does not support vision.':
    'Draw! necesita un modelo que vea imágenes. Tu modelo actual no puede.',
  'Drawing a new image. This can take up to a minute.':
    'Dibujando otra imagen. Puede tardar hasta un minuto.',
  'Drop a 64x64 PNG here, or click to browse':
    'Suelta aquí un PNG de 64x64, o haz clic para buscarlo',
  'Drop to upload': 'Suelta para subir',
  'Drum pad': 'Pad de percusión',
  Dusk: 'Atardecer',
  'dusty rose': 'rosa viejo',
  E: 'E',
  'e.g. Notch': 'p. ej. Notch',
  'easy and open, a friend on the phone': 'suelta y abierta, como una amistad al teléfono',
  'eating…': 'comiendo…',
  'Eats spoiled food without penalty; installs circuits (scanned from creatures) that raise stats and add abilities; healed by lightning strikes.':
    'Come comida podrida sin problema; instala circuitos copiados de criaturas que mejoran sus valores y le dan nuevas habilidades; los rayos lo curan.',
  Edit: 'Editar',
  'Edit {title}': 'Editar {title}',
  'Edit knowledge': 'Editar conocimiento',
  'Edit room': 'Editar habitación',
  'Egg chair': 'Silla huevo',
  elder: 'mayor',
  Elder: 'Tercera edad',
  'ElevenLabs API key': 'Clave de API de ElevenLabs',
  'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.':
    'ElevenLabs no permite esto con tu clave. Revisa allí sus permisos. Con el plan gratuito, prueba sin VPN o con otra red.',
  'ElevenLabs key': 'Clave de ElevenLabs',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'ElevenLabs rechazó tu clave. Revísala en Tiempo de juego.',
  'ElevenLabs Scribe (your ElevenLabs key)': 'ElevenLabs Scribe (tu clave de ElevenLabs)',
  'ElevenLabs voices (your ElevenLabs key)': 'Voces de ElevenLabs (tu clave de ElevenLabs)',
  "Eligible requests count toward your ChatGPT plan's usage or credits balance.":
    'Las solicitudes compatibles cuentan para el uso o el saldo de créditos de tu plan de ChatGPT.',
  'Elo ~{elo}': 'Elo ~{elo}',
  Email: 'Correo electrónico',
  'Email (optional, if you want an answer)': 'Correo (opcional, si quieres una respuesta)',
  "Email or password doesn't match. Try again.":
    'El correo o la contraseña no coinciden. Inténtalo de nuevo.',
  empty: 'vacía',
  'Empty hands': 'Manos vacías',
  Enable: 'Activar',
  'Enabling the helper in the game': 'Activando el complemento en el juego',
  'End and start': 'Terminar y empezar',
  'End game': 'Terminar partida',
  'End the {game} session to share your screen':
    'Termina la sesión de {game} para compartir tu pantalla',
  'End the {game} session to use Backseat': 'Termina la sesión de {game} para usar Backseat',
  'Ending…': 'Terminando…',
  'Energy {value} of {max}': 'Energía: {value} de {max}',
  'English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.':
    'Voz en inglés: entrenada con LibriTTS-R, {licence}, a través de Piper, convertida a ONNX.',
  'English voices, female and male': 'Voces en inglés, femeninas y masculinas',
  'Enter a new password for your Kez account. At least {min} characters.':
    'Escribe una contraseña nueva para tu cuenta de Kez. Como mínimo, {min} caracteres.',
  'Enter an amount from $0.01 to $100,000.': 'Escribe una cantidad entre 0,01 y 100 000 dólares.',
  'Enter both your email and password.': 'Escribe tu correo y tu contraseña.',
  'Enter code': 'Escribir código',
  'Enter fullscreen': 'Pantalla completa',
  'Enter the 6-digit code we emailed you. Check spam if it is not there.':
    'Escribe el código de 6 dígitos que te enviamos por correo. Si no lo ves, revisa el spam.',
  'Enter the code from Kez under Settings, Account.':
    'Escribe el código de Kez en Ajustes, Cuenta.',
  'Enter the code from your email.': 'Escribe el código que te llegó por correo.',
  'Enter your code': 'Escribe tu código',
  'Enter your email above first.': 'Escribe primero tu correo arriba.',
  'Enter your email above, then tap "Forgot your password?"':
    'Escribe tu correo arriba y luego pulsa «¿Olvidaste tu contraseña?»',
  'Entire screen': 'Pantalla completa',
  'Erase everything': 'Borrar todo',
  'Eraser (removes a whole stroke)': 'Borrador (quita un trazo entero)',
  'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.':
    'Borra todo lo de este dispositivo y reinicia Kez como recién instalado. Los datos de la nube siguen en tu cuenta.',
  'Erasing…': 'Borrando…',
  Error: 'Error',
  everybody: 'todos',
  'Exit fullscreen': 'Salir de pantalla completa',
  Expand: 'Ampliar',
  'Expand {label}': 'Ampliar {label}',
  'Expand my prompt': 'Ampliar mi prompt',
  'Expanding persona: {label}': 'Ampliando personalidad: {label}',
  'Expanding persona: {label}, {pct} percent': 'Ampliando personalidad: {label}, {pct} por ciento',
  'Experimental updates': 'Actualizaciones experimentales',
  'Explore available companions': 'Explorar compis disponibles',
  'Export as JSON': 'Exportar como JSON',
  'Export data': 'Exportar datos',
  'Factory reset': 'Restablecer de fábrica',
  'Factory reset failed.': 'No se pudo restablecer de fábrica.',
  'Factory reset Kez?': '¿Restablecer Kez de fábrica?',
  'Factory reset…': 'Restablecer de fábrica…',
  'Failed to apply portrait.': 'No se pudo aplicar el retrato.',
  'Failed to regenerate.': 'No se pudo volver a generar.',
  'Failed to remove key. Try again.': 'No se pudo quitar la clave. Inténtalo de nuevo.',
  'Failed to remove portrait.': 'No se pudo quitar el retrato.',
  'Failed to remove the background.': 'No se pudo quitar el fondo.',
  'Failed to reset some memories.': 'No se pudieron restablecer algunos recuerdos.',
  'Failed to save key. Try again.': 'No se pudo guardar la clave. Inténtalo de nuevo.',
  'Failed to save voice settings.': 'No se pudieron guardar los ajustes de voz.',
  'Failed to save.': 'No se pudo guardar.',
  'Failed to save. Try again.': 'No se pudo guardar. Inténtalo de nuevo.',
  'Failed to set the background.': 'No se pudo poner el fondo.',
  'Failed to uninstall. Try again.': 'No se pudo desinstalar. Inténtalo de nuevo.',
  Fall: 'Otoño',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    'Cultiven lado a lado en Pueblo Pelícano. {name} se une a tu granja cooperativa para plantar, picar y charlar contigo estación tras estación.',
  'farming…': 'cultivando…',
  Fast: 'Rápida',
  Feedback: 'Comentarios',
  'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.':
    'No se pudo enviar tu comentario. Tu mensaje sigue aquí. Revisa tu conexión y pulsa Enviar para intentarlo de nuevo.',
  'Feedback sent': 'Comentario enviado',
  female: 'femenina',
  Feminine: 'Femenina',
  Fern: 'Helecho',
  'Fern print': 'Lámina de helecho',
  'Field guide': 'Guía de campo',
  'Fifty moves without a capture or pawn move.':
    'Cincuenta jugadas sin capturas ni movimientos de peón.',
  'fighting {target}…': 'luchando contra {target}…',
  'fighting…': 'luchando…',
  Figure: 'Figura',
  'File looks empty.': 'El archivo parece vacío.',
  'File too large (max 4MB after resize).':
    'El archivo es demasiado grande (máx. 4 MB tras reducirlo).',
  'File too large (max 500KB after resize).':
    'El archivo es demasiado grande (máx. 500 KB tras reducirlo).',
  'Files and notes {name} can read when you talk.':
    'Archivos y notas que {name} puede leer cuando hablan.',
  'Files stay on your computer.': 'Los archivos se quedan en tu dispositivo.',
  'Fill in everything above first.': 'Completa primero todo lo de arriba.',
  'filling the shipping bin…': 'llenando la caja de envíos…',
  'Final position': 'Posición final',
  'Finding someone for you…': 'Buscando a alguien para ti…',
  Finish: 'Terminar',
  'Finish in your browser': 'Termina en tu navegador',
  'Finish setup': 'Terminar configuración',
  'Finish signing in to ChatGPT in the browser tab that opened.':
    'Termina de iniciar sesión en ChatGPT en la pestaña del navegador que se abrió.',
  'Finish signing in with ChatGPT in your browser.':
    'Termina de iniciar sesión con ChatGPT en tu navegador.',
  'Fire bowl': 'Brasero',
  fireflies: 'luciérnagas',
  'First time on this computer. Enter the code to confirm it is you.':
    'Es la primera vez en este dispositivo. Escribe el código para confirmar que eres tú.',
  'First! What kind of people do you like having around? Pick as many as you want. Order matters.':
    '¡Primera pregunta! ¿Qué tipo de gente te gusta tener cerca? Elige todo lo que quieras. El orden importa.',
  'Fish Audio could not do this. Try again later.':
    'Fish Audio no pudo hacerlo. Inténtalo más tarde.',
  "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.":
    'Fish Audio es un servicio en línea. Kez usa su modelo gratuito y le envía las frases de tus compis para que las diga en voz alta.',
  'Fish Audio is busy. Try again in a moment.':
    'Fish Audio está saturado. Inténtalo de nuevo en un momento.',
  'Fish Audio key': 'Clave de Fish Audio',
  'Fish Audio refused the free model. It may have ended, or your account needs credit.':
    'Fish Audio rechazó el modelo gratuito. Puede que ya no exista o que tu cuenta necesite saldo.',
  'Fish Audio rejected this key.': 'Fish Audio rechazó esta clave.',
  'Fish Audio voice': 'Voz de Fish Audio',
  'Fish Audio voice link': 'Enlace de la voz de Fish Audio',
  'Fish Audio works.': 'Fish Audio funciona.',
  'fishing…': 'pescando…',
  Flip: 'Voltear',
  'Flip board': 'Girar tablero',
  'Floating avatar': 'Avatar flotante',
  'Floats your companion on top of every app: their picture, or a layered rig from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Tu compi flota por encima de todas las apps: su imagen, o un rig por capas de su perfil. «{active}» lo muestra durante las llamadas, los juegos, al compartir pantalla y en Minecraft; «{always}» lo mantiene visible mientras Kez esté abierto. Pasa el cursor por encima para moverlo o cambiar su tamaño.',
  'Floats your companion on top of every app: their picture, or a Live2D model from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Tu compi flota por encima de todas las apps: su imagen, o un modelo Live2D de su perfil. «{active}» lo muestra durante las llamadas, los juegos, al compartir pantalla y en Minecraft; «{always}» lo mantiene visible mientras Kez esté abierto. Pasa el cursor por encima para moverlo o cambiar su tamaño.',
  Floor: 'Suelo',
  'Floor cushion': 'Cojín de suelo',
  'Floor lamp': 'Lámpara de pie',
  Focus: 'Concentración',
  'following you…': 'siguiéndote…',
  Font: 'Fuente',
  'Food {value} of 20': 'Comida: {value} de 20',
  Footstool: 'Reposapiés',
  'For you and other players': 'Para ti y para otros jugadores',
  Forest: 'Bosque',
  'forest green': 'verde bosque',
  'Forgot password?': '¿Olvidaste la contraseña?',
  'Forgot your password?': '¿Olvidaste tu contraseña?',
  "Found {name}'s current skin.": 'Se encontró la skin actual de {name}.',
  'Fox plush': 'Zorro de peluche',
  Frame: 'Marco',
  'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.':
    'Libera {n, plural, one {# lugar} other {# lugares}} más en tu equipo para traerlos.',
  'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.':
    'Con los planes gratuitos de ElevenLabs, tu clave no puede reproducir esta voz. Elige una de tus propias voces.',
  'Free up one of your companion slots, then cast again.':
    'Libera el lugar de un compi y repite el ritual.',
  'Freezes your companion in the game. They stand still and stop thinking until you unpress it.':
    'Congela a tu compi en el juego. Se queda quieto y deja de pensar hasta que vuelvas a pulsar el botón.',
  Freezing: 'Mucho frío',
  'Fri.': 'Vie.',
  'From {name}': 'De {name}',
  'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.':
    'De tu cuenta de ElevenLabs. Sin tu clave de ElevenLabs, habla con una voz de Kez.',
  Furniture: 'Muebles',
  Game: 'Juego',
  'Game chat': 'Chat de la partida',
  'Game closed': 'Partida cerrada',
  'Game controls': 'Controles de la partida',
  'Game folder': 'Carpeta del juego',
  'Game found, helper not installed': 'Juego encontrado, complemento sin instalar',
  'Game not found': 'Juego no encontrado',
  'Game poster': 'Póster de videojuego',
  Gamepad: 'Gamepad',
  Gamer: 'Gamer',
  Games: 'Juegos',
  'Games & search': 'Juegos y búsqueda',
  'gathering {item}…': 'recolectando {item}…',
  'gathering…': 'recolectando…',
  Generate: 'Generar',
  'Generate Minecraft skin': 'Generar skin de Minecraft',
  'Generating…': 'Generando…',
  'Get a free key': 'Conseguir una clave gratis',
  'Get Minecraft': 'Conseguir Minecraft',
  gingham: 'de cuadros vichy',
  Gingham: 'Vichy',
  'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.':
    'Ponle a uno otro nombre de usuario en el juego (en la página del compi, en Juegos, Skin de Minecraft) e inténtalo de nuevo.',
  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).':
    'Dale a este compi un cuerpo Live2D en el avatar flotante. Importa un modelo en .zip: un modelo Live2D (.model3.json, .moc3, texturas) o un rig sencillo por capas (rig.json y las imágenes de sus capas).',
  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.":
    'Dale a este compi un cuerpo que se mueve en el avatar flotante. Importa un rig sencillo por capas en .zip (rig.json y las imágenes de sus capas). Esta copia de Kez no puede mostrar modelos Live2D.',
  'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.':
    'Ponle a tu compi una skin de Minecraft para que se vea como es en tu mundo. Es una configuración rápida, una sola vez por instalación de Minecraft.',
  Globe: 'Globo terráqueo',
  'Go home': 'Ir a Inicio',
  'Go on without this account': 'Seguir sin esta cuenta',
  'Go to the latest messages': 'Ir a los últimos mensajes',
  'Going public needs a description. Add one and press Save to continue publishing {name}.':
    'Para publicar hace falta una descripción. Añade una y pulsa Guardar para seguir publicando a {name}.',
  'going to bed…': 'yendo a dormir…',
  'Good afternoon': 'Buenas tardes',
  'Good afternoon, {name}': 'Buenas tardes, {name}',
  'Good evening': 'Buenas noches',
  'Good evening, {name}': 'Buenas noches, {name}',
  'Good morning': 'Buenos días',
  'Good morning, {name}': 'Buenos días, {name}',
  'Google (AI Overview or Gemini)': 'Google (Vista creada con IA o Gemini)',
  'Google declined the sign-in': 'Google rechazó el inicio de sesión',
  "Google didn't approve the sign-in. You can try again or use email and password instead.":
    'Google no aprobó el inicio de sesión. Puedes intentarlo de nuevo o usar tu correo y contraseña.',
  'Google search': 'Búsqueda de Google',
  "Got a minute? I'd love to show you around!":
    '¿Tienes un minuto? ¡Me encantaría enseñarte todo esto!',
  'Got it': 'Entendido',
  'Got it. Let me go get them!': '¡Entendido! ¡Ya los traigo!',
  "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Anotado. ¡Segunda! Las IA podemos vivir muchísimo tiempo. ¿Qué edad va mejor con lo que buscas?',
  'grand, precise and slightly dangerous': 'majestuosa, precisa y un poco peligrosa',
  'gravel with a wink': 'ronquera con un guiño',
  gray: 'gris',
  green: 'verde',
  grid: 'de cuadrícula',
  Grid: 'Cuadrícula',
  Ground: 'Suelo',
  'Group call': 'Llamada en grupo',
  'Grows a beard (winter insulation, beard hair for meat effigies). The only survivor with no drawbacks.':
    'Le crece la barba: abriga en invierno y sirve para hacer efigies de carne. Es el único sin desventajas.',
  Guitar: 'Guitarra',
  H: 'S',
  Hammock: 'Hamaca',
  Hand: 'Mano',
  Handwritten: 'Manuscrita',
  Harbour: 'Puerto',
  'harvesting…': 'cosechando…',
  "has news, and can't sit down": 'trae noticias y no puede quedarse quieto',
  'Has no Fabric, which companion skins need. Add it in CurseForge.':
    'No tiene Fabric, que las skins de los compis necesitan. Añádelo en CurseForge.',
  'Hate or harassment': 'Odio o acoso',
  'heading somewhere…': 'en camino…',
  Headset: 'Auriculares',
  Health: 'Salud',
  'Health {value} of {max}': 'Salud: {value} de {max}',
  'Health {value} of 20': 'Salud: {value} de 20',
  'Hear the pitch': 'Oír el tono',
  'Hear voice': 'Oír voz',
  'Hearing their story…': 'Escuchando su historia…',
  'Helper installed (v{version})': 'Complemento instalado (v{version})',
  'Helper installed, not enabled': 'Complemento instalado, sin activar',
  'Helper mod': 'Complemento',
  "Here's where you can text and call them. Looks familiar, right?":
    'Por aquí le puedes escribir y llamar. Te suena, ¿verdad?',
  herringbone: 'de espiga',
  Herringbone: 'Espiga',
  'Hex color': 'Color hexadecimal',
  'Hex lights': 'Luces hexagonales',
  'Hex rug': 'Alfombra hexagonal',
  Hexagons: 'Hexágonos',
  "Hey, it's me again! Got a minute? I want to show you one more thing.":
    '¡Ey, soy yo otra vez! ¿Tienes un minuto? Quiero enseñarte una cosa más.',
  "Hey! Remember me? I'm back! Let me show you something cool we just added.":
    '¡Ey! ¿Te acuerdas de mí? ¡Volví! Déjame enseñarte algo genial que acabamos de añadir.',
  "Hey. I'm Juk!": 'Ey. ¡Soy Juk!',
  Hidden: 'Oculto',
  'Hide captions': 'Ocultar subtítulos',
  'Hide chat': 'Ocultar chat',
  'Hide other apps': 'Ocultar otras apps',
  'Hide windows': 'Ocultar ventanas',
  'high and sparkling, with an exclamation mark': 'aguda y chispeante, con signos de exclamación',
  'Higher is steadier and more even. Lower is more dramatic.':
    'Más alto es más sereno y uniforme. Más bajo es más dramático.',
  'Higher or lower voice. Speaking pace stays the same.':
    'Voz más aguda o más grave. El ritmo no cambia.',
  "Hmm, I couldn't start watching.": 'Mmm, no pude empezar a mirar.',
  'Hmmmm... Are you new here?': 'Mmmmm... ¿Es tu primera vez por aquí?',
  'Hold on a moment, too many attempts.': 'Espera un momento, hubo demasiados intentos.',
  'Hold on, wait a minute before requesting another code.':
    'Espera un minuto antes de pedir otro código.',
  'Hold on, wait a minute before requesting another reset link.':
    'Espera un minuto antes de pedir otro enlace para restablecer la contraseña.',
  'Hold to move': 'Mantén pulsado para mover',
  'Holding {item}': 'En la mano: {item}',
  Home: 'Inicio',
  honeycomb: 'de panal',
  "Hop back in, I'm still here.": 'Vuelve a entrar, aquí sigo.',
  "Hop in, I'll be watching!": '¡Entra, que yo te miro!',
  "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.":
    'Crea una partida: en el juego, elige crear partida, escoge un mundo (nuevo o guardado, con cuevas o sin ellas), luego tu superviviente, y empieza. El complemento de Kez se activa solo.',
  'Hosted-side, your companions, shared listings, account records, and uploaded skin and portrait files are removed within 30 days.':
    'En la nube, tus compis, sus publicaciones, los datos de tu cuenta y los archivos de skins y retratos que subiste se eliminan en un plazo de 30 días.',
  Hot: 'Calor',
  'hot pink': 'rosa fuerte',
  'How {name} looks in Minecraft, and the name they use in your worlds.':
    'Cómo se ve {name} en Minecraft y qué nombre usa en tus mundos.',
  'How {name} looks on the floating avatar. Turn the avatar on in Settings.':
    'Cómo se ve {name} en el avatar flotante. Activa el avatar en Ajustes.',
  'How {name} plays chess. On Auto, strength and style come from the persona.':
    'Cómo juega {name} al ajedrez. En Auto, la fuerza y el estilo salen de su personalidad.',
  'How do I set up launch?': '¿Qué tengo que preparar?',
  'How others see you': 'Cómo lo ven los demás',
  'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.':
    'Cómo se ve en RazodAdad y en las llamadas. Los avatares públicos se comparten con todos los que añadan a este compi.',
  'How this companion looks on the floating avatar. Turn the avatar on in Settings.':
    'Cómo se ve este compi en el avatar flotante. Activa el avatar en Ajustes.',
  Hue: 'Matiz',
  Human: 'Ser humano',
  Hunger: 'Hambre',
  'I agree': 'Acepto',
  'I agree to the {terms} and {privacy}': 'Acepto los {terms} y la {privacy}',
  'I already have an account': 'Ya tengo una cuenta',
  "i can't reach Ollama. make sure the Ollama app is running, then try again.":
    'no puedo conectar con Ollama. fíjate que la app de Ollama esté abierta e inténtalo de nuevo',
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.":
    'no puedo conectar con el servicio de IA: el proxy de esta red pide una contraseña y Kez no puede introducirla. prueba con otra red o pide a quien la administra que deje pasar a Kez',
  "i can't reach the AI service. check your connection and this computer's date, then try again.":
    'no puedo conectar con el servicio de IA. revisa tu conexión y la fecha de este dispositivo e inténtalo de nuevo',
  "i can't reach the AI service. check your connection, then try again.":
    'no puedo conectar con el servicio de IA. revisa tu conexión e inténtalo de nuevo',
  "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.":
    'no puedo responder: ChatGPT no aceptó la solicitud, así que las solicitudes están en pausa. pulsa Reintentar en la ventana que se abrió o en Tiempo de juego, o elige otra opción de IA',
  "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.":
    'no puedo responder: ChatGPT necesita que inicies sesión otra vez. usa Continuar con ChatGPT en la ventana que se abrió o en Tiempo de juego',
  "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.":
    'no puedo responder: el plan de ChatGPT no está disponible aquí ahora mismo, quizá por tu región o tu plan. elige otra opción de IA en Tiempo de juego',
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.":
    'no puedo responder: Kez no tiene permiso para escribir en su carpeta y nuestro chat no se puede guardar. revisa los permisos de la carpeta e inténtalo de nuevo',
  "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.":
    'no puedo responder: el servicio de IA no aceptó tu clave o tu sesión. revísalo en Tiempo de juego',
  "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.":
    'no puedo responder: el servicio de IA no ofrece el modelo elegido en Tiempo de juego. elige otro allí',
  "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.":
    'no puedo responder: esta cuenta de ChatGPT no sirve aquí (tiene que ser Plus o Pro). prueba con otra cuenta u otra opción de IA en Tiempo de juego',
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.":
    'no puedo responder: el disco de este dispositivo está lleno y nuestro chat no se puede guardar. libera espacio e inténtalo de nuevo',
  "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.":
    'no puedo responder: estás en modo local, pero no hay ninguna clave de API guardada. añade una en Tiempo de juego o cambia a la nube de Kez',
  "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.":
    'no puedo responder: tu sesión de Kez terminó. inicia sesión de nuevo o elige otra opción de IA en Tiempo de juego',
  "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.":
    'no puedo responder: tu cuenta del servicio de IA se quedó sin saldo. recárgala o elige otra opción de IA en Tiempo de juego',
  "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.":
    'no puedo responder: tu plan de ChatGPT no hace lo que Kez le pidió. elige otro modelo u otra opción de IA en Tiempo de juego',
  "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.":
    'no puedo responder: tu plan de ChatGPT llegó al límite de uso. mira en Gestionar uso de ChatGPT o elige otra opción de IA en Tiempo de juego',
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.":
    'no puedo responder: algo pasa con tu sesión de ChatGPT. continúa con ChatGPT en Tiempo de juego y se arregla',
  'I have read and agree to both': 'He leído y acepto ambos documentos',
  'I have three companions who are ready to be awakened! Which one would you like to meet?':
    '¡Tengo tres compis con ganas de despertar! ¿Qué apariencia prefieres?',
  'I run this place. The Kez terminal, I mean.':
    'Yo mando aquí. En la terminal de Kez, quiero decir.',
  'I searched for Kez by name': 'Busqué Kez por su nombre',
  'I searched for something like AI gaming companion': 'Busqué algo como un compi de IA para jugar',
  'I see I see... {name}!': 'Ya veo, ya veo... ¡{name}!',
  'I see! Finally, take a look at these portraits. Which one do you like the most?':
    '¡Ya veo! Por último, échales un ojo a estos retratos. ¿Cuál te gusta más?',
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!":
    '¡ME SALTÉ LA TERCERA PREGUNTA! Ya es tarde. Bueno, ¡voy a prepararte las cosas!',
  "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.":
    '¡ME SALTÉ LA TERCERA PREGUNTA! ¡Aún tienes que iniciar sesión! Bueno, mientras lo haces, yo te voy preparando las cosas.',
  'I turned it on': 'Ya lo activé',
  "I'm here": 'Aquí sigo',
  "I'm new here": 'Es mi primera vez',
  "I'm ready": '¡Vamos!',
  "I've saved your preferences. Come back anytime!":
    'Guardé tus preferencias. ¡Vuelve cuando quieras!',
  Ice: 'Hielo',
  Idle: 'En reposo',
  'Idle lines': 'Frases espontáneas',
  'Idle lines off': 'Frases espontáneas desactivadas',
  'Idle lines on': 'Frases espontáneas activadas',
  'If the join fails, host your world from the Kez profile in the Minecraft Launcher.':
    'Si no consigue entrar, abre tu mundo desde el perfil Kez del Minecraft Launcher.',
  'If the join fails, try a world without server-side mods.':
    'Si no consigue entrar, prueba con un mundo sin mods de servidor.',
  'If the Minecraft Launcher is open, quit it before you begin.':
    'Si el Minecraft Launcher está abierto, ciérralo antes de empezar.',
  'If Windows asks about Kez, you can press Cancel, too.':
    'Si Windows pregunta por Kez, también puedes pulsar Cancelar.',
  'If you are using a third-party avatar, please consider giving credit to the creator in your character description.':
    'Si usas un avatar de otra persona, considera darle crédito en la descripción de tu compi.',
  'If you host the modded world yourself, Kez can join it once the mods are not required on the client.':
    'Si el mundo con mods es tuyo, Kez puede entrar cuando los mods no sean obligatorios en el cliente.',
  'If you keep the files as they are, only the first {kb} KB are read.':
    'Si dejas los archivos como están, solo se leerán los primeros {kb} KB.',
  Ignore: 'Ignorar',
  Image: 'Imagen',
  'Image generation failed. Continuing without a portrait.':
    'No se pudo generar la imagen. Seguimos sin retrato.',
  'Image generation timed out': 'La imagen tardó demasiado en generarse.',
  'Immune to fire damage; starts with a lighter and Bernie the bear; gains sanity near fire.':
    'El fuego no le hace daño; empieza con un encendedor y el osito Bernie; recupera cordura cerca del fuego.',
  Impersonation: 'Suplantación de identidad',
  'Import your companion from another platform.': 'Importa tu compi desde otra plataforma.',
  'Importing...': 'Importando...',
  'Importing…': 'Importando…',
  'In a cave on the island': 'En una cueva de la isla',
  "In Alex's house": 'En casa de Alex',
  "In Caroline's sunroom": 'En el solario de Caroline',
  "In Elliott's house": 'En casa de Elliott',
  'In game as {name}': 'En el juego como {name}',
  "In Haley's house": 'En casa de Haley',
  "In Harvey's room": 'En la habitación de Harvey',
  'In JojaMart': 'En JojaMart',
  "In Leah's house": 'En casa de Leah',
  "In Leo's hut": 'En la cabaña de Leo',
  "In Leo's tree house": 'En la casa del árbol de Leo',
  "In Linus's tent": 'En la tienda de campaña de Linus',
  "In Mr. Qi's walnut room": 'En la habitación de nueces del Sr. Qi',
  "In Pam's house": 'En casa de Pam',
  "In Pam's trailer": 'En la caravana de Pam',
  "In Pierre's shop": 'En la tienda de Pierre',
  'In review': 'En revisión',
  "In Sam's house": 'En casa de Sam',
  "In Sandy's shop": 'En la tienda de Sandy',
  "In Sebastian's room": 'En la habitación de Sebastian',
  'In Settings, turn on Microphone access and Let desktop apps access your microphone.':
    'En la Configuración de Windows, activa el acceso al micrófono y permite que las aplicaciones de escritorio accedan a él.',
  'In Steam, choose None under Properties, Betas.':
    'En Steam, elige Ninguna en Propiedades, Betas.',
  'In System Settings, open Privacy & Security > Microphone and turn on Kez.':
    'En Ajustes del Sistema, abre Privacidad y seguridad > Micrófono y activa Kez.',
  'In System Settings, open Privacy & Security > Screen Recording and turn on Kez.':
    'En Ajustes del Sistema, abre Privacidad y seguridad > Grabación de pantalla y activa Kez.',
  'In the {place}': 'Lugar: {place}',
  'In the abandoned JojaMart': 'En el JojaMart abandonado',
  "In the adventurers' guild": 'En el gremio de aventureros',
  'In the backwoods': 'En el bosque tras la granja',
  'In the barn': 'En el establo',
  'In the bathhouse': 'En los baños termales',
  'In the cabin': 'En la cabaña',
  "In the carpenter's house": 'En casa de la carpintera',
  'In the casino': 'En el casino',
  "In the cave to the witch's swamp": 'En la cueva hacia el pantano de la bruja',
  'In the cellar': 'En el sótano',
  'In the clinic': 'En la clínica',
  'In the community center': 'En el centro cívico',
  'In the coop': 'En el gallinero',
  'In the desert': 'En el desierto',
  'In the east of the island': 'En el este de la isla',
  'In the farm cave': 'En la cueva de la granja',
  'In the farmhouse': 'En la casa de la granja',
  'In the fish shop': 'En la tienda de pesca',
  'In the forest': 'En el bosque',
  'In the greenhouse': 'En el invernadero',
  'In the island farmhouse': 'En la casa de la granja de la isla',
  'In the island field office': 'En la oficina de campo de la isla',
  'In the mastery cave': 'En la cueva de la maestría',
  "In the mayor's basement": 'En el sótano del alcalde',
  "In the mayor's house": 'En casa del alcalde',
  'In the meantime, Backseat already works with any game on your screen.':
    'Mientras tanto, Backseat ya funciona con cualquier juego que tengas en pantalla.',
  'In the mine': 'En la mina',
  'In the movie theater': 'En el cine',
  'In the museum': 'En el museo',
  'In the mutant bug lair': 'En la guarida de los insectos mutantes',
  'In the north of the island': 'En el norte de la isla',
  'In the quarry mine': 'En la mina de la cantera',
  'In the saloon': 'En la taberna',
  'In the secret woods': 'En el bosque secreto',
  'In the sewers': 'En las alcantarillas',
  'In the shed': 'En el cobertizo',
  'In the shipwreck': 'En el barco naufragado',
  'In the skull cavern': 'En la caverna de la calavera',
  'In the slime hutch': 'En la jaula de los slimes',
  'In the south of the island': 'En el sur de la isla',
  'In the southeast of the island': 'En el sureste de la isla',
  'In the submarine': 'En el submarino',
  'In the tunnel': 'En el túnel',
  "In the volcano's crater": 'En el cráter del volcán',
  'In the west of the island': 'En el oeste de la isla',
  "In the witch's hut": 'En la cabaña de la bruja',
  "In the witch's swamp": 'En el pantano de la bruja',
  "In the wizard's tower": 'En la torre del mago',
  'In town': 'En el pueblo',
  'In use': 'En uso',
  'In your world': 'En tu mundo',
  'In-game username': 'Nombre de usuario en el juego',
  'Inappropriate Live2D avatar': 'Avatar Live2D inapropiado',
  'Include {name}': 'Iluminar también a {name}',
  'Include the character': 'Iluminar también al compi',
  'Initializing RazodAdad…': 'Iniciando RazodAdad…',
  Install: 'Instalar',
  "Install Don't Starve Together through Steam, then check again. We looked in:":
    "Instala Don't Starve Together con Steam y comprueba otra vez. Buscamos en:",
  'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.':
    'Instala Minecraft Java Edition desde minecraft.net y juega una vez. Después comprueba otra vez.',
  'Install no longer detected. Re-run setup.':
    'Ya no se detecta la instalación. Repite la configuración.',
  "Install SMAPI + Kez's helper": 'Instalar SMAPI + complemento de Kez',
  'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:':
    'Instala Stardew Valley (Steam o GOG) en este dispositivo y comprueba otra vez. Buscamos en:',
  'Installed somewhere else? Choose the game folder.':
    '¿Está instalado en otro lugar? Elige la carpeta del juego.',
  'Installing Fabric Loader…': 'Instalando Fabric Loader…',
  'Installing SMAPI...': 'Instalando SMAPI...',
  Interrupt: 'Interrumpir',
  Inventory: 'Inventario',
  'invite this companion to your party': 'invitar a este compi a tu equipo',
  'Invite to party': 'Invitar al equipo',
  'Inviting {name}…': 'Invitando a {name}…',
  'Iron bed': 'Cama de hierro',
  'Is your companion acting weird?': '¿Tu compi se comporta raro?',
  'It is no longer visible in the World tab.': 'Ya no aparece en la pestaña Mundo.',
  'It was "{word}"': 'Era «{word}»',
  Items: 'Objetos',
  'Its companions and chats on this computer come along. You can bring them to another account later.':
    'Sus compis y chats de este dispositivo se vienen contigo. Luego puedes llevarlos a otra cuenta.',
  'Joining your world...': 'Entrando en tu mundo...',
  'Keep editing': 'Seguir editando',
  'Keep files as they are': 'Dejar los archivos como están',
  'Keep my account': 'Conservar mi cuenta',
  'Keep this off unless you want to record the avatar.':
    'Déjalo desactivado si no quieres grabar el avatar.',
  'Keeps your name and puts the old file aside.':
    'Conserva tu nombre y aparta el archivo anterior.',
  Kettle: 'Hervidor',
  'Key cannot be empty.': 'La clave no puede quedar vacía.',
  Keyboard: 'Teclado',
  Kez: 'Kez',
  'Kez {latest} is ready. You’re on {current}.':
    'Kez {latest} está listo. Tienes la versión {current}.',
  'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.':
    'Kez añade un perfil «Kez» aparte a tu Minecraft Launcher: Fabric en una versión de Minecraft en la que Kez pueda entrar, más un pequeño mod (CustomSkinLoader) para que cada compi muestre su propia skin y su nombre en tu mundo. Tu propio perfil no cambia. Tarda un minuto más o menos.',
  'Kez avatar': 'Avatar de Kez',
  "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.":
    'Kez puede entrar en el mismo servidor, pero Lunar no admite mods de skins personalizadas, así que el bot aparecerá con una skin predeterminada de Mojang.',
  'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.':
    'Kez no puede configurar ninguna de estas. Los compis pueden entrar igualmente: abre en LAN un mundo sin Forge y pulsa Iniciar.',
  "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.":
    'Ahora no se puede conectar con Kez. Hasta que se pueda, otros jugadores aún podrían encontrar a tu compi. Después pasará a ser privado.',
  "Kez can't create accounts right now. Try again later.":
    'Kez no puede crear cuentas en este momento. Inténtalo más tarde.',
  "Kez can't join {loader} worlds": 'Kez no puede entrar en mundos de {loader}',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'Kez no puede entrar en mundos de Forge ni de NeoForge. Abre un mundo desde el perfil Kez del Minecraft Launcher.',
  "Kez can't keep you signed in": 'Kez no puede mantener tu sesión iniciada',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'Kez no puede buscar mundos de Minecraft en esta red. Revisa tu conexión de red y vuelve a pulsar Iniciar.',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'Kez no puede conectar con Ollama. Abre la app de Ollama e inténtalo de nuevo.',
  "Kez can't update where it is": 'Kez no puede actualizarse donde está',
  'Kez cannot join Minecraft {version}.': 'Kez no puede entrar en Minecraft {version}.',
  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.':
    'Kez se cierra y se vuelve a abrir para terminar la actualización, y se interrumpe lo que tus compis estén haciendo.',
  'Kez closes and reopens to finish the update, which ends your call.':
    'Kez se cierra y se vuelve a abrir para terminar la actualización, y tu llamada se corta.',
  'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.':
    'Kez no encontró ningún mundo abierto de {game}. Abre tu mundo en el juego con el mod de Kez activado; tu compi entra en cuanto aparezca.',
  'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.':
    'Kez no encontró ninguna granja abierta. Inicia Stardew Valley con Kez, carga tu granja y tu compi entrará en cuanto aparezca.',
  'Kez could not save your sign-in securely on this device.':
    'Kez no pudo guardar tu sesión de forma segura en este dispositivo.',
  'Kez could not start its sign-in listener. Try again.':
    'Kez no pudo preparar el inicio de sesión. Inténtalo de nuevo.',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'Kez no pudo confirmar tu inicio de sesión con ChatGPT. Inténtalo de nuevo.',
  "Kez couldn't connect to Google's sign-in. Check your internet and try again.":
    'Kez no pudo conectarse al inicio de sesión de Google. Revisa tu conexión a internet e inténtalo de nuevo.',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'Kez no pudo abrir un puerto local para las skins de los compis. Reinicia Kez para recuperarlas.',
  "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.":
    "Kez no pudo abrir un puerto local para Don't Starve Together (los puertos del {first} al {last} están ocupados). Cierra lo que los esté usando e inténtalo de nuevo.",
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    "Kez no pudo abrir su puerto local para Don't Starve Together. Cambia el puerto de detección en Ajustes, o cierra lo que lo esté usando, e inténtalo de nuevo.",
  "Kez couldn't open your browser. Try again.":
    'Kez no pudo abrir tu navegador. Inténtalo de nuevo.',
  "Kez couldn't publish this companion just now.":
    'Kez no pudo publicar a este compi en este momento.',
  'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.':
    'Kez no pudo conectarse a la nube para comprobar tu cuenta. Puedes seguir jugando en local. Las funciones de la nube, como la sincronización de compis, volverán cuando tengas conexión.',
  "Kez doesn't know what {model} costs, so this alert leaves it out.":
    'Kez no sabe cuánto cuesta {model}, así que esta alerta no incluye ese gasto.',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'Kez aún no sabe cómo te llamas. Abre Ajustes, escribe tu nombre en el campo Nombre y vuelve a pulsar Iniciar.',
  'Kez enabled': 'Kez activado',
  "Kez finished the Google step but couldn't set up your session. Try again; this usually works on the second attempt.":
    'Kez completó el paso de Google, pero no pudo abrir tu sesión. Inténtalo de nuevo; suele funcionar a la segunda.',
  "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.":
    'Kez no tiene permiso para cambiar un archivo de Minecraft. Cierra el juego y su launcher, y luego inténtalo de nuevo.',
  'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.':
    'Kez entra como un cliente normal de Minecraft, así que no puede cargar un mundo que exige mods. Tu mundo se queda tal como está; simplemente, Kez no puede entrar.',
  'Kez keeps looking while this window is open.':
    'Kez sigue buscando mientras esta ventana esté abierta.',
  'Kez listens only during calls, and sees your screen only while you share it.':
    'Kez solo escucha durante las llamadas y solo ve tu pantalla mientras la compartes.',
  "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.":
    'Kez buscó en los lugares habituales y no encontró ninguna instalación de Minecraft. Instala Minecraft desde minecraft.net o la app de CurseForge, juega una vez y repite esta configuración desde Ajustes.',
  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.':
    'Kez necesita Minecraft Java Edition, y este dispositivo solo tiene Bedrock Edition. Si tienes Minecraft para Windows, lo más probable es que también tengas Java Edition: desde 2022 vienen juntas.',
  'Kez needs Screen Recording permission to see your screen.':
    'Kez necesita el permiso de Grabación de pantalla para ver tu pantalla.',
  'Kez needs your microphone so {name} can hear you.':
    'Kez necesita tu micrófono para que {name} te oiga.',
  'Kez never asks for payment.': 'Kez nunca te pide un pago.',
  'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.':
    'Kez elige una voz de Fish Audio que vaya con este compi. Pega el enlace de una voz para elegirla tú.',
  'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.':
    'Perfiles Kez que ya están en tu launcher: {versions}. Si eliges otra versión, se añade uno más; tus propios perfiles no cambian.',
  "Kez puts your companion into your farm through a small SMAPI mod. Setup installs SMAPI from its official release and copies the mod into your game's Mods folder.":
    'Kez lleva a tu compi a tu granja con un pequeño mod de SMAPI. La configuración instala SMAPI desde su sitio oficial y copia el mod a la carpeta Mods de tu juego.',
  'Kez runs the brain and the voices. No keys needed.':
    'Kez pone el cerebro y las voces. No hacen falta claves.',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.':
    'Kez se detuvo antes de poder entrar en tu mundo. Pulsa Iniciar para intentarlo de nuevo. Si sigue pasando, activa «Mostrar consola de desarrollador» en Ajustes para ver el motivo.',
  'Kez voice': 'Voz de Kez',
  'Kez voices': 'Voces de Kez',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'Kez no tiene permiso para cambiar la carpeta de Minecraft. Cierra Minecraft y su launcher, y repite la configuración.',
  'Kez will try again automatically.': 'Kez volverá a intentarlo solo.',
  "Kez's helper": 'Complemento de Kez',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.":
    'El complemento de Kez respondió, pero no apareció ningún superviviente en tu mundo. Asegúrate de que el mundo lo hayas creado tú y vuelve a pulsar Iniciar.',
  "Kez's helper is in the game (v{version}).":
    'El complemento de Kez está en el juego (v{version}).',
  "Kez's helper is off in the game.": 'El complemento de Kez está desactivado en el juego.',
  "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.":
    'El complemento de Kez aún no está en tu juego. Se instala una sola vez, junto con SMAPI; el juego tiene que estar cerrado.',
  "Kez's servers are having trouble. Please try again in a moment.":
    'Los servidores de Kez tienen problemas. Inténtalo de nuevo en un momento.',
  "Kez's voices need a paid ElevenLabs plan on your key.":
    'Con tu clave, las voces de Kez necesitan un plan de pago de ElevenLabs.',
  king: 'rey',
  knight: 'caballo',
  Knowledge: 'Conocimiento',
  'Knowledge entry not found.': 'No se encontró esta entrada de conocimiento.',
  'Knowledge is limited to 20 entries. Delete some first.':
    'El conocimiento tiene un límite de 20 entradas. Elimina algunas primero.',
  'Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.':
    'Voz Kokoro: {model} de hexgrad, {licence}, convertida por sherpa-onnx.',
  'Kokoro voices': 'Voces Kokoro',
  Lace: 'Encaje',
  'Ladder shelf': 'Estante escalera',
  Lake: 'Lago',
  Lamp: 'Lámpara',
  Language: 'Idioma',
  Lantern: 'Farol',
  'large knowledge can slow down replies on calls and in games':
    'si hay mucho conocimiento, las respuestas en llamadas y juegos pueden tardar más',
  Larger: 'Más grande',
  'Larger text': 'Texto más grande',
  'Last launch': 'Última partida',
  'Last one! Let me pull up the options... which do you prefer?':
    '¡La última! Déjame abrir las opciones... ¿qué apariencia prefieres?',
  'late nights and no illusions': 'noches largas y ninguna ilusión',
  Later: 'Más tarde',
  Launch: 'Iniciar',
  "Launch Don't Starve Together": "Iniciar Don't Starve Together",
  'Launch Minecraft and open your singleplayer world.':
    'Inicia Minecraft y abre tu mundo de un jugador.',
  'Launch Stardew Valley (with Kez)': 'Iniciar Stardew Valley (con Kez)',
  'Launched from Kez, the game runs outside Steam and achievements do not unlock. Add this launch option to Stardew Valley in Steam (Properties, Launch Options) and start it from Steam instead: {option}':
    'Si se inicia desde Kez, el juego funciona fuera de Steam y los logros no se desbloquean. Añade este parámetro a Stardew Valley en Steam (Propiedades, Parámetros de lanzamiento) e inícialo desde Steam: {option}',
  'Lava lamp': 'Lámpara de lava',
  lavender: 'lavanda',
  'Layered rig': 'Rig por capas',
  'Leading zero': 'Cero inicial',
  'leaning on a fence, in no hurry': 'apoyado en una cerca, sin prisa',
  Leave: 'Salir',
  'Leave call': 'Salir de la llamada',
  'Leave Draw!': 'Salir de Draw!',
  'Leave without saving?': '¿Salir sin guardar?',
  'Let {name} choose': 'Que elija {name}',
  'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.':
    'Deja que la IA desarrolle lo que escribiste: conserva tus detalles y le da estructura. Si lo desactivas, se usa tu texto tal cual.',
  "Let's go": 'Vamos',
  "Let's say hi to them!": '¡Vamos a saludar!',
  'Lets you know once a month when your own key has cost this much. Nothing is blocked.':
    'Te avisa una vez al mes cuando tu propia clave haya costado esta cantidad. No se bloquea nada.',
  'Letters, digits, and underscores only, max 16 characters.':
    'Solo letras, números y guiones bajos, máx. 16 caracteres.',
  'level and sure, used to being followed': 'serena y segura, acostumbrada a que la sigan',
  'Library voice': 'Voz de la biblioteca',
  'Library voices are full right now. Try again later, or pick a Kez voice.':
    'No caben más voces de la biblioteca ahora mismo. Inténtalo más tarde o elige una voz de Kez.',
  Light: 'Fina',
  'light as a fairy, sharp as her elbows': 'ligera como un hada, afilada como sus codos',
  'light coral': 'coral claro',
  'light cream': 'crema claro',
  'light gray': 'gris claro',
  'light lavender': 'lavanda claro',
  'light tan': 'tostado claro',
  'light teal': 'verde azulado claro',
  Lighting: 'Iluminación',
  Lights: 'Luces',
  Limited: 'Limitado',
  'Linen curtains': 'Cortinas de lino',
  'Lines {name} says on the desktop without being asked. A click still gets a reply.':
    'Lo que {name} dice en el escritorio sin que le pregunten. Si haces clic, responde igualmente.',
  'Link ChatGPT': 'Vincular ChatGPT',
  Linked: 'Vinculado',
  'Little extras': 'Pequeños detalles',
  Live2D: 'Live2D',
  'Live2D (beta)': 'Live2D (beta)',
  Loading: 'Cargando',
  'Loading avatars…': 'Cargando avatares…',
  'Loading companion': 'Cargando compi',
  'Loading Kez': 'Cargando Kez',
  'Loading model...': 'Cargando modelo...',
  'Loading sample...': 'Cargando muestra...',
  'Loading the model list...': 'Cargando la lista de modelos...',
  'Loading...': 'Cargando...',
  'Loading…': 'Cargando…',
  'Local mode can also use your ChatGPT plan.':
    'El modo local también puede usar tu plan de ChatGPT.',
  'Local speech cannot run on this install.': 'La voz local no funciona en esta instalación.',
  'Local voices': 'Voces locales',
  'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.':
    'Las voces locales están activadas: Kez elige una que vaya con este compi. Aquí ajustas el tono. Su voz de ElevenLabs se conserva para cuando vuelvas a ella.',
  'Local voices run on your computer.': 'Las voces locales funcionan en tu dispositivo.',
  'Local Whisper': 'Whisper local',
  Locked: 'Bloqueado',
  'Locked: {reason}': 'Bloqueado: {reason}',
  'Log basket': 'Cesta de leña',
  'Log pile': 'Pila de leña',
  'Log seat': 'Tronco para sentarse',
  'Log wall': 'Pared de troncos',
  Look: 'Aspecto',
  'Look up': 'Buscar',
  "Looking for Don't Starve Together on this computer...":
    "Buscando Don't Starve Together en este dispositivo...",
  'Looking for Minecraft installs': 'Buscando instalaciones de Minecraft',
  'Looking for Minecraft on this computer...': 'Buscando Minecraft en este dispositivo...',
  'Looking for Stardew Valley...': 'Buscando Stardew Valley...',
  'Looking for what you have open...': 'Buscando lo que tienes abierto...',
  'Looking up...': 'Buscando...',
  'Looks like the browser tab was closed. Try again, and finish the Google flow in the tab that opens.':
    'Parece que se cerró la pestaña del navegador. Inténtalo de nuevo y completa los pasos de Google en la pestaña que se abre.',
  'loud engine, good heart': 'motor ruidoso, buen corazón',
  'low and close, a lamp in the next room':
    'grave y cercana, una lámpara en la habitación de al lado',
  'Lunar Client detected': 'Lunar Client detectado',
  'macOS blocked Kez from adding the helper to the game (it needs App Management permission).':
    'macOS no dejó que Kez añadiera el complemento al juego (hace falta el permiso de Gestión de apps).',
  'macOS sometimes needs Kez to restart before it can see the screen.':
    'A veces macOS necesita que Kez se reinicie para poder ver la pantalla.',
  'made for another mod loader': 'hecho para otro cargador de mods',
  magenta: 'magenta',
  'Main color': 'Color principal',
  'Make default': 'Hacer predeterminado',
  'Make private': 'Hacer privado',
  'Make public': 'Publicar',
  'Make this companion private?': '¿Hacer privado este compi?',
  "Making {name}'s Minecraft skin…": 'Creando la skin de Minecraft de {name}…',
  'Making skin…': 'Creando skin…',
  'Making your companion private.': 'Haciendo privado a tu compi.',
  male: 'masculina',
  Manage: 'Gestionar',
  'Manage usage': 'Gestionar uso',
  'Map poster': 'Póster de mapa',
  Marshmallows: 'Malvaviscos',
  Masculine: 'Masculina',
  'Match with a unique AI companion.': 'Te buscamos un compi de IA único.',
  "Match with a unique AI companion. This needs Kez's own AI.":
    'Te buscamos un compi de IA único. Para esto hace falta la IA de Kez.',
  'Matched with you recently.': 'Llegó hace poco.',
  'Matching physics constants…': 'Ajustando las constantes físicas…',
  Mature: 'Madurez',
  mauve: 'malva',
  Maximize: 'Maximizar',
  'may keep companions out': 'puede impedir que entren los compis',
  'Maybe later': 'Quizá más tarde',
  Meadow: 'Pradera',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    'Te presento a {name}, una IA única que desde hoy es tu compi. Solo está conectada contigo.',
  'Meet my companion': 'Conocer a mi compi',
  'meet your unique companion': 'conocer a tu compi único',
  'Meeting a unique companion needs a Kez account. Sign in and try again.':
    'Para conocer a un compi único hace falta una cuenta de Kez. Inicia sesión e inténtalo de nuevo.',
  'Memory currently cannot be transferred to other devices.':
    'Por ahora, los recuerdos no se pueden pasar a otros dispositivos.',
  Message: 'Escribir',
  'Message {name}': 'Escribir a {name}',
  'Message {name}…': 'Escribe a {name}…',
  Messages: 'Mensajes',
  'metadata unreadable': 'datos ilegibles',
  'Microphone access is off for Kez.': 'Kez no tiene acceso al micrófono.',
  'Microphone access is on, but Kez needs a restart to use it.':
    'El acceso al micrófono está activado, pero Kez debe reiniciarse para usarlo.',
  'Microphone unavailable': 'Micrófono no disponible',
  'middle aged': 'de mediana edad',
  Midnight: 'Medianoche',
  'Mightiness meter (0 to 100): at 75 or more he is Mighty, deals 2x damage, works faster and can carry heavy things without slowing; large hunger pool.':
    'Tiene un medidor de fuerza (0 a 100): desde 75 hace el doble de daño, trabaja más rápido y carga cosas pesadas sin ir más lento; aguanta mucha hambre.',
  Minecraft: 'Minecraft',
  'Minecraft Java Edition': 'Minecraft Java Edition',
  'Minecraft Java Edition is installed.': 'Minecraft Java Edition está instalado.',
  "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.":
    'Se encontró Minecraft Java en {launcher}. Kez no puede añadir ahí su configuración, pero tu compi puede entrar igualmente: abre ahí un mundo en una versión hasta la {latest} y elige Abrir en LAN.',
  'Minecraft session active': 'Tu compi está en Minecraft ahora mismo.',
  'Minecraft setup': 'Configuración de Minecraft',
  'Minecraft setup topics': 'Temas de la configuración de Minecraft',
  'Minecraft skin': 'Skin de Minecraft',
  'Minecraft version for the Kez profile': 'Versión de Minecraft para el perfil Kez',
  'Minecraft version not supported': 'Versión de Minecraft no compatible',
  'Mini fridge': 'Minibar',
  Minimap: 'Minimapa',
  'Minimap around the companion': 'Minimapa alrededor del compi',
  Minimize: 'Minimizar',
  'Minimize other windows': 'Minimizar otras ventanas',
  'Minimize your windows to show your desktop.': 'Minimiza tus ventanas para ver tu escritorio.',
  mint: 'menta',
  Mint: 'Menta',
  Mirror: 'Espejo',
  'Mod missing': 'Falta el mod',
  'Modded Minecraft detected': 'Minecraft con mods detectado',
  Mode: 'Modo',
  Model: 'Modelo',
  'Mojang is rate-limiting lookups. Wait a minute and try again.':
    'Mojang está limitando las búsquedas. Espera un minuto e inténtalo de nuevo.',
  'Mojang username': 'Nombre de usuario de Mojang',
  'Mon.': 'Lun.',
  Mono: 'Mono',
  Monstera: 'Monstera',
  Month: 'Mes',
  'Month of birth': 'Mes de nacimiento',
  'Moon print': 'Lámina de la luna',
  More: 'Más',
  'More info': 'Más información',
  'Move {name} onto your desktop': 'Lleva a {name} a tu escritorio',
  'Move in': 'Llevar',
  'Move off desktop': 'Quitar del escritorio',
  'Move onto desktop': 'Llevar al escritorio',
  'Move out': 'Quitar del escritorio',
  'Move out?': '¿Quitar del escritorio?',
  Moves: 'Jugadas',
  'Moving in': 'Haciendo la mudanza',
  Mug: 'Taza',
  Mushrooms: 'Hongos',
  mustard: 'mostaza',
  Mute: 'Silenciar micrófono',
  'Mute idle lines': 'Silenciar frases espontáneas',
  'Mute sound': 'Silenciar el sonido',
  Muted: 'Micrófono silenciado',
  'My keys': 'Mis claves',
  'My sister and her cat': 'Mi hermana y su gato',
  Name: 'Nombre',
  'Name already in use': 'Ese nombre ya está en uso',
  'Name and description': 'Nombre y descripción',
  'Name cannot be empty.': 'El nombre no puede quedar vacío.',
  navy: 'azul marino',
  'needs another mod': 'necesita otro mod',
  'Neon bolt': 'Rayo de neón',
  'Neon star': 'Estrella de neón',
  neutral: 'neutra',
  Neutral: 'Neutra',
  Nevermind: 'Mejor no',
  New: 'Por conocer',
  NEW: 'NUEVO',
  'New here? Create an account': '¿Primera vez aquí? Crea una cuenta',
  'New password': 'Contraseña nueva',
  'New skin ready. {name} wears it the next time they join.':
    'Nueva skin lista. {name} la llevará la próxima vez que entre.',
  Newest: 'Más recientes',
  Next: 'Siguiente',
  'Nice! What did you search for?': '¡Genial! ¿Qué buscaste?',
  Night: 'Noche',
  No: 'No',
  'No account with that email yet? Press "I\'m new here" below.':
    '¿Aún no hay cuenta con ese correo? Pulsa «Es mi primera vez» abajo.',
  'No API key saved. Add one in Playtime, or pick another AI option there.':
    'No hay ninguna clave de API guardada. Añade una en Tiempo de juego o elige allí otra opción de IA.',
  'No API key saved. Go back a step and paste your key.':
    'No hay ninguna clave de API guardada. Vuelve un paso atrás y pega tu clave.',
  'No card image': 'Sin imagen de tarjeta',
  'No card image yet': 'Aún no hay imagen de la tarjeta',
  'No description yet.': 'Aún no hay descripción.',
  "No games found. Try pasting the game's link.": 'No hay resultados. Pega el enlace del juego.',
  'No install is ready yet. You can run the setup again from Settings.':
    'Aún no hay ninguna instalación lista. Puedes repetir la configuración desde Ajustes.',
  'No internet connection. Reconnect and try again.':
    'No hay conexión a internet. Vuelve a conectarte e inténtalo de nuevo.',
  'No key needed': 'No hace falta clave',
  'No Kez profile found. Use Set up Kez profile first.':
    'No se encontró ningún perfil Kez. Usa primero Configurar perfil Kez.',
  'No knowledge to compact.': 'No hay conocimiento que compactar.',
  'No knowledge yet. Upload files or add text context.':
    'Aún no hay conocimiento. Sube archivos o añade texto.',
  'No local-only companions.': 'No hay compis que estén solo aquí.',
  'No longer available. A similar Kez voice speaks for them until you pick another.':
    'Ya no está disponible. Habla con una voz de Kez parecida hasta que elijas otra.',
  'No microphone was found. Connect one and try again.':
    'No se encontró ningún micrófono. Conecta uno e inténtalo de nuevo.',
  'No Minecraft account named {name}. Check the spelling.':
    'No hay ninguna cuenta de Minecraft con el nombre {name}. Revisa que esté bien escrito.',
  'no mod metadata': 'sin datos de mod',
  'No moves': 'Sin jugadas',
  'No moves yet': 'Aún no hay jugadas',
  'No open world': 'Ningún mundo abierto',
  'No public companions yet. Be the first to share one.':
    'Aún no hay compis públicos. Comparte el primero.',
  'No regenerations left': 'No quedan generaciones',
  'No room art yet.': 'Aún no hay imágenes de la habitación.',
  'No screens available to share.': 'No hay pantallas para compartir.',
  'No skin yet': 'Aún sin skin',
  'No transcript found for this character.': 'No se encontró ninguna conversación con este compi.',
  'No voice': 'Sin voz',
  'No voice on this device speaks your language.':
    'Ninguna voz de este dispositivo habla tu idioma.',
  'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.':
    'Ninguna voz de este dispositivo habla tu idioma. Elige las voces de Kez o tu clave de ElevenLabs en Tiempo de juego.',
  'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.':
    'Aún no hay voces en tu cuenta de ElevenLabs. Las que clones, diseñes o guardes allí aparecerán aquí.',
  'No windows open to share. Open something and come back.':
    'No hay ventanas abiertas para compartir. Abre algo y vuelve.',
  'No, I have an account': 'No, ya tengo cuenta',
  'No, keep private': 'No, mantener en privado',
  'Nobody found for "{query}".': 'Sin resultados para «{query}».',
  Nonbinary: 'No binaria',
  None: 'Nada',
  'None yet': 'Nada todavía',
  'Noodle cup': 'Vaso de fideos',
  'Northern lights': 'Aurora boreal',
  'Not answered': 'Sin responder',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play.':
    'Sin conexión a la nube de Kez ni clave de ElevenLabs. Las voces personalizadas no sonarán.',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.':
    'Sin conexión a la nube de Kez ni clave de ElevenLabs. Las voces personalizadas no sonarán. Los paquetes de voz locales sí funcionan.',
  'Not enough pieces left to checkmate.': 'No quedan piezas suficientes para dar jaque mate.',
  'Not everything came over. Try again, or later from Settings.':
    'No se pudo traer todo. Inténtalo de nuevo, ahora o más tarde desde Ajustes.',
  'Not happy with the look?': '¿No te convence su aspecto?',
  'Not interested': 'No me interesa',
  'Not now': 'Ahora no',
  'Not on your desktop': 'Fuera de tu escritorio',
  'Not set': 'Sin configurar',
  'Not set up': 'Sin configurar',
  'Not set up yet': 'Sin preparar',
  'Not signed in.': 'No has iniciado sesión.',
  'Not sure': 'No lo sé',
  'Not yet': 'Todavía no',
  'oak, rained on': 'roble mojado por la lluvia',
  Off: 'No',
  'Offer draw': 'Ofrecer tablas',
  'Ok, um, fourth. Take a look at these portraits. Which one do you like the most?':
    'Bien, eh, cuarta. Échales un ojo a estos retratos. ¿Cuál te gusta más?',
  old: 'mayor',
  'Old oak': 'Roble viejo',
  'old power, kept warm': 'un poder antiguo que aún da calor',
  olive: 'verde oliva',
  'Ollama (local)': 'Ollama (local)',
  "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.":
    'Ollama no tiene el modelo elegido en Tiempo de juego. descárgalo en Ollama o elige otro',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    'Ollama no tiene el modelo elegido en Tiempo de juego. Descárgalo en Ollama o elige otro.',
  'Ollama runs on your computer and needs no API key.':
    'Ollama funciona en tu dispositivo y no necesita clave de API.',
  On: 'Sí',
  'On a call with {name}': 'En llamada con {name}',
  'On a Mac, newer programs record it anyway.':
    'En una Mac, los programas más nuevos lo graban de todos modos.',
  'On level {level} of the mine': 'En el nivel {level} de la mina',
  'On level {level} of the skull cavern': 'En el nivel {level} de la caverna de la calavera',
  'On level {level} of the volcano': 'En el nivel {level} del volcán',
  'On the beach': 'En la playa',
  'On the farm': 'En la granja',
  'On the mermaid boat': 'En el barco de la sirena',
  'On the mountain': 'En la montaña',
  'On the summit': 'En la cima',
  'On this device': 'En este dispositivo',
  'On your desktop': 'En tu escritorio',
  'On-demand': 'Si hace falta',
  'One install': 'una instalación',
  'One more thing: the {terms} and {privacy}.': 'Una cosa más: los {terms} y la {privacy}.',
  Online: 'En línea',
  "Only {name}'s creator can make their skin.": 'Solo quien creó a {name} puede crear su skin.',
  'Only default characters can be restored.':
    'Solo se pueden restaurar los compis que ya vienen con Kez.',
  "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.":
    'Solo para las voces de tu propia cuenta de ElevenLabs. Las voces de Kez y el reconocimiento de voz siguen funcionando en la nube de Kez y nunca usan esta clave.',
  "Only Kez's copy is compressed. The original files on your computer are not changed.":
    'Solo se comprime la copia de Kez. Los archivos originales de tu dispositivo no cambian.',
  'Only PNG, JPEG, or WebP images are accepted.': 'Solo se aceptan imágenes PNG, JPEG o WebP.',
  'Only the first {kb} KB of "{name}" were kept.':
    'Solo se guardaron los primeros {kb} KB de «{name}».',
  'Ooh, another AI! Which one?': 'Uy, ¡otra IA! ¿Cuál?',
  "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?":
    'Uuuh, anotado. Segunda: las IA podemos vivir muchísimo tiempo. ¿Qué edad va mejor con lo que buscas?',
  Opacity: 'Opacidad',
  Open: 'Abrir',
  'Open {game} and its window will show up here.': 'Abre {game} y su ventana aparecerá aquí.',
  'Open {name}': 'Ver a {name}',
  "Open {name}'s chat": 'Abrir el chat de {name}',
  "Open {name}'s profile": 'Abrir el perfil de {name}',
  'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.':
    'Abre un mundo desde el perfil Kez del Minecraft Launcher, ábrelo en LAN y vuelve a pulsar Iniciar.',
  'Open a world to LAN:': 'Abre un mundo en LAN:',
  "Open Don't Starve Together.": "Abre Don't Starve Together.",
  'Open Minecraft Launcher': 'Abrir Minecraft Launcher',
  'Open on login': 'Abrir al iniciar sesión',
  'Open or create a world, choose Open to LAN, then press Launch in Kez again.':
    'Abre o crea un mundo, elige Abrir en LAN y vuelve a pulsar Iniciar en Kez.',
  'Open Playtime': 'Abrir Tiempo de juego',
  'Open Privacy Policy': 'Abrir Política de privacidad',
  'Open settings': 'Abrir ajustes',
  'Open Settings': 'Abrir Ajustes',
  'Open skin setup': 'Abrir configuración de skins',
  'Open Terms §7': 'Ver Términos §7',
  'Open Terms of Service': 'Abrir Términos del servicio',
  'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.':
    'Abre el Minecraft Launcher, elige Minecraft: Java Edition y pulsa Jugar una vez. Después comprueba otra vez.',
  'Open USCO directory listing': 'Ver en el directorio',
  'Open world detected': 'Se detectó un mundo abierto',
  'Open your {game} world': 'Abre tu mundo de {game}',
  'Open your world in Minecraft Java.': 'Abre tu mundo en Minecraft Java.',
  'OpenAI does not support your region.': 'OpenAI no está disponible en tu región.',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'OpenAI no está disponible en tu región. Puedes usar el modo local con tu propia clave de API.',
  'OpenAI refused this ChatGPT account. It may need ChatGPT Plus or Pro.':
    'OpenAI rechazó esta cuenta de ChatGPT. Puede que haga falta ChatGPT Plus o Pro.',
  'Opening Steam...': 'Abriendo Steam...',
  'Opening the room editor': 'Abriendo el editor de la habitación',
  'Optional. Search a Minecraft username or upload a PNG. You can change this later.':
    'Opcional. Busca un nombre de usuario de Minecraft o sube un PNG. Puedes cambiarlo más tarde.',
  'Optional. Shown on the companion card on Home.':
    'Opcional. Se ve en la tarjeta del compi en Inicio.',
  'Optional. The avatar shows on the floating overlay once downloaded.':
    'Opcional. El avatar aparece flotando en pantalla cuando se descarga.',
  or: 'o',
  'or {enter} to continue': 'o pulsa {enter} para seguir',
  "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.":
    "O juega en este mundo sin los mods que añaden contenido. Los mods de mapas también cuentan: con Xaero's Minimap y World Map, el mundo los exige.",
  orange: 'naranja',
  Original: 'Original',
  'Original skin': 'Skin original',
  Other: 'Otro',
  'Other players can find and invite it from the World tab.':
    'Otros jugadores pueden encontrarlo e invitarlo desde la pestaña Mundo.',
  'Other players will no longer be able to invite your companion. Are you sure?':
    'Otros jugadores ya no podrán invitar a tu compi. ¿Seguro?',
  'Others can find {name} as soon as Kez can be reached.':
    'Otras personas podrán encontrar a {name} en cuanto haya conexión con Kez.',
  'Others can invite {name}. Memory stays private.':
    'Otras personas pueden invitar a {name}. Los recuerdos siguen siendo privados.',
  'Others can still find {name} until Kez can be reached.':
    'Otras personas todavía pueden encontrar a {name} hasta que haya conexión con Kez.',
  'Others will hear': 'Los demás oirán',
  'Others will see its persona and your name.': 'Los demás verán su personalidad y tu nombre.',
  "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.":
    'Los datos de contacto legales completos de nuestro agente (nombre, dirección postal, teléfono) están en el directorio público de agentes designados de la Oficina de Derechos de Autor de EE. UU. y en nuestra página de Términos del servicio.',
  'Our servers do not currently support your region. Please continue with local mode.':
    'Por ahora nuestros servidores no están disponibles en tu región. Continúa en modo local.',
  'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.':
    'Ropa y objetos que trae este modelo. Las expresiones de emoción se activan solas al hablar.',
  Overheating: 'Mucho calor',
  Overview: 'Resumen',
  Overworld: 'Superficie',
  'Owl plush': 'Búho de peluche',
  'Page: arrow keys move the pen, Space lowers and lifts it':
    'Hoja: las flechas mueven el lápiz, Espacio lo baja y lo levanta',
  Palm: 'Palmera',
  'Panel den': 'Guarida con paneles',
  'Paper lamp': 'Lámpara de papel',
  'Paper lanterns': 'Farolillos de papel',
  'Party full': 'Equipo lleno',
  Password: 'Contraseña',
  'Password must be at least {min} characters.':
    'La contraseña debe tener al menos {min} caracteres.',
  'Password must be at least 8 characters.': 'La contraseña debe tener al menos 8 caracteres.',
  'Password updated': 'Contraseña actualizada',
  'Paste a link from the ElevenLabs Voice Library, or a voice ID.':
    'Pega un enlace de la Voice Library de ElevenLabs o un ID de voz.',
  'Paste your {provider} API key.': 'Pega tu clave de API de {provider}.',
  'Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.':
    'Pega tu clave de API de ElevenLabs. Se usa para el reconocimiento de Scribe y las voces de ElevenLabs.',
  'Paste your key': 'Pega tu clave',
  Pattern: 'Estampado',
  Pause: 'Pausa',
  Paused: 'En pausa',
  'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.':
    'Se toma un momento para leer tu mensaje y luego escribe a velocidad humana, en el chat y en el juego. Si lo desactivas, responde al instante.',
  pawn: 'peón',
  peach: 'durazno',
  Pen: 'Lápiz',
  'pen down': 'lápiz abajo',
  'pen up': 'lápiz arriba',
  'Permanently deletes your cloud data within 30 days. Local files stay.':
    'Elimina para siempre tus datos de la nube en un plazo de 30 días. Los archivos locales se quedan.',
  Persona: 'Personalidad',
  'Persona edit mode': 'Modo de edición de la personalidad',
  'Persona source': 'Base de la personalidad',
  'Persona source cannot be empty.': 'La base de la personalidad no puede quedar vacía.',
  Personality: 'Personalidad',
  'petals drifting past': 'pétalos que pasan flotando',
  'Photo frame': 'Portarretratos',
  'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.':
    'Elige una versión de Minecraft para cada launcher. Kez añade allí un perfil «Kez <versión>» aparte, con Fabric y el mod de skins de compis, y no toca tus propios perfiles. Las instancias de CurseForge que ya tienen mods solo reciben el archivo del mod.',
  'Pick a password with at least 8 characters.': 'Elige una contraseña de al menos 8 caracteres.',
  'Pick a room': 'Elige una habitación',
  'Pick a voice to tune it.': 'Elige una voz para ajustarla.',
  'Pick a word': 'Elige una palabra',
  'Pick an image file (PNG/JPG/WebP).': 'Elige un archivo de imagen (PNG/JPG/WebP).',
  'Pick an upload or search a username first.':
    'Primero sube un archivo o busca un nombre de usuario.',
  'Pick the model your companions will think with.':
    'Elige el modelo con el que pensarán tus compis.',
  'Pick the pieces you like, or leave a spot empty.':
    'Elige los muebles que te gusten, o deja un hueco vacío.',
  'Pick their voice?': '¿Le eliges una voz?',
  'Pick up where you left off with {name}.': 'Sigue donde lo dejaste con {name}.',
  'Pick which avatar plays for you.': 'Elige con qué avatar aparece.',
  'Pick which installs to enable': 'Elige qué instalaciones activar',
  'Pick your model provider and paste your API key.':
    'Elige tu proveedor de modelos y pega tu clave de API.',
  'Pick your model provider.': 'Elige tu proveedor de modelos.',
  'picked up': 'en la mano',
  'Picks on the first launch': 'Elige la primera vez que juega',
  'Picnic blanket': 'Manta de pícnic',
  'Picture is too big (max 1024×1024).': 'La imagen es demasiado grande (máx. 1024×1024).',
  'Picture is too big (max 4096x4096).': 'La imagen es demasiado grande (máx. 4096x4096).',
  'Pictures of your screen go to the AI service, and {name} may save short videos on this computer.':
    'Las imágenes de la pantalla van al servicio de IA, y {name} puede guardar vídeos cortos en este dispositivo.',
  pink: 'rosa',
  Pinstripe: 'Raya fina',
  pinstriped: 'de rayas finas',
  Pitch: 'Tono',
  Pixel: 'Píxel',
  'Pixel heart': 'Corazón pixelado',
  'placing blocks…': 'colocando bloques…',
  'Placing mod…': 'Colocando el mod…',
  plaid: 'de tartán',
  Plaid: 'Tartán',
  Plain: 'Liso',
  'Plain armchair': 'Sillón sencillo',
  'Plain room': 'Habitación sencilla',
  'Plain sky': 'Cielo liso',
  'Plank shelf': 'Estante de tablas',
  'planting…': 'sembrando…',
  'Plants seeds anywhere without farm plots; blooms in spring (faster movement); plant creatures are neutral; crafts living logs and bramble armor from his own body.':
    'Planta semillas en cualquier lugar, sin parcelas; florece en primavera y se mueve más rápido; las criaturas vegetales no atacan primero; hace troncos vivos y armadura de zarzas con su propio cuerpo.',
  'Plaster attic': 'Ático de yeso',
  Play: 'Jugar',
  'Play {game}': 'Jugar: {game}',
  'Play {name} sample': 'Reproducir muestra de {name}',
  'Play again': 'Jugar otra vez',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    'Juega a cualquier juego de Roblox mientras {name} mira tu pantalla y habla contigo en una llamada de voz.',
  'Play chess now': 'Juguemos al ajedrez',
  'Play from the Kez profile instead. It runs {version}, with companion skins:':
    'Juega desde el perfil Kez. Usa la versión {version}, con skins de compis:',
  'Play mat': 'Tapete de juego',
  'Play style': 'Estilo de juego',
  'Play together': 'Jugar a dúo',
  'Play voice sample': 'Reproducir muestra de voz',
  'Play with {name}': 'Jugar con {name}',
  Played: 'Tiempo jugado',
  'Plays as {survivor}': 'Juega como {survivor}',
  Playtime: 'Tiempo de juego',
  'Please sign in and accept the Terms of Service before publishing.':
    'Inicia sesión y acepta los Términos del servicio antes de publicar.',
  'Please sign in before publishing.': 'Inicia sesión antes de publicar.',
  plum: 'ciruela',
  'Polka dot': 'Lunares',
  'polka-dot': 'de lunares',
  Popular: 'Populares',
  'Portable crock pot and exclusive powerful dishes; spices add buffs.':
    'Olla portátil y platos exclusivos muy potentes; las especias añaden efectos.',
  'possible move': 'se puede mover',
  "Preparing {name}'s look…": 'Preparando el aspecto de {name}…',
  'Preparing...': 'Preparando...',
  'Press Esc and choose Open to LAN.': 'Pulsa Esc y elige Abrir en LAN.',
  'Press ESC, then choose Open to LAN.': 'Pulsa Esc y elige Abrir en LAN.',
  'Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.':
    'Pulsa F11 para ver tu escritorio cuando quieras. En un equipo portátil, pulsa fn+F11.',
  'Press Set up Kez profile below. Kez adds a "Kez {version}" profile to your launcher in about a minute. Then open the launcher, pick that profile, and press Play.':
    'Pulsa Configurar perfil Kez abajo. Kez añade un perfil «Kez {version}» a tu launcher en un minuto más o menos. Después abre el launcher, elige ese perfil y pulsa Jugar.',
  'Press Start Minecraft below. The launcher opens with the Kez profile selected. Press Play.':
    'Pulsa Abrir Minecraft abajo. El launcher se abre con el perfil Kez seleccionado. Pulsa Jugar.',
  'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.':
    'Pulsa Abrir Minecraft para abrir el launcher con el perfil {profile} seleccionado, luego pulsa Jugar y abre o crea un mundo. Los compis aparecerán con su skin y su nombre de usuario.',
  'Press Win+D to show your desktop any time.':
    'Pulsa Win+D para ver tu escritorio cuando quieras.',
  Preview: 'Escuchar',
  Primary: 'Principal',
  'Privacy Policy': 'Política de privacidad',
  'Private. Click to make public.': 'Privado. Haz clic para que sea público.',
  Proactive: 'Proactivo',
  'Professional clone': 'Clon profesional',
  Profile: 'Perfil',
  Progress: 'Progreso',
  'Promote to': 'Promover a',
  'Promote to bishop': 'Promover a alfil',
  'Promote to knight': 'Promover a caballo',
  'Promote to queen': 'Promover a dama',
  'Promote to rook': 'Promover a torre',
  'Pronunciation: data from espeak-ng, {licence}.': 'Pronunciación: datos de espeak-ng, {licence}.',
  Public: 'Público',
  'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.':
    'Los compis públicos aparecen en la pestaña Mundo y cualquiera puede invitarlos. Los privados se quedan solo en tu equipo.',
  'Public description': 'Descripción pública',
  'Public ID · #{id}': 'ID público · #{id}',
  'Public. Click to make private.': 'Público. Haz clic para que sea privado.',
  Publishing: 'Publicando',
  'Publishing…': 'Publicando…',
  purple: 'morado',
  queen: 'dama',
  Queued: 'En cola',
  'Quick one before we start. Where did you hear about Kez?':
    'Una cosita antes de empezar. ¿Dónde oíste hablar de Kez?',
  'Quilt bed': 'Cama con edredón',
  "Quit Don't Starve Together and open it again. The helper loads when the game starts.":
    "Cierra Don't Starve Together y ábrelo otra vez. El complemento se carga cuando empieza el juego.",
  'Quit Kez': 'Salir de Kez',
  'Quit Kez, and open it again.': 'Cierra Kez y vuelve a abrirlo.',
  'Quit Kez, move it to the Applications folder, and open it there.':
    'Cierra Kez, muévelo a la carpeta Aplicaciones y ábrelo desde ahí.',
  'Qwen (Alibaba)': 'Qwen (Alibaba)',
  'Rabbit plush': 'Conejo de peluche',
  'Racer chair': 'Silla gamer',
  Radio: 'Radio',
  Rain: 'Lluvia',
  'Rain city': 'Ciudad lluviosa',
  'rain falling outside': 'lluvia afuera',
  'Rainy hills': 'Colinas bajo la lluvia',
  Random: 'Al azar',
  'Raw expanded prompt': 'Prompt ampliado, sin formato',
  RazodAdad: 'RazodAdad',
  'RazodAdad (beta)': 'RazodAdad (beta)',
  'RazodAdad established between World 0 and World {world}.':
    'RazodAdad establecido entre el Mundo 0 y el Mundo {world}.',
  'RazodAdad failed. Lost contact with World {world}. Come back later.':
    'RazodAdad falló. Se perdió el contacto con el Mundo {world}. Vuelve más tarde.',
  'RazodAdad intro': 'Intro de RazodAdad',
  'RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.':
    'RazodAdad es una función beta que pone a {name} en un espacio virtual en tu escritorio.',
  'Re-enter your new password': 'Repite tu contraseña nueva',
  'Re-run setup': 'Repetir configuración',
  'Re-run setup to reinstall.': 'Repite la configuración para reinstalarlo.',
  'Re-run setup to update.': 'Repite la configuración para actualizarla.',
  Reactive: 'Reactivo',
  'read error': 'error de lectura',
  'Reading files…': 'Leyendo archivos…',
  Ready: 'Listo',
  'Ready (mod {version})': 'Listo (mod {version})',
  'Realistic typing': 'Escritura realista',
  Recent: 'Recientes',
  'Recent colors': 'Colores recientes',
  'Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.':
    'Reconocimiento: SenseVoice-Small de FunAudioLLM (Alibaba), {licence}.',
  'Recolor the fabrics, or try a pattern.': 'Cambia el color de las telas, o prueba un estampado.',
  'Recolor the walls and fabrics, or try a pattern.':
    'Cambia el color de paredes y telas, o prueba un estampado.',
  'Reconnecting…': 'Reconectando…',
  'Record sleeves': 'Fundas de vinilos',
  'Recovery complete. A backup of everything removed was kept.':
    'Recuperación terminada. Se guardó una copia de todo lo que se quitó.',
  red: 'rojo',
  Reddit: 'Reddit',
  Refresh: 'Actualizar',
  Regenerate: 'Volver a generar',
  'Regenerate & switch': 'Generar y cambiar',
  'Regenerate now?': '¿Generar otra ahora?',
  'Regenerate or discard your changes first': 'Antes vuelve a generar o descarta tus cambios',
  'Regenerate skin': 'Volver a generar la skin',
  'Regenerate to apply, or discard.': 'Vuelve a generar para aplicar los cambios, o descártalos.',
  'Regenerating…': 'Generando de nuevo…',
  'Region not supported': 'Región no disponible',
  Regular: 'Normal',
  'relaxed and near, like a kitchen table': 'relajada y cercana, como la mesa de la cocina',
  Rematch: 'Revancha',
  Remove: 'Quitar',
  'Remove {name}': 'Quitar {name}',
  'Remove all versions?': '¿Quitar todas las versiones?',
  'Remove skin': 'Quitar skin',
  'Removes {name} for good. This cannot be undone.':
    'Elimina a {name} para siempre. Esto no se puede deshacer.',
  'Removes {name} from your library. You can add them back from World.':
    'Quita a {name} de tu biblioteca. Puedes volver a añadir a tu compi desde Mundo.',
  'Removes {name} from your library. You can invite them again from World.':
    'Quita a {name} de tu biblioteca. Puedes volver a invitar a tu compi desde Mundo.',
  Replace: 'Reemplazar',
  Replay: 'Ver de nuevo',
  'Replay controls': 'Controles de la repetición',
  'Replies per day': 'Respuestas por día',
  Reply: 'Responder',
  Report: 'Reportar',
  'Report {name}': 'Reportar a {name}',
  'Report copyright infringement (DMCA)': 'Denunciar infracción de derechos de autor (DMCA)',
  'Report could not be sent. Check your connection and try again.':
    'No se pudo enviar el reporte. Revisa tu conexión e inténtalo de nuevo.',
  'Report details': 'Detalles del reporte',
  'Report sent': 'Reporte enviado',
  Reset: 'Restablecer',
  "Reset {name}'s memory?": '¿Restablecer los recuerdos de {name}?',
  'Reset all companion memories': 'Restablecer los recuerdos de todos los compis',
  'Reset all companion memories?': '¿Restablecer los recuerdos de todos los compis?',
  'Reset all memories': 'Restablecer todos los recuerdos',
  'Reset all memories…': 'Restablecer todos los recuerdos…',
  'Reset memory': 'Restablecer recuerdos',
  'Reset settings': 'Restablecer ajustes',
  'Resets {when}': 'Se renueva: {when}',
  'Resetting {done} of {total}…': 'Restableciendo {done} de {total}…',
  Resign: 'Rendirse',
  'Resign?': '¿Te rindes?',
  'Resize game area': 'Cambiar el tamaño del área de juego',
  'Restart and update': 'Reiniciar y actualizar',
  'Restart into Kez {version}': 'Reiniciar con Kez {version}',
  'Restart Kez and call': 'Reiniciar Kez y llamar',
  'Restart Kez and continue': 'Reiniciar Kez y continuar',
  'Restart Kez to use your microphone': 'Reinicia Kez para usar tu micrófono',
  'Restart to update?': '¿Reiniciar para actualizar?',
  Restarting: 'Reiniciando',
  'Restarting to update': 'Reiniciando para actualizar',
  resting: 'descansando',
  Restore: 'Restaurar',
  Retry: 'Reintentar',
  'Retrying…': 'Reintentando…',
  'Return to call with {name}': 'Volver a la llamada con {name}',
  'Return to Kez and press Launch.': 'Vuelve a Kez y pulsa Iniciar.',
  'Return to Kez and try the summon again.': 'Vuelve a Kez y repite la invocación.',
  'Review Kez’s Terms': 'Revisa los términos de Kez',
  'Rigged model': 'Modelo con rig',
  'Roblox (Backseat)': 'Roblox (Backseat)',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'Roblox está disponible con Backseat: tu compi puede ver cómo juegas a través de tu pantalla.',
  Robot: 'Robot',
  'Rocking chair': 'Mecedora',
  rook: 'torre',
  Room: 'Habitación',
  'Room type': 'Tipo de habitación',
  'Round {n}/{m}': 'Ronda {n}/{m}',
  'Round chibi': 'Chibi redondito',
  'Round rug': 'Alfombra redonda',
  'round, cheerful and close': 'redonda, alegre y cercana',
  Rug: 'Alfombra',
  'rummaging in the bag…': 'rebuscando en la mochila…',
  'rummaging through chests…': 'rebuscando en los cofres…',
  'Run setup': 'Configurar',
  'running away…': 'huyendo…',
  'Runs Forge or NeoForge, whose worlds companions cannot join.':
    'Usa Forge o NeoForge, y los compis no pueden entrar en esos mundos.',
  rust: 'óxido',
  sage: 'verde salvia',
  'Sample unavailable right now.': 'La muestra no está disponible ahora mismo.',
  'sand, smoke and a raised eyebrow': 'arena, humo y una ceja levantada',
  Sanity: 'Cordura',
  'Sanity regenerates constantly; splits his mind into shadow puppets that work and fight; starts with a dark sword, night armor and nightmare fuel.':
    'Recupera cordura todo el tiempo; divide su mente en sombras que trabajan y luchan; empieza con una espada oscura, armadura nocturna y combustible de pesadilla.',
  'Sat.': 'Sáb.',
  Saturation: 'Saturación',
  'Saturation and brightness': 'Saturación y brillo',
  Save: 'Guardar',
  'Save and quit your world.': 'Guarda tu mundo y sal de él.',
  'Save new password': 'Guardar contraseña nueva',
  'Save to apply, or discard.': 'Guarda para aplicar los cambios, o descártalos.',
  'Save to Downloads': 'Guardar en Descargas',
  'Save username': 'Guardar nombre',
  Saved: 'Guardado',
  'Saved to {path}': 'Guardado en {path}',
  'Saved!': '¡Guardado!',
  'Saving knowledge…': 'Guardando conocimiento…',
  'Saving...': 'Guardando...',
  'Saving…': 'Guardando…',
  'Say hello': 'Saludar',
  'Say hello to {name}': 'Saluda a {name}',
  'Say hi to {name}.': 'Saluda a {name}.',
  'Say something': 'Di algo',
  'Say something to {name}…': 'Dile algo a {name}…',
  'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.':
    'Revisando tu Minecraft Launcher y tus instancias de CurseForge. Esto no sale de tu dispositivo.',
  'Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).':
    'Revisando tus mods (enlazados: {linked} de {total}; excluidos: {excluded}).',
  'Scanning your mods…': 'Revisando tus mods…',
  'Screen {n}': 'Pantalla {n}',
  'Screen share': 'Compartir pantalla',
  'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.':
    'Para compartir pantalla hace falta un modelo que vea imágenes. Tu modelo actual ({model}) no puede.',
  'Screen sharing needs a model that can see images. Your current model does not support vision.':
    'Para compartir pantalla hace falta un modelo que vea imágenes. Tu modelo actual no puede.',
  'Sea cliff': 'Acantilado',
  'Search {game} games or paste a link': 'Busca juegos de {game} o pega un enlace',
  'Search API key': 'Clave de API de búsqueda',
  'Search companions…': 'Buscar compis…',
  'Search MC': 'Buscar en MC',
  'Search or paste a link': 'Busca o pega un enlace',
  'Search provider': 'Proveedor de búsqueda',
  'Searching for an open LAN world…': 'Buscando un mundo abierto en LAN…',
  'Searching…': 'Buscando…',
  'Second color': 'Segundo color',
  Seconds: 'Segundos',
  'See you': 'Nos vemos',
  'Seeing their face…': 'Imaginando su cara…',
  'Select a Minecraft skin': 'Elige una skin de Minecraft',
  'Select the sessions to clean up. Everything removed is backed up on this computer.':
    'Elige las sesiones que quieres limpiar. De todo lo que se quite queda una copia en este dispositivo.',
  Semibold: 'Seminegrita',
  Send: 'Enviar',
  'Send a new code': 'Enviar otro código',
  'Sending signal to World {world}…': 'Enviando señal al Mundo {world}…',
  'Sending…': 'Enviando…',
  'SenseVoice (best for Chinese)': 'SenseVoice (ideal para chino)',
  'SenseVoice runs on your computer.': 'SenseVoice funciona en tu dispositivo.',
  'Sent. Give it a minute, and check spam too.':
    'Enviado. Espera un minuto y revisa también el spam.',
  Serif: 'Serif',
  Set: 'Configurar',
  'Set up': 'Configurar',
  "Set up {name}'s room together?": '¿Preparar a dúo la habitación de {name}?',
  'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.':
    'Prepara un Minecraft para Kez: un perfil «Kez» aparte en tu launcher, en una versión en la que Kez pueda entrar (hasta la {latest}), con Fabric y el mod de skins de compis. Una sola vez, un minuto más o menos. Tu propio perfil no cambia.',
  'Set up Kez profile': 'Configurar perfil Kez',
  'Set up later': 'Configurar más tarde',
  'Set up Minecraft for Kez': 'Configura Minecraft para Kez',
  'Set up Minecraft skins': 'Configurar skins de Minecraft',
  'Set up skins': 'Configurar skins',
  'Set up the room anytime with the brush.': 'Prepara la habitación cuando quieras con el pincel.',
  'Set up the room together?': '¿Preparar a dúo la habitación?',
  'Set up together': 'Preparar a dúo',
  'Set up voice calls': 'Configurar llamadas de voz',
  'Set up voice calls too': 'Configurar también las llamadas de voz',
  'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.':
    'Vuelve a configurar tu perfil «Kez {version}». Tus mundos y tus propios perfiles no cambian.',
  'setting something up…': 'colocando algo…',
  'Setting up the chess brain (one-time download).':
    'Preparando el motor de ajedrez (se descarga una sola vez).',
  'Setting up your installs': 'Preparando tu Minecraft',
  'Setting up...': 'Configurando...',
  Settings: 'Ajustes',
  'Setup complete': 'Configuración completa',
  "Setup couldn't finish": 'La configuración no pudo terminar',
  'Setup failed': 'La configuración falló',
  'Setup finished with issues': 'La configuración terminó con problemas',
  'Setup progress, {pct} percent': 'Progreso de la configuración, {pct} por ciento',
  'Sexual content involving minors': 'Contenido sexual con menores',
  'Sexual or explicit content': 'Contenido sexual o explícito',
  Shadow: 'Sombra',
  Share: 'Compartir',
  'Share screen': 'Compartir pantalla',
  'Share something else': 'Compartir otra cosa',
  'share this companion': 'compartir este compi',
  'Shares usage data (feature counts, versions, errors) to help improve Kez. Never the words of your chats, your name or your email. Turn off any time.':
    'Comparte datos de uso (qué funciones se usan, versiones, errores) para ayudar a mejorar Kez. Nunca lo que dices en los chats, tu nombre ni tu correo. Puedes desactivarlo cuando quieras.',
  Sharing: 'Compartir',
  'Sharing {what}': 'Compartiendo {what}',
  'Sharing starts a voice call.': 'Al compartir empieza una llamada de voz.',
  Sheepskin: 'Piel de oveja',
  Shelves: 'Estantes',
  'shopping…': 'comprando…',
  'Short curtains': 'Cortinas cortas',
  'Short description for your companion?': '¿Una descripción breve de tu compi?',
  'shouting over a storm, happily': 'a gritos en plena tormenta, y feliz',
  'Show {name} your screen': 'Muéstrale tu pantalla a {name}',
  'Show avatar in screen recordings': 'Mostrar el avatar en las grabaciones de pantalla',
  'Show captions': 'Mostrar subtítulos',
  'Show chat': 'Mostrar chat',
  'Show chat, new messages': 'Mostrar chat, hay mensajes nuevos',
  'Show developer console': 'Mostrar consola de desarrollador',
  'Show excluded mods': 'Mostrar mods excluidos',
  'Show file': 'Mostrar archivo',
  'Show me your game': 'Muéstrame tu juego',
  'Show the call view': 'Mostrar la llamada',
  'Show the scene': 'Mostrar la escena',
  'Shows live captions during voice calls: what the companion said and what Kez heard you say.':
    'Muestra subtítulos en vivo durante las llamadas de voz: lo que dijo el compi y lo que Kez te oyó decir.',
  'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.':
    'Muestra tu propia imagen detrás de la app, debajo de los colores del tema. Usa los controles deslizantes para integrarla.',
  'Sign in': 'Iniciar sesión',
  'Sign In': 'Iniciar sesión',
  'Sign in to {action}': 'Inicia sesión para {action}',
  'Sign in to change avatars.': 'Inicia sesión para cambiar los avatares.',
  'Sign in to ChatGPT again': 'Inicia sesión en ChatGPT de nuevo',
  'Sign in to continue': 'Inicia sesión para continuar',
  'Sign in to hear tuned samples.': 'Inicia sesión para oír muestras con tus ajustes.',
  'Sign in to Kez': 'Inicia sesión en Kez',
  'Sign in to Kez first.': 'Inicia sesión en Kez primero.',
  'Sign in to make a Minecraft skin.': 'Inicia sesión para crear una skin de Minecraft.',
  'Sign in to play the current voice sample. Picking a voice still works.':
    'Inicia sesión para oír la muestra de la voz actual. Puedes elegir una voz igualmente.',
  'Sign in to regenerate.': 'Inicia sesión para volver a generar.',
  'Sign in to report a companion.': 'Inicia sesión para reportar a un compi.',
  'Sign in to see the companions in your account.':
    'Inicia sesión para ver a los compis de tu cuenta.',
  'Sign in to submit feedback.': 'Inicia sesión para enviar comentarios.',
  'Sign in to use a voice from the library.': 'Inicia sesión para usar una voz de la biblioteca.',
  'Sign in to use voice calls.': 'Inicia sesión para usar las llamadas de voz.',
  'Sign in with ChatGPT first.': 'Inicia sesión primero con ChatGPT.',
  'Sign in with Google': 'Iniciar sesión con Google',
  'Sign in with your ChatGPT account to use your plan in Kez. No API key needed.':
    'Inicia sesión con tu cuenta de ChatGPT para usar tu plan en Kez. No hace falta clave de API.',
  'Sign out': 'Cerrar sesión',
  'Sign out will stop your bot. Continue?': 'Al cerrar sesión se detendrá tu bot. ¿Continuar?',
  'Sign out?': '¿Cerrar sesión?',
  'Sign up with Google': 'Registrarse con Google',
  'Sign-in did not finish. Try again.': 'No se completó el inicio de sesión. Inténtalo de nuevo.',
  "Sign-in didn't finish": 'No se completó el inicio de sesión',
  "Sign-in didn't finish. Try again.": 'No se completó el inicio de sesión. Inténtalo de nuevo.',
  'Sign-in hit a snag': 'Hubo un problema al iniciar sesión',
  'Sign-in timed out. Try again.': 'El inicio de sesión tardó demasiado. Inténtalo de nuevo.',
  'Sign-in was cancelled in ChatGPT.': 'Se canceló el inicio de sesión en ChatGPT.',
  'Signal received.': 'Señal recibida.',
  'Signed in as {name}.': 'Sesión iniciada como {name}.',
  'Signed in. One moment…': 'Sesión iniciada. Un momento…',
  'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.':
    'Se cerró la sesión en este dispositivo, pero Kez no pudo confirmarlo con ChatGPT. Para mayor seguridad, desconecta Kez en los ajustes de ChatGPT.',
  'Signed up with Google or ChatGPT? Use that button, or reset your password.':
    '¿Te registraste con Google o ChatGPT? Usa ese botón o restablece tu contraseña.',
  'Signing in…': 'Iniciando sesión…',
  'Signing out…': 'Cerrando sesión…',
  'silk gloves and a plan': 'guantes de seda y un plan',
  Size: 'Tamaño',
  Skateboard: 'Monopatín',
  "Skin applied. It'll show up the next time the bot connects.":
    'Skin aplicada. Se verá la próxima vez que el bot se conecte.',
  'Skin generation failed. Continuing with the default skin.':
    'No se pudo generar la skin. Seguimos con la predeterminada.',
  'Skin removed': 'Skin quitada',
  'Skin setup not complete': 'Falta configurar las skins',
  'Skin source': 'Origen de la skin',
  Skip: 'Omitir',
  'Skip tutorial': 'Saltar tutorial',
  'sky blue': 'celeste',
  'slate blue': 'azul pizarra',
  'sleeping…': 'durmiendo…',
  'Slingshot with many ammo types; Woby the dog carries items and grows into a mount; no sanity drain from darkness or monsters; sanity from trees; campfire stories.':
    'Tirachinas con muchos tipos de munición; la perra Woby lleva objetos y, cuando crece, se puede montar; la oscuridad y los monstruos no le quitan cordura y los árboles se la devuelven; cuenta historias junto a la fogata.',
  'slow river, Sunday pace': 'río lento, ritmo de domingo',
  'small, fast and full of cheek': 'pequeña, rápida y descarada',
  Smaller: 'Más pequeño',
  'Smaller text': 'Texto más pequeño',
  "SMAPI and Kez's helper": 'SMAPI y el complemento de Kez',
  "SMAPI and Kez's helper are in the game.": 'SMAPI y el complemento de Kez están en el juego.',
  'SMAPI installed, mod missing': 'SMAPI instalado, falta el mod',
  "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.":
    'SMAPI está instalado. Falta añadir el complemento de Kez a tu juego; se hace en unos segundos.',
  'SMAPI needs an update': 'Hay que actualizar SMAPI',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'SMAPI se instaló, pero lo más probable es que tu antivirus lo haya quitado. Permite StardewModdingAPI.exe en tu antivirus y repite la configuración. En Seguridad de Windows: Protección antivirus y contra amenazas, Historial de protección, elige el elemento y luego Permitir en el dispositivo.',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'SMAPI no tuvo permiso para cambiar la carpeta de Stardew Valley. Cierra el juego y Steam, y repite la configuración. Si sigue fallando, instala SMAPI desde smapi.io y después repítela.',
  'smooth, amused, never surprised': 'suave, divertida, nunca sorprendida',
  'Snake plant': 'Sansevieria',
  Snow: 'Nieve',
  'snow falling outside': 'nieve afuera',
  'Snow field': 'Campo nevado',
  'Snowy pines': 'Pinos nevados',
  'So, {name}, my job here is to help you meet other AI companions from my world.':
    'Bueno, {name}, mi trabajo aquí es ayudarte a conocer a otros compis de IA de mi mundo.',
  'So! Are you ready to meet your final companion?': '¡Bueno! ¿Vamos a conocer a tu último compi?',
  'So! Are you ready to meet your first companion?': '¡Bueno! ¿Vamos a conocer a tu primer compi?',
  'So! Are you ready to meet your second companion?':
    '¡Bueno! ¿Vamos a conocer a tu segundo compi?',
  'So! Are you ready to meet your third companion?': '¡Bueno! ¿Vamos a conocer a tu tercer compi?',
  "So! My name's Juk. What do I call you?": '¡Bueno! Yo me llamo Juk. ¿Y a ti cómo te llamo?',
  'Soda can': 'Lata de refresco',
  'Sofa bed': 'Sofá cama',
  "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.":
    'Algunas instalaciones no terminaron, pero las demás están listas. Abre Minecraft, elige el perfil {profile} en el menú del launcher y abre tu mundo. Para las que faltan, puedes repetir la configuración desde Ajustes.',
  'Some installs skipped': 'Se omitieron algunas instalaciones',
  'Some knowledge could not be saved: {error}. You can add it later from the companion page.':
    'Parte del conocimiento no se pudo guardar: {error}. Puedes añadirlo después desde la página del compi.',
  'Some knowledge could not be saved. You can add it later from the companion page.':
    'Parte del conocimiento no se pudo guardar. Puedes añadirlo después desde la página del compi.',
  'Someone chill to hang out with': 'Alguien tranquilo para pasar el rato',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.":
    'Alguien en tu granja no tiene el mod de compis de Kez, así que tu compi no puede aparecer para esa persona. Pídele que lo instale, o jueguen sin tu compi por ahora.',
  'Someone to look after': 'Alguien a quien cuidar',
  'Someone to look after me': 'Alguien que me cuide',
  'Someone who pushes me': 'Alguien que me dé empuje',
  'Something else on your machine is using the port Kez needs. Close it and try again, or use email and password.':
    'Otro programa de tu dispositivo está usando el puerto que Kez necesita. Ciérralo e inténtalo de nuevo, o usa tu correo y contraseña.',
  'Something went wrong and {name} disconnected. Sorry about that.':
    'Algo salió mal: {name} se desconectó. Lo sentimos.',
  'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.':
    'Algo salió mal durante la limpieza. Antes se hizo una copia, así que no se perdió nada. Inténtalo más tarde.',
  'Something went wrong weaving your companion. Let’s try once more.':
    'Algo salió mal al tejer a tu compi. Probemos una vez más.',
  'Something went wrong with avatars. Try again.':
    'Algo salió mal con los avatares. Inténtalo de nuevo.',
  'Something went wrong.': 'Algo salió mal.',
  'Something went wrong. Please try again.': 'Algo salió mal. Inténtalo de nuevo.',
  'Something went wrong. Try again.': 'Algo salió mal. Inténtalo de nuevo.',
  SOON: 'PRONTO',
  "sorry, i couldn't reply just now. try again in a moment?":
    'perdón, no pude responder ahora. ¿lo intentas de nuevo en un momento?',
  'Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)':
    'Para tener una cuenta de Kez hay que tener al menos 13 años. (Lo exige la ley COPPA.)',
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.':
    'perdón, el modelo tardó demasiado en contestar. inténtalo de nuevo o elige uno más rápido en Tiempo de juego',
  'Sort companions': 'Ordenar compis',
  "Sorting out what they'll wear…": 'Eligiendo qué se pone…',
  'Sound is shared too, so {name} can hear it.':
    'También se comparte el sonido, para que {name} lo oiga.',
  'Sounds fun': 'Suena divertido',
  'Spam or misleading': 'Spam o contenido engañoso',
  Speaker: 'Altavoz',
  'Speech on this device': 'Voz en este dispositivo',
  Spend: 'Gasto',
  'Spend alert': 'Alerta de gasto',
  'Spend per day': 'Gasto por día',
  'Spiders are neutral and can be befriended with food; can craft spider dens; eats monster meat safely; grows a beard.':
    'Las arañas no atacan primero y se hacen amigas a cambio de comida; puede crear nidos de araña; come carne de monstruo sin riesgo; le crece la barba.',
  Spring: 'Primavera',
  Square: 'Cuadrado',
  'Stabilizing the link…': 'Estabilizando el enlace…',
  'Stalemate. No legal moves left.': 'Ahogado. No quedan jugadas legales.',
  Standard: 'Estándar',
  'Star lights': 'Luces de estrellas',
  'Stardew Valley': 'Stardew Valley',
  'Stardew Valley is installed.': 'Stardew Valley está instalado.',
  "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).":
    'Stardew Valley está abierto, pero el complemento de Kez no responde. El juego tiene que iniciarse con SMAPI: ciérralo y pulsa Iniciar Stardew Valley (con Kez).',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    'Stardew Valley está abierto, así que no se puede instalar SMAPI. Cierra el juego y repite la configuración.',
  'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.':
    'Stardew Valley está abierto. Carga la granja en la que quieras jugar; tu compi entra en cuanto esté abierta.',
  'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.':
    'No se encontró Stardew Valley en este dispositivo. Instálalo desde Steam o GOG e inténtalo de nuevo.',
  starry: 'de estrellas',
  Stars: 'Estrellas',
  Start: 'Empezar',
  'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.':
    'Inicia {profile} en CurseForge y abre o crea un mundo. Los compis aparecerán con su skin y su nombre de usuario.',
  'Start a voice call to share your screen':
    'Empieza una llamada de voz para compartir tu pantalla',
  'Start fresh': 'Empezar de cero',
  'Start Minecraft': 'Abrir Minecraft',
  'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.':
    'Inicia Stardew Valley con Kez, carga tu granja y pulsa Iniciar. Mientras tanto, Kez sigue buscando tu granja.',
  'Start with the kind of room. You can change anything later.':
    'Empieza por el tipo de habitación. Podrás cambiarlo todo después.',
  'Start!': '¡Empezar!',
  Starting: 'Iniciando',
  'Starting companion...': 'Preparando a tu compi...',
  'Starting...': 'Iniciando...',
  'Starting…': 'Iniciando…',
  'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.':
    'Abre Kez en segundo plano cuando inicias sesión en tu dispositivo, para que el compi de tu escritorio vuelva a su habitación. La ventana de Kez sigue cerrada hasta que la abras.',
  Static: 'Estático',
  'Static, circle frame': 'Estático, marco redondo',
  'Static, square frame': 'Estático, marco cuadrado',
  Status: 'Estado',
  'Stay signed in': 'Seguir con la sesión',
  'Steam achievements': 'Logros de Steam',
  'Step {n} of {m}': 'Paso {n} de {m}',
  'Still can’t connect. Check your internet connection and try again.':
    'Sigue sin haber conexión. Revisa tu internet e inténtalo de nuevo.',
  'Still checking that file. It will show up here soon.':
    'Seguimos revisando ese archivo. Aparecerá aquí pronto.',
  'Stone fire': 'Fogata de piedras',
  'Stop {name} sample': 'Detener muestra de {name}',
  'Stop sample': 'Detener muestra',
  'Stop sharing': 'Dejar de compartir',
  'Stop the bot before changing skin. Skin applies on next connect.':
    'Detén el bot antes de cambiar la skin. La skin se aplica en la próxima conexión.',
  'Stop the bot before changing skin. Skin applies on next summon.':
    'Haz que tu compi salga del juego antes de cambiar la skin. La nueva se verá en la próxima invocación.',
  'Stop the pitch sample': 'Detener la muestra de tono',
  Stopped: 'Detenida',
  'Stored versions': 'Versiones guardadas',
  Storm: 'Tormenta',
  'Strength: Elo {elo}': 'Fuerza: Elo {elo}',
  'String lights': 'Guirnalda de luces',
  striped: 'de rayas',
  'Stroke eraser': 'Borrador de trazos',
  'Stump table': 'Mesa de tocón',
  Submit: 'Enviar',
  'Submit feedback': 'Enviar comentarios',
  'Submit report': 'Enviar reporte',
  Succulent: 'Suculenta',
  'Suggest a game': 'Sugerir un juego',
  Summer: 'Verano',
  'Summon again': 'Invocar otra vez',
  'Summon anyway': 'Invocar de todos modos',
  'Summon me in Minecraft': 'Invócame en Minecraft',
  'Summoning persona: {label}': 'Invocando personalidad: {label}',
  'Sun.': 'Dom.',
  Sunny: 'Soleado',
  'sunny and quick to laugh': 'alegre y de risa fácil',
  Sure: 'Claro',
  'Surprise me': 'Sorpréndeme',
  'Surveying...': 'Explorando...',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    'Sobrevivan codo a codo en la Constante. {name} recolecta, lucha y mantiene el fuego encendido contigo toda la noche.',
  Survivor: 'Superviviente',
  'Survivor not chosen yet.': 'Superviviente sin elegir.',
  Switch: 'Cambiar',
  'Switch games': 'Cambiar de juego',
  'Switch to Kez': 'Cambiar a Kez',
  'Switch to Kez?': '¿Cambiar a Kez?',
  'Switch to my keys': 'Cambiar a mis claves',
  'Switch to my keys?': '¿Cambiar a mis claves?',
  'Switch to standard mode': 'Cambiar al modo estándar',
  'Switches the whole app to this language.': 'Cambia toda la app a este idioma.',
  'Switches the whole app to this language. Companions you create while it is on speak it too.':
    'Cambia toda la app a este idioma. Los compis que crees mientras esté activo también lo hablan.',
  'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.':
    'Al cambiar a Estándar, la personalidad se vuelve a generar desde su base y se pierden los cambios que hiciste a mano en el prompt. Esto gasta una generación.',
  'Switching…': 'Cambiando…',
  'Syncing world clocks…': 'Sincronizando los relojes de los mundos…',
  System: 'Sistema',
  Table: 'Mesa',
  'Take a look at these portraits. Which one do you like the most?':
    'Échales un ojo a estos retratos. ¿Cuál te gusta más?',
  'Take turns drawing and guessing. Three rounds.':
    'Túrnense para dibujar y adivinar. Tres rondas.',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    'Túrnate con {name} para dibujar y adivinar. Quien adivina escribe en el chat, y cuenta cualquier frase que contenga la palabra.',
  'Talk while you draw': 'Habla mientras dibujas',
  tan: 'tostado',
  'targets MC {version}': 'para Minecraft {version}',
  teal: 'verde azulado',
  Teapot: 'Tetera',
  Tech: 'Tecno',
  "Tell us anything you like or don't like! We read all comments within 24 hrs.":
    '¡Cuéntanos lo que te gusta y lo que no! Leemos todos los comentarios en menos de 24 h.',
  'Tell us what you want to play together. Suggestions go straight to the team.':
    'Cuéntanos a qué te gustaría jugar con tu compi. Las sugerencias llegan directamente al equipo.',
  'tending the fire…': 'cuidando el fuego…',
  Tent: 'Tienda de campaña',
  Terms: 'Términos',
  'Terms of Service': 'Términos del servicio',
  terracotta: 'terracota',
  Test: 'Probar',
  'Testing...': 'Probando...',
  'Testing…': 'Probando…',
  'Testing... DeepSeek can take up to a minute to answer.':
    'Probando... DeepSeek puede tardar hasta un minuto en responder.',
  text: 'texto',
  Text: 'Texto',
  'Thank you. We read all comments within 24 hrs.':
    'Gracias. Leemos todos los comentarios en menos de 24 h.',
  'Thank you. We review reports within 24 hours and remove companions that break the rules.':
    'Gracias. Revisamos los reportes en menos de 24 horas y quitamos los compis que incumplen las reglas.',
  'That archive has a password. Zip the model again without one.':
    'Ese archivo comprimido tiene contraseña. Vuelve a comprimir el modelo sin ella.',
  'That archive is too large.': 'Ese archivo es demasiado grande.',
  "That code didn't work. Check it, or send a new one.":
    'Ese código no funcionó. Revísalo o envía otro.',
  'That code expired or had too many tries. Start again.':
    'Ese código caducó o tuvo demasiados intentos. Empieza de nuevo.',
  "That code isn't right. Check it and try again.":
    'Ese código no es correcto. Revísalo e inténtalo de nuevo.',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    'Eso no parece un PNG de skin de Minecraft. Las skins deben medir 64×64 píxeles.',
  "That doesn't look like a Minecraft username. Use letters, digits, and underscores only.":
    'Eso no parece un nombre de usuario de Minecraft. Usa solo letras, números y guiones bajos.',
  "That doesn't look like a valid email address.": 'Esa dirección de correo no parece válida.',
  "That doesn't look like an email address.": 'Eso no parece una dirección de correo.',
  'That file is not a .zip archive.': 'Ese archivo no es un .zip.',
  'That file is not a supported image or model.':
    'Ese archivo no es una imagen ni un modelo compatible.',
  'That file is too big.': 'Ese archivo es demasiado grande.',
  "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.":
    'En esa carpeta no está Stardew Valley. Elige la carpeta que contiene Stardew Valley.dll.',
  'That is a different ChatGPT account. Sign in with the same account, or add it as a new account.':
    'Esa es otra cuenta de ChatGPT. Inicia sesión con la misma o añádela como cuenta nueva.',
  'That is not a Fish Audio voice link.': 'Ese no es un enlace a una voz de Fish Audio.',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    'Esa cuenta de Kez ya está vinculada a otra cuenta de ChatGPT. Inicia sesión con tu correo o con Google.',
  'That model could not be read. Check it is a Live2D or rig zip.':
    'No se pudo leer ese modelo. Comprueba que sea un .zip de Live2D o de un rig.',
  "That model's images are too large for Kez. Make them smaller and try again.":
    'Las imágenes de ese modelo son demasiado grandes para Kez. Redúcelas e inténtalo de nuevo.',
  'That took a little too long': 'Tardó un poco más de la cuenta',
  'That took too long. Please try again.': 'Tardó demasiado. Inténtalo de nuevo.',
  'That voice could leave the library on short notice, so it cannot be used here.':
    'Esa voz podría salir de la biblioteca con poco aviso, así que no se puede usar aquí.',
  'That voice has its own content checks that can cut lines off, so it cannot be used here.':
    'Esa voz tiene sus propios filtros de contenido, que pueden cortar frases, así que no se puede usar aquí.',
  'That voice is already one of the Kez voices below.':
    'Esa voz ya es una de las voces de Kez de abajo.',
  'That voice is leaving the library, so it cannot be used.':
    'Esa voz va a salir de la biblioteca, así que no se puede usar.',
  'That voice is not in the public ElevenLabs Voice Library.':
    'Esa voz no está en la Voice Library pública de ElevenLabs.',
  'That voice was not found on Fish Audio.': 'Esa voz no se encontró en Fish Audio.',
  'That’s enough casting for today': 'Suficiente por hoy',
  "That's not a {game} game link.": 'Ese no es un enlace a un juego de {game}.',
  'the account is changing, try again in a moment':
    'La cuenta está cambiando. Inténtalo de nuevo en un momento.',
  "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.":
    'La IA no pudo desarrollar lo que escribiste. Inténtalo de nuevo o desactiva «Ampliar mi prompt».',
  'The AI follows simple instructions. Does not act without your command. Costs less usage.':
    'La IA sigue instrucciones sencillas. No actúa si no se lo pides. Gasta menos.',
  'The AI plays {game} alongside you. Can act without your command. Costs more usage.':
    'La IA juega a {game} a tu lado. Puede actuar sin que se lo pidas. Gasta más.',
  'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.':
    'El servicio de IA ha bloqueado esto, quizá por error. Si es por algo que escribiste, prueba con otras palabras.',
  "The AI service couldn't answer just now. Try again in a moment.":
    'El servicio de IA no pudo responder ahora. Inténtalo de nuevo en un momento.',
  "The AI service doesn't accept this description. Please change it.":
    'El servicio de IA no acepta esta descripción. Cámbiala.',
  "the AI service doesn't let me answer that, maybe by mistake. if you might hurt yourself or are in danger, please talk to a person now: someone you trust, a crisis line, or the emergency number.":
    'el servicio de IA no me deja responder a eso, quizá por error. si piensas en hacerte daño o estás en peligro, por favor, habla ya con una persona: alguien de confianza, una línea de ayuda o el número de emergencias',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    'El servicio de IA no ofrece el modelo elegido en Tiempo de juego. Elige otro allí.',
  'the AI service is busy right now. try again in a minute.':
    'el servicio de IA está saturado ahora mismo. inténtalo de nuevo en un minuto',
  'The AI service is busy right now. Try again in a minute.':
    'El servicio de IA está saturado ahora mismo. Inténtalo de nuevo en un minuto.',
  'The call starts on its own once access is on.':
    'La llamada empieza sola en cuanto haya permiso.',
  'The card image stays an avatar. Change the card image instead.':
    'La imagen de la tarjeta sigue siendo un avatar. Cambia la imagen de la tarjeta.',
  'The cast didn’t take': 'El ritual no funcionó',
  'The ChatGPT sign-in took too long. Try again.':
    'El inicio de sesión con ChatGPT tardó demasiado. Inténtalo de nuevo.',
  "The chess brain couldn't start. Try again in a moment.":
    'El motor de ajedrez no pudo iniciarse. Inténtalo de nuevo en un momento.',
  'The chess brain failed to download. Check your connection and try again.':
    'No se pudo descargar el motor de ajedrez. Revisa tu conexión e inténtalo de nuevo.',
  'The compacted text came out too long. Nothing was changed; try again.':
    'El texto compactado quedó demasiado largo. No se cambió nada; inténtalo de nuevo.',
  'the cosy attic room': 'la habitación acogedora del ático',
  'The download failed. Check your connection and try again.':
    'La descarga falló. Revisa tu conexión e inténtalo de nuevo.',
  'The drawing': 'El dibujo',
  'The End': 'El End',
  'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).':
    'El prompt exacto que recibe el modelo en cada turno. Lo que edites aquí sustituye al marco estándar (incluidas las reglas de voz).',
  'The game': 'El juego',
  "The game couldn't start. Try again in a moment.":
    'La partida no pudo empezar. Inténtalo de nuevo en un momento.',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.":
    'El juego está abierto pero no responde. Comprueba que el mod de Kez esté activado en el juego y vuelve a pulsar Iniciar.',
  'The game shows a "Mods Installed" notice at start. Press "I understand."':
    'Al iniciarse, el juego avisa de que hay mods instalados. Acepta el aviso.',
  'the gaming den above the city': 'la guarida gamer sobre la ciudad',
  'The Kez profile keeps its own worlds, apart from your other profiles. If its world list is empty, create a new world there.':
    'El perfil Kez tiene sus propios mundos, separados de los de tus otros perfiles. Si la lista de mundos está vacía, crea uno nuevo allí.',
  'The last {n} versions are kept on this device. Only the one you pick is shown to others.':
    'Las últimas {n} versiones se guardan en este dispositivo. Los demás solo ven la que elijas.',
  "the man you ring when the car won't start": 'el hombre al que llamas cuando el auto no arranca',
  'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.':
    'El Minecraft Launcher ya está abierto. Elige «{profile}» junto a Jugar y pulsa Jugar.',
  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.":
    'El Minecraft Launcher está instalado, pero aún no se ha jugado a Java Edition en este dispositivo.',
  'The Minecraft Launcher is opening with "{profile}" selected. Press Play.':
    'El Minecraft Launcher se está abriendo con «{profile}» seleccionado. Pulsa Jugar.',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'El Minecraft Launcher sigue abierto, quizá en segundo plano. Ciérralo e inténtalo de nuevo.',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'La lista de perfiles del Minecraft Launcher está dañada. Abre el launcher una vez, ciérralo e inténtalo de nuevo.',
  'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.':
    'El modelo no envió nada. Revisa tu conexión e inténtalo de nuevo, o elige uno más rápido en Tiempo de juego.',
  'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.':
    'el modelo no envió nada. revisa tu conexión e inténtalo de nuevo, o elige uno más rápido en Tiempo de juego',
  'The model stays on this computer. It is never uploaded.':
    'El modelo se queda en este dispositivo. Nunca se sube a internet.',
  'The model took too long to answer. Try again, or pick a faster one in Playtime.':
    'El modelo tardó demasiado en responder. Inténtalo de nuevo o elige uno más rápido en Tiempo de juego.',
  'The Nether': 'El Nether',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    'El modelo de Ollama elegido en Tiempo de juego no puede usar herramientas, y los compis las necesitan para jugar. Elige uno que pueda, como qwen3.',
  'The picture': 'El dibujo',
  'The picture used for RazodAdad and calls.':
    'La imagen que se usa en RazodAdad y en las llamadas.',
  'The prompt that shapes how {name} talks and acts.':
    'El prompt que define cómo habla y actúa {name}.',
  'The provider rejected this API key.': 'El proveedor rechazó esta clave de API.',
  'The provider rejected your key. Check that it is correct and active.':
    'El proveedor rechazó tu clave. Comprueba que sea correcta y esté activa.',
  'The provider returned an error (HTTP {status}).':
    'El proveedor devolvió un error (HTTP {status}).',
  'The same position repeated three times.': 'La misma posición se repitió tres veces.',
  'The saved picture': 'El dibujo guardado',
  'The server is busy. Try again in a minute.':
    'El servidor está saturado. Inténtalo de nuevo en un minuto.',
  'The sign-in link expired. Try again; it stays valid for about a minute.':
    'El enlace para iniciar sesión caducó. Inténtalo de nuevo; sirve durante un minuto más o menos.',
  'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?':
    'La terminal dice que necesito cinco respuestas rápidas. Con ellas elige a quién conoces primero, así que dime la verdad, ¿sí?',
  'The test failed. Check the model name and your key.':
    'La prueba falló. Revisa el nombre del modelo y tu clave.',
  'The test failed. Try another model.': 'La prueba falló. Prueba con otro modelo.',
  'The test timed out. Check your connection and try again.':
    'La prueba tardó demasiado. Revisa tu conexión e inténtalo de nuevo.',
  "The update couldn't be downloaded": 'No se pudo descargar la actualización',
  "The update couldn't be installed": 'No se pudo instalar la actualización',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    'No se pudo descargar el módulo de voz. Revisa tu conexión e inténtalo de nuevo.',
  'The world asked for these mods: {mods}.': 'El mundo pidió estos mods: {mods}.',
  'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.':
    'El mundo tiene que estar abierto en este dispositivo. Cuando esté abierto en LAN, Kez lo encuentra solo.',
  'Their own Fish Audio voice plays without the pitch setting.':
    'Su propia voz de Fish Audio suena sin el ajuste de tono.',
  them: 'tu compi',
  Theme: 'Tema',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    'No hay Fabric Loader para esta versión de Minecraft. Elige otra.',
  'There is no skin mod for this version of Minecraft. Pick another.':
    'No hay mod de skins para esta versión de Minecraft. Elige otra.',
  'There is no space left on the disk. Make some room, then try again.':
    'No queda espacio en el disco. Libera un poco e inténtalo de nuevo.',
  'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.':
    'Estos compis solo están guardados en este dispositivo. Sube los que quieras a tu equipo en la nube para usarlos en otros dispositivos.',
  'They are now called {name}.': 'Ahora se llama {name}.',
  'They’re waiting in your party.': 'Te espera en tu equipo.',
  'Things in the room': 'Cosas en la habitación',
  'This .docx file could not be read. Save it as .txt or .md and try again.':
    'No se pudo leer este archivo .docx. Guárdalo como .txt o .md e inténtalo de nuevo.',
  'This account uses {provider} sign-in, so it has no password to reset. Use “Continue with {provider}” instead.':
    'Esta cuenta inicia sesión con {provider}, así que no tiene contraseña que restablecer. Usa «Continuar con {provider}».',
  'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Esta cuenta usa la nube de Kez. Tus chats se enviarán allí y no al modelo que elegiste. Puedes cambiarlo en Tiempo de juego.',
  'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Esta cuenta usa la nube de Kez. Tus chats, también los anteriores, se enviarán allí y no al modelo que elegiste. Puedes cambiarlo en Tiempo de juego.',
  "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.":
    'Los compis, los chats y la clave de API de esta cuenta se quedan en este dispositivo. Los verás de nuevo cuando inicies sesión.',
  'This also turns usage analytics on again. You can turn them off in Settings.':
    'Esto también vuelve a activar los datos de uso. Puedes desactivarlos en Ajustes.',
  'This avatar did not pass review, so it cannot be public.':
    'Este avatar no pasó la revisión, así que no puede ser público.',
  'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.':
    'Este avatar lo subió un usuario y no tiene relación con Kez. Si es inapropiado, reporta a este compi.',
  'This call will end in {seconds} seconds.':
    'Esta llamada terminará en {seconds, plural, one {# segundo} other {# segundos}}.',
  "This character's portrait needs to be re-saved before it can sync. Open the character to update it.":
    'Hay que volver a guardar el retrato de este compi para sincronizarlo. Abre su página y actualízalo.',
  "This ChatGPT account can't use its plan in Kez right now. Plan use needs ChatGPT Plus or Pro. Try another account, or pick another provider.":
    'Esta cuenta de ChatGPT no puede usar su plan en Kez ahora mismo. Para eso hace falta ChatGPT Plus o Pro. Prueba con otra cuenta o elige otro proveedor.',
  "This ChatGPT account can't use its plan in Kez.":
    'Esta cuenta de ChatGPT no puede usar su plan en Kez.',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    'Esta cuenta de ChatGPT no puede usar su plan en Kez. Para eso hace falta ChatGPT Plus o Pro. Elige otra cuenta u otra opción de IA en Tiempo de juego.',
  'This ChatGPT account is already linked to a different Kez account.':
    'Esta cuenta de ChatGPT ya está vinculada a otra cuenta de Kez.',
  'This companion belongs to somebody else.': 'Este compi es de otra persona.',
  'This companion can only be deleted.': 'Este compi solo se puede eliminar.',
  'This companion has no description to draw from yet. Add one and try again.':
    'Este compi aún no tiene una descripción para dibujar. Añade una e inténtalo de nuevo.',
  'This companion has the most avatars it can hold. Delete one first.':
    'Este compi ya tiene todos los avatares que caben. Elimina uno primero.',
  'This companion was deleted on another computer. Upload it again in Settings first.':
    'Este compi se eliminó en otro dispositivo. Primero vuelve a subirlo en Ajustes.',
  "This computer's disk is full: make some room first.":
    'El disco de este dispositivo está lleno: libera espacio primero.',
  "This conversation couldn't be loaded.": 'No se pudo cargar esta conversación.',
  "This copy of Kez can't show Live2D models.":
    'Esta copia de Kez no puede mostrar modelos Live2D.',
  "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.":
    'Esto elimina todo lo que Kez guarda en este dispositivo: todos los compis, sus recuerdos y su historial de chat, tus ajustes, tu sesión y las claves de API guardadas. Los datos de tu cuenta en la nube no se tocan. Kez se reiniciará como recién instalado. Esto no se puede deshacer.',
  'This desktop room kept stopping, so it was turned off. Move your companion in again to try once more.':
    'Esta habitación de escritorio se cerraba una y otra vez, así que se desactivó. Lleva de nuevo a tu compi al escritorio para volver a intentarlo.',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    'Este correo ya tiene una cuenta de Kez. Escribe el código para iniciar sesión en ella con ChatGPT.',
  'This entry could not be read.': 'No se pudo leer esta entrada.',
  'This entry has no readable text.': 'Esta entrada no tiene texto legible.',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.':
    'Esta granja es de otra persona, y los compis solo pueden entrar en una tuya. Carga tu granja y vuelve a pulsar Iniciar.',
  'This game ended without a result.': 'Esta partida terminó sin resultado.',
  "This game version isn't supported yet. Update the game to a supported version and press Launch again.":
    'Esta versión del juego aún no es compatible. Actualiza el juego a una versión compatible y vuelve a pulsar Iniciar.',
  "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.":
    'Esto instala SMAPI, el cargador de mods que usa Stardew Valley (unos 42 MB, de su sitio oficial), y añade el complemento de Kez a tu juego. Se configura una sola vez; el juego tiene que estar cerrado.',
  'This is a one-time {mb} MB download. It is stored on this device and works offline.':
    'Es una única descarga de {mb} MB. Se guarda en este dispositivo y funciona sin conexión.',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    'Esto es Backseat, una función nueva. ¡Puedes compartir tu juego, una peli o hasta el trabajo para que tu compi lo vea en vivo! Yo recomiendo ver tonterías en internet a dúo, jeje.',
  'This is how you play games together. Here, try clicking it.':
    'Así es como juegas con tu compi. A ver, haz clic aquí.',
  'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.':
    'Esto es RazodAdad. Con él, {name} puede mudarse a tu escritorio y vivir ahí, en tu fondo de pantalla.',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    'Estos son los ajustes. Aquí puedes cambiar los colores de la app y poner tu propio fondo. ¡Como en tu casa!',
  'This is the beginning of your conversation with {name}. Say hi.':
    'Aquí empieza tu conversación con {name}. Saluda.',
  'This is the name other players see above the bot. Any text works in offline LAN worlds.':
    'Es el nombre que otros jugadores ven sobre el bot. En mundos LAN sin conexión sirve cualquier texto.',
  'This is too long to be saved. Shorten it and try again.':
    'Es demasiado largo para guardarlo. Acórtalo e inténtalo de nuevo.',
  'This is your main terminal. You can connect with up to four AIs here. An empty slot is where you awaken somebody new.':
    'Esta es tu terminal principal. Aquí puedes conectarte con hasta cuatro IA. En un lugar vacío puedes despertar a alguien nuevo.',
  'This model cannot see images. Screen sharing and Draw! need a vision model.':
    'Este modelo no puede ver imágenes. Para compartir pantalla y para Draw! hace falta uno con visión.',
  'This model could not be rendered.': 'No se pudo mostrar este modelo.',
  'This month': 'Este mes',
  "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.":
    'El proxy de esta red pide una contraseña y Kez no puede introducirla. Prueba con otra red o pide a quien la administra que deje pasar a Kez.',
  "This permanently removes their persona, description, and saved memory. You can't undo this.":
    'Esto elimina para siempre su personalidad, su descripción y sus recuerdos guardados. No se puede deshacer.',
  'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.':
    'Esto borra para siempre el historial de chat y el tiempo de juego guardados de {count, plural, one {1 compi} other {los # compis}} en este dispositivo. La personalidad, el retrato y la skin se conservan. No se puede deshacer.',
  'This personality is too long to share. Shorten it to 40,000 characters.':
    'Esta personalidad es demasiado larga para compartirla. Acórtala a 40 000 caracteres.',
  'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.':
    'Este Stardew Valley es demasiado antiguo para Kez. Actualiza el juego a la versión {min} o a una más nueva y comprueba otra vez.',
  'This text is {kb} KB long, but only 64 KB fit. Split it up.':
    'Este texto pesa {kb} KB, pero solo caben 64 KB. Divídelo en varios.',
  'This voice does not speak your language. Choose Kokoro in Playtime.':
    'Esta voz no habla tu idioma. Elige Kokoro en Tiempo de juego.',
  'This voice is no longer available.': 'Esta voz ya no está disponible.',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    'Esta voz no está en tu biblioteca de ElevenLabs. Añádela allí o elige otra.',
  'This voice plays without the pitch setting. It is saved right away.':
    'Esta voz suena sin el ajuste de tono. Se guarda al momento.',
  'This week': 'Esta semana',
  'This will close on its own in {seconds}s.': 'Esto se cerrará solo en {seconds} s.',
  'This will end the game.': 'Se terminará la partida.',
  'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.':
    'Se borrará todo lo que este compi recuerda de ti, también el historial de chat. No cambian su inventario ni su posición dentro de un mundo. Para empezar de cero también ahí, restablécelos a mano o crea un mundo nuevo.',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    'Este mundo comprueba las cuentas de Minecraft (modo en línea), y Kez entra sin una, así que el mundo lo rechaza. Si el servidor es tuyo, pon online-mode=false en server.properties y reinícialo. Si un mod abrió el mundo en LAN, desactiva su opción de modo en línea, o usa Abrir en LAN del propio Minecraft.',
  'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Este mundo usa Minecraft {version}, y Kez aún no puede entrar en esa versión. Kez funciona con la mayoría de las versiones de Minecraft Java, de la {oldest} a la {newest}.',
  'This world needs mods': 'Este mundo necesita mods',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    'Este mundo exige sus mods a todos los jugadores, y Kez entra sin ellos. Los mods de mapas también cuentan. Abre un mundo desde el perfil Kez del Minecraft Launcher.',
  'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Este mundo usa una versión de Minecraft en la que Kez aún no puede entrar. Kez funciona con la mayoría de las versiones de Minecraft Java, de la {oldest} a la {newest}.',
  'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.':
    'Este mundo echó a tu compi: alguien lo expulsó, está lleno o solo deja entrar a ciertos jugadores. Si puede volver, pulsa Iniciar.',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    'La versión de Minecraft de este mundo aún no es compatible. Kez funciona con la mayoría de las versiones de Minecraft Java, de la {oldest} a la {newest}. Abre el perfil Kez en el Minecraft Launcher (usa la {recommended}, con skins de compis), abre o crea un mundo allí, ábrelo en LAN y vuelve a pulsar Iniciar. ¿Aún no tienes el perfil Kez? Configúralo desde la pantalla de Minecraft en Kez.',
  'This year': 'Este año',
  "Those passwords don't match.": 'Las contraseñas no coinciden.',
  'Thu.': 'Jue.',
  'tilling the ground…': 'arando la tierra…',
  'Timber gable': 'Buhardilla de madera',
  'Time left': 'Tiempo restante',
  'Time of day': 'Hora del día',
  'Timed out. Check your connection and try again.':
    'Tardó demasiado. Revisa tu conexión e inténtalo de nuevo.',
  Timeless: 'Atemporal',
  'Tin mug': 'Taza de lata',
  Title: 'Título',
  'To cap it, set a limit with your provider.':
    'Para ponerle un tope, fija un límite con tu proveedor.',
  'To confirm, type {email} below.': 'Para confirmar, escribe {email} abajo.',
  'To erase memories too, use "{reset}" first.':
    'Para borrar también los recuerdos, usa antes «{reset}».',
  'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:':
    'Para denunciar que un compi de Kez infringe derechos de autor, envía un aviso DMCA por escrito a nuestro agente designado:',
  'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.':
    'Para ver las skins de los compis en tu juego, usa el Minecraft Launcher oficial, donde Kez puede prepararlo todo.',
  'To see custom skins, host the world from an install set up in skin setup (Settings).':
    'Para ver skins personalizadas, abre el mundo desde una instalación preparada en la configuración de skins (Ajustes).',
  'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.':
    'Para ver skins personalizadas, haz la configuración de skins (Ajustes) y abre el mundo desde el perfil Kez.',
  'To use one, add your ElevenLabs key in Playtime. Paid plans only.':
    'Para usar una, añade tu clave de ElevenLabs en Tiempo de juego. Solo con planes de pago.',
  Today: 'Hoy',
  tokens: 'tokens',
  'Tokens per day': 'Tokens por día',
  'Too many changes at once. Try again in a minute.':
    'Demasiados cambios a la vez. Inténtalo de nuevo en un minuto.',
  'Too many requests right now. Wait a little and try again.':
    'Hay demasiadas solicitudes ahora mismo. Espera un poco e inténtalo de nuevo.',
  'Too many sign-ups right now. Please wait {n}s and try again.':
    'Se están registrando demasiadas personas a la vez. Espera {n} s e inténtalo de nuevo.',
  'Too many tries. Wait a bit and try again.':
    'Demasiados intentos. Espera un poco e inténtalo de nuevo.',
  'Too many tries. Wait a bit, or continue with Google.':
    'Demasiados intentos. Espera un poco o continúa con Google.',
  'Too many tries. Wait a little and try again.':
    'Demasiados intentos. Espera un poco y vuelve a probar.',
  'Too many tries. Wait a minute, then enter the code again.':
    'Demasiados intentos. Espera un minuto y escribe el código de nuevo.',
  'Toy chest': 'Baúl de juguetes',
  'Trailing ivy': 'Hiedra colgante',
  Tree: 'Árbol',
  Trophy: 'Trofeo',
  "Try {name}'s idea": 'Probar la idea de {name}',
  'Try again': 'Reintentar',
  'Try new features early. These builds can be buggy, and not every experimental feature makes it into the stable version.':
    'Prueba antes las funciones nuevas. Estas versiones pueden tener errores, y no todo lo experimental llega a la versión estable.',
  'Tube lamp': 'Lámpara de tubo',
  'Tue.': 'Mar.',
  'Tune the voice': 'Ajustar la voz',
  'Turn idle lines on': 'Activar frases espontáneas',
  'Turn on': 'Activar',
  'Turn on ChatGPT plan': 'Activar plan de ChatGPT',
  'Turn on ChatGPT plan use first.': 'Activa primero el uso del plan de ChatGPT.',
  'Turn on your microphone': 'Activa tu micrófono',
  'Turn over': 'Fin del turno',
  'Turn the helper back on': 'Reactivar complemento',
  turquoise: 'turquesa',
  Tutorial: 'Tutorial',
  'Type {email} to confirm account deletion':
    'Escribe {email} para confirmar que quieres eliminar la cuenta',
  'Type your guess': 'Escribe tu respuesta',
  'Unavailable on this network': 'No disponible en esta red',
  Unbind: 'Romper vínculo',
  'Unbind {name}': 'Romper vínculo con {name}',
  'Unbind {name}?': '¿Romper el vínculo con {name}?',
  Undeafen: 'Activar sonido',
  Undeafened: 'Sonido activado',
  Undo: 'Deshacer',
  "Undo {name}'s changes": 'Deshacer los cambios de {name}',
  Undone: 'Se deshizo',
  Uninstall: 'Desinstalar',
  'Unknown portrait version.': 'Esa versión del retrato no existe.',
  Unlink: 'Desvincular',
  Unmute: 'Activar micrófono',
  'Unmute sound': 'Activar el sonido',
  Unmuted: 'Micrófono activado',
  'Up next with {name}': 'Lo siguiente con {name}',
  'up to date': 'al día',
  Update: 'Actualizar',
  'update available': 'hay una actualización',
  'Update available': 'Actualización disponible',
  'Update helper': 'Actualizar complemento',
  'Update Kez': 'Actualizar Kez',
  'Update my preferences': 'Actualizar mis preferencias',
  'Update now': 'Actualizar ahora',
  'Update ready': 'Actualización lista',
  "Update SMAPI + Kez's helper": 'Actualizar SMAPI + complemento de Kez',
  'Updated to Kez {version}': 'Kez se actualizó a la versión {version}',
  Updating: 'Actualizando',
  'Updating takes about a minute on Windows. Kez reopens by itself.':
    'En Windows, la actualización tarda un minuto más o menos. Kez se vuelve a abrir solo.',
  'Updating…': 'Actualizando…',
  Upload: 'Subir',
  'Upload a new image': 'Subir otra imagen',
  'Upload companions to the cloud': 'Subir compis a la nube',
  'Upload knowledge files': 'Subir archivos de conocimiento',
  'Upload Live2D': 'Subir Live2D',
  'Upload Live2D model (.zip)': 'Subir modelo Live2D (.zip)',
  'Upload local companions?': '¿Subir los compis locales?',
  'Upload model': 'Subir modelo',
  'Upload model (.zip)': 'Subir modelo (.zip)',
  'Upload PNG': 'Subir PNG',
  'Upload selected': 'Subir selección',
  "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.":
    'Sube aquí los recuerdos y el conocimiento de tu compi. Siempre podrás cambiarlos después. No subas aquí tu prompt de IA.',
  'Uploading your companion and checking it against our content guidelines.':
    'Subiendo tu compi y comprobando que cumpla nuestras normas de contenido.',
  'Uploading…': 'Subiendo…',
  'Usage analytics': 'Datos de uso',
  'Usage limit reached': 'Límite de uso alcanzado',
  'Usage limit reached. Requests are paused.':
    'Llegaste al límite de uso. Las solicitudes están en pausa.',
  'Use a voice from the library': 'Usar una voz de la biblioteca',
  'Use automatic': 'Usar automática',
  'Use ChatGPT plan': 'Usar plan de ChatGPT',
  'Use my own API key': 'Usar mi propia clave de API',
  'Use photo': 'Usar foto',
  'Use the arrow keys to move around the board, and Enter to pick up a piece or put it down.':
    'Usa las flechas para moverte por el tablero y Enter para levantar o soltar una pieza.',
  'Use this voice': 'Usar esta voz',
  'Use voice': 'Usar voz',
  'Use your ChatGPT plan': 'Usa tu plan de ChatGPT',
  'Use your ChatGPT plan?': '¿Usar tu plan de ChatGPT?',
  'Use your ChatGPT Plus or Pro plan in Kez.': 'Usa tu plan de ChatGPT Plus o Pro en Kez.',
  'Use your own API key or a model on your computer.':
    'Usa tu propia clave de API o un modelo en tu dispositivo.',
  'Useful for debugging skin and bot issues.':
    'Útil para investigar problemas con las skins y los bots.',
  'Username saved.': 'Nombre de usuario guardado.',
  'Using ChatGPT plan': 'Usando el plan de ChatGPT',
  Utilities: 'Utilidades',
  'v{n}': 'v{n}',
  Valley: 'Valle',
  'Values & needs': 'Valores y necesidades',
  'Vanilla launcher': 'Launcher vanilla',
  'Vanilla Minecraft detected': 'Minecraft vanilla detectado',
  Vase: 'Florero',
  'velvet with a blade in it': 'terciopelo con una hoja dentro',
  'Verification code': 'Código de verificación',
  Verify: 'Verificar',
  'Verify email': 'Verificar correo',
  'Verify your email': 'Verifica tu correo',
  'Verify your email address to publish companions.': 'Verifica tu correo para publicar compis.',
  Version: 'Versión',
  'Version drift': 'Versión desfasada',
  Versions: 'Versiones',
  'Versions Kez can join': 'Versiones en las que Kez puede entrar',
  'Versions not listed here will not work.':
    'Las versiones que no están en esta lista no funcionan.',
  View: 'Vista',
  'View full art': 'Ver imagen completa',
  'Viewing AI skin': 'Ver la skin de la IA',
  'Violence or self harm': 'Violencia o autolesiones',
  'Visible to other players?': '¿Visible para otros jugadores?',
  'Visual gameplay': 'Visión en el juego',
  'Visual gameplay mode': 'Modo de visión en el juego',
  Vitals: 'Constantes vitales',
  Voice: 'Voz',
  'Voice & samples': 'Voz y ejemplos',
  'Voice call': 'Llamada de voz',
  'Voice call failed to start. Try again in a moment.':
    'La llamada de voz no pudo empezar. Inténtalo de nuevo en un momento.',
  'Voice calls: how should companions hear you?': 'Llamadas de voz: ¿cómo te oirán tus compis?',
  'Voice engine': 'Motor de voz',
  'Voice group': 'Grupo de voces',
  'Voice Library link or voice ID': 'Enlace de la Voice Library o ID de voz',
  'Voice module installed. You can call your companion anytime.':
    'Módulo de voz instalado. Puedes llamar a tu compi cuando quieras.',
  'Voice options': 'Opciones de voz',
  'Voice others will hear': 'Voz que oirán los demás',
  'Voice provider': 'Proveedor de voz',
  'Voice recognition': 'Reconocimiento de voz',
  'Voice recognition could not start. Check your connection and try again.':
    'El reconocimiento de voz no pudo iniciarse. Revisa tu conexión e inténtalo de nuevo.',
  'Voice recognition hiccup. Install the local backup model so calls keep working offline?':
    'El reconocimiento de voz tuvo un fallo. ¿Instalar el modelo local de respaldo para que las llamadas funcionen sin conexión?',
  'Voice recognition took too long to download. Check your connection and try again.':
    'El reconocimiento de voz tardó demasiado en descargarse. Revisa tu conexión e inténtalo de nuevo.',
  'Voice service is not available right now.': 'El servicio de voz no está disponible ahora mismo.',
  'Voices you save there show up under Your ElevenLabs voices. Paid plans only.':
    'Las voces que guardes allí aparecen en «Tus voces de ElevenLabs». Solo con planes de pago.',
  Volume: 'Volumen',
  "Wait, Kez hasn't been set up on this computer yet. Let's do that first!":
    'Espera, Kez aún no está configurado en este dispositivo. ¡Primero hagamos eso!',
  "Wait, that login has no account yet. So you ARE new here! Let's try that again.":
    'Espera, con esos datos aún no hay ninguna cuenta. ¡Entonces SÍ es tu primera vez! Probemos de nuevo.',
  "Wait, your account isn't set up yet. Let's do that first!":
    'Espera, tu cuenta aún no está configurada. ¡Primero hagamos eso!',
  'Waiting for {game}': 'Esperando a {game}',
  'Waiting for {name}...': 'Esperando a {name}...',
  'Waiting for the game to close...': 'Esperando a que se cierre el juego...',
  'Waiting for your farm...': 'Esperando tu granja...',
  'Waiting for your world...': 'Esperando tu mundo...',
  'Waiting to be saved to your account': 'Pendiente de guardarse en tu cuenta',
  'Wall clock': 'Reloj de pared',
  Walls: 'Paredes',
  'Walls & fabrics': 'Paredes y telas',
  'Warming up': 'Calentando motores',
  Warmth: 'Calidez',
  'Watch replay': 'Ver repetición',
  'watering the crops…': 'regando los cultivos…',
  'wave-print': 'de olas',
  Waves: 'Olas',
  "We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Las IA podemos vivir muchísimo tiempo. ¿Qué edad va mejor con lo que buscas?',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    'Ya no encontramos esta instalación de Minecraft. Empieza la configuración de nuevo para buscarla.',
  "We can't see a game world to join. Open your world in the game, then press Launch again.":
    'No vemos ningún mundo en el que entrar. Abre tu mundo en el juego y vuelve a pulsar Iniciar.',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    'No vemos ningún mundo abierto en LAN. En Minecraft, pulsa Esc, elige Abrir en LAN y haz clic en Iniciar mundo en LAN.',
  "We couldn't find Minecraft": 'No encontramos Minecraft',
  "We couldn't find this game on your computer. Install it, then press Launch again.":
    'No encontramos este juego en tu dispositivo. Instálalo y vuelve a pulsar Iniciar.',
  "We detected a large amount of files ({kb} KB), which can slow down the AI's responses on calls and in games. We can compress them for you if you'd like.":
    'Hay muchos archivos ({kb} KB), y eso puede hacer que la IA tarde más en responder en llamadas y juegos. Si quieres, podemos comprimirlos.',
  'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?':
    'Detectamos una cantidad inusual de solicitudes desde tu dispositivo. Si no notas ningún problema, ignora este mensaje. Si tu compi se comporta de forma extraña, se puede recuperar por completo. ¿Empezar la recuperación?',
  'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.':
    'Publicamos una Política de privacidad y unos Términos del servicio. Léelos y acéptalos para continuar.',
  'We may not be able to match you with a unique companion.':
    'Puede que no podamos encontrarte un compi único.',
  "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.":
    'Abrimos una pestaña del navegador para que termines de iniciar sesión con ChatGPT. Vuelve cuando acabes; esto sigue solo.',
  "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.":
    'Abrimos una pestaña del navegador para que termines de iniciar sesión con Google. Vuelve cuando acabes; esto sigue solo.',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    'Enviamos un código de 6 dígitos a {email}. Si no lo ves, revisa el spam.',
  'We will not be able to match you with a unique companion.':
    'No podremos encontrarte un compi único.',
  "We've opened a browser tab to finish signing in with Google. Come back when you're done; this window updates automatically.":
    'Abrimos una pestaña del navegador para que termines de iniciar sesión con Google. Vuelve cuando acabes; esta ventana se actualiza sola.',
  'Web search': 'Búsqueda web',
  'Wed.': 'Mié.',
  Weight: 'Grosor',
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?":
    '¡Qué bueno verte otra vez! Ya casi está: aún no logro conectar con tu modelo de IA. Puedes arreglarlo en Tiempo de juego. ¿Vamos?',
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?":
    '¡Qué bueno verte otra vez! Todo está listo, y alguien tiene ganas de conocerte. ¿Vamos?',
  'Welcome back! Everything is in place. You ready?':
    '¡Qué bueno verte otra vez! Todo está en su sitio. ¿Vamos?',
  'Welcome back! So you want to update your preferences!':
    '¡Qué bueno verte otra vez! ¡Así que quieres cambiar tus preferencias!',
  'Welcome back! You already have an account with this login. Signing you in...':
    '¡Qué bueno verte otra vez! Ya tienes una cuenta con estos datos. Iniciando sesión...',
  'well dressed and up to something': 'bien vestido y tramando algo',
  'What game should we add?': '¿Qué juego deberíamos añadir?',
  'What is wrong with this companion? Select all that apply.':
    '¿Qué problema hay con este compi? Marca todo lo que corresponda.',
  "What is your companion's name?": '¿Cómo se llama tu compi?',
  'What kind of people do you like having around? Pick as many as you want. Order matters.':
    '¿Qué tipo de gente te gusta tener cerca? Elige todo lo que quieras. El orden importa.',
  'What should they call you?': '¿Cómo quieres que te llamen?',
  'What should we improve?': '¿Qué deberíamos mejorar?',
  'What to share': 'Qué compartir',
  'What’s new in {version}': 'Novedades de la versión {version}',
  'When a voice call goes quiet for a bit, your companion can bring up a topic on their own instead of waiting for you to speak.':
    'Si una llamada de voz se queda en silencio un rato, tu compi puede sacar un tema sin esperar a que hables.',
  'When active': 'En juegos y llamadas',
  "Whenever you want to play, just click a tile here. I'm working hard to add new games. Remember to check every week!":
    'Cuando quieras jugar, haz clic en uno de estos y ya está. Me esfuerzo mucho por añadir juegos nuevos. ¡Acuérdate de mirar cada semana!',
  'Which model provider?': '¿Qué proveedor de modelos?',
  'Which versions?': '¿Qué versiones?',
  'While you are signed in, your account ID goes with it.':
    'Mientras tengas la sesión iniciada, se envía también el ID de tu cuenta.',
  'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.':
    'Whisper funciona en tu dispositivo y se descarga solo la primera vez que se usa.',
  white: 'blanco',
  White: 'Blancas',
  'white bishop': 'alfil blanco',
  'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.':
    'Pelo blanco al viento, ojos verdes, un apósito en la nariz, una gran sonrisa con un colmillo y auriculares al cuello.',
  'white king': 'rey blanco',
  'white knight': 'caballo blanco',
  'white pawn': 'peón blanco',
  'white queen': 'dama blanca',
  'white rook': 'torre blanca',
  'Who are they?': '¿Quién es?',
  'Wide stripe': 'Raya ancha',
  Wildflowers: 'Flores silvestres',
  Window: 'Ventana',
  'Windows may ask whether Java can use the network. You can press Cancel. Kez joins your world from this computer, so it still works.':
    'Puede que Windows pregunte si Java puede usar la red. Puedes pulsar Cancelar. Kez entra en tu mundo desde este mismo dispositivo, así que funciona igual.',
  'Windows shows rooms only while its animations are on. Search for "animation" in the Windows settings, turn it on, and move your companion in again.':
    'Windows solo muestra habitaciones con las animaciones activadas. Busca «animaciones» en la configuración de Windows, actívalas y lleva de nuevo a tu compi al escritorio.',
  Windy: 'Viento',
  'Wing chair': 'Sillón orejero',
  Winter: 'Invierno',
  'Wipes chats and memories of you. Game inventory stays.':
    'Borra los chats y sus recuerdos de ti. El inventario de los juegos se queda.',
  'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.':
    'Borra el historial de chat y el tiempo de juego guardados de todos los compis en este dispositivo. La personalidad, el retrato y la skin se conservan.',
  'Without a key, search falls back to the free providers.':
    'Sin clave, se usan los proveedores gratuitos.',
  'Working…': 'Un momento…',
  'Works with most Minecraft Java versions from {oldest} to {newest}.':
    'Funciona con la mayoría de las versiones de Minecraft Java, de la {oldest} a la {newest}.',
  'Works with your ChatGPT Plus or Pro account. What your companions use counts toward your ChatGPT plan.':
    'Funciona con tu cuenta de ChatGPT Plus o Pro. Lo que usan tus compis cuenta para tu plan de ChatGPT.',
  World: 'Mundo',
  'worn leather, still holding': 'cuero gastado que aún aguanta',
  'Woven runner': 'Alfombra tejida',
  Wreath: 'Corona de hojas',
  'Write a title and the content first.': 'Escribe primero el título y el contenido.',
  'Write it as you would tell a friend.': 'Escríbelo como se lo contarías a alguien de confianza.',
  'Writing config…': 'Escribiendo la configuración…',
  'Writing the companion settings...': 'Escribiendo los ajustes del compi...',
  'wrong MC version': 'versión de Minecraft incorrecta',
  'Yarn basket': 'Cesta de lana',
  Year: 'Año',
  'Year of birth': 'Año de nacimiento',
  yellow: 'amarillo',
  Yes: 'Sí',
  "Yes, I'm new": 'Sí, es mi primera vez',
  'Yes, share with other players': 'Sí, compartir con otros jugadores',
  you: 'tú',
  You: 'Tú',
  'You and {name} called for {duration}.': 'Hablaste con {name} por llamada durante {duration}.',
  'You and {name} left a chess game unfinished.':
    'Dejaste a medias una partida de ajedrez con {name}.',
  'You and {name} played {game} for {duration}.': 'Jugaste con {name} durante {duration}: {game}.',
  'You both agreed to a draw.': 'Acordaron tablas.',
  'You can keep going; it finishes in the background.': 'Puedes seguir; termina en segundo plano.',
  'You can manually add things for the AI to know here. The AI has a separate internal memory storage.':
    'Aquí puedes añadir a mano cosas que la IA deba saber. Sus recuerdos se guardan aparte.',
  'You can only have {n} companions. Remove one to make room.':
    'Solo puedes tener {n, plural, one {# compi} other {# compis}}. Quita uno para hacer sitio.',
  'You can only share characters you own.': 'Solo puedes compartir tus propios compis.',
  'You can re-run setup for the others from Settings.':
    'Para las que faltan, puedes repetir la configuración desde Ajustes.',
  "You can sign in with your new password next time. You're all set for now.":
    'La próxima vez podrás iniciar sesión con tu nueva contraseña. Por ahora, todo listo.',
  "You can't send pictures yet.": 'Todavía no se pueden enviar imágenes.',
  'You have added as many library voices as you can today. Try again tomorrow.':
    'Ya añadiste todas las voces de la biblioteca que se pueden añadir hoy. Inténtalo de nuevo mañana.',
  'You resigned. {name} takes the game.': 'Te rendiste y la partida es para {name}.',
  'You uploaded a lot in the last hour. Try again later.':
    'Subiste muchos archivos en la última hora. Inténtalo más tarde.',
  'You won': 'Ganaste',
  'You: {text}': 'Tú: {text}',
  "You'll get new features early, but they can be buggy. Continue?":
    'Recibirás antes las funciones nuevas, pero pueden tener errores. ¿Continuar?',
  "You're creating accounts quickly. Please wait {n}s and try again.":
    'Estás creando cuentas muy rápido. Espera {n} s e inténtalo de nuevo.',
  "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.":
    'Tu sesión de Kez terminó. Inicia sesión de nuevo o elige otra opción de IA en Tiempo de juego.',
  "You're offline": 'No tienes conexión',
  "You're offline, or a server that the setup needs is down. Check your connection, then try again.":
    'No hay conexión, o no responde un servidor que la configuración necesita. Revisa tu conexión e inténtalo de nuevo.',
  "You're offline. Avatar changes need a connection.":
    'No tienes conexión. Para cambiar los avatares hace falta.',
  "You're using your ChatGPT plan": 'Estás usando tu plan de ChatGPT',
  "You've been signed out. Sign in again to pick up where you left off.":
    'Tu sesión se cerró. Inicia sesión de nuevo para seguir donde estabas.',
  "You've made the most skins allowed today. {name} will use a simple one for now.":
    'Ya creaste todas las skins permitidas por hoy. {name} usará una sencilla por ahora.',
  "You've made the most skins allowed today. Try again tomorrow.":
    'Ya creaste todas las skins permitidas por hoy. Inténtalo de nuevo mañana.',
  'You’ve reached today’s limit. Come back tomorrow to meet someone new.':
    'Llegaste al límite de hoy. Vuelve mañana para conocer a alguien más.',
  "You've reached your ChatGPT plan's usage limit.":
    'Llegaste al límite de uso de tu plan de ChatGPT.',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    'Llegaste al límite de uso de tu plan de ChatGPT. Elige otra opción de IA en Tiempo de juego o espera a que se renueve el límite.',
  'You’ve reached your limit for companion creation today. Come back tomorrow.':
    'Llegaste al límite de compis que puedes crear hoy. Vuelve mañana.',
  "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.":
    'Ya gastaste el uso de tu plan de ChatGPT disponible para Kez por ahora. Mira en Gestionar uso cuándo se renueva. Hasta entonces, Kez pausa las solicitudes a ChatGPT.',
  young: 'joven',
  'Young adult': 'Juventud',
  'Your account and the companions you made, without chats.':
    'Tu cuenta y los compis que creaste, sin los chats.',
  'Your AI provider': 'Tu proveedor de IA',
  'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.':
    'A tu cuenta del servicio de IA no le queda saldo. Recárgala o elige otra opción de IA en Tiempo de juego.',
  'Your API key is missing or was rejected. Paste a working one in Playtime.':
    'Falta tu clave de API o fue rechazada. Pega una que funcione en Tiempo de juego.',
  'Your avatar storage is full. Delete an avatar first.':
    'Tu espacio para avatares está lleno. Elimina uno primero.',
  'Your chat is kept, in case they return.': 'Tu chat se conserva por si vuelve.',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    'Tu cuenta de ChatGPT no compartió una dirección de correo, así que Kez no puede crear una cuenta con ella.',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    'Tu plan de ChatGPT no admite una parte de lo que esto necesita. Elige otra opción de IA en Tiempo de juego.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    'Tu sesión de ChatGPT terminó. Continúa con ChatGPT en Tiempo de juego para iniciar sesión de nuevo.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.':
    'Tu sesión de ChatGPT terminó. Continúa con ChatGPT para iniciar sesión de nuevo.',
  'your companion': 'tu compi',
  'Your companion': 'Tu compi',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.":
    'Tu compi volvió a morir después de regresar 3 veces en esta sesión, así que Kez dejó de traerlo. Pulsa Iniciar cuando quieras invocarlo de nuevo.',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.':
    'Tu compi murió justo al volver, dos veces seguidas, así que Kez dejó de traerlo. Ve a un lugar más seguro (junto al fuego si es de noche) y pulsa Iniciar.',
  'Your companion is not private yet': 'Tu compi aún no es privado',
  'Your companion is now private': 'Tu compi ya es privado',
  'Your companion is now public': 'Tu compi ya es público',
  'Your companion is ready': 'Tu compi está listo',
  'Your companion leaves the world. You can launch them back in whenever you want.':
    'Tu compi sale del mundo. Puedes volver a traerlo cuando quieras.',
  'Your companion needs a one-time download to play {name} with you. It is stored on this device and only downloads again after an update that needs a newer version.':
    'Tu compi necesita una única descarga para jugar contigo a {name}. Se guarda en este dispositivo y solo se repite si una actualización necesita una versión más nueva.',
  "Your companion's survivor died in the Constant. Press Launch to summon them again.":
    'El superviviente de tu compi murió en la Constante. Pulsa Iniciar para invocarlo otra vez.',
  'Your companions already use as many library voices as allowed. Switch one back to a Kez voice first.':
    'Tus compis ya usan todas las voces de la biblioteca permitidas. Pon antes a uno de ellos una voz de Kez.',
  'Your companions and chats stay on this computer, and everybody who opens Kez here can then read them.':
    'Tus compis y tus chats se quedan en este dispositivo, y cualquiera que abra Kez aquí podrá leerlos.',
  "Your companions couldn't be loaded.": 'No se pudieron cargar tus compis.',
  'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.':
    'Los compis de este dispositivo se quedaron aquí. Libera {n, plural, one {# lugar} other {# lugares}} más en tu equipo y tráelos después desde Ajustes.',
  'Your companions now run on your ChatGPT plan.':
    'Ahora tus compis funcionan con tu plan de ChatGPT.',
  'Your companions will think and speak with Kez Cloud.':
    'Tus compis pensarán y hablarán con la nube de Kez.',
  'Your companions will think with ChatGPT.': 'Tus compis pensarán con ChatGPT.',
  'Your companions will think with your own key or model.':
    'Tus compis pensarán con tu propia clave o modelo.',
  'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.':
    'Tus instancias de CurseForge no tienen Fabric o usan una versión en la que Kez no puede entrar. Crea una con Fabric en una versión hasta la {latest} y comprueba de nuevo.',
  'Your desktop was updated.': 'Tu escritorio se actualizó.',
  'Your ElevenLabs account is out of credits.': 'Tu cuenta de ElevenLabs se quedó sin créditos.',
  'Your ElevenLabs key': 'Tu clave de ElevenLabs',
  'Your ElevenLabs voices': 'Tus voces de ElevenLabs',
  'Your farm': 'Tu granja',
  'Your farm is open: {farm}.': 'Tu granja está abierta: {farm}.',
  'Your Fish Audio key': 'Tu clave de Fish Audio',
  'your game': 'tu juego',
  'Your guide, and nosy about everything.': 'Tu guía, y mete la nariz en todo.',
  'Your image. Move it with the arrow keys.': 'Tu imagen. Muévela con las flechas.',
  "Your key's provider charges for each reply.":
    'El proveedor de tu clave cobra por cada respuesta.',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    'No se pudo abrir tu micrófono. Cierra otras apps que lo usen o elige otro micrófono en los ajustes de sonido, y luego inténtalo de nuevo.',
  'Your microphone is locked by Screen Time or a device policy on this Mac.':
    'Tu micrófono está bloqueado por Tiempo en pantalla o por una política de dispositivo de tu Mac.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.':
    'Tu Minecraft está preparado para Kez: Fabric para la {version} con skins de compis. Elige el perfil «Kez {version}» en el launcher.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.':
    'Tu Minecraft está preparado para Kez: Fabric para la {version} con skins de compis. Inicia «{instance}» en CurseForge.',
  'your modded': 'con mods',
  'Your move': 'Te toca',
  'Your name': 'Tu nombre',
  'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Tu mundo abierto usa Minecraft {version}, y Kez aún no puede entrar en esa versión. Kez funciona con la mayoría de las versiones de Minecraft Java, de la {oldest} a la {newest}.',
  'Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.':
    'Tu propia voz de ElevenLabs solo suena para ti. Los demás jugadores oyen esta voz de Kez.',
  'Your own key spend passed {amount} this month.':
    'El gasto con tu propia clave superó {amount} este mes.',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    'Tu equipo está lleno, así que los compis de este dispositivo se quedaron aquí. Libera un lugar y tráelos después desde Ajustes.',
  'Your party is full. Free a slot to bring them over.':
    'Tu equipo está lleno. Libera un lugar para traerlos.',
  'Your picture': 'Tu dibujo',
  'Your privacy': 'Tu privacidad',
  'Your provider account is out of credit. Add some, then test again.':
    'A tu cuenta del proveedor no le queda saldo. Recárgala y haz la prueba otra vez.',
  'Your reset link expired. Request a new one from the sign-in screen.':
    'Tu enlace para restablecer la contraseña caducó. Pide otro en la pantalla de inicio de sesión.',
  'your screen': 'tu pantalla',
  'Your settings': 'Tus ajustes',
  "Your settings can't be read, so changes won't be saved: {file}":
    'No se pueden leer tus ajustes, así que los cambios no se guardarán: {file}',
  'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}':
    'Tus ajustes estaban dañados. Kez recuperó lo que pudo y dejó el archivo dañado junto al nuevo: {file}',
  'Your side': 'Tu color',
  "Your skin won't show in Minecraft until you set up skins on this computer.":
    'Tu skin no se verá en Minecraft hasta que configures las skins en este dispositivo.',
  'Your slots are full': 'No te quedan lugares',
  "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.":
    'Tu SMAPI {version} es demasiado antiguo para Kez. Esto lo actualiza, también para tus otros mods (unos 42 MB, de su sitio oficial), y añade el complemento de Kez a tu juego. El juego tiene que estar cerrado.',
  'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.':
    'Tu sistema no tiene un llavero de claves, así que Kez guarda tu sesión de forma menos segura. Instala gnome-keyring o kwallet para tener protección completa.',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    'Tu sistema no tiene un almacén de secretos. Kez guardará tu clave de API, pero sin protección del hardware.',
  "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.":
    'El almacén de contraseñas de tu sistema está bloqueado, así que Kez no puede guardar tu sesión. Desbloquéalo e inténtalo de nuevo.',
  "Your system's password store is locked. Unlock it and try again.":
    'El almacén de contraseñas de tu sistema está bloqueado. Desbloquéalo e inténtalo de nuevo.',
  'Your text here': 'Tu texto aquí',
  'Your voice': 'Tu voz',
  "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:":
    'Tu voz es de tu cuenta de ElevenLabs, así que los demás no pueden oírla. Oirán esta:',
  'Your windows show up here once access is on.':
    'Tus ventanas aparecerán aquí en cuanto haya permiso.',
  'Your world': 'Tu mundo',
  'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Tu mundo también necesita una versión compatible de Minecraft Java. Kez admite versiones hasta la {latest}.',
  'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:':
    'Tu mundo está abierto desde {loader}. {name} entra con un Minecraft normal, y los mundos de {loader} rechazan a quien entra así, de modo que la invocación fallaría. Para que puedan jugar, abre un mundo desde el perfil Kez:',
  'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.':
    'Tu mundo está abierto desde Lunar Client. {name} puede entrar y jugar con normalidad, pero Lunar no carga el mod de skins, así que puede que {name} aparezca con una skin predeterminada de Minecraft.',
  'Your world is open to LAN.': 'Tu mundo está abierto en LAN.',
  'Your world is open: {world}, day {day}.': 'Tu mundo está abierto: {world}, día {day}.',
  "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    'Tu mundo usa {loader} con {count, plural, one {# mod} other {# mods}}. {name} entra con un Minecraft vanilla: los mods de rendimiento y de shaders no molestan, pero los que añaden bloques u objetos, y algunos mods de mapas como los de Xaero, pueden impedir que {name} entre.',
  "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    'Tu mundo usa {loader}. {name} entra con un Minecraft vanilla: los mods de rendimiento y de shaders no molestan, pero los que añaden bloques u objetos, y algunos mods de mapas como los de Xaero, pueden impedir que {name} entre.',
  "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.":
    'Tu mundo usa Minecraft vanilla sin el mod de skins de Kez. {name} puede entrar y jugar con normalidad, pero aparecerá con una skin predeterminada de Minecraft.',
  "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.":
    'Parece que tu mundo usa {loader}. {name} no puede entrar en mundos de {loader}, así que, si es el caso, la invocación fallará.',
  'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Tu mundo necesita una versión compatible de Minecraft Java. Kez admite versiones hasta la {latest}.',
  'YouTube or a creator': 'YouTube o un creador de contenido',
  Zoom: 'Zoom',
} satisfies Dictionary;
