import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. `npm run english add` inserts new texts.
  '..': '..',
  '.md, .txt, .text, .docx (max 512 KB each)': '.md, .txt, .text, .docx (max 512 KB ciascuno)',
  '"{name}"': '«{name}»',
  '"{name}" contains no readable text.': '«{name}» non contiene testo leggibile.',
  '"{name}" does not look like readable text. Save it as UTF-8 and try again.':
    '«{name}» non sembra testo leggibile. Salvalo in UTF-8 e riprova.',
  '"{name}" is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.':
    '«{name}» è un vecchio file .doc, che non si può leggere in modo affidabile. Salvalo come .txt, .md o .docx e riprova.',
  '"{name}" is empty.': '«{name}» è vuoto.',
  '"{name}" is larger than 512 KB. Save it as .txt and try again.':
    '«{name}» supera i 512 KB. Salvalo come .txt e riprova.',
  '"{name}" is larger than 512 KB. Split it into smaller files and try again.':
    '«{name}» supera i 512 KB. Dividilo in file più piccoli e riprova.',
  '"{name}" is not a supported type. Upload .md, .txt, .text, or .docx files.':
    '«{name}» è di un tipo non supportato. Carica file .md, .txt, .text o .docx.',
  '"{name}" looks like a binary file, not text. Save it as .txt or .md and try again.':
    '«{name}» sembra un file binario, non di testo. Salvalo come .txt o .md e riprova.',
  '[{name} has no voice, their words appear here]':
    '[{name} non ha una voce, le sue parole compaiono qui]',
  '[Kez voices are unavailable right now, using voices on this device]':
    '[le voci Kez non sono disponibili in questo momento, si usano quelle di questo dispositivo]',
  '[listening on this device, ElevenLabs does not let your key recognize speech]':
    '[ti ascolta questo dispositivo, ElevenLabs non permette alla tua chiave di riconoscere la voce]',
  '[listening on this device, ElevenLabs rejected your key]':
    '[ti ascolta questo dispositivo, ElevenLabs ha rifiutato la tua chiave]',
  '[listening on this device, online speech recognition is not available right now]':
    '[ti ascolta questo dispositivo, il riconoscimento vocale online non è disponibile al momento]',
  '[listening on this device, your ElevenLabs account is out of credits]':
    '[ti ascolta questo dispositivo, il tuo account ElevenLabs ha esaurito i crediti]',
  '[no connection: you can be heard once it is back]':
    '[nessuna connessione: ti sentiranno appena torna]',
  '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]':
    '[nessuna voce su questo dispositivo parla questa lingua, scegli le voci Kez o la tua chiave ElevenLabs in Tempo di gioco]',
  '[nobody can hear you now, but you can write]': '[adesso nessuno può sentirti, ma puoi scrivere]',
  '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]':
    '[parla con una voce Kez, aggiungi la tua chiave ElevenLabs in Tempo di gioco per sentire la sua]',
  '[speaking with a Kez voice, ElevenLabs does not let your key make speech]':
    '[parla con una voce Kez, ElevenLabs non permette alla tua chiave di generare voce]',
  '[speaking with a Kez voice, ElevenLabs rejected your key]':
    '[parla con una voce Kez, ElevenLabs ha rifiutato la tua chiave]',
  '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]':
    '[parla con una voce Kez, la sua voce non è più nel tuo account ElevenLabs]',
  '[speaking with a Kez voice, your ElevenLabs account is out of credits]':
    '[parla con una voce Kez, il tuo account ElevenLabs ha esaurito i crediti]',
  '[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]':
    '[parla con una voce Kez, il tuo piano ElevenLabs non può usare la sua]',
  '[spoken with a Kez voice, add your Fish Audio key in Playtime]':
    '[parla con una voce Kez, aggiungi la tua chiave Fish Audio in Tempo di gioco]',
  '[spoken with a Kez voice, Fish Audio could not speak this line]':
    '[parla con una voce Kez, Fish Audio non è riuscito a dire questa battuta]',
  '[spoken with a similar Kez voice, their Voice Library voice is no longer available]':
    '[parla con una voce Kez simile, la sua voce della Voice Library non è più disponibile]',
  '[spoken with a similar voice, ElevenLabs no longer has theirs]':
    '[parla con una voce simile, ElevenLabs non ha più la sua]',
  '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]':
    '[parla con la voce cinese, scarica il pacchetto vocale inglese in Tempo di gioco per un risultato migliore]',
  '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]':
    '[parla con la voce inglese, scarica il pacchetto vocale cinese in Tempo di gioco per un risultato migliore]',
  '[spoken with the Fast voice, add your Fish Audio key in Playtime]':
    '[parla con la voce Veloce, aggiungi la tua chiave Fish Audio in Tempo di gioco]',
  '[spoken with the Fast voice, download the Kokoro voice pack in Playtime]':
    '[parla con la voce Veloce, scarica il pacchetto vocale Kokoro in Tempo di gioco]',
  '[spoken with the Fast voice, Fish Audio could not be reached]':
    '[parla con la voce Veloce, Fish Audio non è raggiungibile]',
  '[spoken with the Fast voice, Fish Audio could not speak this line]':
    '[parla con la voce Veloce, Fish Audio non è riuscito a dire questa battuta]',
  '[spoken with the Fast voice, Fish Audio is busy right now]':
    '[parla con la voce Veloce, Fish Audio è sovraccarico in questo momento]',
  '[spoken with the Fast voice, Fish Audio rejected your key]':
    '[parla con la voce Veloce, Fish Audio ha rifiutato la tua chiave]',
  '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]':
    '[parla con la voce Veloce, il modello gratuito di Fish Audio potrebbe non esserci più, o il tuo account non ha credito]',
  '[spoken with the Fast voice, the Fish Audio voice was not found]':
    '[parla con la voce Veloce, la voce di Fish Audio non è stata trovata]',
  '[spoken with the Fast voice, the Kokoro voice could not load]':
    '[parla con la voce Veloce, la voce Kokoro non si è caricata]',
  '[this voice does not speak this language, choose Kokoro in Playtime]':
    '[questa voce non parla questa lingua, scegli Kokoro in Tempo di gioco]',
  '[voice paused, too many requests right now]':
    '[voce in pausa, troppe richieste in questo momento]',
  '[voice paused, your ElevenLabs account is out of credits]':
    '[voce in pausa, il tuo account ElevenLabs ha esaurito i crediti]',
  '[voice unavailable right now]': '[voce non disponibile in questo momento]',
  '[voice unavailable, add your ElevenLabs key or download a voice in Playtime]':
    '[voce non disponibile, aggiungi la tua chiave ElevenLabs o scarica una voce in Tempo di gioco]',
  '[voice unavailable, download the Chinese voice pack in Playtime]':
    '[voce non disponibile, scarica il pacchetto vocale cinese in Tempo di gioco]',
  '[voice unavailable, download the English voice pack in Playtime]':
    '[voce non disponibile, scarica il pacchetto vocale inglese in Tempo di gioco]',
  '[voice unavailable, download the Kokoro voice pack in Playtime]':
    '[voce non disponibile, scarica il pacchetto vocale Kokoro in Tempo di gioco]',
  '[voice unavailable, download the local voice pack in Playtime]':
    '[voce non disponibile, scarica il pacchetto vocale locale in Tempo di gioco]',
  '[voice unavailable, ElevenLabs does not let your key make speech]':
    '[voce non disponibile, ElevenLabs non permette alla tua chiave di generare voce]',
  '[voice unavailable, ElevenLabs rejected your key]':
    '[voce non disponibile, ElevenLabs ha rifiutato la tua chiave]',
  '[voice unavailable, free ElevenLabs plans cannot use this voice]':
    '[voce non disponibile, i piani gratuiti di ElevenLabs non possono usarla]',
  '[voice unavailable, local speech cannot run on this install]':
    '[voce non disponibile, la sintesi vocale locale non funziona su questa installazione]',
  '[voice unavailable, sign in to hear them]': '[voce non disponibile, accedi per ascoltarla]',
  '[voice unavailable, this voice is not in your ElevenLabs library]':
    '[voce non disponibile, non è nella tua libreria ElevenLabs]',
  '[you can be heard again]': '[ora la tua voce si sente di nuovo]',
  "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.":
    '{attempted} vuole entrare come {username}, ma {conflict} è già nel mondo con quel nome. Minecraft non permette a due giocatori di avere lo stesso nome utente.',
  '{colour} {pattern}': '{colour} {pattern}',
  '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}':
    '{count, plural, =0 {Porta in questo account ciò che avevi già configurato, o ricomincia da capo.} one {Prima dell’accesso hai preparato 1 personaggio. Portalo in questo account, con le memorie che avete in comune, o ricomincia da capo.} other {Prima dell’accesso hai preparato # personaggi. Portali in questo account, con le memorie che avete in comune, o ricomincia da capo.}}',
  '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.':
    '{count, plural, =0 {Su questo computer ci sono memorie di personaggi di prima del tuo accesso. Aggiungerle a questo account?} one {Su questo computer c’è 1 personaggio di prima del tuo accesso. Aggiungerlo a questo account, con la sua memoria?} other {Su questo computer ci sono # personaggi di prima del tuo accesso. Aggiungerli a questo account, con le loro memorie?}} Se un personaggio è già nel tuo account, restano le modifiche più recenti.',
  '{count, plural, one {Linked 1 mod.} other {Linked # mods.}}':
    '{count, plural, one {Collegata 1 mod.} other {Collegate # mod.}}',
  '{count, plural, one {Linked 1 mod} other {Linked # mods}}, excluded {excluded}.':
    '{count, plural, one {Collegata 1 mod} other {Collegate # mod}}; escluse: {excluded}.',
  "{count, plural, one {One install} other {# installs}} couldn't finish":
    '{count, plural, one {Un’installazione non è stata completata} other {# installazioni non sono state completate}}',
  '{count} playing': '{count} in gioco',
  '{from} is still running. End it and start {to}?':
    'Ancora in corso: {from}. Vuoi terminare e avviare {to}?',
  '{from} to {to}': 'Da {from} a {to}',
  '{game} already works in Kez': '{game} funziona già in Kez',
  '{game} dashboard': 'Pannello di {game}',
  '{game} is still running.': 'Ancora in corso: {game}.',
  '{game} setup steps': 'Passaggi per configurare {game}',
  '{h}h {m}m': '{h} h {m} min',
  '{look} {thing}': '{thing} ({look})',
  '{model} (no vision)': '{model} (non vede immagini)',
  '{n, plural, one {{names} is around.} other {{names} are around.}}':
    '{n, plural, one {{names} è nei paraggi.} other {{names} sono nei paraggi.}}',
  '{n, plural, one {# character left} other {# characters left}}':
    '{n, plural, one {# carattere rimasto} other {# caratteri rimasti}}',
  '{n, plural, one {# character too many} other {# characters too many}}':
    '{n, plural, one {# carattere di troppo} other {# caratteri di troppo}}',
  '{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}':
    '{n, plural, one {# elemento, {kb} KB in totale} other {# elementi, {kb} KB in totale}}',
  '{n, plural, one {# entry} other {# entries}}':
    '{n, plural, one {# elemento} other {# elementi}}',
  '{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}':
    '{n, plural, one {# file, {kb} KB in totale} other {# file, {kb} KB in totale}}',
  '{n, plural, one {# hour} other {# hours}}': '{n, plural, one {# ora} other {# ore}}',
  '{n, plural, one {# minute} other {# minutes}}': '{n, plural, one {# minuto} other {# minuti}}',
  '{n, plural, one {# regeneration left} other {# regenerations left}}':
    '{n, plural, one {# rigenerazione rimasta} other {# rigenerazioni rimaste}}',
  '{n, plural, one {# reply} other {# replies}}':
    '{n, plural, one {# risposta} other {# risposte}}',
  '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.':
    '{n, plural, one {Con questa usi l’ultima rigenerazione.} other {Con questa usi una delle # rigenerazioni.}} L’immagine attuale viene conservata.',
  '{n} KB': '{n} KB',
  '{n} left': 'Ne restano {n}',
  '{n}h': '{n} h',
  '{n}m': '{n} min',
  '{n}s': '{n} s',
  '{name} answers after your move.': '{name} risponde dopo la tua mossa.',
  '{name} can move onto your desktop and live on your wallpaper.':
    '{name} può trasferirsi sul tuo desktop e vivere sul tuo sfondo.',
  '{name} comes back after a restart.': '{name} torna dopo un riavvio.',
  '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.':
    '{name} non può entrare in questo mondo. Usa {loader} con altre mod, e alcune lasciano entrare solo chi le ha installate.',
  "{name} couldn't join {game}": '{name} non riesce a entrare in {game}',
  "{name} couldn't join because no open LAN world was found. To fix it:":
    '{name} non può entrare: non c’è nessun mondo aperto in LAN. Per risolvere:',
  "{name} couldn't join.": '{name} non può entrare.',
  '{name} details': 'Dettagli di {name}',
  '{name} draws first, you guess. Then it is your turn. One quick round.':
    'Prima disegna {name} e tu indovini. Poi tocca a te. Un round veloce.',
  '{name} Farm, {season} {day}': 'Fattoria {name}, {season}, giorno {day}',
  '{name} forfeited the game.': '{name} ha abbandonato la partita.',
  '{name} full art': 'Illustrazione completa di {name}',
  "{name} gets a room there that you can decorate together. Let's go see!":
    'Lì {name} avrà una stanza che potete arredare insieme. Andiamo a vedere!',
  '{name} hit an error: {message}. The other installs are ready. You can re-run setup for this one later from Settings.':
    'Errore in {name}: {message}. Le altre installazioni sono pronte. Per questa puoi ripetere la configurazione più tardi dalle Impostazioni.',
  '{name} hit an error: {message}. You can re-run setup later from Settings.':
    'Errore in {name}: {message}. Puoi ripetere la configurazione più tardi dalle Impostazioni.',
  "{name} in Don't Starve Together": "{name} in Don't Starve Together",
  '{name} in Minecraft': '{name} in Minecraft',
  '{name} in Stardew Valley': '{name} in Stardew Valley',
  '{name} is choosing a survivor...': '{name} sta scegliendo un sopravvissuto...',
  '{name} is drawing': '{name} sta disegnando',
  '{name} is in {game}': '{name} è in {game}',
  '{name} is in your Minecraft world right now. End that session first.':
    '{name} è nel tuo mondo di Minecraft in questo momento. Prima termina quella sessione.',
  '{name} is no longer in {game}': '{name} non è più in {game}',
  '{name} is no longer in the World.': '{name} non è più in Mondo.',
  '{name} is part of your wallpaper, so open windows cover the room.':
    '{name} fa parte del tuo sfondo, quindi le finestre aperte coprono la stanza.',
  '{name} is paused, and answers once you press Pause again.':
    '{name} è in pausa e risponderà quando premi di nuovo Pausa.',
  '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?':
    '{name} sta giocando in un mondo di {game} in questo momento. Vuoi disconnettere il personaggio dal mondo per iniziare una partita a scacchi?',
  '{name} is taking longer than usual…': '{name} ci sta mettendo più del solito…',
  '{name} is thinking…': '{name} sta pensando…',
  '{name} is typing…': '{name} sta scrivendo…',
  '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.':
    '{name} entra davvero nel tuo mondo di Minecraft: cammina al tuo fianco, scava, costruisce e chiacchiera mentre esplorate insieme.',
  '{name} lives on your desktop now': 'Ora {name} vive sul tuo desktop',
  '{name} needs a picture before Kez can make their skin.':
    '{name} ha bisogno di un’immagine prima che Kez possa creare la sua skin.',
  '{name} offers a draw': '{name} propone la patta',
  '{name} reads only the first {kb} KB. Shorten or delete something to make room.':
    '{name} legge solo i primi {kb} KB. Accorcia o elimina qualcosa per fare spazio.',
  '{name} sees your screen': '{name} vede il tuo schermo',
  '{name} support download, {pct} percent': 'Download del supporto per {name}, {pct} percento',
  '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.':
    '{name} usa un’immagine personalizzata, che qui potrebbe non rendere al meglio. I personaggi creati in Kez funzionano meglio.',
  '{name} wants to play as {survivor}.': '{name} vuole giocare nei panni di {survivor}.',
  '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.':
    'È stato Kez a risvegliare {name}, quindi aspetto, voce e personalità restano quelli scelti allora. Nei personaggi che crei tu puoi cambiare tutto.',
  '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.':
    'Questo mondo ha respinto {name}. Usa Forge o NeoForge, e lascia entrare solo chi ha installato le stesse mod.',
  '{name} wears a simple skin for now. Sign in to have a better one made.':
    'Per ora {name} ha una skin semplice. Accedi per crearne una migliore.',
  '{name} will appear as "{ingame}" next to you.': '{name} comparirà accanto a te come «{ingame}».',
  '{name} will be released from your party. Their memories stay with them.':
    '{name} lascerà il tuo gruppo. La sua memoria resta con il personaggio.',
  '{name} will play as {survivor}.': '{name} giocherà nei panni di {survivor}.',
  '{name} won': 'Ha vinto {name}',
  '{name}, {count} expressions':
    '{name}, {count, plural, one {# espressione} other {# espressioni}}',
  '{name}, {date}, {minutes} minutes, {count} messages':
    '{name}, {date}, {minutes, plural, one {# minuto} other {# minuti}}, {count, plural, one {# messaggio} other {# messaggi}}',
  '{name}, layered rig': '{name}, rig a livelli',
  '{name}, on a call': '{name}, in chiamata',
  '{name}, playing a game': '{name}, in gioco',
  "{name}'s author has renamed them.": 'Chi ha creato {name} ha cambiato il suo nome.',
  "{name}'s inventory": 'Inventario di {name}',
  "{name}'s knowledge": 'Conoscenze di {name}',
  "{name}'s move": 'Tocca a {name}',
  "{name}'s player model": 'Modello del giocatore: {name}',
  "{name}'s room": 'Stanza di {name}',
  '{open}/{max} slots open': '{open}/{max} posti liberi',
  '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.':
    'Anche {other} entra come «{name}». In un mondo, due personaggi con lo stesso nome nel gioco condividono inventario e posizione: se li connetti uno dopo l’altro, il secondo eredita oggetti e posto del primo. Dai a uno dei due un nome diverso per tenerli separati.',
  "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.":
    "{other} è già in questo mondo. In Don't Starve Together c’è posto per un solo personaggio alla volta, quindi prima disconnetti {other}.",
  '{other} moves out first. One companion lives on the desktop at a time.':
    'Prima {other} lascia il posto. Sul desktop vive un solo personaggio alla volta.',
  '{pct}%': '{pct}%',
  '{piece} from {square}': '{piece} da {square}',
  '{piece} takes on {square}': '{piece} cattura in {square}',
  '{piece} to {square}': '{piece} in {square}',
  '{provider} does not support your region.': '{provider} non è disponibile nella tua regione.',
  '{received} of {total}': '{received} di {total}',
  '{replies} this week': '{replies} questa settimana',
  '{season}, year {year}': '{season}, anno {year}',
  '{temp} degrees': '{temp} gradi',
  '{thing} added': '{thing}: aggiunto',
  '{thing} is larger': '{thing}: più grande',
  '{thing} is smaller': '{thing}: più piccolo',
  '{thing} moved down': '{thing}: più in basso',
  '{thing} moved left': '{thing}: più a sinistra',
  '{thing} moved right': '{thing}: più a destra',
  '{thing} moved up': '{thing}: più in alto',
  '{thing} removed': '{thing}: rimosso',
  '{thing} turned around': '{thing}: girato',
  '{value} percent': '{value} percento',
  '{version} (set up)': '{version} (configurata)',
  '{voice}, pitch {pitch}': '{voice}, tono {pitch}',
  '{why} Your changes are saved, and Kez will keep trying.':
    '{why} Le modifiche sono salvate e Kez continua a provare.',
  '{why} Your changes are saved. Turn Public on to share this companion again.':
    '{why} Le modifiche sono salvate. Attiva «Pubblico» per condividere di nuovo questo personaggio.',
  '{x} from the left, {y} from the top': '{x} da sinistra, {y} dall’alto',
  '+{n} tokens not priced': '+{n} token senza prezzo',
  '24-hour': '24 ore',
  '3D': '3D',
  '400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.':
    '400 conosce appena le regole; 900 amatoriale; 1400 da circolo; 2000 temibile.',
  'a blanket and a plate of something': 'una coperta e un piatto di qualcosa di buono',
  "A blurb other players read on your companion's page. The AI never sees this; it's just for humans browsing.":
    'Due righe che gli altri giocatori leggono sulla pagina del tuo personaggio. L’IA non le vede mai: sono solo per chi sfoglia.',
  'a bright trickster on a table': 'un burlone allegro in piedi sul tavolo',
  'a camp at the edge of a forest': 'un accampamento ai margini di un bosco',
  'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.':
    'Una classica partita a scacchi contro {name}, direttamente nella chat. Senza limiti di tempo, quindi pensaci pure con calma.',
  'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.':
    'Una nuvola di ricci scuri, occhiali tondi dorati, un sorriso sereno e una sciarpa gialla su un maglione verde.',
  "A companion is missing because its file can't be read. Your chat is safe.":
    'Manca un personaggio: il suo file non si può leggere. La vostra chat è al sicuro.',
  "A companion's memories can't be read: {file}":
    'La memoria di un personaggio non si può leggere: {file}',
  'a crackling old wit': 'un vecchio arguto dalla voce scoppiettante',
  'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.':
    'Una segnalazione di arresto anomalo è stata inviata automaticamente e lavoreremo a una soluzione. Puoi disattivare le segnalazioni nelle Impostazioni.',
  'a few seconds': 'qualche secondo',
  'A friend': 'Amici',
  'a grandfather who reads aloud': 'un nonno che legge ad alta voce',
  'A hand-drawn crown': 'Una corona disegnata a mano',
  'A hand-drawn horse': 'Un cavallo disegnato a mano',
  'A hand-drawn shrimp': 'Un gambero disegnato a mano',
  'a happy crackle': 'un allegro scoppiettio',
  'a heavy door that closes softly': 'una porta pesante che si chiude piano',
  'a hoarse mate with time for you': 'un amico rauco che ha tempo per te',
  'A hosted world': 'Un mondo ospitato da te',
  'A Kez voice': 'Una voce Kez',
  'A Kez-ready Minecraft': 'Un Minecraft pronto per Kez',
  'a little imp with perfect timing': 'un diavoletto dal tempismo perfetto',
  'a mod loader': 'un mod loader',
  "A newer version of Kez's helper is ready. macOS needs your OK once to add it.":
    'È pronta una versione più recente dell’assistente di Kez. macOS ha bisogno del tuo OK una volta per aggiungerla.',
  "A part of Kez doesn't match this computer. Install Kez again to fix it.":
    'Una parte di Kez non è adatta a questo computer. Installa di nuovo Kez per risolvere.',
  'A partner in crime': 'Qualcuno con cui combinarne di tutti i colori',
  'a plain background with no room yet': 'uno sfondo semplice, ancora senza stanza',
  'a porch, a drink and a good story': 'una veranda, un bicchiere e una bella storia',
  'A public companion needs at least one public avatar.':
    'Un personaggio pubblico ha bisogno di almeno un avatar pubblico.',
  'A quiet co-working session. {name} keeps you company while you get things done.':
    'Una tranquilla sessione di lavoro in compagnia. {name} ti sta accanto mentre porti a termine le tue cose.',
  'a quiet prince with a long memory': 'un principe silenzioso dalla memoria di ferro',
  'a scratchy grin, always a step ahead': 'un ghigno graffiante, sempre un passo avanti',
  "a ship's horn with manners": 'una sirena di nave con le buone maniere',
  "A short description; the model expands it into the companion's voice and behavior.":
    'Una breve descrizione: il modello ne ricava la voce e il comportamento del personaggio.',
  'a showman halfway through the trick': 'un prestigiatore a metà del trucco',
  'a smile that knows something': 'un sorriso che la sa lunga',
  'a statesman on his day off': 'uno statista nel giorno libero',
  'A world open to LAN': 'Un mondo aperto in LAN',
  'A–Z': 'A–Z',
  "Aaaand we're done! By the way, you can always change these later in the app.":
    'Eeee abbiamo finito! Comunque le risposte puoi sempre cambiarle più tardi nell’app.',
  'Abigail, her ghost sister, fights beside her (summon with the flower); sanity drains slower in the dark (0.75x).':
    'Abigail, la sorella fantasma, combatte al suo fianco (il fiore serve a evocarla); al buio perde senno più lentamente (0,75x).',
  About: 'Informazioni',
  'About {name}': 'Informazioni su {name}',
  'About 40 MB': 'Circa 40 MB',
  'About call captions': 'Informazioni sui sottotitoli delle chiamate',
  'About conversation starters': 'Informazioni su «Attacca discorso»',
  'About custom backgrounds': 'Informazioni sugli sfondi personalizzati',
  'About custom skins': 'Informazioni sulle skin personalizzate',
  'About Expand my prompt': 'Informazioni su Sviluppa il mio prompt',
  'About experimental updates': 'Informazioni sugli aggiornamenti sperimentali',
  'About opening Kez at login': 'Informazioni sull’apertura di Kez al login',
  'About realistic typing': 'Informazioni sulla scrittura realistica',
  'About search providers': 'Informazioni sui fornitori di ricerca',
  'About showing the avatar in screen recordings':
    'Informazioni sull’avatar nelle registrazioni dello schermo',
  'About Steam achievements': 'Informazioni sugli achievement di Steam',
  'About the app language': 'Informazioni sulla lingua dell’app',
  'About the avatar': 'Informazioni sull’avatar',
  'About the ChatGPT plan': 'Informazioni sul piano ChatGPT',
  'About the companion mod': 'Informazioni sulla mod del personaggio',
  'About the developer console': 'Informazioni sulla console per sviluppatori',
  'About the ElevenLabs key': 'Informazioni sulla chiave ElevenLabs',
  'About the spend alert': 'Informazioni sull’avviso di spesa',
  'About usage analytics': 'Informazioni sulle statistiche di utilizzo',
  'About visual gameplay': 'Informazioni sulla vista nel gioco',
  Accept: 'Accetta',
  'Accept and continue': 'Accetta e continua',
  'Accepting…': 'Conferma in corso…',
  'according to {name}, this is {a} {word}.': 'secondo {name}, questo è: {word}.',
  Account: 'Account',
  'Account ID': 'ID account',
  'Account scheduled for deletion. Signing you out…':
    'Account in attesa di eliminazione. Uscita in corso…',
  Acorn: 'Ghianda',
  active: 'attivo',
  Add: 'Aggiungi',
  'Add a card image?': 'Aggiungere un’immagine della scheda?',
  'Add a companion': 'Aggiungi un personaggio',
  'Add a companion to the call': 'Aggiungi un personaggio alla chiamata',
  'Add a few small things, then drag them where you like.':
    'Aggiungi qualche piccolo oggetto, poi trascinalo dove ti piace.',
  'Add account': 'Aggiungi account',
  'Add furniture': 'Aggiungi i mobili',
  'Add image': 'Nuova immagine',
  'Add key': 'Aggiungi chiave',
  "Add Kez's helper": 'Aggiungi l’assistente di Kez',
  "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.":
    'Aggiungi l’assistente di Kez. È una piccola mod lato server che permette al tuo personaggio di entrare nei mondi che ospiti. Agli amici che entrano non serve nulla.',
  'Add model': 'Nuovo modello',
  'Add profile picture': 'Aggiungi immagine del profilo',
  'Add text context': 'Aggiungi testo',
  'Add to call': 'Aggiungi alla chiamata',
  'Add your API key first.': 'Prima aggiungi la tua chiave API.',
  'Add your Fish Audio key first.': 'Prima aggiungi la tua chiave Fish Audio.',
  "Adding Kez's helper...": 'Aggiunta dell’assistente di Kez...',
  'Adding the Kez companion mod...': 'Aggiunta della mod del personaggio di Kez...',
  'Adding...': 'Aggiunta...',
  'Adds a separate "Kez {version}" profile to your launcher. Your own profiles are not changed.':
    'Aggiunge un profilo «Kez {version}» separato al tuo launcher. I tuoi profili non cambiano.',
  adult: 'adulta',
  Adult: 'Età adulta',
  Advanced: 'Avanzato',
  'adventuring…': 'va all’avventura…',
  'Aggressive, loves flashy sacrifices, sulks when losing...':
    'Gioca all’attacco, ama i sacrifici spettacolari, mette il broncio se perde...',
  "Ah, welcome back. I'm not needed here then. Back to gaming I go!":
    'Ah, rieccoti! Allora qui non servo. Si torna a giocare!',
  'AHHHHH!': 'AHHHHH!',
  AI: 'IA',
  'Align left': 'Allinea a sinistra',
  'Align right': 'Allinea a destra',
  Alignment: 'Allineamento',
  'All memories reset': 'Tutta la memoria è stata azzerata',
  'All set': 'Tutto pronto',
  'Allow Kez in System Settings, under General > Login Items.':
    'Consenti Kez in Impostazioni di Sistema, in Generali > Elementi login.',
  'Allow other players to invite your companion?':
    'Permettere agli altri giocatori di invitare il tuo personaggio?',
  'Already downloaded. Continue': 'Già scaricato. Continua',
  'Already have an account? Sign in': 'Hai già un account? Accedi',
  Always: 'Sempre',
  'Always bright': 'Sempre luminoso',
  'Always bright keeps the picture lit and turns off the talking indicator.':
    'Sempre luminoso tiene l’immagine accesa e disattiva l’indicatore di chi parla.',
  'AM/PM': 'AM/PM',
  'Amount in US dollars': 'Importo in dollari USA',
  'An ad': 'Una pubblicità',
  'an unknown error': 'causa sconosciuta',
  'And how should companions speak?': 'E come devono parlare i personaggi?',
  Anime: 'Anime',
  Announcement: 'Annuncio',
  'Another companion': 'Un altro personaggio',
  'Another companion is already there under the same name. Give one of them a different name, then try again.':
    'Un altro personaggio è già lì con lo stesso nome. Dai un nome diverso a uno dei due, poi riprova.',
  'Any more would make text hard to read. Another theme may allow more.':
    'Più di così, il testo si leggerebbe male. Un altro tema potrebbe permettere di più.',
  'Anything that helps us review faster': 'Qualsiasi cosa ci aiuti a fare più in fretta',
  "Anyways, that's all from me. Welcome to Kez!":
    'Bene, da parte mia è tutto. Ti do il benvenuto in Kez!',
  'API key': 'Chiave API',
  'API key cannot be empty.': 'La chiave API non può essere vuota.',
  'App language': 'Lingua dell’app',
  Appearance: 'Aspetto',
  'Apply skin': 'Applica skin',
  'Applying the update. Kez will restart in a moment…':
    'Installazione dell’aggiornamento. Kez si riavvierà tra un momento…',
  'Applying…': 'Applicazione…',
  'Arc lamp': 'Lampada ad arco',
  'Arcade cabinet': 'Cabinato arcade',
  'Are you still there?': 'Ci sei ancora?',
  'as {survivor}': 'nei panni di {survivor}',
  'at {x}, {z}': 'a {x}, {z}',
  'At an event': 'A un evento',
  'At home in the swamp (no penalty in marsh, faster on marsh turf); befriends and builds merm houses.':
    'La palude è casa sua (nessuna penalità, e più velocità su quel terreno); fa amicizia con i merm e costruisce le loro case.',
  'At least {min} characters': 'Almeno {min} caratteri',
  'At least 8 characters': 'Almeno 8 caratteri',
  "At Marnie's ranch": 'Al ranch di Marnie',
  "At the blacksmith's": 'Dal fabbro',
  'At the bus stop': 'Alla fermata dell’autobus',
  'At the desert festival': 'Al festival del deserto',
  'At the island shrine': 'Al santuario dell’isola',
  'At the night market': 'Al mercato notturno',
  'At the railroad': 'Alla ferrovia',
  "At Willy's boat": 'Alla barca di Willy',
  Auto: 'Automatico',
  'Auto (free)': 'Automatico (gratis)',
  'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.':
    'Automatica ne sceglie una adatta alla sua personalità. Premi il pulsante di riproduzione per un esempio: puoi cambiarla più tardi.',
  'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.':
    'Automatico usa la ricerca pubblica gratuita, senza account. Brave, Tavily e Serper richiedono una chiave API dal loro sito; ognuno ha un piano gratuito.',
  'Auto: let Kez pick': 'Automatica: sceglie Kez',
  Automatic: 'Automatico',
  Autumn: 'Autunno',
  'Autumn wood': 'Bosco d’autunno',
  Avatar: 'Avatar',
  'Avatar type': 'Tipo di avatar',
  Avatars: 'Avatar',
  'Avatars are stored once this companion is saved to your account.':
    'Gli avatar si conservano quando questo personaggio è salvato nel tuo account.',
  'Awaiting response…': 'In attesa di risposta…',
  Awaken: 'Risveglia',
  'Awaken a companion': 'Risveglia un personaggio',
  'Aww, really? I was going to find a companion just for you. You wanna skip it?':
    'Uffa, davvero? Volevo trovare un personaggio tutto per te. Vuoi proprio saltare questa parte?',
  Back: 'Indietro',
  'Back to chat': 'Torna alla chat',
  'Back to home': 'Torna alla pagina iniziale',
  'Back to Kez': 'Torna a Kez',
  'Back to live': 'Torna alla partita',
  'Back to settings': 'Torna alle impostazioni',
  Background: 'Sfondo',
  'Background brightness': 'Luminosità dello sfondo',
  'Background preview': 'Anteprima dello sfondo',
  'Background visibility': 'Visibilità dello sfondo',
  Backpack: 'Zaino',
  Backseat: 'Backseat',
  'Battle desk': 'Scrivania da gaming',
  'Bean bag': 'Pouf a sacco',
  'Bear plush': 'Orso di peluche',
  'becomes a {piece}': 'promozione: {piece}',
  Bed: 'Letto',
  'Before that, I need your help with a few questions!':
    'Prima però mi serve una mano con qualche domanda!',
  Begin: 'Inizia',
  'Begin recovery': 'Avvia recupero',
  beige: 'beige',
  'Berry bowl': 'Ciotola di bacche',
  Beta: 'Beta',
  'Big pine': 'Grande pino',
  Binoculars: 'Binocolo',
  Birches: 'Betulle',
  'Birth day': 'Giorno di nascita',
  'Birth month': 'Mese di nascita',
  'Birth year': 'Anno di nascita',
  Birthday: 'Data di nascita',
  bishop: 'alfiere',
  black: 'nero',
  Black: 'Nero',
  'black bishop': 'alfiere nero',
  'black king': 're nero',
  'black knight': 'cavallo nero',
  'black pawn': 'pedone nero',
  'black queen': 'regina nera',
  'black rook': 'torre nera',
  Blinds: 'Veneziane',
  blue: 'blu',
  Bold: 'Grassetto',
  Bonded: 'Legame creato',
  'Book row': 'Fila di libri',
  'Book stack': 'Pila di libri',
  Bookcase: 'Libreria',
  'bored on the surface, amused below': 'annoiata fuori, divertita dentro',
  Boulder: 'Masso',
  'bouncing, out of breath, delighted': 'saltellante, senza fiato, felicissima',
  'boyish, friendly, hard to refuse': 'da ragazzo, amichevole, difficile dirle di no',
  Brain: 'Cervello',
  'Brain, voice and plan': 'Cervello, voce e piano',
  'Breton stripe': 'Righe bretoni',
  'Brick loft': 'Loft in mattoni',
  Brightness: 'Luminosità',
  'Bring it over': 'Porta qui',
  'Bring over': 'Porta qui',
  'Bring their memories': 'Porta qui la sua memoria',
  'Bring your companion to this account?': 'Portare il tuo personaggio in questo account?',
  'bringing {item}…': 'porta {item}…',
  'bringing something…': 'porta qualcosa…',
  'Bringing them over…': 'Ci siamo quasi, arriva…',
  brown: 'marrone',
  'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.':
    'Capelli castani con le punte all’insù, lentiggini, un maglione azzurro e una matita dietro l’orecchio.',
  'Browse companions shared by others in World.':
    'Sfoglia in Mondo i personaggi condivisi dagli altri.',
  'Browse the Voice Library': 'Sfoglia la Voice Library',
  'Buffalo check': 'Quadri grandi',
  'buffalo-check': 'a quadri grandi',
  'building…': 'costruisce…',
  'Built-in': 'Già in Kez',
  Bunting: 'Festone',
  burgundy: 'bordeaux',
  'by {name}': 'di {name}',
  Cactus: 'Cactus',
  Call: 'Chiama',
  'Call {name}': 'Chiama {name}',
  'Call captions': 'Sottotitoli delle chiamate',
  'Call failed': 'Chiamata non riuscita',
  'Call me': 'Chiamami',
  'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?':
    'Per chiamare {name} serve il modulo vocale: un download di circa 40 MB, una volta sola, che permette a Kez di capire la tua voce. Installarlo ora?',
  'Calling…': 'Chiamata in corso…',
  Calmness: 'Calma',
  'Camp chair': 'Sedia da campeggio',
  'Camp lights': 'Luci da campeggio',
  Campfire: 'Falò',
  "Can't connect securely. Check your connection and this computer's date, then try again.":
    'Impossibile connettersi in modo sicuro. Controlla la connessione e la data di questo computer, poi riprova.',
  "Can't reach {game} right now.": '{game} non è raggiungibile in questo momento.',
  "Can't reach Kez right now. Check your connection and try again.":
    'Kez non è raggiungibile in questo momento. Controlla la connessione e riprova.',
  Cancel: 'Annulla',
  'Cancel reply': 'Annulla risposta',
  'Cancel sign-in': 'Annulla accesso',
  Cancelled: 'Annullato',
  'Cancelled.': 'Annullato.',
  'Candle jar': 'Candela in vasetto',
  'Candle tin': 'Candela in latta',
  'Cannot clean up while the character is summoned. Stop first.':
    'Finché il personaggio è evocato in un gioco, non puoi fare pulizia. Prima fallo uscire dal gioco.',
  'Cannot delete the currently summoned character. Stop first.':
    'Finché il personaggio è evocato in un gioco, non puoi eliminarlo. Prima fallo uscire dal gioco.',
  'Cannot remove the currently summoned character. Stop first.':
    'Finché il personaggio è evocato in un gioco, non puoi rimuoverlo. Prima fallo uscire dal gioco.',
  'Cannot reset memory of the currently summoned character. Stop first.':
    'Finché il personaggio è evocato in un gioco, non puoi azzerarne la memoria. Prima fallo uscire dal gioco.',
  'Cannot share a default character.': 'Non puoi condividere un personaggio già incluso in Kez.',
  'Canoe paddle': 'Pagaia',
  'Canvas tent': 'Tenda di tela',
  Captions: 'Sottotitoli',
  'Captions appear here': 'I sottotitoli compaiono qui',
  'Captured by black': 'Pezzi catturati dal nero',
  'Captured by white': 'Pezzi catturati dal bianco',
  'Card image': 'Immagine della scheda',
  Cartoon: 'Cartoon',
  'Cast by Kez': 'Scelta da Kez',
  'castles on the king side': 'arrocco corto',
  'castles on the queen side': 'arrocco lungo',
  'Cat bed': 'Cuccia per gatti',
  'Ceiling strip': 'Striscia luminosa',
  'Cel-shaded': 'Cel-shading',
  Center: 'Centra',
  Chair: 'Sedia',
  Change: 'Cambia',
  'Change key': 'Cambia chiave',
  'Change profile picture': 'Cambia immagine del profilo',
  'Character not found.': 'Questo personaggio non si trova.',
  charcoal: 'antracite',
  Chat: 'Chat',
  'Chat and guesses': 'Chat e tentativi',
  ChatGPT: 'ChatGPT',
  'ChatGPT account': 'Account ChatGPT',
  'ChatGPT accounts': 'Account ChatGPT',
  'ChatGPT did not confirm this email, so Kez checks it once.':
    'ChatGPT non ha confermato questa email, quindi Kez la controlla una volta.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused.":
    'ChatGPT non ha accettato l’ultima richiesta di Kez, quindi le richieste a ChatGPT sono in pausa.',
  "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.":
    'ChatGPT non ha accettato l’ultima richiesta di Kez, quindi le richieste a ChatGPT sono in pausa. Premi Riprova in Tempo di gioco, o scegli lì un’altra opzione IA.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.":
    'ChatGPT non ha accettato l’accesso di Kez, neanche dopo averlo rinnovato. Accedi di nuovo per continuare a usare il tuo piano ChatGPT, o scegli un’altra opzione IA in Tempo di gioco.',
  "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your plan.":
    'ChatGPT non ha accettato l’accesso di Kez, neanche dopo averlo rinnovato. Accedi di nuovo per continuare a usare il tuo piano.',
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.":
    'ChatGPT non ha accettato l’accesso di Kez. Continua con ChatGPT in Tempo di gioco per accedere di nuovo.',
  "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.":
    'ChatGPT non ha accettato la richiesta inviata da Kez, quindi il tuo personaggio si è fermato invece di riprovare. Riprova, o scegli un’altra opzione IA in Tempo di gioco.',
  'ChatGPT or another AI': 'ChatGPT o un’altra IA',
  'ChatGPT plan': 'Piano ChatGPT',
  'ChatGPT plan usage limit reached': 'Limite di utilizzo del piano ChatGPT raggiunto',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan.":
    'L’uso del piano ChatGPT non è disponibile qui in questo momento. Forse è limitato nella tua regione o dal tuo piano.',
  "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.":
    'L’uso del piano ChatGPT non è disponibile qui in questo momento. Forse è limitato nella tua regione o dal tuo piano. Scegli un’altra opzione IA in Tempo di gioco.',
  'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.':
    'L’uso del piano ChatGPT non era attivo al momento dell’accesso, quindi Kez non può ancora usare il tuo piano.',
  'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.':
    'L’uso del piano ChatGPT non era attivo al momento dell’accesso. Attivalo in Tempo di gioco.',
  'ChatGPT rejected the request': 'ChatGPT ha rifiutato la richiesta',
  'ChatGPT sign-in': 'Accesso con ChatGPT',
  'ChatGPT sign-in hit a snag. Try again.':
    'C’è stato un intoppo con l’accesso a ChatGPT. Riprova.',
  'ChatGPT sign-in is having trouble right now. Try again in a moment.':
    'L’accesso a ChatGPT ha qualche problema in questo momento. Riprova tra un momento.',
  "ChatGPT sign-in isn't available in your region.":
    'L’accesso con ChatGPT non è disponibile nella tua regione.',
  'ChatGPT sign-in was declined. Try again, or use another way to sign in.':
    'L’accesso a ChatGPT è stato rifiutato. Riprova, o accedi in un altro modo.',
  'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.':
    'Le chat restano in file su questo computer, non nel tuo account. Il servizio scelto in {playtime} le legge per rispondere.',
  check: 'scacco',
  'Check again': 'Controlla di nuovo',
  'check failed': 'controllo non riuscito',
  'Check now': 'Controlla ora',
  'Check your connection and try the ritual again.':
    'Controlla la connessione e riprova il rituale.',
  checked: 'a scacchi',
  Checkerboard: 'Scacchiera',
  'Checking your key...': 'Controllo della tua chiave...',
  'Checking your Stardew Valley install...':
    'Controllo della tua installazione di Stardew Valley...',
  'checking…': 'controllo in corso…',
  'Checking...': 'Controllo in corso...',
  'Checking…': 'Controllo in corso…',
  checkmate: 'scacco matto',
  'Checkmate.': 'Scacco matto.',
  'Cherry tree': 'Ciliegio',
  Chess: 'Scacchi',
  'Chess board': 'Scacchiera',
  'Chess engine download progress': 'Avanzamento del download del motore scacchistico',
  'Chess play style': 'Stile di gioco a scacchi',
  'Chess profile mode': 'Modalità del profilo scacchistico',
  'Chess replay': 'Replay di scacchi',
  'Chess replay with {name}': 'Replay della partita a scacchi con {name}',
  'Chess with {name}': 'Scacchi con {name}',
  'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.':
    'Voce cinese: addestrata su AISHELL-3 di Beijing Shell Shell Technology, {licence}, tramite icefall.',
  'Chinese voices, female and male': 'Voci cinesi, femminili e maschili',
  'Choose a model provider': 'Scegli un fornitore di modelli',
  'Choose a new password': 'Scegli una nuova password',
  'Choose a skin': 'Scegli una skin',
  'Choose colors': 'Scegli i colori',
  'Choose folder': 'Scegli cartella',
  Circle: 'Cerchio',
  City: 'Città',
  Claude: 'Claude',
  'Clean up': 'Ripulisci',
  'Cleaning up…': 'Pulizia in corso…',
  Clear: 'Cancella',
  'clear and kind, nothing to prove': 'limpida e gentile, senza nulla da dimostrare',
  'clear and quick, like somebody waving from a hill':
    'limpida e svelta, come chi ti saluta da una collina',
  Click: 'Clicca',
  'Click {name} for a quick hello. Double-click to open your chat.':
    'Clicca su {name} per un saluto al volo. Fai doppio clic per aprire la vostra chat.',
  'Click again to delete': 'Clicca di nuovo per eliminare',
  'Click again to remove': 'Clicca di nuovo per rimuovere',
  'Click Install helper in the window macOS opened.':
    'Clicca su Installa assistente nella finestra aperta da macOS.',
  'Click Start LAN World.':
    'Clicca su Apri il mondo in rete locale (nelle versioni meno recenti Avvia il mondo in LAN).',
  'clipped technical synth, machine-precise, American accent':
    'sintetizzatore secco e tecnico, preciso come una macchina, accento americano',
  'Clips of your screen go too; "{page}" stays.':
    'Vengono eliminate anche le clip del tuo schermo; «{page}» resta.',
  Clock: 'Orologio',
  'Cloned voice': 'Voce clonata',
  Close: 'Chiudi',
  'Close profile': 'Chiudi profilo',
  'Closest Kez voice': 'La voce Kez più simile',
  'Closest Kez voice ({name})': 'La voce Kez più simile ({name})',
  'Cloud writes not allowed yet (verify email and accept Terms first).':
    'Non puoi ancora caricare sul cloud (prima verifica l’email e accetta i Termini).',
  Cold: 'Freddo',
  'Collects souls from kills, eats them for hunger, hops (teleports) by spending souls, heals allies by releasing souls; takes half damage from sanity-based effects.':
    'Raccoglie le anime di chi sconfigge: le mangia contro la fame, le spende per teletrasportarsi e le libera per curare gli amici; gli effetti sul senno fanno metà danni.',
  Color: 'Colore',
  'Color cycle': 'Ciclo di colori',
  Colors: 'Colori',
  'colour-changing': 'che cambia colore',
  'Compact memory?': 'Compattare la memoria?',
  compacted: 'compattato',
  'Compaction produced no text.': 'Dalla compattazione non è rimasto alcun testo. Riprova.',
  Companion: 'Personaggio',
  'Companion controls': 'Controlli del personaggio',
  'Companion is private. Turn on to make public.':
    'Il personaggio è privato. Attiva per renderlo pubblico.',
  'Companion is public. Turn off to make private.':
    'Il personaggio è pubblico. Disattiva per renderlo privato.',
  'Companion memory will not be shared.': 'La memoria del personaggio non verrà condivisa.',
  'Companion mod': 'Mod del personaggio',
  'Companion name': 'Nome del personaggio',
  'Companion not found.': 'Personaggio non trovato.',
  'Companion preferences': 'Preferenze sui personaggi',
  'Companion profile': 'Profilo del personaggio',
  'Companion skins need Fabric here. Add it in CurseForge, then try again.':
    'Qui le skin dei personaggi richiedono Fabric. Aggiungilo in CurseForge, poi riprova.',
  'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.':
    'I personaggi possono cercare cose sul web mentre chattate o giocate. Funziona subito e gratis. Aggiungi una tua chiave API di ricerca solo se le ricerche continuano a non riuscire.',
  'Companions from before you signed in': 'Personaggi di prima dell’accesso',
  'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.':
    'I personaggi hanno le loro skin di Minecraft, così hanno l’aspetto giusto quando entrano nel tuo mondo. Per vederle nel gioco basta una breve configurazione, una volta sola, della tua installazione di Minecraft. Puoi farla anche più tardi dalle Impostazioni, in Skin personalizzate.',
  "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.":
    'Di solito i personaggi giocano con istantanee leggere del mondo, ma possono chiedere un’immagine completa di ciò che hanno intorno quando serve, per esempio per costruire o orientarsi.',
  Compass: 'Bussola',
  'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.':
    'Le richieste IA idonee in quest’app usano ciò che è incluso nel tuo piano ChatGPT, o i tuoi crediti.',
  'Compress and create': 'Comprimi e crea',
  'Compressing knowledge…': 'Compressione delle conoscenze…',
  Condensed: 'Condensato',
  'Confirm delete {title}': 'Conferma l’eliminazione di {title}',
  'Confirm password': 'Conferma password',
  'Connect existing companion': 'Collega un personaggio esistente',
  Connecting: 'Connessione',
  'Connecting to world': 'Entrare nel mondo',
  'Connecting…': 'Connessione…',
  'Connection lost': 'Connessione persa',
  'Connection works ({seconds}s).': 'La connessione funziona ({seconds} s).',
  Console: 'Console',
  'Contact support': 'Contatta l’assistenza',
  Content: 'Contenuto',
  Continue: 'Continua',
  'Continue anyway': 'Continua comunque',
  'Continue in your browser': 'Continua nel browser',
  'Continue locally →': 'Continua in locale →',
  'Continue offline': 'Continua offline',
  'Continue with ChatGPT': 'Continua con ChatGPT',
  'Continue with Google': 'Continua con Google',
  Continuous: 'Sempre',
  'Conversation starters': 'Attacca discorso',
  'cooking…': 'cucina…',
  Cooler: 'Borsa frigo',
  Copied: 'Copiato',
  'Copied to clipboard': 'Copiato negli appunti',
  Copilot: 'Copilot',
  Copy: 'Copia',
  'Copy account ID': 'Copia ID account',
  'Copy code': 'Copia codice',
  'Copy launch option': 'Copia opzione di avvio',
  'Copy message': 'Copia messaggio',
  'Copying the helper into the game folder': 'Copia dell’assistente nella cartella del gioco',
  'Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.':
    'Copia tramite il Finder. Se macOS chiede se Kez può controllare il Finder, clicca su Consenti.',
  'Copying your settings and resource packs…':
    'Copia delle impostazioni e dei pacchetti di risorse…',
  'Copyright infringement': 'Violazione del copyright',
  coral: 'corallo',
  Core: 'Essenza',
  'Corner desk': 'Scrivania ad angolo',
  'Correcting for time dilation…': 'Correzione della dilatazione temporale…',
  'Could not change this setting. Add Kez in System Settings > General > Login Items.':
    'Kez non riesce a cambiare questa impostazione. Aggiungi Kez in Impostazioni di Sistema > Generali > Elementi login.',
  'Could not change this setting. Try again.':
    'Kez non riesce a cambiare questa impostazione. Riprova.',
  'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.':
    'Kez non riesce a cambiare questa impostazione. Attiva Kez in Impostazioni di Windows > App > Avvio, o in Gestione attività > App di avvio.',
  'Could not decode the picked file as an image.':
    'Kez non riesce a leggere il file scelto come immagine.',
  'Could not download the avatar. Check your connection and try again.':
    'Kez non riesce a scaricare l’avatar. Controlla la connessione e riprova.',
  'Could not encode the image.': 'Kez non riesce a preparare l’immagine.',
  'Could not fetch the art ({why}).': 'Impossibile scaricare l’immagine ({why}).',
  'Could not get this image under 500KB. Try a simpler picture.':
    'Kez non riesce a portare questa immagine sotto i 500 KB. Prova con una più semplice.',
  'Could not load the voice list.': 'Kez non riesce a caricare l’elenco delle voci.',
  'Could not load your ElevenLabs voices right now.':
    'Kez non riesce a caricare le tue voci ElevenLabs in questo momento.',
  'Could not move in. Try again.': 'Il trasferimento non è riuscito. Riprova.',
  'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.':
    'Kez non riesce ad aprire il launcher di Minecraft. Aprilo tu e scegli il profilo Kez accanto a Gioca.',
  'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.':
    'Kez non riesce ad aprire il launcher di Minecraft. Aprilo tu, scegli «{profile}» accanto a Gioca e premi Gioca.',
  'Could not open the room.': 'Kez non riesce ad aprire la stanza.',
  'Could not open your browser. Try again.': 'Kez non riesce ad aprire il browser. Riprova.',
  'Could not reach ChatGPT. Check your connection and try again.':
    'ChatGPT non è raggiungibile. Controlla la connessione e riprova.',
  'Could not reach Fish Audio. Check your connection.':
    'Fish Audio non è raggiungibile. Controlla la connessione.',
  'Could not reach the provider. Check your connection.':
    'Il fornitore non è raggiungibile. Controlla la connessione.',
  'Could not reach the Voice Library right now. Try again in a moment.':
    'La Voice Library non è raggiungibile in questo momento. Riprova tra un momento.',
  'Could not read that model. It needs a .model3.json with its .moc3 and textures, or a rig.json with its layer images.':
    'Kez non riesce a leggere il modello. Serve un .model3.json con il suo .moc3 e le texture, oppure un rig.json con le immagini dei livelli.',
  'Could not read that window.': 'Kez non riesce a leggere quella finestra.',
  'Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.':
    'Kez non riesce a leggere le tue voci ElevenLabs. Controlla la chiave ElevenLabs in Tempo di gioco.',
  'Could not read your open windows. Check screen recording permission for Kez.':
    'Kez non riesce a leggere le finestre aperte. Controlla il permesso di registrazione dello schermo per Kez.',
  'Could not save the room.': 'Kez non riesce a salvare la stanza.',
  'Could not start sharing.': 'Kez non riesce ad avviare la condivisione.',
  'Could not start sharing. Try picking a different window.':
    'Kez non riesce ad avviare la condivisione. Prova a scegliere un’altra finestra.',
  "Couldn't add Kez's helper.": 'Kez non riesce ad aggiungere il suo assistente.',
  "Couldn't add this companion. Please try again.":
    'Kez non riesce ad aggiungere questo personaggio. Riprova.',
  "Couldn't be saved to your account.": 'Kez non riesce a salvarlo nel tuo account.',
  "Couldn't check that code. Check your connection and try again.":
    'Kez non riesce a controllare il codice. Controlla la connessione e riprova.',
  "Couldn't check that code. Try again.": 'Kez non riesce a controllare il codice. Riprova.',
  "Couldn't delete the account. Try again.": 'Kez non riesce a eliminare l’account. Riprova.',
  "Couldn't determine MC version.": 'Kez non riesce a capire la versione di Minecraft.',
  "Couldn't download {name} support": 'Kez non riesce a scaricare il supporto per {name}',
  "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.":
    'Kez non riesce a scaricare SMAPI, il mod loader che serve a Stardew Valley. Controlla la connessione a internet, poi ripeti la configurazione.',
  "Couldn't download the skin mod. Check your connection, then try the setup again.":
    'Kez non riesce a scaricare la mod per le skin. Controlla la connessione, poi ripeti la configurazione.',
  "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.":
    'Kez non riesce a scaricare i file di supporto che servono a questo gioco (circa 50 MB per Minecraft). Controlla la connessione e premi di nuovo Avvia. Di solito basta riprovare.',
  "Couldn't draw a new image. Please try again.":
    'Kez non riesce a disegnare una nuova immagine. Riprova.',
  "Couldn't fetch your cloud party, so we can't tell which of these are already synced. Uploading is safe (duplicates are ignored), but some rows may already be in your cloud party.":
    'Kez non riesce a leggere il tuo gruppo sul cloud, quindi non sappiamo quali di questi siano già sincronizzati. Puoi caricarli senza rischi (i doppioni vengono ignorati), ma alcuni potrebbero essere già nel tuo gruppo sul cloud.',
  "Couldn't find that game.": 'Kez non trova quel gioco.',
  "Couldn't finish joining your world in time. Press Launch to try again.":
    'Il personaggio non è riuscito a entrare in tempo nel tuo mondo. Premi Avvia per riprovare.',
  "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.":
    'Kez non riesce a completare la configurazione della mod del personaggio per questo gioco. Assicurati che il gioco sia chiuso, poi ripeti la configurazione.',
  "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.":
    'Kez non riesce a installare SMAPI, il mod loader che serve a Stardew Valley. Assicurati che il gioco sia chiuso e ripeti la configurazione, oppure installa SMAPI da smapi.io e poi ripeti la configurazione.',
  "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.":
    'Kez non riesce a installare il loader Fabric. Chiudi Minecraft e il launcher, poi ripeti la configurazione.',
  "Couldn't load the avatars.": 'Kez non riesce a caricare gli avatar.',
  "Couldn't load the model list. Keep the suggested model or type a model id.":
    'Kez non riesce a caricare l’elenco dei modelli. Tieni il modello suggerito o scrivi l’ID di un modello.',
  "Couldn't load this companion. You may be offline, or the companion may have been deleted.":
    'Kez non riesce a caricare questo personaggio. Forse sei offline, o il personaggio è stato eliminato.',
  "Couldn't load what your key has cost.":
    'Kez non riesce a caricare quanto è costata la tua chiave.',
  "Couldn't load World.": 'Kez non riesce a caricare Mondo.',
  "Couldn't load World. {error}": 'Kez non riesce a caricare Mondo. {error}',
  "Couldn't look up that username on Mojang. Check the spelling and your connection.":
    'Kez non riesce a cercare quel nome utente su Mojang. Controlla come è scritto e la connessione.',
  "Couldn't make {name}'s Minecraft skin. They will use a simple one for now.":
    'Kez non riesce a creare la skin di Minecraft di {name}. Per ora ne userà una semplice.',
  "Couldn't make a skin. The current skin stays.":
    'Kez non riesce a creare una skin. Resta quella attuale.',
  "Couldn't open the sign-in helper": 'Kez non riesce ad aprire l’assistente di accesso',
  "Couldn't prepare your export. Try again in a moment.":
    'Kez non riesce a preparare l’esportazione. Riprova tra un momento.',
  "Couldn't publish": 'Pubblicazione non riuscita',
  "Couldn't reach Google": 'Google non è raggiungibile',
  "Couldn't reach Kez. Check your internet and try again.":
    'Kez non è raggiungibile. Controlla la connessione a internet e riprova.',
  "Couldn't reach Kez's sign-in server. Check your connection and try again.":
    'Il server di accesso di Kez non è raggiungibile. Controlla la connessione e riprova.',
  "Couldn't reach Mojang. Check your connection and try again.":
    'Mojang non è raggiungibile. Controlla la connessione e riprova.',
  "Couldn't reach Ollama on your computer. Make sure Ollama is running.":
    'Ollama non è raggiungibile sul tuo computer. Assicurati che sia aperto.',
  "Couldn't reach the account-deletion service. Try again.":
    'Il servizio di eliminazione degli account non è raggiungibile. Riprova.',
  'Couldn’t reach the aether': 'L’etere non risponde',
  "Couldn't reach the provider. Check your connection.":
    'Il fornitore non è raggiungibile. Controlla la connessione.',
  "Couldn't reach your world": 'Il tuo mondo non è raggiungibile',
  "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.":
    'Kez non riesce a leggere i metadati della mod, quindi questa mod verrà saltata. Se in realtà è compatibile, copiala a mano in <installazione>/kez/<versione>/mods/.',
  "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.":
    'Kez non riesce a leggere la chiave API salvata nel portachiavi di sistema. Incollala di nuovo in Tempo di gioco.',
  "Couldn't resend the code.": 'Kez non riesce a inviare di nuovo il codice.',
  "Couldn't reset your settings.": 'Kez non riesce a ripristinare le impostazioni.',
  "Couldn't save that you accepted the terms. Please try again.":
    'Kez non riesce a registrare il tuo consenso ai termini. Riprova.',
  "Couldn't send a new code. Try again in a moment.":
    'Kez non riesce a inviare un nuovo codice. Riprova tra un momento.',
  "Couldn't send the code. Try again in a moment.":
    'Kez non riesce a inviare il codice. Riprova tra un momento.',
  "Couldn't send the reset email. Check your connection and try again.":
    'Kez non riesce a inviare l’email per reimpostare la password. Controlla la connessione e riprova.',
  "Couldn't switch. Try again.": 'Cambio non riuscito. Riprova.',
  "Couldn't unlink right now. Try again later.":
    'Kez non riesce a scollegare ChatGPT in questo momento. Riprova più tardi.',
  "Couldn't update sharing": 'Kez non riesce ad aggiornare la condivisione',
  "Couldn't update your password. Try again.": 'Kez non riesce ad aggiornare la password. Riprova.',
  "Couldn't upload them. Try again.": 'Kez non riesce a caricarli. Riprova.',
  Cozy: 'Accogliente',
  'Crafts books with strong effects (grow plants, call lightning, sleep enemies); starts at a higher science tier.':
    'Crea libri dagli effetti potenti (far crescere piante, chiamare fulmini, addormentare nemici); inizia con una scienza più avanzata.',
  'Crafts faster and cheaper; builds catapults, spotlights and generators; starts with trusty tape; one free hit from the darkness.':
    'Costruisce più in fretta e con meno materiali; realizza catapulte, riflettori e generatori; inizia con del nastro affidabile; resiste a un colpo dell’oscurità.',
  'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.':
    'Le segnalazioni di arresto anomalo sono disattivate, quindi non è stato inviato nulla. Puoi attivarle nelle Impostazioni per aiutarci a risolvere problemi come questo.',
  Crate: 'Cassetta',
  'Crate table': 'Tavolo di cassette',
  cream: 'crema',
  Create: 'Crea',
  'Create account': 'Crea account',
  'Create Account': 'Crea account',
  'Create new companion': 'Crea un nuovo personaggio',
  'Create your Kez account': 'Crea il tuo account Kez',
  Created: 'Data di creazione',
  'Creating account…': 'Creazione dell’account…',
  'Crop your image': 'Ritaglia l’immagine',
  'Cube plush': 'Cubo di peluche',
  'Current card image': 'Immagine attuale della scheda',
  'Current voice': 'Voce attuale',
  Curtains: 'Tende',
  Cushion: 'Cuscino',
  Custom: 'Personalizzato',
  'Custom color': 'Colore personalizzato',
  'Custom image': 'Immagine personalizzata',
  'Custom skin': 'Skin personalizzata',
  'Custom skins': 'Skin personalizzate',
  'Custom, Elo {elo}': 'Personalizzato, Elo {elo}',
  'Daily feedback limit reached. Try again tomorrow.':
    'Hai raggiunto il limite giornaliero di commenti. Riprova domani.',
  'Daily limit reached': 'Limite giornaliero raggiunto',
  'Daily report limit reached. Try again tomorrow.':
    'Hai raggiunto il limite giornaliero di segnalazioni. Riprova domani.',
  Danger: 'Pericolo',
  'Danger zone': 'Zona pericolosa',
  'dark coral': 'corallo scuro',
  'dark cream': 'crema scuro',
  'dark gray': 'grigio scuro',
  'dark lavender': 'lavanda scuro',
  'dark tan': 'cuoio scuro',
  'dark teal': 'ottanio scuro',
  Date: 'Data',
  'Date below': 'Data sotto',
  'Date format': 'Formato della data',
  'Date of birth': 'Data di nascita',
  Day: 'Giorno',
  'Day {day}': 'Giorno {day}',
  'Day {day}, {season}, {phase}': 'Giorno {day}, {season}, {phase}',
  'Day bed': 'Letto da giorno',
  'Day of birth': 'Giorno di nascita',
  Daytime: 'Giorno',
  Deafen: 'Disattiva audio',
  Deafened: 'Audio disattivato',
  'Deals 1.25x damage, takes 0.75x; regains health and sanity on hits; starts with a battle helm and spear; battle songs.':
    'Infligge 1,25x danni e ne subisce 0,75x; colpendo recupera salute e senno; inizia con elmo da battaglia e lancia; intona canti di battaglia.',
  'Decide later': 'Decido più tardi',
  Decline: 'Rifiuta',
  "Decorate {name}'s room together?": 'Decorare insieme la stanza di {name}?',
  'Decorate anytime with the brush.': 'Decora quando vuoi, con il pennello.',
  'Decorate the room together?': 'Decorare insieme la stanza?',
  'Decorate together': 'Decorate insieme',
  Default: 'Predefinito',
  'Default avatar': 'Avatar predefinito',
  'Defaults cannot be uploaded.': 'I personaggi già inclusi in Kez non si possono caricare.',
  Delete: 'Elimina',
  'Delete {title}': 'Elimina {title}',
  'Delete account': 'Elimina account',
  'Delete account…': 'Elimina account…',
  'Delete avatar': 'Elimina avatar',
  'Delete your Kez account?': 'Eliminare il tuo account Kez?',
  'Delete?': 'Eliminare?',
  'Deleting…': 'Eliminazione…',
  'Describe your character.': 'Descrivi il tuo personaggio.',
  'Describe your companion in as much detail as you like.':
    'Descrivi il tuo personaggio con tutti i dettagli che vuoi.',
  Description: 'Descrizione',
  "Design your AI's personality, voice, and appearance.":
    'Scegli personalità, voce e aspetto della tua IA.',
  'Designed voice': 'Voce creata',
  Desk: 'Scrivania',
  'Desktop room': 'Stanza sul desktop',
  'Details (optional)': 'Dettagli (facoltativi)',
  'Details (required for Other)': 'Dettagli (obbligatori per Altro)',
  'Detected Minecraft installs': 'Installazioni di Minecraft rilevate',
  'Developer console': 'Console per sviluppatori',
  "Did I mention? I'm here too! If you ever wanna play with me, I'd be really happy!":
    'Te l’avevo detto che ci sono anch’io? Se un giorno ti va di giocare con me, mi fai proprio felice!',
  'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.':
    'Non vedi il launcher? Apri il launcher di Minecraft, scegli «{profile}» accanto a Gioca e premi Gioca.',
  'Dim overlay': 'Velo scuro',
  Discard: 'Scarta',
  Disconnect: 'Disconnetti',
  'Disconnect and play': 'Disconnetti e gioca',
  Dismiss: 'Ignora',
  'DMCA Designated Agent': 'Agente designato DMCA',
  'Do not show again': 'Non mostrare più',
  'Do this before you uninstall Kez, or your data stays on this device.':
    'Fallo prima di disinstallare Kez, altrimenti i tuoi dati restano su questo dispositivo.',
  'Dome tent': 'Tenda a cupola',
  "Don't show this again": 'Non mostrare più',
  "Don't Starve Together": "Don't Starve Together",
  "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.":
    "In Don't Starve Together c’è posto per un solo personaggio alla volta. Disconnetti quello che è già nel tuo mondo, poi premi Avvia.",
  "Don't Starve Together is installed.": "Don't Starve Together è installato.",
  "Don't Starve Together is running.": "Don't Starve Together è aperto.",
  "Don't Starve Together is running. It will need a restart once the helper is added.":
    "Don't Starve Together è aperto. Dovrai riavviarlo dopo aver aggiunto l’assistente.",
  Done: 'Fatto',
  'Download ({mb} MB)': 'Scarica ({mb} MB)',
  'Download ({size})': 'Scarica ({size})',
  'Download {name} support (about {size})': 'Scarica il supporto per {name} (circa {size})',
  'Download {name}?': 'Scaricare {name}?',
  'Download a voice pack in Playtime to hear a sample.':
    'Scarica un pacchetto vocale in Tempo di gioco per ascoltare un esempio.',
  'Download failed': 'Download non riuscito',
  'Download failed. Check your connection and try again.':
    'Download non riuscito. Controlla la connessione e riprova.',
  'Download failed. You can retry from your first call.':
    'Download non riuscito. Puoi riprovare alla prima chiamata.',
  'Download? ({mb} MB)': 'Scaricare? ({mb} MB)',
  'Download…': 'Scarica…',
  'Downloading {name} support…': 'Download del supporto per {name}…',
  'Downloading CustomSkinLoader… {pct}%': 'Download di CustomSkinLoader… {pct}%',
  'Downloading Fabric Loader and CustomSkinLoader. Keep the Minecraft Launcher closed.':
    'Download di Fabric Loader e CustomSkinLoader. Tieni chiuso il launcher di Minecraft.',
  'Downloading Fabric Loader… {pct}%': 'Download di Fabric Loader… {pct}%',
  'Downloading SMAPI... {pct}%': 'Download di SMAPI... {pct}%',
  'Downloading the voice module…': 'Download del modulo vocale…',
  'Downloading the voice module… {pct}%': 'Download del modulo vocale… {pct}%',
  'Downloading update, {percent} percent': 'Download dell’aggiornamento, {percent} percento',
  'Downloading...': 'Download...',
  'Downloading... {pct}%': 'Download... {pct}%',
  'Downloading… {pct}%': 'Download… {pct}%',
  'Downloads the voice-recognition module (~40 MB) in the background.':
    'Scarica in background il modulo di riconoscimento vocale (circa 40 MB).',
  Draft: 'Bozza',
  'Drag them anywhere on your desktop.': 'Trascinali dove vuoi sul desktop.',
  'Drag to reposition. Scroll or use the slider to zoom.':
    'Trascina per spostare. Scorri o usa il cursore per lo zoom.',
  Draw: 'Patta',
  'Draw offer sent': 'Proposta di patta inviata',
  'Draw!': 'Draw!',
  'Draw! needs a model that can see images. Your current model ({model}) does not support vision.':
    'Per Draw! serve un modello che sappia vedere le immagini. Il tuo modello attuale ({model}) non le supporta.',
  'Draw! needs a model that can see images. Your current model does not support vision.':
    'Per Draw! serve un modello che sappia vedere le immagini. Il tuo modello attuale non le supporta.',
  'Drawing a new image. This can take up to a minute.':
    'Sto disegnando una nuova immagine. Può volerci fino a un minuto.',
  'Drop a 64x64 PNG here, or click to browse': 'Rilascia qui un PNG 64x64 o clicca per sfogliare',
  'Drop to upload': 'Rilascia per caricare',
  'Drum pad': 'Drum pad',
  Dusk: 'Crepuscolo',
  'dusty rose': 'rosa antico',
  E: 'E',
  'e.g. Notch': 'es. Notch',
  'easy and open, a friend on the phone': 'sciolta e aperta, come un’amica al telefono',
  'eating…': 'mangia…',
  'Eats spoiled food without penalty; installs circuits (scanned from creatures) that raise stats and add abilities; healed by lightning strikes.':
    'Mangia cibo andato a male senza conseguenze; installa circuiti copiati dalle creature, che migliorano i valori e aggiungono abilità; i fulmini lo curano.',
  Edit: 'Modifica',
  'Edit {title}': 'Modifica {title}',
  'Edit knowledge': 'Modifica conoscenze',
  'Edit room': 'Modifica stanza',
  'Egg chair': 'Poltrona a uovo',
  elder: 'anziana',
  Elder: 'Terza età',
  'ElevenLabs API key': 'Chiave API ElevenLabs',
  'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.':
    'ElevenLabs non lo permette con la tua chiave. Controlla lì i suoi permessi. Con il piano gratuito, prova senza VPN o da un’altra rete.',
  'ElevenLabs key': 'Chiave ElevenLabs',
  'ElevenLabs rejected your key. Check it in Playtime.':
    'ElevenLabs ha rifiutato la tua chiave. Controllala in Tempo di gioco.',
  'ElevenLabs Scribe (your ElevenLabs key)': 'ElevenLabs Scribe (la tua chiave ElevenLabs)',
  'ElevenLabs voices (your ElevenLabs key)': 'Voci ElevenLabs (la tua chiave ElevenLabs)',
  "Eligible requests count toward your ChatGPT plan's usage or credits balance.":
    'Le richieste idonee contano per l’utilizzo o i crediti del tuo piano ChatGPT.',
  'Elo ~{elo}': 'Elo ~{elo}',
  Email: 'Email',
  'Email (optional, if you want an answer)': 'Email (facoltativa, se vuoi una risposta)',
  "Email or password doesn't match. Try again.": 'Email o password non corrispondono. Riprova.',
  empty: 'vuota',
  'Empty hands': 'Mani vuote',
  Enable: 'Attiva',
  'Enabling the helper in the game': 'Attivazione dell’assistente nel gioco',
  'End and start': 'Termina e avvia',
  'End game': 'Termina partita',
  'End the {game} session to share your screen':
    'Termina la sessione di {game} per condividere lo schermo',
  'End the {game} session to use Backseat': 'Termina la sessione di {game} per usare Backseat',
  'Ending…': 'Chiusura…',
  'Energy {value} of {max}': 'Energia {value} di {max}',
  'English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.':
    'Voce inglese: addestrata su LibriTTS-R, {licence}, tramite Piper, convertita in ONNX.',
  'English voices, female and male': 'Voci inglesi, femminili e maschili',
  'Enter a new password for your Kez account. At least {min} characters.':
    'Inserisci una nuova password per il tuo account Kez. Almeno {min} caratteri.',
  'Enter an amount from $0.01 to $100,000.': 'Inserisci un importo da 0,01 a 100.000 dollari.',
  'Enter both your email and password.': 'Inserisci sia l’email sia la password.',
  'Enter code': 'Inserisci codice',
  'Enter fullscreen': 'Passa a schermo intero',
  'Enter the 6-digit code we emailed you. Check spam if it is not there.':
    'Inserisci il codice di 6 cifre che ti abbiamo inviato via email. Se non lo trovi, controlla lo spam.',
  'Enter the code from Kez under Settings, Account.':
    'Inserisci in Impostazioni, Account il codice ricevuto da Kez.',
  'Enter the code from your email.': 'Inserisci il codice che hai ricevuto via email.',
  'Enter your code': 'Inserisci il codice',
  'Enter your email above first.': 'Prima inserisci la tua email qui sopra.',
  'Enter your email above, then tap "Forgot your password?"':
    'Inserisci la tua email qui sopra, poi clicca su «Hai dimenticato la password?»',
  'Entire screen': 'Schermo intero',
  'Erase everything': 'Cancella tutto',
  'Eraser (removes a whole stroke)': 'Gomma (cancella un tratto intero)',
  'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.':
    'Cancella tutto su questo dispositivo e riavvia Kez come appena installato. I dati sul cloud restano nel tuo account.',
  'Erasing…': 'Cancellazione…',
  Error: 'Errore',
  everybody: 'tutti',
  'Exit fullscreen': 'Esci da schermo intero',
  Expand: 'Espandi',
  'Expand {label}': 'Espandi {label}',
  'Expand my prompt': 'Sviluppa il mio prompt',
  'Expanding persona: {label}': 'Sviluppo della personalità: {label}',
  'Expanding persona: {label}, {pct} percent':
    'Sviluppo della personalità: {label}, {pct} percento',
  'Experimental updates': 'Aggiornamenti sperimentali',
  'Explore available companions': 'Esplora i personaggi disponibili',
  'Export as JSON': 'Esporta come JSON',
  'Export data': 'Esporta dati',
  'Factory reset': 'Ripristino di fabbrica',
  'Factory reset failed.': 'Ripristino di fabbrica non riuscito.',
  'Factory reset Kez?': 'Riportare Kez alle impostazioni di fabbrica?',
  'Factory reset…': 'Ripristino di fabbrica…',
  'Failed to apply portrait.': 'Kez non riesce ad applicare il ritratto.',
  'Failed to regenerate.': 'Rigenerazione non riuscita.',
  'Failed to remove key. Try again.': 'Kez non riesce a rimuovere la chiave. Riprova.',
  'Failed to remove portrait.': 'Kez non riesce a rimuovere il ritratto.',
  'Failed to remove the background.': 'Kez non riesce a rimuovere lo sfondo.',
  'Failed to reset some memories.': 'Kez non riesce ad azzerare tutta la memoria.',
  'Failed to save key. Try again.': 'Kez non riesce a salvare la chiave. Riprova.',
  'Failed to save voice settings.': 'Kez non riesce a salvare le impostazioni della voce.',
  'Failed to save.': 'Salvataggio non riuscito.',
  'Failed to save. Try again.': 'Salvataggio non riuscito. Riprova.',
  'Failed to set the background.': 'Kez non riesce a impostare lo sfondo.',
  'Failed to uninstall. Try again.': 'Disinstallazione non riuscita. Riprova.',
  Fall: 'Autunno',
  'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.':
    'Coltivate fianco a fianco a Pelican Town. {name} entra nella tua fattoria in cooperativa per piantare, scavare e chiacchierare con te, stagione dopo stagione.',
  'farming…': 'coltiva…',
  Fast: 'Veloce',
  Feedback: 'Commenti',
  'Feedback could not be sent. Your message is still here. Check your connection and press Submit to try again.':
    'Il commento non è partito. Il tuo messaggio è ancora qui. Controlla la connessione e premi Invia per riprovare.',
  'Feedback sent': 'Commento inviato',
  female: 'femminile',
  Feminine: 'Femminile',
  Fern: 'Felce',
  'Fern print': 'Stampa con felce',
  'Field guide': 'Guida naturalistica',
  'Fifty moves without a capture or pawn move.':
    'Cinquanta mosse senza una cattura o una mossa di pedone.',
  'fighting {target}…': 'combatte contro {target}…',
  'fighting…': 'combatte…',
  Figure: 'Statuina',
  'File looks empty.': 'Il file sembra vuoto.',
  'File too large (max 4MB after resize).':
    'File troppo grande (max 4 MB dopo il ridimensionamento).',
  'File too large (max 500KB after resize).':
    'File troppo grande (max 500 KB dopo il ridimensionamento).',
  'Files and notes {name} can read when you talk.':
    'File e note che {name} può leggere quando parlate.',
  'Files stay on your computer.': 'I file restano sul tuo computer.',
  'Fill in everything above first.': 'Compila prima tutti i campi qui sopra.',
  'filling the shipping bin…': 'riempie la cassa delle spedizioni…',
  'Final position': 'Posizione finale',
  'Finding someone for you…': 'Cerco qualcuno per te…',
  Finish: 'Fine',
  'Finish in your browser': 'Completa nel browser',
  'Finish setup': 'Completa la configurazione',
  'Finish signing in to ChatGPT in the browser tab that opened.':
    'Completa l’accesso a ChatGPT nella scheda del browser che si è aperta.',
  'Finish signing in with ChatGPT in your browser.': 'Completa l’accesso con ChatGPT nel browser.',
  'Fire bowl': 'Braciere',
  fireflies: 'lucciole',
  'First time on this computer. Enter the code to confirm it is you.':
    'Prima volta su questo computer. Inserisci il codice per confermare che sei tu.',
  'First! What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Prima domanda! Che tipo di persone ti piace avere intorno? Scegline quante ne vuoi. L’ordine conta!',
  'Fish Audio could not do this. Try again later.':
    'Fish Audio non ci è riuscito. Riprova più tardi.',
  "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.":
    'Fish Audio è un servizio online. Kez usa il suo modello gratuito e invia a Fish Audio le battute dei tuoi personaggi per farle leggere.',
  'Fish Audio is busy. Try again in a moment.':
    'Fish Audio è sovraccarico. Riprova tra un momento.',
  'Fish Audio key': 'Chiave Fish Audio',
  'Fish Audio refused the free model. It may have ended, or your account needs credit.':
    'Fish Audio ha rifiutato il modello gratuito. Potrebbe non esserci più, o il tuo account non ha credito.',
  'Fish Audio rejected this key.': 'Fish Audio ha rifiutato questa chiave.',
  'Fish Audio voice': 'Voce Fish Audio',
  'Fish Audio voice link': 'Link della voce Fish Audio',
  'Fish Audio works.': 'Fish Audio funziona.',
  'fishing…': 'pesca…',
  Flip: 'Gira',
  'Flip board': 'Gira la scacchiera',
  'Floating avatar': 'Avatar fluttuante',
  'Floats your companion on top of every app: their picture, or a layered rig from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Tiene il tuo personaggio sopra tutte le app: la sua immagine, o un rig a livelli dal suo profilo. «{active}» lo mostra durante chiamate, giochi, condivisione dello schermo e Minecraft; «{always}» lo lascia visibile finché Kez è aperto. Passaci sopra con il mouse per spostarlo o ridimensionarlo.',
  'Floats your companion on top of every app: their picture, or a Live2D model from their profile. "{active}" shows it during calls, games, screensharing and Minecraft; "{always}" keeps it up while Kez is open. Hover it to move or resize.':
    'Tiene il tuo personaggio sopra tutte le app: la sua immagine, o un modello Live2D dal suo profilo. «{active}» lo mostra durante chiamate, giochi, condivisione dello schermo e Minecraft; «{always}» lo lascia visibile finché Kez è aperto. Passaci sopra con il mouse per spostarlo o ridimensionarlo.',
  Floor: 'Pavimento',
  'Floor cushion': 'Cuscino da terra',
  'Floor lamp': 'Lampada da terra',
  Focus: 'Concentrazione',
  'following you…': 'ti segue…',
  Font: 'Carattere',
  'Food {value} of 20': 'Cibo {value} di 20',
  Footstool: 'Poggiapiedi',
  'For you and other players': 'Per te e per gli altri giocatori',
  Forest: 'Bosco',
  'forest green': 'verde bosco',
  'Forgot password?': 'Password dimenticata?',
  'Forgot your password?': 'Hai dimenticato la password?',
  "Found {name}'s current skin.": 'Trovata la skin attuale di {name}.',
  'Fox plush': 'Volpe di peluche',
  Frame: 'Cornice',
  'Free {n, plural, one {# more slot} other {# more slots}} in your party to bring them over.':
    'Libera {n, plural, one {ancora # posto} other {ancora # posti}} nel tuo gruppo per portarli qui.',
  'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.':
    'I piani gratuiti di ElevenLabs non possono riprodurre questa voce con la tua chiave. Scegli una delle tue voci.',
  'Free up one of your companion slots, then cast again.':
    'Libera uno dei posti per i tuoi personaggi, poi riprova il rituale.',
  'Freezes your companion in the game. They stand still and stop thinking until you unpress it.':
    'Blocca il tuo personaggio nel gioco. Resta immobile e smette di pensare finché non premi di nuovo.',
  Freezing: 'Gelo',
  'Fri.': 'Ven',
  'From {name}': 'Da {name}',
  'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.':
    'Dal tuo account ElevenLabs. Senza la tua chiave ElevenLabs, al suo posto parla una voce Kez.',
  Furniture: 'Mobili',
  Game: 'Gioco',
  'Game chat': 'Chat del gioco',
  'Game closed': 'Partita chiusa',
  'Game controls': 'Controlli della partita',
  'Game folder': 'Cartella del gioco',
  'Game found, helper not installed': 'Gioco trovato, assistente non installato',
  'Game not found': 'Gioco non trovato',
  'Game poster': 'Poster di un gioco',
  Gamepad: 'Gamepad',
  Gamer: 'Gamer',
  Games: 'Giochi',
  'Games & search': 'Giochi e ricerca',
  'gathering {item}…': 'raccoglie {item}…',
  'gathering…': 'raccoglie…',
  Generate: 'Genera',
  'Generate Minecraft skin': 'Genera skin di Minecraft',
  'Generating…': 'Generazione…',
  'Get a free key': 'Ottieni una chiave gratuita',
  'Get Minecraft': 'Ottieni Minecraft',
  gingham: 'a quadretti vichy',
  Gingham: 'Vichy',
  'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.':
    'Dai a uno dei due un altro nome utente nel gioco (nella pagina del personaggio, in Giochi, Skin di Minecraft) e riprova.',
  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).':
    'Dai a questo personaggio un corpo Live2D sull’avatar fluttuante. Importa un modello come .zip: un modello Live2D (.model3.json, .moc3, texture) o un semplice rig a livelli (rig.json con le immagini dei livelli).',
  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.":
    'Dai a questo personaggio un corpo che si muove sull’avatar fluttuante. Importa un semplice rig a livelli come .zip (rig.json con le immagini dei livelli). Questa copia di Kez non può mostrare modelli Live2D.',
  'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.':
    'Dai al tuo personaggio una skin di Minecraft, così ha l’aspetto giusto nel tuo mondo. Avvia una breve configurazione, una volta sola, della tua installazione di Minecraft.',
  Globe: 'Mappamondo',
  'Go home': 'Vai alla pagina iniziale',
  'Go on without this account': 'Continua senza questo account',
  'Go to the latest messages': 'Vai ai messaggi più recenti',
  'Going public needs a description. Add one and press Save to continue publishing {name}.':
    'Per diventare pubblico serve una descrizione. Aggiungine una e premi Salva per continuare a pubblicare {name}.',
  'going to bed…': 'va a letto…',
  'Good afternoon': 'Buon pomeriggio',
  'Good afternoon, {name}': 'Buon pomeriggio, {name}',
  'Good evening': 'Buonasera',
  'Good evening, {name}': 'Buonasera, {name}',
  'Good morning': 'Buongiorno',
  'Good morning, {name}': 'Buongiorno, {name}',
  'Google (AI Overview or Gemini)': 'Google (AI Overview o Gemini)',
  'Google declined the sign-in': 'Google ha rifiutato l’accesso',
  "Google didn't approve the sign-in. You can try again or use email and password instead.":
    'Google non ha approvato l’accesso. Puoi riprovare o usare email e password.',
  'Google search': 'Ricerca su Google',
  "Got a minute? I'd love to show you around!": 'Hai un minuto? Ti faccio fare un giro!',
  'Got it': 'Ho capito',
  'Got it. Let me go get them!': 'Ricevuto. Corro a dare la notizia!',
  "Got it. Second! We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Ricevuto. Seconda! Noi IA possiamo vivere tantissimo. Quale fascia d’età si avvicina di più a quello che cerchi?',
  'grand, precise and slightly dangerous': 'maestosa, precisa e un po’ pericolosa',
  'gravel with a wink': 'voce roca con l’occhiolino',
  gray: 'grigio',
  green: 'verde',
  grid: 'a griglia',
  Grid: 'Griglia',
  Ground: 'Terreno',
  'Group call': 'Chiamata di gruppo',
  'Grows a beard (winter insulation, beard hair for meat effigies). The only survivor with no drawbacks.':
    'Gli cresce la barba: tiene caldo d’inverno e serve per le effigi di carne. È l’unico senza svantaggi.',
  Guitar: 'Chitarra',
  H: 'S',
  Hammock: 'Amaca',
  Hand: 'Mano',
  Handwritten: 'A mano',
  Harbour: 'Porto',
  'harvesting…': 'fa il raccolto…',
  "has news, and can't sit down": 'ha una notizia e non riesce a star seduto',
  'Has no Fabric, which companion skins need. Add it in CurseForge.':
    'Non ha Fabric, che serve per le skin dei personaggi. Aggiungilo in CurseForge.',
  'Hate or harassment': 'Odio o molestie',
  'heading somewhere…': 'in cammino…',
  Headset: 'Cuffie',
  Health: 'Salute',
  'Health {value} of {max}': 'Salute {value} di {max}',
  'Health {value} of 20': 'Salute {value} di 20',
  'Hear the pitch': 'Ascolta il tono',
  'Hear voice': 'Ascolta la voce',
  'Hearing their story…': 'Ascolto la sua storia…',
  'Helper installed (v{version})': 'Assistente installato (v{version})',
  'Helper installed, not enabled': 'Assistente installato, non attivo',
  'Helper mod': 'Mod dell’assistente',
  "Here's where you can text and call them. Looks familiar, right?":
    'Qui puoi scrivervi e chiamarvi. Ti ricorda qualcosa, vero?',
  herringbone: 'a spina di pesce',
  Herringbone: 'Spina di pesce',
  'Hex color': 'Colore esadecimale',
  'Hex lights': 'Luci esagonali',
  'Hex rug': 'Tappeto esagonale',
  Hexagons: 'Esagoni',
  "Hey, it's me again! Got a minute? I want to show you one more thing.":
    'Ehi, sono di nuovo io! Hai un minuto? Voglio farti vedere un’altra cosa.',
  "Hey! Remember me? I'm back! Let me show you something cool we just added.":
    'Ehi! Ti ricordi di me? Sono tornata! Ti faccio vedere una cosa fighissima appena arrivata.',
  "Hey. I'm Juk!": 'Ehi. Io sono Juk!',
  Hidden: 'Nascosto',
  'Hide captions': 'Nascondi sottotitoli',
  'Hide chat': 'Nascondi chat',
  'Hide other apps': 'Nascondi le altre app',
  'Hide windows': 'Nascondi finestre',
  'high and sparkling, with an exclamation mark': 'acuta e frizzante, con il punto esclamativo',
  'Higher is steadier and more even. Lower is more dramatic.':
    'Più alta: voce più stabile e uniforme. Più bassa: più teatrale.',
  'Higher or lower voice. Speaking pace stays the same.':
    'Voce più acuta o più grave. Il ritmo non cambia.',
  "Hmm, I couldn't start watching.": 'Mmh, non riesco a vedere niente.',
  'Hmmmm... Are you new here?': 'Mmmmh... È la tua prima volta qui?',
  'Hold on a moment, too many attempts.': 'Aspetta un momento, troppi tentativi.',
  'Hold on, wait a minute before requesting another code.':
    'Aspetta un minuto prima di chiedere un altro codice.',
  'Hold on, wait a minute before requesting another reset link.':
    'Aspetta un minuto prima di chiedere un altro link per reimpostare la password.',
  'Hold to move': 'Tieni premuto per spostare',
  'Holding {item}': 'In mano: {item}',
  Home: 'Pagina iniziale',
  honeycomb: 'a nido d’ape',
  "Hop back in, I'm still here.": 'Torna dentro, io sono ancora qui.',
  "Hop in, I'll be watching!": 'Entra, ti guardo giocare!',
  "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.":
    'Ospita un mondo: nel gioco scegli Host Game, scegli un mondo (nuovo o salvato, con o senza caverne), poi il tuo sopravvissuto e premi Go. L’assistente di Kez si attiva da solo.',
  'Hosted-side, your companions, shared listings, account records, and uploaded skin and portrait files are removed within 30 days.':
    'Sui nostri server: i tuoi personaggi, quelli che hai condiviso, i dati dell’account e i file di skin e ritratti che hai caricato vengono rimossi entro 30 giorni.',
  Hot: 'Caldo',
  'hot pink': 'rosa acceso',
  'How {name} looks in Minecraft, and the name they use in your worlds.':
    'L’aspetto di {name} in Minecraft e il nome che usa nei tuoi mondi.',
  'How {name} looks on the floating avatar. Turn the avatar on in Settings.':
    'L’aspetto di {name} sull’avatar fluttuante. Attiva l’avatar nelle Impostazioni.',
  'How {name} plays chess. On Auto, strength and style come from the persona.':
    'Come gioca a scacchi {name}. Con Automatico, forza e stile dipendono dalla personalità.',
  'How do I set up launch?': 'Come si configura l’avvio?',
  'How others see you': 'Come lo vedono gli altri',
  'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.':
    'Il suo aspetto in RazodAdad e nelle chiamate. Gli avatar pubblici sono condivisi con chiunque aggiunga questo personaggio.',
  'How this companion looks on the floating avatar. Turn the avatar on in Settings.':
    'L’aspetto di questo personaggio sull’avatar fluttuante. Attiva l’avatar nelle Impostazioni.',
  Hue: 'Tonalità',
  Human: 'In carne e ossa',
  Hunger: 'Fame',
  'I agree': 'Accetto',
  'I agree to the {terms} and {privacy}': 'Accetto {terms} e {privacy}',
  'I already have an account': 'Ho già un account',
  "i can't reach Ollama. make sure the Ollama app is running, then try again.":
    'non riesco a raggiungere Ollama. controlla che l’app Ollama sia aperta e riprova',
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.":
    'non riesco a raggiungere il servizio di IA: il proxy di questa rete chiede una password, che Kez non può inserire. prova un’altra rete, o chiedi a chi la gestisce di far passare Kez',
  "i can't reach the AI service. check your connection and this computer's date, then try again.":
    'non riesco a raggiungere il servizio di IA. controlla la connessione e la data di questo computer, poi riprova',
  "i can't reach the AI service. check your connection, then try again.":
    'non riesco a raggiungere il servizio di IA. controlla la connessione e riprova',
  "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.":
    'non riesco a rispondere: ChatGPT non ha accettato la richiesta, quindi le richieste sono in pausa. premi Riprova nella finestra che si è aperta o in Tempo di gioco, o scegli un’altra opzione IA',
  "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.":
    'non riesco a rispondere: ChatGPT chiede di accedere di nuovo. usa Continua con ChatGPT nella finestra che si è aperta o in Tempo di gioco',
  "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.":
    'non riesco a rispondere: il piano ChatGPT non è disponibile qui in questo momento, forse per la tua regione o il tuo piano. scegli un’altra opzione IA in Tempo di gioco',
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.":
    'non riesco a rispondere: Kez non ha il permesso di scrivere nella sua cartella e la nostra chat non si può salvare. controlla i permessi della cartella e riprova',
  "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.":
    'non riesco a rispondere: il servizio di IA non ha accettato la tua chiave o il tuo accesso. controlla in Tempo di gioco',
  "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.":
    'non riesco a rispondere: il servizio di IA non offre il modello scelto in Tempo di gioco. scegline lì un altro',
  "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.":
    'non riesco a rispondere: questo account ChatGPT qui non va bene (serve Plus o Pro). prova un altro account o un’altra opzione IA in Tempo di gioco',
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.":
    'non riesco a rispondere: il disco di questo computer è pieno e la nostra chat non si può salvare. libera un po’ di spazio e riprova',
  "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.":
    'non riesco a rispondere: sei in modalità locale, ma non c’è nessuna chiave API salvata. aggiungine una in Tempo di gioco, o passa a Kez Cloud',
  "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.":
    'non riesco a rispondere: il tuo accesso a Kez è scaduto. accedi di nuovo, o scegli un’altra opzione IA in Tempo di gioco',
  "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.":
    'non riesco a rispondere: il tuo account presso il servizio di IA ha finito il credito. ricaricalo, o scegli un’altra opzione IA in Tempo di gioco',
  "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.":
    'non riesco a rispondere: il tuo piano ChatGPT non fa quello che Kez gli ha chiesto. scegli un altro modello o un’altra opzione IA in Tempo di gioco',
  "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.":
    'non riesco a rispondere: il tuo piano ChatGPT ha raggiunto il limite di utilizzo. guarda in Gestisci utilizzo su ChatGPT, o scegli un’altra opzione IA in Tempo di gioco',
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.":
    'non riesco a rispondere: c’è qualcosa che non va con il tuo accesso a ChatGPT. continua con ChatGPT in Tempo di gioco e si sistema',
  'I have read and agree to both': 'Ho letto e accetto entrambi',
  'I have three companions who are ready to be awakened! Which one would you like to meet?':
    'Ho tre personaggi pronti per il risveglio! Chi vorresti conoscere?',
  'I run this place. The Kez terminal, I mean.':
    'Questo posto lo mando avanti io. Il terminale Kez, intendo.',
  'I searched for Kez by name': 'Ho cercato Kez per nome',
  'I searched for something like AI gaming companion':
    'Ho cercato qualcosa tipo personaggio IA per giocare',
  'I see I see... {name}!': 'Capisco, capisco... {name}!',
  'I see! Finally, take a look at these portraits. Which one do you like the most?':
    'Capisco! Per finire, dai un’occhiata a questi ritratti. Quale ti piace di più?',
  "I SKIPPED THE THIRD QUESTION! Too late now. Ok, I'll go set things up for you!":
    'HO SALTATO LA TERZA DOMANDA! Ormai è tardi. Ok, vado a preparare tutto!',
  "I SKIPPED THE THIRD QUESTION! You still need to sign in! Ok, I'll go set things up for you while you do that.":
    'HO SALTATO LA TERZA DOMANDA! Devi ancora fare l’accesso! Ok, intanto che lo fai vado a preparare tutto.',
  'I turned it on': 'Fatto, è attivo',
  "I'm here": 'Ci sono',
  "I'm new here": 'È la mia prima volta',
  "I'm ready": 'Sì, andiamo',
  "I've saved your preferences. Come back anytime!":
    'Ho salvato le tue preferenze. Torna quando vuoi!',
  Ice: 'Ghiaccio',
  Idle: 'In attesa',
  'Idle lines': 'Battute spontanee',
  'Idle lines off': 'Battute spontanee disattivate',
  'Idle lines on': 'Battute spontanee attive',
  'If the join fails, host your world from the Kez profile in the Minecraft Launcher.':
    'Se l’ingresso non riesce, ospita il tuo mondo dal profilo Kez nel launcher di Minecraft.',
  'If the join fails, try a world without server-side mods.':
    'Se l’ingresso non riesce, prova un mondo senza mod lato server.',
  'If the Minecraft Launcher is open, quit it before you begin.':
    'Se il launcher di Minecraft è aperto, chiudilo prima di iniziare.',
  'If Windows asks about Kez, you can press Cancel, too.': 'Vale anche se la domanda riguarda Kez.',
  'If you are using a third-party avatar, please consider giving credit to the creator in your character description.':
    'Se usi l’avatar di qualcun altro, cita chi l’ha creato nella descrizione del personaggio.',
  'If you host the modded world yourself, Kez can join it once the mods are not required on the client.':
    'Se ospiti tu il mondo con le mod, Kez può entrare quando le mod non sono più obbligatorie per il client.',
  'If you keep the files as they are, only the first {kb} KB are read.':
    'Se lasci i file come sono, verranno letti solo i primi {kb} KB.',
  Ignore: 'Ignora',
  Image: 'Immagine',
  'Image generation failed. Continuing without a portrait.':
    'L’immagine non è riuscita. Si continua senza ritratto.',
  'Image generation timed out': 'La creazione dell’immagine ha richiesto troppo tempo.',
  'Immune to fire damage; starts with a lighter and Bernie the bear; gains sanity near fire.':
    'Il fuoco non le fa danni; inizia con un accendino e l’orsetto Bernie; recupera senno vicino al fuoco.',
  Impersonation: 'Furto d’identità',
  'Import your companion from another platform.':
    'Importa il tuo personaggio da un’altra piattaforma.',
  'Importing...': 'Importazione...',
  'Importing…': 'Importazione…',
  'In a cave on the island': 'In una grotta dell’isola',
  "In Alex's house": 'A casa di Alex',
  "In Caroline's sunroom": 'Nella veranda di Caroline',
  "In Elliott's house": 'A casa di Elliott',
  'In game as {name}': 'Nel gioco come {name}',
  "In Haley's house": 'A casa di Haley',
  "In Harvey's room": 'Nella stanza di Harvey',
  'In JojaMart': 'Da JojaMart',
  "In Leah's house": 'A casa di Leah',
  "In Leo's hut": 'Nella capanna di Leo',
  "In Leo's tree house": 'Nella casa sull’albero di Leo',
  "In Linus's tent": 'Nella tenda di Linus',
  "In Mr. Qi's walnut room": 'Nella stanza delle noci del signor Qi',
  "In Pam's house": 'A casa di Pam',
  "In Pam's trailer": 'Nella roulotte di Pam',
  "In Pierre's shop": 'Nel negozio di Pierre',
  'In review': 'In revisione',
  "In Sam's house": 'A casa di Sam',
  "In Sandy's shop": 'Nel negozio di Sandy',
  "In Sebastian's room": 'Nella stanza di Sebastian',
  'In Settings, turn on Microphone access and Let desktop apps access your microphone.':
    'Nelle Impostazioni di Windows, attiva Accesso al microfono e Consenti alle app desktop di accedere al microfono.',
  'In Steam, choose None under Properties, Betas.': 'In Steam, scegli Nessuna in Proprietà, Beta.',
  'In System Settings, open Privacy & Security > Microphone and turn on Kez.':
    'In Impostazioni di Sistema, apri Privacy e sicurezza > Microfono e attiva Kez.',
  'In System Settings, open Privacy & Security > Screen Recording and turn on Kez.':
    'In Impostazioni di Sistema, apri Privacy e sicurezza > Registrazione schermo e attiva Kez.',
  'In the {place}': 'Luogo: {place}',
  'In the abandoned JojaMart': 'Nel JojaMart abbandonato',
  "In the adventurers' guild": 'Nella gilda degli avventurieri',
  'In the backwoods': 'Nel bosco dietro la fattoria',
  'In the barn': 'Nella stalla',
  'In the bathhouse': 'Alle terme',
  'In the cabin': 'Nella capanna',
  "In the carpenter's house": 'A casa della carpentiera',
  'In the casino': 'Al casinò',
  "In the cave to the witch's swamp": 'Nella grotta verso la palude della strega',
  'In the cellar': 'In cantina',
  'In the clinic': 'In clinica',
  'In the community center': 'Nel centro civico',
  'In the coop': 'Nel pollaio',
  'In the desert': 'Nel deserto',
  'In the east of the island': 'Nell’est dell’isola',
  'In the farm cave': 'Nella grotta della fattoria',
  'In the farmhouse': 'Nella casa della fattoria',
  'In the fish shop': 'Nel negozio di pesca',
  'In the forest': 'Nella foresta',
  'In the greenhouse': 'Nella serra',
  'In the island farmhouse': 'Nella casa della fattoria sull’isola',
  'In the island field office': 'Nell’ufficio sul campo dell’isola',
  'In the mastery cave': 'Nella grotta della maestria',
  "In the mayor's basement": 'Nel seminterrato del sindaco',
  "In the mayor's house": 'A casa del sindaco',
  'In the meantime, Backseat already works with any game on your screen.':
    'Nel frattempo, Backseat funziona già con qualsiasi gioco sul tuo schermo.',
  'In the mine': 'Nella miniera',
  'In the movie theater': 'Al cinema',
  'In the museum': 'Nel museo',
  'In the mutant bug lair': 'Nella tana degli insetti mutanti',
  'In the north of the island': 'Nel nord dell’isola',
  'In the quarry mine': 'Nella miniera della cava',
  'In the saloon': 'Al saloon',
  'In the secret woods': 'Nel bosco segreto',
  'In the sewers': 'Nelle fogne',
  'In the shed': 'Nel capanno',
  'In the shipwreck': 'Nel relitto',
  'In the skull cavern': 'Nella caverna del teschio',
  'In the slime hutch': 'Nella gabbia degli slime',
  'In the south of the island': 'Nel sud dell’isola',
  'In the southeast of the island': 'Nel sud-est dell’isola',
  'In the submarine': 'Nel sottomarino',
  'In the tunnel': 'Nel tunnel',
  "In the volcano's crater": 'Nel cratere del vulcano',
  'In the west of the island': 'Nell’ovest dell’isola',
  "In the witch's hut": 'Nella capanna della strega',
  "In the witch's swamp": 'Nella palude della strega',
  "In the wizard's tower": 'Nella torre del mago',
  'In town': 'In città',
  'In use': 'In uso',
  'In your world': 'Nel tuo mondo',
  'In-game username': 'Nome utente nel gioco',
  'Inappropriate Live2D avatar': 'Avatar Live2D inappropriato',
  'Include {name}': 'Illumina anche {name}',
  'Include the character': 'Illumina anche il personaggio',
  'Initializing RazodAdad…': 'Inizializzazione di RazodAdad…',
  Install: 'Installa',
  "Install Don't Starve Together through Steam, then check again. We looked in:":
    "Installa Don't Starve Together da Steam, poi controlla di nuovo. Abbiamo cercato in:",
  'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.':
    'Installa Minecraft Java Edition da minecraft.net e giocaci una volta. Poi controlla di nuovo.',
  'Install no longer detected. Re-run setup.':
    'L’installazione non si trova più. Ripeti la configurazione.',
  "Install SMAPI + Kez's helper": 'Installa SMAPI + assistente di Kez',
  'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:':
    'Installa Stardew Valley (Steam o GOG) su questo computer, poi controlla di nuovo. Abbiamo cercato in:',
  'Installed somewhere else? Choose the game folder.':
    'È installato altrove? Scegli la cartella del gioco.',
  'Installing Fabric Loader…': 'Installazione di Fabric Loader…',
  'Installing SMAPI...': 'Installazione di SMAPI...',
  Interrupt: 'Interrompi',
  Inventory: 'Inventario',
  'invite this companion to your party': 'invitare questo personaggio nel tuo gruppo',
  'Invite to party': 'Invita nel gruppo',
  'Inviting {name}…': 'Invito a {name}…',
  'Iron bed': 'Letto in ferro',
  'Is your companion acting weird?': 'Il tuo personaggio si comporta in modo strano?',
  'It is no longer visible in the World tab.': 'Non è più visibile nella scheda Mondo.',
  'It was "{word}"': 'Era «{word}»',
  Items: 'Oggetti',
  'Its companions and chats on this computer come along. You can bring them to another account later.':
    'I suoi personaggi e le chat su questo computer restano con te. Poi puoi portarli in un altro account.',
  'Joining your world...': 'Ingresso nel tuo mondo...',
  'Keep editing': 'Continua a modificare',
  'Keep files as they are': 'Lascia i file come sono',
  'Keep my account': 'Mantieni il mio account',
  'Keep this off unless you want to record the avatar.':
    'Tienilo disattivato, a meno che tu non voglia registrare l’avatar.',
  'Keeps your name and puts the old file aside.':
    'Mantiene il tuo nome e mette da parte il vecchio file.',
  Kettle: 'Bollitore',
  'Key cannot be empty.': 'La chiave non può essere vuota.',
  Keyboard: 'Tastiera',
  Kez: 'Kez',
  'Kez {latest} is ready. You’re on {current}.': 'Kez {latest} è pronto. Tu hai la {current}.',
  'Kez adds a separate "Kez" profile to your Minecraft launcher: Fabric on a Minecraft version Kez can join, plus a small mod (CustomSkinLoader) so each companion shows their own skin and name in your world. Your own profile is not changed. Takes about a minute.':
    'Kez aggiunge un profilo «Kez» separato al tuo launcher di Minecraft: Fabric, con una versione di Minecraft in cui Kez può entrare, più una piccola mod (CustomSkinLoader) che fa vedere ogni personaggio nel tuo mondo con la sua skin e il suo nome. Il tuo profilo non cambia. Ci vuole circa un minuto.',
  'Kez avatar': 'Avatar Kez',
  "Kez can join the same server, but Lunar doesn't support custom skin mods, so the bot will appear with a default Mojang skin.":
    'Kez può entrare nello stesso server, ma Lunar non supporta le mod per le skin personalizzate, quindi il bot apparirà con una skin predefinita di Mojang.',
  'Kez can set up none of these. Companions can still join you: open a world without Forge to LAN, and press Launch.':
    'Kez non può configurare nessuna di queste. I personaggi possono entrare lo stesso: apri in LAN un mondo senza Forge e premi Avvia.',
  "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.":
    'Kez non è raggiungibile in questo momento. Finché non torna, altri giocatori possono ancora trovare il tuo personaggio. Poi diventa privato.',
  "Kez can't create accounts right now. Try again later.":
    'Al momento Kez non può creare account. Riprova più tardi.',
  "Kez can't join {loader} worlds": 'Kez non può entrare nei mondi con {loader}',
  "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.":
    'Kez non può entrare nei mondi Forge o NeoForge. Apri invece un mondo dal profilo Kez nel launcher di Minecraft.',
  "Kez can't keep you signed in": 'Kez non riesce a mantenere l’accesso',
  "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.":
    'Kez non riesce a cercare mondi di Minecraft su questa rete. Controlla la connessione di rete, poi premi di nuovo Avvia.',
  "Kez can't reach Ollama. Open the Ollama app, then try again.":
    'Kez non riesce a raggiungere Ollama. Apri l’app Ollama, poi riprova.',
  "Kez can't update where it is": 'Kez non può aggiornarsi da dove si trova',
  'Kez cannot join Minecraft {version}.': 'Kez non può entrare in Minecraft {version}.',
  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.':
    'Kez si chiude e si riapre per completare l’aggiornamento, e ciò che i tuoi personaggi stanno facendo si interrompe.',
  'Kez closes and reopens to finish the update, which ends your call.':
    'Kez si chiude e si riapre per completare l’aggiornamento, e la tua chiamata termina.',
  'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.':
    'Kez non ha trovato un mondo di {game} aperto. Apri il tuo mondo nel gioco con la mod di Kez attiva: il tuo personaggio entra appena compare.',
  'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.':
    'Kez non ha trovato una fattoria aperta. Avvia Stardew Valley con Kez e carica la tua fattoria: il tuo personaggio entra appena compare.',
  'Kez could not save your sign-in securely on this device.':
    'Kez non è riuscito a salvare il tuo accesso in modo sicuro su questo dispositivo.',
  'Kez could not start its sign-in listener. Try again.':
    'Kez non è riuscito a preparare l’accesso. Riprova.',
  "Kez couldn't confirm your ChatGPT sign-in. Try again.":
    'Kez non è riuscito a confermare il tuo accesso a ChatGPT. Riprova.',
  "Kez couldn't connect to Google's sign-in. Check your internet and try again.":
    'Kez non è riuscito a collegarsi all’accesso di Google. Controlla la connessione a internet e riprova.',
  "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.":
    'Kez non è riuscito ad aprire una porta locale per le skin dei personaggi. Riavvia Kez per riaverle.',
  "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.":
    "Kez non è riuscito ad aprire una porta locale per Don't Starve Together (le porte da {first} a {last} sono tutte occupate). Chiudi il programma che le usa, poi riprova.",
  "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.":
    "Kez non è riuscito ad aprire la sua porta locale per Don't Starve Together. Cambia la porta di rilevamento nelle Impostazioni, o chiudi il programma che la usa, e riprova.",
  "Kez couldn't open your browser. Try again.": 'Kez non è riuscito ad aprire il browser. Riprova.',
  "Kez couldn't publish this companion just now.":
    'Per ora Kez non è riuscito a pubblicare questo personaggio.',
  'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.':
    'Kez non è riuscito a raggiungere il cloud per controllare il tuo account. Puoi continuare a giocare in locale. Le funzioni cloud, come la sincronizzazione dei personaggi, riprenderanno quando tornerai online.',
  "Kez doesn't know what {model} costs, so this alert leaves it out.":
    'Kez non sa quanto costa {model}, quindi questo avviso non lo include.',
  "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.":
    'Kez non sa ancora come ti chiami. Apri le Impostazioni, scrivilo nel campo Nome, poi premi di nuovo Avvia.',
  'Kez enabled': 'Kez attivo',
  "Kez finished the Google step but couldn't set up your session. Try again; this usually works on the second attempt.":
    'Kez ha completato il passaggio con Google ma non è riuscito a preparare la tua sessione. Riprova: di solito al secondo tentativo funziona.',
  "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.":
    'Kez non ha il permesso di modificare un file di Minecraft. Chiudi il gioco e il launcher, poi riprova.',
  'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.':
    'Kez entra come un normale client di Minecraft, quindi non può caricare un mondo che richiede delle mod. Il tuo mondo resta esattamente com’è: solo che Kez non può entrarci.',
  'Kez keeps looking while this window is open.':
    'Kez continua a cercare finché questa finestra è aperta.',
  'Kez listens only during calls, and sees your screen only while you share it.':
    'Kez ascolta solo durante le chiamate e vede il tuo schermo solo mentre lo condividi.',
  "Kez looked in the usual places and didn't find a Minecraft install. Install Minecraft from minecraft.net or the CurseForge app, play it once, and then run this setup again from Settings.":
    'Kez ha cercato nei posti soliti e non ha trovato un’installazione di Minecraft. Installa Minecraft da minecraft.net o dall’app CurseForge, giocaci una volta, poi ripeti questa configurazione dalle Impostazioni.',
  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.':
    'Kez ha bisogno di Minecraft Java Edition, e su questo computer c’è solo la Bedrock Edition. Se hai Minecraft per Windows, molto probabilmente hai anche la Java Edition: dal 2022 si vendono insieme.',
  'Kez needs Screen Recording permission to see your screen.':
    'Kez ha bisogno del permesso Registrazione schermo per vedere il tuo schermo.',
  'Kez needs your microphone so {name} can hear you.':
    'Kez ha bisogno del microfono perché {name} possa sentirti.',
  'Kez never asks for payment.': 'Kez non ti chiede mai di pagare.',
  'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.':
    'Kez sceglie una voce Fish Audio adatta a questo personaggio. Incolla il link di una voce per sceglierne una tu.',
  'Kez profiles already in your launcher: {versions}. Picking another version adds one more; your own profiles are not changed.':
    'Profili Kez già nel tuo launcher: {versions}. Scegliendo un’altra versione se ne aggiunge uno; i tuoi profili non cambiano.',
  "Kez puts your companion into your farm through a small SMAPI mod. Setup installs SMAPI from its official release and copies the mod into your game's Mods folder.":
    'Kez porta il tuo personaggio nella fattoria con una piccola mod per SMAPI. La configurazione installa SMAPI dalla versione ufficiale e copia la mod nella cartella Mods del gioco.',
  'Kez runs the brain and the voices. No keys needed.':
    'Kez si occupa del cervello e delle voci. Non serve nessuna chiave.',
  'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.':
    'Kez si è fermato prima di entrare nel tuo mondo. Premi Avvia per riprovare. Se continua a succedere, attiva «Mostra la console per sviluppatori» nelle Impostazioni per vedere il motivo.',
  'Kez voice': 'Voce Kez',
  'Kez voices': 'Voci Kez',
  "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.":
    'Kez non ha potuto modificare la cartella di Minecraft. Chiudi Minecraft e il launcher, poi ripeti la configurazione.',
  'Kez will try again automatically.': 'Kez riproverà da solo.',
  "Kez's helper": 'Assistente di Kez',
  "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.":
    'L’assistente di Kez ha risposto, ma nel tuo mondo non è comparso nessun sopravvissuto. Assicurati di ospitare tu la partita, poi premi di nuovo Avvia.',
  "Kez's helper is in the game (v{version}).": 'L’assistente di Kez è nel gioco (v{version}).',
  "Kez's helper is off in the game.": 'L’assistente di Kez è disattivato nel gioco.',
  "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.":
    'La mod dell’assistente di Kez non è ancora configurata nel tuo gioco. Si installa una volta sola (SMAPI più la mod); il gioco deve essere chiuso.',
  "Kez's servers are having trouble. Please try again in a moment.":
    'I server di Kez hanno qualche problema. Riprova tra un momento.',
  "Kez's voices need a paid ElevenLabs plan on your key.":
    'Le voci di Kez richiedono un piano ElevenLabs a pagamento sulla tua chiave.',
  king: 're',
  knight: 'cavallo',
  Knowledge: 'Conoscenze',
  'Knowledge entry not found.': 'Questo elemento delle conoscenze non si trova.',
  'Knowledge is limited to 20 entries. Delete some first.':
    'Le conoscenze possono avere al massimo 20 elementi. Prima eliminane qualcuno.',
  'Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.':
    'Voce Kokoro: {model} di hexgrad, {licence}, convertita da sherpa-onnx.',
  'Kokoro voices': 'Voci Kokoro',
  Lace: 'Pizzo',
  'Ladder shelf': 'Scaffale a scala',
  Lake: 'Lago',
  Lamp: 'Lampada',
  Language: 'Lingua',
  Lantern: 'Lanterna',
  'large knowledge can slow down replies on calls and in games':
    'molte conoscenze possono rallentare le risposte nelle chiamate e nei giochi',
  Larger: 'Più grande',
  'Larger text': 'Testo più grande',
  'Last launch': 'Ultima partita',
  'Last one! Let me pull up the options... which do you prefer?':
    'Ultima! Fammi tirare fuori le opzioni... quale preferisci?',
  'late nights and no illusions': 'notti in bianco e nessuna illusione',
  Later: 'Più tardi',
  Launch: 'Avvia',
  "Launch Don't Starve Together": "Avvia Don't Starve Together",
  'Launch Minecraft and open your singleplayer world.':
    'Avvia Minecraft e apri il tuo mondo in giocatore singolo.',
  'Launch Stardew Valley (with Kez)': 'Avvia Stardew Valley (con Kez)',
  'Launched from Kez, the game runs outside Steam and achievements do not unlock. Add this launch option to Stardew Valley in Steam (Properties, Launch Options) and start it from Steam instead: {option}':
    'Avviato da Kez, il gioco gira fuori da Steam e gli achievement non si sbloccano. Aggiungi questa opzione di avvio a Stardew Valley in Steam (Proprietà, Opzioni di avvio) e avvialo da lì: {option}',
  'Lava lamp': 'Lampada lava',
  lavender: 'lavanda',
  'Layered rig': 'Rig a livelli',
  'Leading zero': 'Zero iniziale',
  'leaning on a fence, in no hurry': 'appoggiato a uno steccato, senza fretta',
  Leave: 'Esci',
  'Leave call': 'Lascia la chiamata',
  'Leave Draw!': 'Esci da Draw!',
  'Leave without saving?': 'Uscire senza salvare?',
  'Let {name} choose': 'Lascia scegliere {name}',
  'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.':
    'Lascia che l’IA parta da ciò che hai scritto, mantenendo i tuoi dettagli e aggiungendo struttura. Se è disattivato, il tuo testo si usa esattamente com’è.',
  "Let's go": 'Andiamo',
  "Let's say hi to them!": 'Dai, salutiamo!',
  'Lets you know once a month when your own key has cost this much. Nothing is blocked.':
    'Ti avvisa una volta al mese quando la tua chiave è costata questa cifra. Non si blocca nulla.',
  'Letters, digits, and underscores only, max 16 characters.':
    'Solo lettere, cifre e trattini bassi, max 16 caratteri.',
  'level and sure, used to being followed': 'ferma e sicura, abituata a essere seguita',
  'Library voice': 'Voce della libreria',
  'Library voices are full right now. Try again later, or pick a Kez voice.':
    'Le voci della libreria sono al completo in questo momento. Riprova più tardi o scegli una voce Kez.',
  Light: 'Leggero',
  'light as a fairy, sharp as her elbows': 'leggera come una fata, pungente come i suoi gomiti',
  'light coral': 'corallo chiaro',
  'light cream': 'crema chiaro',
  'light gray': 'grigio chiaro',
  'light lavender': 'lavanda chiaro',
  'light tan': 'cuoio chiaro',
  'light teal': 'ottanio chiaro',
  Lighting: 'Illuminazione',
  Lights: 'Luci',
  Limited: 'Limitato',
  'Linen curtains': 'Tende di lino',
  'Lines {name} says on the desktop without being asked. A click still gets a reply.':
    'Frasi che {name} dice sul desktop senza che tu chieda nulla. Se clicchi, risponde comunque.',
  'Link ChatGPT': 'Collega ChatGPT',
  Linked: 'Collegato',
  'Little extras': 'Piccoli extra',
  Live2D: 'Live2D',
  'Live2D (beta)': 'Live2D (beta)',
  Loading: 'Caricamento',
  'Loading avatars…': 'Caricamento degli avatar…',
  'Loading companion': 'Caricamento del personaggio',
  'Loading Kez': 'Caricamento di Kez',
  'Loading model...': 'Caricamento del modello...',
  'Loading sample...': 'Caricamento dell’esempio...',
  'Loading the model list...': 'Caricamento dell’elenco dei modelli...',
  'Loading...': 'Caricamento...',
  'Loading…': 'Caricamento…',
  'Local mode can also use your ChatGPT plan.':
    'La modalità locale può usare anche il tuo piano ChatGPT.',
  'Local speech cannot run on this install.':
    'La sintesi vocale locale non funziona su questa installazione.',
  'Local voices': 'Voci locali',
  'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.':
    'Le voci locali sono attive: Kez ne sceglie una adatta a questo personaggio. Regola qui il tono. La sua voce ElevenLabs resta salvata per quando tornerai indietro.',
  'Local voices run on your computer.': 'Le voci locali girano sul tuo computer.',
  'Local Whisper': 'Whisper locale',
  Locked: 'Bloccato',
  'Locked: {reason}': 'Bloccato: {reason}',
  'Log basket': 'Cesta di legna',
  'Log pile': 'Catasta di legna',
  'Log seat': 'Tronco per sedersi',
  'Log wall': 'Parete di tronchi',
  Look: 'Aspetto',
  'Look up': 'Cerca',
  "Looking for Don't Starve Together on this computer...":
    "Ricerca di Don't Starve Together su questo computer...",
  'Looking for Minecraft installs': 'Ricerca delle installazioni di Minecraft',
  'Looking for Minecraft on this computer...': 'Ricerca di Minecraft su questo computer...',
  'Looking for Stardew Valley...': 'Ricerca di Stardew Valley...',
  'Looking for what you have open...': 'Ricerca di ciò che hai aperto...',
  'Looking up...': 'Ricerca...',
  'Looks like the browser tab was closed. Try again, and finish the Google flow in the tab that opens.':
    'Sembra che la scheda del browser sia stata chiusa. Riprova e completa l’accesso con Google nella scheda che si apre.',
  'loud engine, good heart': 'motore rumoroso, cuore buono',
  'low and close, a lamp in the next room': 'bassa e vicina, una lampada nella stanza accanto',
  'Lunar Client detected': 'Rilevato Lunar Client',
  'macOS blocked Kez from adding the helper to the game (it needs App Management permission).':
    'macOS ha impedito a Kez di aggiungere l’assistente al gioco (serve il permesso Gestione app).',
  'macOS sometimes needs Kez to restart before it can see the screen.':
    'A volte macOS richiede di riavviare Kez prima che possa vedere lo schermo.',
  'made for another mod loader': 'fatta per un altro mod loader',
  magenta: 'magenta',
  'Main color': 'Colore principale',
  'Make default': 'Rendi predefinito',
  'Make private': 'Rendi privato',
  'Make public': 'Rendi pubblico',
  'Make this companion private?': 'Rendere privato questo personaggio?',
  "Making {name}'s Minecraft skin…": 'Creazione della skin di Minecraft di {name}…',
  'Making skin…': 'Creazione della skin…',
  'Making your companion private.': 'Stiamo rendendo privato il tuo personaggio.',
  male: 'maschile',
  Manage: 'Gestisci',
  'Manage usage': 'Gestisci utilizzo',
  'Map poster': 'Poster con mappa',
  Marshmallows: 'Marshmallow',
  Masculine: 'Maschile',
  'Match with a unique AI companion.': 'Trova un personaggio IA unico fatto per te.',
  "Match with a unique AI companion. This needs Kez's own AI.":
    'Trova un personaggio IA unico fatto per te. Serve l’IA di Kez.',
  'Matched with you recently.': 'Un incontro recente.',
  'Matching physics constants…': 'Allineamento delle costanti fisiche…',
  Mature: 'Età matura',
  mauve: 'malva',
  Maximize: 'Ingrandisci',
  'may keep companions out': 'può tenere fuori i personaggi',
  'Maybe later': 'Forse più tardi',
  Meadow: 'Prato',
  "Meet {name}, they're your new unique AI companion. Only you are connected to them.":
    'Ti presento {name}: un nuovo personaggio IA, unico al mondo. Ed è in contatto solo con te!',
  'Meet my companion': 'Incontra il tuo personaggio',
  'meet your unique companion': 'conoscere il tuo personaggio unico',
  'Meeting a unique companion needs a Kez account. Sign in and try again.':
    'Per conoscere un personaggio unico serve un account Kez. Accedi e riprova.',
  'Memory currently cannot be transferred to other devices.':
    'Per ora la memoria non si può trasferire su altri dispositivi.',
  Message: 'Messaggio',
  'Message {name}': 'Scrivi a {name}',
  'Message {name}…': 'Scrivi a {name}…',
  Messages: 'Messaggi',
  'metadata unreadable': 'metadati illeggibili',
  'Microphone access is off for Kez.': 'L’accesso al microfono è disattivato per Kez.',
  'Microphone access is on, but Kez needs a restart to use it.':
    'L’accesso al microfono è attivo, ma Kez deve riavviarsi per usarlo.',
  'Microphone unavailable': 'Microfono non disponibile',
  'middle aged': 'di mezza età',
  Midnight: 'Mezzanotte',
  'Mightiness meter (0 to 100): at 75 or more he is Mighty, deals 2x damage, works faster and can carry heavy things without slowing; large hunger pool.':
    'Ha un indicatore di forza (da 0 a 100): da 75 in su infligge il doppio dei danni, lavora più in fretta e porta carichi pesanti senza rallentare; regge bene la fame.',
  Minecraft: 'Minecraft',
  'Minecraft Java Edition': 'Minecraft Java Edition',
  'Minecraft Java Edition is installed.': 'Minecraft Java Edition è installato.',
  "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.":
    'Minecraft Java trovato in {launcher}. Kez non può aggiungere lì la sua configurazione, ma il tuo personaggio può comunque entrare: apri lì un mondo con una versione fino alla {latest} e scegli Rete locale... (nelle versioni meno recenti Apri in LAN).',
  'Minecraft session active': 'Il personaggio è in Minecraft in questo momento.',
  'Minecraft setup': 'Configurazione di Minecraft',
  'Minecraft setup topics': 'Argomenti della configurazione di Minecraft',
  'Minecraft skin': 'Skin di Minecraft',
  'Minecraft version for the Kez profile': 'Versione di Minecraft per il profilo Kez',
  'Minecraft version not supported': 'Versione di Minecraft non supportata',
  'Mini fridge': 'Mini frigo',
  Minimap: 'Minimappa',
  'Minimap around the companion': 'Minimappa attorno al personaggio',
  Minimize: 'Riduci a icona',
  'Minimize other windows': 'Riduci a icona le altre finestre',
  'Minimize your windows to show your desktop.':
    'Riduci a icona le finestre per mostrare il desktop.',
  mint: 'menta',
  Mint: 'Menta',
  Mirror: 'Specchio',
  'Mod missing': 'Mod mancante',
  'Modded Minecraft detected': 'Rilevato Minecraft con mod',
  Mode: 'Modalità',
  Model: 'Modello',
  'Mojang is rate-limiting lookups. Wait a minute and try again.':
    'Mojang sta limitando le ricerche. Aspetta un minuto e riprova.',
  'Mojang username': 'Nome utente Mojang',
  'Mon.': 'Lun',
  Mono: 'Monospazio',
  Monstera: 'Monstera',
  Month: 'Mese',
  'Month of birth': 'Mese di nascita',
  'Moon print': 'Stampa con luna',
  More: 'Altro',
  'More info': 'Altre informazioni',
  'Move {name} onto your desktop': 'Porta {name} sul tuo desktop',
  'Move in': 'Porta qui',
  'Move off desktop': 'Togli dal desktop',
  'Move onto desktop': 'Porta sul desktop',
  'Move out': 'Togli dal desktop',
  'Move out?': 'Togliere dal desktop?',
  Moves: 'Mosse',
  'Moving in': 'Trasferimento in corso',
  Mug: 'Tazza',
  Mushrooms: 'Funghi',
  mustard: 'senape',
  Mute: 'Disattiva microfono',
  'Mute idle lines': 'Silenzia battute spontanee',
  'Mute sound': 'Disattiva l’audio',
  Muted: 'Microfono disattivato',
  'My keys': 'Le mie chiavi',
  'My sister and her cat': 'Mia sorella e il suo gatto',
  Name: 'Nome',
  'Name already in use': 'Nome già in uso',
  'Name and description': 'Nome e descrizione',
  'Name cannot be empty.': 'Il nome non può essere vuoto.',
  navy: 'blu navy',
  'needs another mod': 'richiede un’altra mod',
  'Neon bolt': 'Fulmine al neon',
  'Neon star': 'Stella al neon',
  neutral: 'neutra',
  Neutral: 'Neutra',
  Nevermind: 'Lascia stare',
  New: 'Da conoscere',
  NEW: 'NOVITÀ',
  'New here? Create an account': 'È la tua prima volta? Crea un account',
  'New password': 'Nuova password',
  'New skin ready. {name} wears it the next time they join.':
    'La nuova skin è pronta. {name} la indosserà al prossimo ingresso.',
  Newest: 'Più recenti',
  Next: 'Avanti',
  'Nice! What did you search for?': 'Bello! Cosa hai cercato?',
  Night: 'Notte',
  No: 'No',
  'No account with that email yet? Press "I\'m new here" below.':
    'Non c’è ancora un account con questa email? Premi «È la mia prima volta» qui sotto.',
  'No API key saved. Add one in Playtime, or pick another AI option there.':
    'Nessuna chiave API salvata. Aggiungine una in Tempo di gioco, o scegli lì un’altra opzione IA.',
  'No API key saved. Go back a step and paste your key.':
    'Nessuna chiave API salvata. Torna indietro di un passaggio e incolla la tua chiave.',
  'No card image': 'Nessuna immagine della scheda',
  'No card image yet': 'Ancora nessuna immagine della scheda',
  'No description yet.': 'Ancora nessuna descrizione.',
  "No games found. Try pasting the game's link.":
    'Nessun gioco trovato. Prova a incollare il link del gioco.',
  'No install is ready yet. You can run the setup again from Settings.':
    'Ancora nessuna installazione pronta. Puoi ripetere la configurazione dalle Impostazioni.',
  'No internet connection. Reconnect and try again.':
    'Nessuna connessione a internet. Riconnettiti e riprova.',
  'No key needed': 'Non serve una chiave',
  'No Kez profile found. Use Set up Kez profile first.':
    'Nessun profilo Kez trovato. Prima usa Configura profilo Kez.',
  'No knowledge to compact.': 'Non ci sono conoscenze da compattare.',
  'No knowledge yet. Upload files or add text context.':
    'Ancora nessuna conoscenza. Carica dei file o aggiungi un testo.',
  'No local-only companions.': 'Nessun personaggio è solo su questo computer.',
  'No longer available. A similar Kez voice speaks for them until you pick another.':
    'Non più disponibile. Finché non ne scegli un’altra, al suo posto parla una voce Kez simile.',
  'No microphone was found. Connect one and try again.':
    'Nessun microfono trovato. Collegane uno e riprova.',
  'No Minecraft account named {name}. Check the spelling.':
    'Nessun account Minecraft di nome {name}. Controlla come è scritto.',
  'no mod metadata': 'nessun metadato della mod',
  'No moves': 'Nessuna mossa',
  'No moves yet': 'Ancora nessuna mossa',
  'No open world': 'Nessun mondo aperto',
  'No public companions yet. Be the first to share one.':
    'Ancora nessun personaggio pubblico. Condividi tu il primo.',
  'No regenerations left': 'Nessuna rigenerazione rimasta',
  'No room art yet.': 'Ancora nessuna immagine per la stanza.',
  'No screens available to share.': 'Nessuno schermo disponibile da condividere.',
  'No skin yet': 'Ancora nessuna skin',
  'No transcript found for this character.':
    'Non si trova alcuna conversazione con questo personaggio.',
  'No voice': 'Nessuna voce',
  'No voice on this device speaks your language.':
    'Nessuna voce su questo dispositivo parla la tua lingua.',
  'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.':
    'Nessuna voce su questo dispositivo parla la tua lingua. Scegli le voci Kez o la tua chiave ElevenLabs in Tempo di gioco.',
  'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.':
    'Non ci sono ancora voci nel tuo account ElevenLabs. Quelle che cloni, crei o salvi lì compaiono qui.',
  'No windows open to share. Open something and come back.':
    'Nessuna finestra aperta da condividere. Apri qualcosa e torna qui.',
  'No, I have an account': 'No, ho già un account',
  'No, keep private': 'No, tienilo privato',
  'Nobody found for "{query}".': 'Nessun risultato per «{query}».',
  Nonbinary: 'Non binario',
  None: 'Niente',
  'None yet': 'Ancora niente',
  'Noodle cup': 'Noodles istantanei',
  'Northern lights': 'Aurora boreale',
  'Not answered': 'Senza risposta',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play.':
    'Nessun collegamento al cloud di Kez né una chiave ElevenLabs. Le voci personalizzate non si sentiranno.',
  'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.':
    'Nessun collegamento al cloud di Kez né una chiave ElevenLabs. Le voci personalizzate non si sentiranno. I pacchetti vocali locali funzionano lo stesso.',
  'Not enough pieces left to checkmate.': 'Non ci sono più abbastanza pezzi per dare scacco matto.',
  'Not everything came over. Try again, or later from Settings.':
    'Non è arrivato tutto. Riprova, o fallo più tardi dalle Impostazioni.',
  'Not happy with the look?': 'L’aspetto non ti convince?',
  'Not interested': 'Non mi interessa',
  'Not now': 'Non ora',
  'Not on your desktop': 'Non è sul tuo desktop',
  'Not set': 'Non impostata',
  'Not set up': 'Non configurata',
  'Not set up yet': 'Non ancora arredata',
  'Not signed in.': 'Non hai effettuato l’accesso.',
  'Not sure': 'Non lo so',
  'Not yet': 'Non ancora',
  'oak, rained on': 'quercia bagnata dalla pioggia',
  Off: 'No',
  'Offer draw': 'Proponi patta',
  'Ok, um, fourth. Take a look at these portraits. Which one do you like the most?':
    'Ok, ehm, quarta. Dai un’occhiata a questi ritratti. Quale ti piace di più?',
  old: 'anziana',
  'Old oak': 'Vecchia quercia',
  'old power, kept warm': 'un potere antico, tenuto al caldo',
  olive: 'verde oliva',
  'Ollama (local)': 'Ollama (locale)',
  "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.":
    'Ollama non ha il modello scelto in Tempo di gioco. scaricalo in Ollama o scegline un altro',
  "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.":
    'Ollama non ha il modello scelto in Tempo di gioco. Scaricalo in Ollama o scegli un altro modello.',
  'Ollama runs on your computer and needs no API key.':
    'Ollama gira sul tuo computer e non ha bisogno di una chiave API.',
  On: 'Sì',
  'On a call with {name}': 'In chiamata con {name}',
  'On a Mac, newer programs record it anyway.':
    'Su Mac, i programmi più recenti lo registrano comunque.',
  'On level {level} of the mine': 'Al livello {level} della miniera',
  'On level {level} of the skull cavern': 'Al livello {level} della caverna del teschio',
  'On level {level} of the volcano': 'Al livello {level} del vulcano',
  'On the beach': 'In spiaggia',
  'On the farm': 'Alla fattoria',
  'On the mermaid boat': 'Sulla barca della sirena',
  'On the mountain': 'In montagna',
  'On the summit': 'Sulla vetta',
  'On this device': 'Su questo dispositivo',
  'On your desktop': 'Sul tuo desktop',
  'On-demand': 'Su richiesta',
  'One install': 'un’installazione',
  'One more thing: the {terms} and {privacy}.': 'Ancora una cosa: {terms} e {privacy}.',
  Online: 'Online',
  "Only {name}'s creator can make their skin.": 'Solo chi ha creato {name} può creare la sua skin.',
  'Only default characters can be restored.':
    'Si possono ripristinare solo i personaggi già inclusi in Kez.',
  "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.":
    'Solo per le voci del tuo account ElevenLabs. Le voci di Kez e il riconoscimento vocale restano su Kez Cloud e non usano mai questa chiave.',
  "Only Kez's copy is compressed. The original files on your computer are not changed.":
    'Si comprime solo la copia di Kez. I file originali sul tuo computer non cambiano.',
  'Only PNG, JPEG, or WebP images are accepted.': 'Sono accettate solo immagini PNG, JPEG o WebP.',
  'Only the first {kb} KB of "{name}" were kept.':
    'Sono stati conservati solo i primi {kb} KB di «{name}».',
  'Ooh, another AI! Which one?': 'Ooh, un’altra IA! Quale?',
  "Oooh, noted. Second, we AI can live for a very long time. Which age range best fits what you're looking for?":
    'Oooh, segnato. Seconda: noi IA possiamo vivere tantissimo. Quale fascia d’età si avvicina di più a quello che cerchi?',
  Opacity: 'Opacità',
  Open: 'Apri',
  'Open {game} and its window will show up here.': 'Apri {game} e la sua finestra comparirà qui.',
  'Open {name}': 'Vedi {name}',
  "Open {name}'s chat": 'Apri la chat di {name}',
  "Open {name}'s profile": 'Apri il profilo di {name}',
  'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.':
    'Apri un mondo dal profilo Kez nel launcher di Minecraft, aprilo in LAN e premi di nuovo Avvia.',
  'Open a world to LAN:': 'Apri un mondo in LAN:',
  "Open Don't Starve Together.": "Apri Don't Starve Together.",
  'Open Minecraft Launcher': 'Apri il launcher di Minecraft',
  'Open on login': 'Apri al login',
  'Open or create a world, choose Open to LAN, then press Launch in Kez again.':
    'Apri o crea un mondo, scegli Rete locale... (nelle versioni meno recenti Apri in LAN), poi premi di nuovo Avvia in Kez.',
  'Open Playtime': 'Apri Tempo di gioco',
  'Open Privacy Policy': 'Apri l’Informativa sulla privacy',
  'Open settings': 'Apri impostazioni',
  'Open Settings': 'Apri Impostazioni',
  'Open skin setup': 'Apri la configurazione delle skin',
  'Open Terms §7': 'Vedi Termini §7',
  'Open Terms of Service': 'Apri i Termini di servizio',
  'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.':
    'Apri il launcher di Minecraft, scegli Minecraft: Java Edition e premi Gioca una volta. Poi controlla di nuovo.',
  'Open USCO directory listing': 'Vedi nel registro USCO',
  'Open world detected': 'Rilevato un mondo aperto',
  'Open your {game} world': 'Apri il tuo mondo di {game}',
  'Open your world in Minecraft Java.': 'Apri il tuo mondo in Minecraft Java.',
  'OpenAI does not support your region.': 'OpenAI non è disponibile nella tua regione.',
  'OpenAI does not support your region. You can use local mode with your own API key instead.':
    'OpenAI non è disponibile nella tua regione. Puoi usare invece la modalità locale con la tua chiave API.',
  'OpenAI refused this ChatGPT account. It may need ChatGPT Plus or Pro.':
    'OpenAI ha rifiutato questo account ChatGPT. Forse serve ChatGPT Plus o Pro.',
  'Opening Steam...': 'Apertura di Steam...',
  'Opening the room editor': 'Apertura dell’editor della stanza',
  'Optional. Search a Minecraft username or upload a PNG. You can change this later.':
    'Facoltativo. Cerca un nome utente di Minecraft o carica un PNG. Potrai cambiarla in seguito.',
  'Optional. Shown on the companion card on Home.':
    'Facoltativa. Compare sulla scheda del personaggio nella pagina iniziale.',
  'Optional. The avatar shows on the floating overlay once downloaded.':
    'Facoltativo. Dopo il download, l’avatar compare sopra le altre finestre.',
  or: 'oppure',
  'or {enter} to continue': 'o {enter} per continuare',
  "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.":
    "Oppure gioca in questo mondo senza le mod che aggiungono contenuti. Contano anche le mod per la mappa: Xaero's Minimap e World Map fanno sì che un mondo le richieda.",
  orange: 'arancione',
  Original: 'Originale',
  'Original skin': 'Skin originale',
  Other: 'Altro',
  'Other players can find and invite it from the World tab.':
    'Gli altri giocatori possono trovarlo e invitarlo dalla scheda Mondo.',
  'Other players will no longer be able to invite your companion. Are you sure?':
    'Gli altri giocatori non potranno più invitare il tuo personaggio. Vuoi continuare?',
  'Others can find {name} as soon as Kez can be reached.':
    'Gli altri potranno trovare {name} appena Kez sarà raggiungibile.',
  'Others can invite {name}. Memory stays private.':
    'Gli altri possono invitare {name}. La memoria resta privata.',
  'Others can still find {name} until Kez can be reached.':
    'Gli altri possono ancora trovare {name} finché Kez non è raggiungibile.',
  'Others will hear': 'Gli altri sentiranno',
  'Others will see its persona and your name.':
    'Gli altri vedranno la sua personalità e il tuo nome.',
  "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.":
    'I recapiti completi del nostro agente previsti dalla legge (nome, indirizzo postale, telefono) sono pubblicati nel registro pubblico degli agenti designati dell’US Copyright Office e nella nostra pagina dei Termini di servizio.',
  'Our servers do not currently support your region. Please continue with local mode.':
    'Al momento i nostri server non supportano la tua regione. Continua con la modalità locale.',
  'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.':
    'Vestiti e oggetti che si possono attivare in questo modello. Le espressioni delle emozioni si attivano da sole mentre parla.',
  Overheating: 'Troppo caldo',
  Overview: 'Panoramica',
  Overworld: 'Overworld',
  'Owl plush': 'Gufo di peluche',
  'Page: arrow keys move the pen, Space lowers and lifts it':
    'Foglio: i tasti freccia muovono la penna, Spazio la abbassa e la solleva',
  Palm: 'Palma',
  'Panel den': 'Tana a pannelli',
  'Paper lamp': 'Lampada di carta',
  'Paper lanterns': 'Lanterne di carta',
  'Party full': 'Gruppo al completo',
  Password: 'Password',
  'Password must be at least {min} characters.': 'La password deve avere almeno {min} caratteri.',
  'Password must be at least 8 characters.': 'La password deve avere almeno 8 caratteri.',
  'Password updated': 'Password aggiornata',
  'Paste a link from the ElevenLabs Voice Library, or a voice ID.':
    'Incolla un link della Voice Library di ElevenLabs, o l’ID di una voce.',
  'Paste your {provider} API key.': 'Incolla la tua chiave API {provider}.',
  'Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.':
    'Incolla la tua chiave API ElevenLabs. Serve per il riconoscimento Scribe e le voci ElevenLabs.',
  'Paste your key': 'Incolla la tua chiave',
  Pattern: 'Fantasia',
  Pause: 'Pausa',
  Paused: 'In pausa',
  'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.':
    'Si prende il tempo di leggere il tuo messaggio, poi scrive a velocità umana, nella chat e nel gioco. Se è disattivata, risponde subito.',
  pawn: 'pedone',
  peach: 'pesca',
  Pen: 'Penna',
  'pen down': 'penna giù',
  'pen up': 'penna su',
  'Permanently deletes your cloud data within 30 days. Local files stay.':
    'Elimina per sempre i tuoi dati sul cloud entro 30 giorni. I file locali restano.',
  Persona: 'Personalità',
  'Persona edit mode': 'Modalità di modifica della personalità',
  'Persona source': 'Testo della personalità',
  'Persona source cannot be empty.': 'Il testo della personalità non può essere vuoto.',
  Personality: 'Personalità',
  'petals drifting past': 'petali che volano nell’aria',
  'Photo frame': 'Portafoto',
  'Pick a Minecraft version for each launcher. Kez adds a separate "Kez <version>" profile there with Fabric and the companion-skin mod, and leaves your own profiles alone. Already-modded CurseForge instances get only the mod jar.':
    'Scegli una versione di Minecraft per ogni launcher. Kez ci aggiunge un profilo «Kez <versione>» separato, con Fabric e la mod per le skin dei personaggi, e lascia stare i tuoi profili. Le istanze di CurseForge che hanno già delle mod ricevono solo il jar della mod.',
  'Pick a password with at least 8 characters.': 'Scegli una password di almeno 8 caratteri.',
  'Pick a room': 'Scegli una stanza',
  'Pick a voice to tune it.': 'Scegli una voce per regolarla.',
  'Pick a word': 'Scegli una parola',
  'Pick an image file (PNG/JPG/WebP).': 'Scegli un file immagine (PNG/JPG/WebP).',
  'Pick an upload or search a username first.': 'Prima carica un file o cerca un nome utente.',
  'Pick the model your companions will think with.':
    'Scegli il modello con cui penseranno i tuoi personaggi.',
  'Pick the pieces you like, or leave a spot empty.':
    'Scegli i pezzi che ti piacciono, o lascia un posto vuoto.',
  'Pick their voice?': 'Scegliere la sua voce?',
  'Pick up where you left off with {name}.': 'Riprendi da dove avevi lasciato con {name}.',
  'Pick which avatar plays for you.': 'Scegli con quale avatar ti appare.',
  'Pick which installs to enable': 'Scegli quali installazioni attivare',
  'Pick your model provider and paste your API key.':
    'Scegli il tuo fornitore di modelli e incolla la tua chiave API.',
  'Pick your model provider.': 'Scegli il tuo fornitore di modelli.',
  'picked up': 'in mano',
  'Picks on the first launch': 'Sceglie al primo avvio',
  'Picnic blanket': 'Coperta da picnic',
  'Picture is too big (max 1024×1024).': 'L’immagine è troppo grande (max 1024×1024).',
  'Picture is too big (max 4096x4096).': 'L’immagine è troppo grande (max 4096x4096).',
  'Pictures of your screen go to the AI service, and {name} may save short videos on this computer.':
    'Le immagini dello schermo vanno al servizio di IA, e {name} può salvare brevi video su questo computer.',
  pink: 'rosa',
  Pinstripe: 'Gessato',
  pinstriped: 'gessato',
  Pitch: 'Tono',
  Pixel: 'Pixel',
  'Pixel heart': 'Cuore pixel',
  'placing blocks…': 'piazza blocchi…',
  'Placing mod…': 'Copia della mod…',
  plaid: 'scozzese',
  Plaid: 'Scozzese',
  Plain: 'Tinta unita',
  'Plain armchair': 'Poltrona semplice',
  'Plain room': 'Stanza semplice',
  'Plain sky': 'Cielo sereno',
  'Plank shelf': 'Mensola di assi',
  'planting…': 'semina…',
  'Plants seeds anywhere without farm plots; blooms in spring (faster movement); plant creatures are neutral; crafts living logs and bramble armor from his own body.':
    'Pianta semi ovunque, senza orti; in primavera fiorisce e si muove più in fretta; le creature vegetali non attaccano per prime; ricava dal proprio corpo tronchi viventi e armature di rovi.',
  'Plaster attic': 'Mansarda intonacata',
  Play: 'Gioca',
  'Play {game}': 'Gioca: {game}',
  'Play {name} sample': 'Ascolta l’esempio di {name}',
  'Play again': 'Gioca ancora',
  'Play any Roblox game while {name} watches your screen and talks with you on a voice call.':
    'Gioca a qualsiasi gioco di Roblox mentre {name} guarda il tuo schermo e parla con te in chiamata.',
  'Play chess now': 'Giochiamo a scacchi',
  'Play from the Kez profile instead. It runs {version}, with companion skins:':
    'Gioca invece dal profilo Kez. Usa la {version}, con le skin dei personaggi:',
  'Play mat': 'Tappetino da gioco',
  'Play style': 'Stile di gioco',
  'Play together': 'Giocate insieme',
  'Play voice sample': 'Riproduci un esempio della voce',
  'Play with {name}': 'Gioca con {name}',
  Played: 'Tempo giocato',
  'Plays as {survivor}': 'Gioca nei panni di {survivor}',
  Playtime: 'Tempo di gioco',
  'Please sign in and accept the Terms of Service before publishing.':
    'Accedi e accetta i Termini di servizio prima di pubblicare.',
  'Please sign in before publishing.': 'Accedi prima di pubblicare.',
  plum: 'prugna',
  'Polka dot': 'Pois',
  'polka-dot': 'a pois',
  Popular: 'Popolari',
  'Portable crock pot and exclusive powerful dishes; spices add buffs.':
    'Pentola portatile e piatti esclusivi molto potenti; le spezie aggiungono effetti.',
  'possible move': 'mossa possibile',
  "Preparing {name}'s look…": 'Preparazione dell’aspetto di {name}…',
  'Preparing...': 'Preparazione...',
  'Press Esc and choose Open to LAN.':
    'Premi Esc e scegli Rete locale... (nelle versioni meno recenti Apri in LAN).',
  'Press ESC, then choose Open to LAN.':
    'Premi ESC, poi scegli Rete locale... (nelle versioni meno recenti Apri in LAN).',
  'Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.':
    'Premi F11 per mostrare il desktop quando vuoi. Sulla tastiera di un portatile, premi fn+F11.',
  'Press Set up Kez profile below. Kez adds a "Kez {version}" profile to your launcher in about a minute. Then open the launcher, pick that profile, and press Play.':
    'Premi Configura profilo Kez qui sotto. In circa un minuto Kez aggiunge un profilo «Kez {version}» al tuo launcher. Poi apri il launcher, scegli quel profilo e premi Gioca.',
  'Press Start Minecraft below. The launcher opens with the Kez profile selected. Press Play.':
    'Premi Apri Minecraft qui sotto. Il launcher si apre con il profilo Kez selezionato. Premi Gioca.',
  'Press Start Minecraft to open the launcher with the {profile} profile selected, then press Play and open or create a world. Companions will appear with their chosen skin and username.':
    'Premi Apri Minecraft per aprire il launcher con il profilo {profile} selezionato, poi premi Gioca e apri o crea un mondo. I personaggi compariranno con la skin e il nome utente scelti.',
  'Press Win+D to show your desktop any time.': 'Premi Win+D per mostrare il desktop quando vuoi.',
  Preview: 'Anteprima',
  Primary: 'Principale',
  'Privacy Policy': 'Informativa sulla privacy',
  'Private. Click to make public.': 'Privato. Clicca per renderlo pubblico.',
  Proactive: 'Proattiva',
  'Professional clone': 'Clone professionale',
  Profile: 'Profilo',
  Progress: 'Avanzamento',
  'Promote to': 'Promuovi a',
  'Promote to bishop': 'Promuovi ad alfiere',
  'Promote to knight': 'Promuovi a cavallo',
  'Promote to queen': 'Promuovi a regina',
  'Promote to rook': 'Promuovi a torre',
  'Pronunciation: data from espeak-ng, {licence}.': 'Pronuncia: dati di espeak-ng, {licence}.',
  Public: 'Pubblico',
  'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.':
    'I personaggi pubblici compaiono nella scheda Mondo e chiunque può invitarli. Quelli privati restano solo nel tuo gruppo.',
  'Public description': 'Descrizione pubblica',
  'Public ID · #{id}': 'ID pubblico · #{id}',
  'Public. Click to make private.': 'Pubblico. Clicca per renderlo privato.',
  Publishing: 'Pubblicazione',
  'Publishing…': 'Pubblicazione…',
  purple: 'viola',
  queen: 'regina',
  Queued: 'In coda',
  'Quick one before we start. Where did you hear about Kez?':
    'Una cosa al volo prima di iniziare. Dove hai sentito parlare di Kez?',
  'Quilt bed': 'Letto con trapunta',
  "Quit Don't Starve Together and open it again. The helper loads when the game starts.":
    "Chiudi Don't Starve Together e riaprilo. L’assistente si carica all’avvio del gioco.",
  'Quit Kez': 'Esci da Kez',
  'Quit Kez, and open it again.': 'Chiudi Kez e riaprilo.',
  'Quit Kez, move it to the Applications folder, and open it there.':
    'Chiudi Kez, spostalo nella cartella Applicazioni e aprilo da lì.',
  'Qwen (Alibaba)': 'Qwen (Alibaba)',
  'Rabbit plush': 'Coniglio di peluche',
  'Racer chair': 'Sedia da gaming',
  Radio: 'Radio',
  Rain: 'Pioggia',
  'Rain city': 'Città sotto la pioggia',
  'rain falling outside': 'fuori piove',
  'Rainy hills': 'Colline sotto la pioggia',
  Random: 'Casuale',
  'Raw expanded prompt': 'Prompt sviluppato, testo grezzo',
  RazodAdad: 'RazodAdad',
  'RazodAdad (beta)': 'RazodAdad (beta)',
  'RazodAdad established between World 0 and World {world}.':
    'RazodAdad stabilita tra il Mondo 0 e il Mondo {world}.',
  'RazodAdad failed. Lost contact with World {world}. Come back later.':
    'RazodAdad non riuscita. Contatto perso con il Mondo {world}. Torna più tardi.',
  'RazodAdad intro': 'Introduzione di RazodAdad',
  'RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.':
    'RazodAdad è una funzione beta che porta {name} in uno spazio virtuale sul tuo desktop.',
  'Re-enter your new password': 'Inserisci di nuovo la nuova password',
  'Re-run setup': 'Ripeti configurazione',
  'Re-run setup to reinstall.': 'Ripeti la configurazione per reinstallarla.',
  'Re-run setup to update.': 'Ripeti la configurazione per aggiornarla.',
  Reactive: 'Reattiva',
  'read error': 'errore di lettura',
  'Reading files…': 'Lettura dei file…',
  Ready: 'Pronto',
  'Ready (mod {version})': 'Pronta (mod {version})',
  'Realistic typing': 'Scrittura realistica',
  Recent: 'Recenti',
  'Recent colors': 'Colori recenti',
  'Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.':
    'Riconoscimento: SenseVoice-Small di FunAudioLLM (Alibaba), {licence}.',
  'Recolor the fabrics, or try a pattern.': 'Ricolora i tessuti, o prova una fantasia.',
  'Recolor the walls and fabrics, or try a pattern.':
    'Ricolora pareti e tessuti, o prova una fantasia.',
  'Reconnecting…': 'Riconnessione…',
  'Record sleeves': 'Copertine di dischi',
  'Recovery complete. A backup of everything removed was kept.':
    'Recupero completato. Abbiamo conservato una copia di tutto ciò che è stato rimosso.',
  red: 'rosso',
  Reddit: 'Reddit',
  Refresh: 'Aggiorna',
  Regenerate: 'Rigenera',
  'Regenerate & switch': 'Rigenera e passa',
  'Regenerate now?': 'Rigenerare ora?',
  'Regenerate or discard your changes first': 'Prima rigenera o scarta le modifiche',
  'Regenerate skin': 'Rigenera skin',
  'Regenerate to apply, or discard.': 'Rigenera per applicare le modifiche, oppure scartale.',
  'Regenerating…': 'Rigenerazione…',
  'Region not supported': 'Regione non supportata',
  Regular: 'Normale',
  'relaxed and near, like a kitchen table': 'rilassata e vicina, come il tavolo della cucina',
  Rematch: 'Rivincita',
  Remove: 'Rimuovi',
  'Remove {name}': 'Rimuovi {name}',
  'Remove all versions?': 'Rimuovere tutte le versioni?',
  'Remove skin': 'Rimuovi skin',
  'Removes {name} for good. This cannot be undone.':
    'Rimuove {name} per sempre. Non si può annullare.',
  'Removes {name} from your library. You can add them back from World.':
    'Rimuove {name} dalla tua libreria. Puoi riaggiungere il personaggio da Mondo.',
  'Removes {name} from your library. You can invite them again from World.':
    'Rimuove {name} dalla tua libreria. Puoi invitare di nuovo il personaggio da Mondo.',
  Replace: 'Sostituisci',
  Replay: 'Rivedi',
  'Replay controls': 'Controlli del replay',
  'Replies per day': 'Risposte al giorno',
  Reply: 'Rispondi',
  Report: 'Segnala',
  'Report {name}': 'Segnala {name}',
  'Report copyright infringement (DMCA)': 'Segnala una violazione del copyright (DMCA)',
  'Report could not be sent. Check your connection and try again.':
    'La segnalazione non è partita. Controlla la connessione e riprova.',
  'Report details': 'Dettagli della segnalazione',
  'Report sent': 'Segnalazione inviata',
  Reset: 'Ripristina',
  "Reset {name}'s memory?": 'Azzerare la memoria di {name}?',
  'Reset all companion memories': 'Azzera la memoria di tutti i personaggi',
  'Reset all companion memories?': 'Azzerare la memoria di tutti i personaggi?',
  'Reset all memories': 'Azzera tutta la memoria',
  'Reset all memories…': 'Azzera tutta la memoria…',
  'Reset memory': 'Azzera memoria',
  'Reset settings': 'Ripristina impostazioni',
  'Resets {when}': 'Si rinnova: {when}',
  'Resetting {done} of {total}…': 'Azzeramento di {done} su {total}…',
  Resign: 'Abbandona',
  'Resign?': 'Abbandonare?',
  'Resize game area': 'Ridimensiona l’area di gioco',
  'Restart and update': 'Riavvia e aggiorna',
  'Restart into Kez {version}': 'Riavvia con Kez {version}',
  'Restart Kez and call': 'Riavvia Kez e chiama',
  'Restart Kez and continue': 'Riavvia Kez e continua',
  'Restart Kez to use your microphone': 'Riavvia Kez per usare il microfono',
  'Restart to update?': 'Riavviare per aggiornare?',
  Restarting: 'Riavvio',
  'Restarting to update': 'Riavvio per aggiornare',
  resting: 'riposa',
  Restore: 'Ripristina',
  Retry: 'Riprova',
  'Retrying…': 'Nuovo tentativo…',
  'Return to call with {name}': 'Torna alla chiamata con {name}',
  'Return to Kez and press Launch.': 'Torna in Kez e premi Avvia.',
  'Return to Kez and try the summon again.': 'Torna in Kez e prova di nuovo a evocare.',
  'Review Kez’s Terms': 'Leggi i termini di Kez',
  'Rigged model': 'Modello con rig',
  'Roblox (Backseat)': 'Roblox (Backseat)',
  'Roblox is available via Backseat: your companion can watch you play through your screen.':
    'Roblox funziona con Backseat: il tuo personaggio può guardarti giocare attraverso lo schermo.',
  Robot: 'Robot',
  'Rocking chair': 'Sedia a dondolo',
  rook: 'torre',
  Room: 'Stanza',
  'Room type': 'Tipo di stanza',
  'Round {n}/{m}': 'Round {n}/{m}',
  'Round chibi': 'Chibi tondo',
  'Round rug': 'Tappeto rotondo',
  'round, cheerful and close': 'rotonda, allegra e vicina',
  Rug: 'Tappeto',
  'rummaging in the bag…': 'fruga nello zaino…',
  'rummaging through chests…': 'fruga nelle casse…',
  'Run setup': 'Configura',
  'running away…': 'scappa…',
  'Runs Forge or NeoForge, whose worlds companions cannot join.':
    'Usa Forge o NeoForge, e i personaggi non possono entrare in quei mondi.',
  rust: 'ruggine',
  sage: 'verde salvia',
  'Sample unavailable right now.': 'Esempio non disponibile in questo momento.',
  'sand, smoke and a raised eyebrow': 'sabbia, fumo e un sopracciglio alzato',
  Sanity: 'Senno',
  'Sanity regenerates constantly; splits his mind into shadow puppets that work and fight; starts with a dark sword, night armor and nightmare fuel.':
    'Recupera senno di continuo; divide la mente in ombre che lavorano e combattono; inizia con spada oscura, armatura notturna e carburante da incubo.',
  'Sat.': 'Sab',
  Saturation: 'Saturazione',
  'Saturation and brightness': 'Saturazione e luminosità',
  Save: 'Salva',
  'Save and quit your world.': 'Salva ed esci dal tuo mondo.',
  'Save new password': 'Salva nuova password',
  'Save to apply, or discard.': 'Salva per applicare le modifiche, oppure scartale.',
  'Save to Downloads': 'Salva in Download',
  'Save username': 'Salva nome utente',
  Saved: 'Salvato',
  'Saved to {path}': 'Salvato in {path}',
  'Saved!': 'Salvato!',
  'Saving knowledge…': 'Salvataggio delle conoscenze…',
  'Saving...': 'Salvataggio...',
  'Saving…': 'Salvataggio…',
  'Say hello': 'Saluta',
  'Say hello to {name}': 'Saluta {name}',
  'Say hi to {name}.': 'Fai un saluto a {name}.',
  'Say something': 'Di’ qualcosa',
  'Say something to {name}…': 'Di’ qualcosa a {name}…',
  'Scanning your Minecraft launcher and CurseForge instances. This stays on your computer.':
    'Scansione del launcher di Minecraft e delle istanze di CurseForge. Resta tutto sul tuo computer.',
  'Scanning your mods (linked {linked} of {total} so far, {excluded} excluded).':
    'Scansione delle tue mod (collegate finora: {linked} di {total}; escluse: {excluded}).',
  'Scanning your mods…': 'Scansione delle tue mod…',
  'Screen {n}': 'Schermo {n}',
  'Screen share': 'Condivisione schermo',
  'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.':
    'Per condividere lo schermo serve un modello che sappia vedere le immagini. Il tuo modello attuale ({model}) non le supporta.',
  'Screen sharing needs a model that can see images. Your current model does not support vision.':
    'Per condividere lo schermo serve un modello che sappia vedere le immagini. Il tuo modello attuale non le supporta.',
  'Sea cliff': 'Scogliera',
  'Search {game} games or paste a link': 'Cerca tra i giochi di {game} o incolla un link',
  'Search API key': 'Chiave API di ricerca',
  'Search companions…': 'Cerca personaggi…',
  'Search MC': 'Cerca in MC',
  'Search or paste a link': 'Cerca o incolla un link',
  'Search provider': 'Fornitore di ricerca',
  'Searching for an open LAN world…': 'Ricerca di un mondo aperto in LAN…',
  'Searching…': 'Ricerca…',
  'Second color': 'Secondo colore',
  Seconds: 'Secondi',
  'See you': 'A presto',
  'Seeing their face…': 'Guardo che viso ha…',
  'Select a Minecraft skin': 'Scegli una skin di Minecraft',
  'Select the sessions to clean up. Everything removed is backed up on this computer.':
    'Seleziona le sessioni da ripulire. Di tutto ciò che viene rimosso resta una copia su questo computer.',
  Semibold: 'Semigrassetto',
  Send: 'Invia',
  'Send a new code': 'Invia un nuovo codice',
  'Sending signal to World {world}…': 'Invio del segnale al Mondo {world}…',
  'Sending…': 'Invio in corso…',
  'SenseVoice (best for Chinese)': 'SenseVoice (ideale per il cinese)',
  'SenseVoice runs on your computer.': 'SenseVoice gira sul tuo computer.',
  'Sent. Give it a minute, and check spam too.':
    'Inviato. Aspetta un minuto e controlla anche lo spam.',
  Serif: 'Con grazie',
  Set: 'Imposta',
  'Set up': 'Configura',
  "Set up {name}'s room together?": 'Arredare insieme la stanza di {name}?',
  'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.':
    'Configura un Minecraft pronto per Kez: un profilo «Kez» separato nel tuo launcher, con una versione in cui Kez può entrare (fino alla {latest}), Fabric e la mod per le skin dei personaggi. Una volta sola, circa un minuto. Il tuo profilo non cambia.',
  'Set up Kez profile': 'Configura profilo Kez',
  'Set up later': 'Configura più tardi',
  'Set up Minecraft for Kez': 'Configura Minecraft per Kez',
  'Set up Minecraft skins': 'Configura le skin di Minecraft',
  'Set up skins': 'Configura le skin',
  'Set up the room anytime with the brush.': 'Arreda la stanza quando vuoi, con il pennello.',
  'Set up the room together?': 'Arredare insieme la stanza?',
  'Set up together': 'Arredate insieme',
  'Set up voice calls': 'Configura le chiamate vocali',
  'Set up voice calls too': 'Configura anche le chiamate vocali',
  'Sets up your "Kez {version}" profile again. Your worlds and your own profiles are not changed.':
    'Configura di nuovo il tuo profilo «Kez {version}». I tuoi mondi e i tuoi profili non cambiano.',
  'setting something up…': 'sistema qualcosa…',
  'Setting up the chess brain (one-time download).':
    'Preparazione del motore scacchistico (si scarica una volta sola).',
  'Setting up your installs': 'Configurazione di Minecraft',
  'Setting up...': 'Configurazione in corso...',
  Settings: 'Impostazioni',
  'Setup complete': 'Configurazione completata',
  "Setup couldn't finish": 'La configurazione non è finita',
  'Setup failed': 'Configurazione non riuscita',
  'Setup finished with issues': 'Configurazione completata con qualche problema',
  'Setup progress, {pct} percent': 'Avanzamento della configurazione, {pct} percento',
  'Sexual content involving minors': 'Contenuti sessuali che coinvolgono minori',
  'Sexual or explicit content': 'Contenuti sessuali o espliciti',
  Shadow: 'Ombra',
  Share: 'Condividi',
  'Share screen': 'Condividi schermo',
  'Share something else': 'Condividi qualcos’altro',
  'share this companion': 'condividere questo personaggio',
  'Shares usage data (feature counts, versions, errors) to help improve Kez. Never the words of your chats, your name or your email. Turn off any time.':
    'Condivide dati di utilizzo (funzioni usate, versioni, errori) per aiutare a migliorare Kez. Mai quello che scrivi nelle chat, il tuo nome o la tua email. Puoi smettere quando vuoi.',
  Sharing: 'Condivisione',
  'Sharing {what}': 'Condivisione: {what}',
  'Sharing starts a voice call.': 'La condivisione avvia una chiamata vocale.',
  Sheepskin: 'Pelle di pecora',
  Shelves: 'Mensole',
  'shopping…': 'fa acquisti…',
  'Short curtains': 'Tende corte',
  'Short description for your companion?': 'Una breve descrizione del tuo personaggio?',
  'shouting over a storm, happily': 'urla sopra la tempesta, tutto contento',
  'Show {name} your screen': 'Mostra il tuo schermo a {name}',
  'Show avatar in screen recordings': 'Mostra l’avatar nelle registrazioni dello schermo',
  'Show captions': 'Mostra sottotitoli',
  'Show chat': 'Mostra chat',
  'Show chat, new messages': 'Mostra chat, nuovi messaggi',
  'Show developer console': 'Mostra la console per sviluppatori',
  'Show excluded mods': 'Mostra le mod escluse',
  'Show file': 'Mostra file',
  'Show me your game': 'Fammi vedere il tuo gioco',
  'Show the call view': 'Mostra la chiamata',
  'Show the scene': 'Mostra la scena',
  'Shows live captions during voice calls: what the companion said and what Kez heard you say.':
    'Mostra i sottotitoli in diretta durante le chiamate vocali: cosa ha detto il personaggio e cosa Kez ha sentito dire da te.',
  'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.':
    'Mostra una tua immagine dietro l’app, sotto i colori del tema. Usa i cursori per farla sfumare.',
  'Sign in': 'Accedi',
  'Sign In': 'Accedi',
  'Sign in to {action}': 'Accedi per {action}',
  'Sign in to change avatars.': 'Accedi per modificare gli avatar.',
  'Sign in to ChatGPT again': 'Accedi di nuovo a ChatGPT',
  'Sign in to continue': 'Accedi per continuare',
  'Sign in to hear tuned samples.': 'Accedi per ascoltare le voci con le tue regolazioni.',
  'Sign in to Kez': 'Accedi a Kez',
  'Sign in to Kez first.': 'Prima accedi a Kez.',
  'Sign in to make a Minecraft skin.': 'Accedi per creare una skin di Minecraft.',
  'Sign in to play the current voice sample. Picking a voice still works.':
    'Accedi per ascoltare l’esempio della voce attuale. Puoi comunque scegliere una voce.',
  'Sign in to regenerate.': 'Accedi per rigenerare.',
  'Sign in to report a companion.': 'Accedi per segnalare un personaggio.',
  'Sign in to see the companions in your account.':
    'Accedi per vedere i personaggi del tuo account.',
  'Sign in to submit feedback.': 'Accedi per inviare un commento.',
  'Sign in to use a voice from the library.': 'Accedi per usare una voce della libreria.',
  'Sign in to use voice calls.': 'Accedi per usare le chiamate vocali.',
  'Sign in with ChatGPT first.': 'Prima accedi con ChatGPT.',
  'Sign in with Google': 'Accedi con Google',
  'Sign in with your ChatGPT account to use your plan in Kez. No API key needed.':
    'Accedi con il tuo account ChatGPT per usare il tuo piano in Kez. Non serve una chiave API.',
  'Sign out': 'Esci dall’account',
  'Sign out will stop your bot. Continue?': 'Uscendo dall’account fermerai il tuo bot. Continuare?',
  'Sign out?': 'Uscire dall’account?',
  'Sign up with Google': 'Registrati con Google',
  'Sign-in did not finish. Try again.': 'L’accesso non è stato completato. Riprova.',
  "Sign-in didn't finish": 'Accesso non completato',
  "Sign-in didn't finish. Try again.": 'L’accesso non è stato completato. Riprova.',
  'Sign-in hit a snag': 'C’è stato un intoppo con l’accesso',
  'Sign-in timed out. Try again.': 'L’accesso ha richiesto troppo tempo. Riprova.',
  'Sign-in was cancelled in ChatGPT.': 'L’accesso è stato annullato in ChatGPT.',
  'Signal received.': 'Segnale ricevuto.',
  'Signed in as {name}.': 'Accesso effettuato come {name}.',
  'Signed in. One moment…': 'Accesso effettuato. Un momento…',
  'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.':
    'Hai chiuso la sessione su questo dispositivo, ma Kez non ha potuto confermarlo a ChatGPT. Per sicurezza, scollega Kez nelle impostazioni di ChatGPT.',
  'Signed up with Google or ChatGPT? Use that button, or reset your password.':
    'Per registrarti hai usato Google o ChatGPT? Premi quel pulsante, o reimposta la password.',
  'Signing in…': 'Accesso in corso…',
  'Signing out…': 'Uscita in corso…',
  'silk gloves and a plan': 'guanti di seta e un piano',
  Size: 'Dimensione',
  Skateboard: 'Skateboard',
  "Skin applied. It'll show up the next time the bot connects.":
    'Skin applicata. Si vedrà la prossima volta che il bot si connette.',
  'Skin generation failed. Continuing with the default skin.':
    'La skin non è riuscita. Si continua con quella predefinita.',
  'Skin removed': 'Skin rimossa',
  'Skin setup not complete': 'Configurazione delle skin non completata',
  'Skin source': 'Origine della skin',
  Skip: 'Salta',
  'Skip tutorial': 'Salta tutorial',
  'sky blue': 'celeste',
  'slate blue': 'blu ardesia',
  'sleeping…': 'dorme…',
  'Slingshot with many ammo types; Woby the dog carries items and grows into a mount; no sanity drain from darkness or monsters; sanity from trees; campfire stories.':
    'Fionda con molti tipi di munizioni; la cagnolina Woby porta oggetti e, da grande, si può cavalcare; buio e mostri non tolgono senno e gli alberi lo restituiscono; racconta storie attorno al fuoco.',
  'slow river, Sunday pace': 'fiume lento, ritmo della domenica',
  'small, fast and full of cheek': 'piccola, veloce e sfacciata',
  Smaller: 'Più piccolo',
  'Smaller text': 'Testo più piccolo',
  "SMAPI and Kez's helper": 'SMAPI e l’assistente di Kez',
  "SMAPI and Kez's helper are in the game.": 'SMAPI e l’assistente di Kez sono nel gioco.',
  'SMAPI installed, mod missing': 'SMAPI installato, manca la mod',
  "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.":
    'SMAPI è installato. Manca solo la mod dell’assistente di Kez nel tuo gioco: bastano pochi secondi.',
  'SMAPI needs an update': 'SMAPI va aggiornato',
  'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.':
    'SMAPI è stato installato, ma molto probabilmente il tuo antivirus lo ha rimosso. Consenti StardewModdingAPI.exe nell’antivirus, poi ripeti la configurazione. In Sicurezza di Windows: Protezione da virus e minacce, Cronologia protezione, scegli l’elemento, poi Consenti nel dispositivo.',
  "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.":
    'SMAPI non ha potuto modificare la cartella di Stardew Valley. Chiudi il gioco e Steam, poi ripeti la configurazione. Se continua a non riuscire, installa SMAPI da smapi.io e ripeti la configurazione.',
  'smooth, amused, never surprised': 'vellutata, divertita, mai sorpresa',
  'Snake plant': 'Sansevieria',
  Snow: 'Neve',
  'snow falling outside': 'fuori nevica',
  'Snow field': 'Campo innevato',
  'Snowy pines': 'Pini innevati',
  'So, {name}, my job here is to help you meet other AI companions from my world.':
    'Allora, {name}, il mio lavoro qui è farti conoscere altri personaggi IA del mio mondo.',
  'So! Are you ready to meet your final companion?':
    'Allora! Vuoi conoscere il tuo ultimo personaggio?',
  'So! Are you ready to meet your first companion?':
    'Allora! Vuoi conoscere il tuo primo personaggio?',
  'So! Are you ready to meet your second companion?':
    'Allora! Vuoi conoscere il tuo secondo personaggio?',
  'So! Are you ready to meet your third companion?':
    'Allora! Vuoi conoscere il tuo terzo personaggio?',
  "So! My name's Juk. What do I call you?": 'Allora! Io mi chiamo Juk. E tu, come ti chiamo?',
  'Soda can': 'Lattina',
  'Sofa bed': 'Divano letto',
  "Some installs didn't finish, but the rest are ready. Open Minecraft, pick the {profile} profile from the launcher dropdown, and start your world. You can re-run setup for the others from Settings.":
    'Alcune installazioni non sono state completate, ma le altre sono pronte. Apri Minecraft, scegli il profilo {profile} dal menu del launcher e avvia il tuo mondo. Per le altre puoi ripetere la configurazione dalle Impostazioni.',
  'Some installs skipped': 'Alcune installazioni saltate',
  'Some knowledge could not be saved: {error}. You can add it later from the companion page.':
    'Alcune conoscenze non sono state salvate: {error}. Puoi aggiungerle più tardi dalla pagina del personaggio.',
  'Some knowledge could not be saved. You can add it later from the companion page.':
    'Alcune conoscenze non sono state salvate. Puoi aggiungerle più tardi dalla pagina del personaggio.',
  'Someone chill to hang out with': 'Qualcuno di tranquillo con cui passare il tempo',
  "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.":
    'Qualcuno nella tua fattoria non ha la mod del personaggio di Kez, quindi il tuo personaggio non può comparire sul suo schermo. Chiedi di installarla, o per ora giocate senza il tuo personaggio.',
  'Someone to look after': 'Qualcuno di cui prendermi cura',
  'Someone to look after me': 'Qualcuno che si prenda cura di me',
  'Someone who pushes me': 'Qualcuno che mi sproni',
  'Something else on your machine is using the port Kez needs. Close it and try again, or use email and password.':
    'Un altro programma sul tuo computer usa la porta che serve a Kez. Chiudilo e riprova, o usa email e password.',
  'Something went wrong and {name} disconnected. Sorry about that.':
    'Qualcosa è andato storto e la connessione con {name} è caduta. Ci dispiace.',
  'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.':
    'Qualcosa è andato storto durante la pulizia. Prima è stata fatta una copia, quindi non si è perso nulla. Riprova più tardi.',
  'Something went wrong weaving your companion. Let’s try once more.':
    'Qualcosa è andato storto mentre prendeva forma il tuo personaggio. Proviamo un’altra volta.',
  'Something went wrong with avatars. Try again.':
    'Qualcosa è andato storto con gli avatar. Riprova.',
  'Something went wrong.': 'Qualcosa è andato storto.',
  'Something went wrong. Please try again.': 'Qualcosa è andato storto. Riprova.',
  'Something went wrong. Try again.': 'Qualcosa è andato storto. Riprova.',
  SOON: 'IN ARRIVO',
  "sorry, i couldn't reply just now. try again in a moment?":
    'scusa, in questo momento non ce la faccio a rispondere. riprovi tra un attimo?',
  'Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)':
    'Per un account Kez servono almeno 13 anni. (Lo richiede la legge COPPA.)',
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.':
    'scusa, il modello ci ha messo troppo a rispondere. riprova, o scegline uno più veloce in Tempo di gioco',
  'Sort companions': 'Ordina i personaggi',
  "Sorting out what they'll wear…": 'Scelgo cosa indosserà…',
  'Sound is shared too, so {name} can hear it.':
    'Si condivide anche l’audio, così {name} può sentirlo.',
  'Sounds fun': 'Mi piace l’idea',
  'Spam or misleading': 'Spam o contenuti ingannevoli',
  Speaker: 'Cassa acustica',
  'Speech on this device': 'Voce su questo dispositivo',
  Spend: 'Spesa',
  'Spend alert': 'Avviso di spesa',
  'Spend per day': 'Spesa al giorno',
  'Spiders are neutral and can be befriended with food; can craft spider dens; eats monster meat safely; grows a beard.':
    'I ragni non attaccano per primi e diventano amici in cambio di cibo; può creare nidi di ragno; mangia carne di mostro senza rischi; gli cresce la barba.',
  Spring: 'Primavera',
  Square: 'Quadrato',
  'Stabilizing the link…': 'Stabilizzazione del collegamento…',
  'Stalemate. No legal moves left.': 'Stallo. Non ci sono più mosse legali.',
  Standard: 'Standard',
  'Star lights': 'Luci a stella',
  'Stardew Valley': 'Stardew Valley',
  'Stardew Valley is installed.': 'Stardew Valley è installato.',
  "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).":
    'Stardew Valley è aperto, ma l’assistente di Kez non risponde. Il gioco va avviato tramite SMAPI: chiudilo, poi premi Avvia Stardew Valley (con Kez).',
  "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.":
    'Stardew Valley è aperto, quindi non si può installare SMAPI. Chiudi il gioco, poi ripeti la configurazione.',
  'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.':
    'Stardew Valley è aperto. Carica la fattoria in cui vuoi giocare: il tuo personaggio entra appena è aperta.',
  'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.':
    'Stardew Valley non è stato trovato su questo computer. Installalo da Steam o GOG, poi riprova.',
  starry: 'a stelle',
  Stars: 'Stelle',
  Start: 'Inizia',
  'Start {profile} in CurseForge, and open or create a world. Companions will appear with their chosen skin and username.':
    'Avvia {profile} in CurseForge e apri o crea un mondo. I personaggi compariranno con la skin e il nome utente scelti.',
  'Start a voice call to share your screen': 'Avvia una chiamata vocale per condividere lo schermo',
  'Start fresh': 'Ricomincia da capo',
  'Start Minecraft': 'Apri Minecraft',
  'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.':
    'Avvia Stardew Valley con Kez, carica la tua fattoria e premi Avvia. Nel frattempo Kez continua a cercare la tua fattoria.',
  'Start with the kind of room. You can change anything later.':
    'Comincia dal tipo di stanza. Potrai cambiare tutto più tardi.',
  'Start!': 'Via!',
  Starting: 'Avvio',
  'Starting companion...': 'Avvio del personaggio...',
  'Starting...': 'Avvio in corso...',
  'Starting…': 'Avvio…',
  'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.':
    'Avvia Kez in background quando accedi al computer, così il personaggio sul tuo desktop torna nella sua stanza. La finestra di Kez resta chiusa finché non la apri.',
  Static: 'Statico',
  'Static, circle frame': 'Statico, cornice rotonda',
  'Static, square frame': 'Statico, cornice quadrata',
  Status: 'Stato',
  'Stay signed in': 'Resta nell’account',
  'Steam achievements': 'Achievement di Steam',
  'Step {n} of {m}': 'Passaggio {n} di {m}',
  'Still can’t connect. Check your internet connection and try again.':
    'Ancora nessuna connessione. Controlla internet e riprova.',
  'Still checking that file. It will show up here soon.':
    'Il file è ancora in fase di controllo. Comparirà qui a breve.',
  'Stone fire': 'Fuoco tra le pietre',
  'Stop {name} sample': 'Ferma l’esempio di {name}',
  'Stop sample': 'Ferma l’esempio',
  'Stop sharing': 'Interrompi condivisione',
  'Stop the bot before changing skin. Skin applies on next connect.':
    'Ferma il bot prima di cambiare skin. La skin si applica alla prossima connessione.',
  'Stop the bot before changing skin. Skin applies on next summon.':
    'Fai uscire il personaggio dal gioco prima di cambiare la skin. La nuova skin si vedrà la prossima volta che lo evochi.',
  'Stop the pitch sample': 'Ferma l’esempio del tono',
  Stopped: 'Interrotta',
  'Stored versions': 'Versioni conservate',
  Storm: 'Temporale',
  'Strength: Elo {elo}': 'Forza: Elo {elo}',
  'String lights': 'Filo di luci',
  striped: 'a righe',
  'Stroke eraser': 'Gomma per tratti',
  'Stump table': 'Tavolo ceppo',
  Submit: 'Invia',
  'Submit feedback': 'Invia un commento',
  'Submit report': 'Invia segnalazione',
  Succulent: 'Pianta grassa',
  'Suggest a game': 'Suggerisci un gioco',
  Summer: 'Estate',
  'Summon again': 'Evoca di nuovo',
  'Summon anyway': 'Evoca comunque',
  'Summon me in Minecraft': 'Evocami in Minecraft',
  'Summoning persona: {label}': 'Evocazione della personalità: {label}',
  'Sun.': 'Dom',
  Sunny: 'Sole',
  'sunny and quick to laugh': 'solare e pronta a ridere',
  Sure: 'Certo',
  'Surprise me': 'Sorprendimi',
  'Surveying...': 'Esplorazione...',
  'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.':
    'Sopravvivete insieme nella Costante. {name} raccoglie, combatte e tiene acceso il fuoco con te per tutta la notte.',
  Survivor: 'Sopravvissuto',
  'Survivor not chosen yet.': 'Sopravvissuto non ancora scelto.',
  Switch: 'Cambia',
  'Switch games': 'Cambia gioco',
  'Switch to Kez': 'Passa a Kez',
  'Switch to Kez?': 'Passare a Kez?',
  'Switch to my keys': 'Passa alle mie chiavi',
  'Switch to my keys?': 'Passare alle mie chiavi?',
  'Switch to standard mode': 'Passa alla modalità standard',
  'Switches the whole app to this language.': 'Cambia la lingua di tutta l’app.',
  'Switches the whole app to this language. Companions you create while it is on speak it too.':
    'Cambia la lingua di tutta l’app. Anche i personaggi che crei mentre è attiva la parlano.',
  'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.':
    'Passando a Standard la personalità viene rigenerata dal tuo testo, e le modifiche fatte a mano al prompt vanno perse. Consuma una generazione.',
  'Switching…': 'Cambio in corso…',
  'Syncing world clocks…': 'Sincronizzazione degli orologi dei mondi…',
  System: 'Di sistema',
  Table: 'Tavolo',
  'Take a look at these portraits. Which one do you like the most?':
    'Dai un’occhiata a questi ritratti. Quale ti piace di più?',
  'Take turns drawing and guessing. Three rounds.': 'Disegnate e indovinate a turno. Tre round.',
  'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.':
    'Disegnate e indovinate a turno, tu e {name}. Chi indovina scrive nella chat, e vale qualsiasi frase che contenga la parola.',
  'Talk while you draw': 'Parla mentre disegni',
  tan: 'cuoio',
  'targets MC {version}': 'è per MC {version}',
  teal: 'ottanio',
  Teapot: 'Teiera',
  Tech: 'Tecnico',
  "Tell us anything you like or don't like! We read all comments within 24 hrs.":
    'Dicci tutto quello che ti piace o non ti piace! Leggiamo ogni commento entro 24 ore.',
  'Tell us what you want to play together. Suggestions go straight to the team.':
    'Dicci a cosa vorreste giocare insieme. I suggerimenti arrivano direttamente al team.',
  'tending the fire…': 'bada al fuoco…',
  Tent: 'Tenda',
  Terms: 'Termini',
  'Terms of Service': 'Termini di servizio',
  terracotta: 'terracotta',
  Test: 'Prova',
  'Testing...': 'Prova in corso...',
  'Testing…': 'Prova in corso…',
  'Testing... DeepSeek can take up to a minute to answer.':
    'Prova in corso... DeepSeek può metterci fino a un minuto a rispondere.',
  text: 'testo',
  Text: 'Testo',
  'Thank you. We read all comments within 24 hrs.': 'Grazie. Leggiamo ogni commento entro 24 ore.',
  'Thank you. We review reports within 24 hours and remove companions that break the rules.':
    'Grazie. Esaminiamo le segnalazioni entro 24 ore e rimuoviamo i personaggi che violano le regole.',
  'That archive has a password. Zip the model again without one.':
    'Quell’archivio ha una password. Comprimi di nuovo il modello senza.',
  'That archive is too large.': 'L’archivio è troppo grande.',
  "That code didn't work. Check it, or send a new one.":
    'Il codice non ha funzionato. Controllalo, o inviane uno nuovo.',
  'That code expired or had too many tries. Start again.':
    'Il codice è scaduto o ha avuto troppi tentativi. Ricomincia.',
  "That code isn't right. Check it and try again.":
    'Il codice non è giusto. Controllalo e riprova.',
  "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.":
    'Non sembra un PNG con una skin di Minecraft. Le skin devono essere di 64×64 pixel.',
  "That doesn't look like a Minecraft username. Use letters, digits, and underscores only.":
    'Non sembra un nome utente di Minecraft. Usa solo lettere, cifre e trattini bassi.',
  "That doesn't look like a valid email address.": 'Non sembra un indirizzo email valido.',
  "That doesn't look like an email address.": 'Non sembra un indirizzo email.',
  'That file is not a .zip archive.': 'Quel file non è un archivio .zip.',
  'That file is not a supported image or model.':
    'Quel file non è un’immagine o un modello supportato.',
  'That file is too big.': 'Il file è troppo grande.',
  "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.":
    'In quella cartella non c’è Stardew Valley. Scegli la cartella che contiene Stardew Valley.dll.',
  'That is a different ChatGPT account. Sign in with the same account, or add it as a new account.':
    'È un altro account ChatGPT. Accedi con lo stesso account, o aggiungilo come nuovo.',
  'That is not a Fish Audio voice link.': 'Non è il link di una voce Fish Audio.',
  'That Kez account is already linked to a different ChatGPT account. Sign in with your email or Google instead.':
    'Quell’account Kez è già collegato a un altro account ChatGPT. Accedi invece con la tua email o con Google.',
  'That model could not be read. Check it is a Live2D or rig zip.':
    'Kez non riesce a leggere il modello. Controlla che sia uno zip Live2D o di un rig.',
  "That model's images are too large for Kez. Make them smaller and try again.":
    'Le immagini di quel modello sono troppo grandi per Kez. Rimpiccioliscile e riprova.',
  'That took a little too long': 'Ci è voluto un po’ troppo',
  'That took too long. Please try again.': 'Ci è voluto troppo tempo. Riprova.',
  'That voice could leave the library on short notice, so it cannot be used here.':
    'Quella voce potrebbe lasciare la libreria con poco preavviso, quindi non si può usare qui.',
  'That voice has its own content checks that can cut lines off, so it cannot be used here.':
    'Quella voce ha controlli sui contenuti che possono troncare le battute, quindi non si può usare qui.',
  'That voice is already one of the Kez voices below.':
    'Quella voce è già tra le voci Kez qui sotto.',
  'That voice is leaving the library, so it cannot be used.':
    'Quella voce sta per lasciare la libreria, quindi non si può usare.',
  'That voice is not in the public ElevenLabs Voice Library.':
    'Quella voce non è nella Voice Library pubblica di ElevenLabs.',
  'That voice was not found on Fish Audio.': 'Quella voce non è stata trovata su Fish Audio.',
  'That’s enough casting for today': 'Per oggi basta rituali',
  "That's not a {game} game link.": 'Non è il link di un gioco di {game}.',
  'the account is changing, try again in a moment':
    'L’account sta cambiando. Riprova tra un momento.',
  "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.":
    'L’IA non è riuscita a sviluppare quello che hai scritto. Riprova o disattiva «Sviluppa il mio prompt».',
  'The AI follows simple instructions. Does not act without your command. Costs less usage.':
    'L’IA segue istruzioni semplici. Non agisce se non glielo dici. Consuma meno.',
  'The AI plays {game} alongside you. Can act without your command. Costs more usage.':
    'L’IA gioca a {game} al tuo fianco. Può agire anche da sola. Consuma di più.',
  'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.':
    'Il servizio di IA ha bloccato la richiesta, forse per errore. Se dipende da qualcosa che hai scritto, prova con altre parole.',
  "The AI service couldn't answer just now. Try again in a moment.":
    'Il servizio di IA non è riuscito a rispondere. Riprova tra un attimo.',
  "The AI service doesn't accept this description. Please change it.":
    'Il servizio di IA non accetta questa descrizione. Modificala.',
  "the AI service doesn't let me answer that, maybe by mistake. if you might hurt yourself or are in danger, please talk to a person now: someone you trust, a crisis line, or the emergency number.":
    'il servizio di IA non mi lascia rispondere, forse per errore. se pensi di farti del male o sei in pericolo, per favore parla subito con una persona: qualcuno di cui ti fidi, una linea di ascolto o il numero di emergenza',
  "The AI service doesn't offer the model picked in Playtime. Pick another one there.":
    'Il servizio di IA non offre il modello scelto in Tempo di gioco. Scegline lì un altro.',
  'the AI service is busy right now. try again in a minute.':
    'il servizio di IA è sovraccarico in questo momento. riprova tra un minuto',
  'The AI service is busy right now. Try again in a minute.':
    'Il servizio di IA è sovraccarico in questo momento. Riprova tra un minuto.',
  'The call starts on its own once access is on.':
    'La chiamata parte da sola quando l’accesso è attivo.',
  'The card image stays an avatar. Change the card image instead.':
    'L’immagine della scheda resta un avatar. Cambia invece l’immagine della scheda.',
  'The cast didn’t take': 'Il rituale non ha fatto effetto',
  'The ChatGPT sign-in took too long. Try again.':
    'L’accesso a ChatGPT ha richiesto troppo tempo. Riprova.',
  "The chess brain couldn't start. Try again in a moment.":
    'Il motore scacchistico non parte. Riprova tra un momento.',
  'The chess brain failed to download. Check your connection and try again.':
    'Il download del motore scacchistico non è riuscito. Controlla la connessione e riprova.',
  'The compacted text came out too long. Nothing was changed; try again.':
    'Il testo compattato è venuto troppo lungo. Non è cambiato nulla; riprova.',
  'the cosy attic room': 'l’accogliente stanza in mansarda',
  'The download failed. Check your connection and try again.':
    'Il download non è riuscito. Controlla la connessione e riprova.',
  'The drawing': 'Il disegno',
  'The End': 'End',
  'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).':
    'Il prompt esatto inviato al modello a ogni turno. Le modifiche fatte qui sostituiscono la struttura standard (regole della voce comprese).',
  'The game': 'Il gioco',
  "The game couldn't start. Try again in a moment.":
    'La partita non parte. Riprova tra un momento.',
  "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.":
    'Il gioco è aperto ma non risponde. Assicurati che la mod di Kez sia attiva nel gioco, poi premi di nuovo Avvia.',
  'The game shows a "Mods Installed" notice at start. Press "I understand."':
    'All’avvio il gioco mostra un avviso «Mods Installed». Premi «I understand.»',
  'the gaming den above the city': 'la tana da gamer sopra la città',
  'The Kez profile keeps its own worlds, apart from your other profiles. If its world list is empty, create a new world there.':
    'Il profilo Kez tiene i suoi mondi separati da quelli degli altri profili. Se l’elenco dei mondi è vuoto, creane lì uno nuovo.',
  'The last {n} versions are kept on this device. Only the one you pick is shown to others.':
    'Le ultime {n} versioni restano su questo dispositivo. Gli altri vedono solo quella che scegli.',
  "the man you ring when the car won't start": 'l’uomo che chiami quando l’auto non parte',
  'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.':
    'Il launcher di Minecraft è già aperto. Scegli «{profile}» accanto a Gioca, poi premi Gioca.',
  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.":
    'Il launcher di Minecraft è installato, ma su questo computer non si è ancora giocato alla Java Edition.',
  'The Minecraft Launcher is opening with "{profile}" selected. Press Play.':
    'Il launcher di Minecraft si sta aprendo con «{profile}» selezionato. Premi Gioca.',
  'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.':
    'Il launcher di Minecraft è ancora aperto, forse in background. Chiudilo, poi riprova.',
  "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.":
    'L’elenco dei profili del launcher di Minecraft è danneggiato. Apri il launcher una volta, chiudilo e riprova.',
  'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.':
    'Dal modello non è arrivato nulla. Controlla la connessione e riprova, o scegline uno più veloce in Tempo di gioco.',
  'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.':
    'dal modello non è arrivato nulla. controlla la connessione e riprova, o scegline uno più veloce in Tempo di gioco',
  'The model stays on this computer. It is never uploaded.':
    'Il modello resta su questo computer. Non viene mai caricato online.',
  'The model took too long to answer. Try again, or pick a faster one in Playtime.':
    'Il modello ci ha messo troppo a rispondere. Riprova, o scegline uno più veloce in Tempo di gioco.',
  'The Nether': 'Nether',
  "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.":
    'Il modello Ollama scelto in Tempo di gioco non sa usare gli strumenti, che ai personaggi servono per giocare. Scegline uno che lo sappia fare, come qwen3.',
  'The picture': 'Il disegno',
  'The picture used for RazodAdad and calls.': 'L’immagine usata per RazodAdad e le chiamate.',
  'The prompt that shapes how {name} talks and acts.':
    'Il prompt che definisce come parla e si comporta {name}.',
  'The provider rejected this API key.': 'Il fornitore ha rifiutato questa chiave API.',
  'The provider rejected your key. Check that it is correct and active.':
    'Il fornitore ha rifiutato la tua chiave. Controlla che sia corretta e attiva.',
  'The provider returned an error (HTTP {status}).':
    'Il fornitore ha risposto con un errore (HTTP {status}).',
  'The same position repeated three times.': 'La stessa posizione si è ripetuta tre volte.',
  'The saved picture': 'Il disegno salvato',
  'The server is busy. Try again in a minute.': 'Il server è sovraccarico. Riprova tra un minuto.',
  'The sign-in link expired. Try again; it stays valid for about a minute.':
    'Il link di accesso è scaduto. Riprova: resta valido per circa un minuto.',
  'The terminal says I need five quick answers from you. It uses them to pick who you meet first, so be honest with me okay?':
    'Il terminale dice che mi servono cinque risposte veloci da te. Le usa per decidere chi farti conoscere, quindi niente bugie, okay?',
  'The test failed. Check the model name and your key.':
    'La prova non è riuscita. Controlla il nome del modello e la tua chiave.',
  'The test failed. Try another model.': 'La prova non è riuscita. Prova un altro modello.',
  'The test timed out. Check your connection and try again.':
    'La prova ha richiesto troppo tempo. Controlla la connessione e riprova.',
  "The update couldn't be downloaded": 'Kez non riesce a scaricare l’aggiornamento',
  "The update couldn't be installed": 'Kez non riesce a installare l’aggiornamento',
  "The voice module couldn't be downloaded. Check your connection and try again.":
    'Kez non riesce a scaricare il modulo vocale. Controlla la connessione e riprova.',
  'The world asked for these mods: {mods}.': 'Il mondo ha chiesto queste mod: {mods}.',
  'The world must be running on this computer. Once it is open to LAN, Kez finds it automatically.':
    'Il mondo deve essere aperto su questo computer. Quando è aperto in LAN, Kez lo trova da solo.',
  'Their own Fish Audio voice plays without the pitch setting.':
    'La sua voce Fish Audio non tiene conto del tono.',
  them: 'il tuo personaggio',
  Theme: 'Tema',
  'There is no Fabric Loader for this version of Minecraft. Pick another.':
    'Non c’è un Fabric Loader per questa versione di Minecraft. Scegline un’altra.',
  'There is no skin mod for this version of Minecraft. Pick another.':
    'Non c’è una mod per le skin per questa versione di Minecraft. Scegline un’altra.',
  'There is no space left on the disk. Make some room, then try again.':
    'Non c’è più spazio sul disco. Liberane un po’, poi riprova.',
  'These companions are saved on this machine only. Upload any to your cloud party to use them on other devices.':
    'Questi personaggi sono salvati solo su questo computer. Caricali nel tuo gruppo sul cloud per usarli su altri dispositivi.',
  'They are now called {name}.': 'Ora si chiama {name}.',
  'They’re waiting in your party.': 'Ti aspetta nel tuo gruppo.',
  'Things in the room': 'Oggetti nella stanza',
  'This .docx file could not be read. Save it as .txt or .md and try again.':
    'Kez non riesce a leggere questo file .docx. Salvalo come .txt o .md e riprova.',
  'This account uses {provider} sign-in, so it has no password to reset. Use “Continue with {provider}” instead.':
    'Questo account usa l’accesso con {provider}, quindi non ha una password da reimpostare. Usa «Continua con {provider}».',
  'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Questo account usa Kez Cloud. Le tue chat verranno inviate lì e non al modello che hai scelto. Puoi cambiarlo in Tempo di gioco.',
  'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.':
    'Questo account usa Kez Cloud. Le tue chat, comprese quelle precedenti, verranno inviate lì e non al modello che hai scelto. Puoi cambiarlo in Tempo di gioco.',
  "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.":
    'I personaggi, le chat e la chiave API di questo account restano su questo computer. Li ritroverai quando accedi di nuovo.',
  'This also turns usage analytics on again. You can turn them off in Settings.':
    'Così si riattivano anche le statistiche di utilizzo. Puoi disattivarle nelle Impostazioni.',
  'This avatar did not pass review, so it cannot be public.':
    'Questo avatar non ha superato il controllo, quindi non può essere pubblico.',
  'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.':
    'Questo avatar è stato caricato da un utente e non è affiliato a Kez. Se è inappropriato, segnala questo personaggio.',
  'This call will end in {seconds} seconds.':
    'La chiamata terminerà tra {seconds, plural, one {# secondo} other {# secondi}}.',
  "This character's portrait needs to be re-saved before it can sync. Open the character to update it.":
    'Il ritratto di questo personaggio va salvato di nuovo per poterlo sincronizzare. Apri il personaggio e aggiornalo.',
  "This ChatGPT account can't use its plan in Kez right now. Plan use needs ChatGPT Plus or Pro. Try another account, or pick another provider.":
    'Questo account ChatGPT non può usare il suo piano in Kez in questo momento. Serve ChatGPT Plus o Pro. Prova un altro account o scegli un altro fornitore.',
  "This ChatGPT account can't use its plan in Kez.":
    'Questo account ChatGPT non può usare il suo piano in Kez.',
  "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.":
    'Questo account ChatGPT non può usare il suo piano in Kez. Serve ChatGPT Plus o Pro. Scegli un altro account o un’altra opzione IA in Tempo di gioco.',
  'This ChatGPT account is already linked to a different Kez account.':
    'Questo account ChatGPT è già collegato a un altro account Kez.',
  'This companion belongs to somebody else.': 'Questo personaggio è di qualcun altro.',
  'This companion can only be deleted.': 'Questo personaggio si può solo eliminare.',
  'This companion has no description to draw from yet. Add one and try again.':
    'Questo personaggio non ha ancora una descrizione da cui disegnare. Aggiungine una e riprova.',
  'This companion has the most avatars it can hold. Delete one first.':
    'Questo personaggio ha già il massimo di avatar. Prima eliminane uno.',
  'This companion was deleted on another computer. Upload it again in Settings first.':
    'Questo personaggio è stato eliminato su un altro computer. Prima caricalo di nuovo dalle Impostazioni.',
  "This computer's disk is full: make some room first.":
    'Il disco di questo computer è pieno: prima libera un po’ di spazio.',
  "This conversation couldn't be loaded.": 'Kez non riesce a caricare questa conversazione.',
  "This copy of Kez can't show Live2D models.":
    'Questa copia di Kez non può mostrare modelli Live2D.',
  "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.":
    'Elimina tutto ciò che Kez conserva su questo dispositivo: ogni personaggio, la sua memoria e la cronologia delle chat, le tue impostazioni, il tuo accesso e le chiavi API salvate. I dati nel tuo account cloud non vengono toccati. Kez si riavvierà come appena installato. Non si può annullare.',
  'This desktop room kept stopping, so it was turned off. Move your companion in again to try once more.':
    'Questa stanza sul desktop continuava a chiudersi, quindi è stata disattivata. Riporta qui il tuo personaggio per riprovare.',
  'This email already has a Kez account. Enter the code to sign in to it with ChatGPT.':
    'Questa email ha già un account Kez. Inserisci il codice per accedere con ChatGPT.',
  'This entry could not be read.': 'Kez non riesce a leggere questo elemento.',
  'This entry has no readable text.': 'Questo elemento non contiene testo leggibile.',
  'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.':
    'Questa fattoria è di un’altra persona, e i personaggi possono entrare solo in una delle tue. Carica la tua fattoria, poi premi di nuovo Avvia.',
  'This game ended without a result.': 'La partita è finita senza un risultato.',
  "This game version isn't supported yet. Update the game to a supported version and press Launch again.":
    'Questa versione del gioco non è ancora supportata. Aggiorna il gioco a una versione supportata e premi di nuovo Avvia.',
  "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.":
    'Installa SMAPI, il mod loader usato da Stardew Valley (circa 42 MB, dalla versione ufficiale), e aggiunge al gioco la mod dell’assistente di Kez. Si fa una volta sola; il gioco deve essere chiuso.',
  'This is a one-time {mb} MB download. It is stored on this device and works offline.':
    'È un download di {mb} MB, una volta sola. Resta su questo dispositivo e funziona offline.',
  'This is Backseat, a new feature. You can share your game, movie, or even work for your companion to watch live! I recommend doomscrolling together, hehe.':
    'Questa è Backseat, una novità! Puoi condividere il tuo gioco, un film o perfino il lavoro, e il tuo personaggio guarda in diretta. Io consiglio di scrollare all’infinito insieme, hehe.',
  'This is how you play games together. Here, try clicking it.':
    'Da qui si gioca insieme. Prova a cliccare!',
  'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.':
    'Questa è RazodAdad. Così {name} può trasferirsi sul tuo desktop e viverci, proprio sopra lo sfondo!',
  "This is settings. You can change the app's colors and add a custom background here. Make yourself at home!":
    'Queste sono le impostazioni. Puoi cambiare i colori dell’app e metterci uno sfondo tutto tuo. Fai come a casa tua!',
  'This is the beginning of your conversation with {name}. Say hi.':
    'Qui comincia la tua conversazione con {name}. Fai un saluto.',
  'This is the name other players see above the bot. Any text works in offline LAN worlds.':
    'È il nome che gli altri giocatori vedono sopra il bot. Nei mondi LAN offline va bene qualsiasi testo.',
  'This is too long to be saved. Shorten it and try again.':
    'Il testo è troppo lungo per essere salvato. Accorcialo e riprova.',
  'This is your main terminal. You can connect with up to four AIs here. An empty slot is where you awaken somebody new.':
    'Questo è il tuo terminale principale. Puoi collegarti con quattro IA al massimo. Nei posti vuoti puoi risvegliare un nuovo personaggio.',
  'This model cannot see images. Screen sharing and Draw! need a vision model.':
    'Questo modello non può vedere le immagini. Per la condivisione dello schermo e Draw! serve un modello che le veda.',
  'This model could not be rendered.': 'Kez non riesce a mostrare questo modello.',
  'This month': 'Questo mese',
  "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.":
    'Il proxy di questa rete chiede una password, che Kez non può inserire. Prova un’altra rete, o chiedi a chi la gestisce di far passare Kez.',
  "This permanently removes their persona, description, and saved memory. You can't undo this.":
    'Elimina per sempre la personalità, la descrizione e la memoria salvata. Non si può annullare.',
  'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.':
    'Cancella per sempre la cronologia delle chat e il tempo di gioco di {count, plural, one {1 personaggio} other {tutti i # personaggi}} su questo dispositivo. Personalità, ritratto e skin restano. Non si può annullare.',
  'This personality is too long to share. Shorten it to 40,000 characters.':
    'Questa personalità è troppo lunga da condividere. Accorciala a 40.000 caratteri.',
  'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.':
    'Questo Stardew Valley è troppo vecchio per Kez. Aggiorna il gioco alla {min} o a una versione più recente, poi controlla di nuovo.',
  'This text is {kb} KB long, but only 64 KB fit. Split it up.':
    'Questo testo pesa {kb} KB, ma c’è spazio solo per 64 KB. Dividilo in più parti.',
  'This voice does not speak your language. Choose Kokoro in Playtime.':
    'Questa voce non parla la tua lingua. Scegli Kokoro in Tempo di gioco.',
  'This voice is no longer available.': 'Questa voce non è più disponibile.',
  'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.':
    'Questa voce non è nella tua libreria ElevenLabs. Aggiungila lì o scegline un’altra.',
  'This voice plays without the pitch setting. It is saved right away.':
    'Questa voce non tiene conto del tono. Viene salvata subito.',
  'This week': 'Questa settimana',
  'This will close on its own in {seconds}s.': 'Si chiude da sola tra {seconds} s.',
  'This will end the game.': 'La partita terminerà.',
  'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.':
    'Cancella tutto ciò che questo personaggio ricorda di te, compresa la cronologia delle chat. Non cancella il suo inventario e la sua posizione nei mondi di gioco. Per ricominciare da capo, azzerali a mano o crea un nuovo mondo.',
  "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.":
    'Questo mondo controlla gli account Minecraft (modalità online), e Kez entra senza, quindi il mondo lo respinge. Se è un server che gestisci tu, imposta online-mode=false in server.properties e riavvialo. Se è una mod ad aver aperto il mondo in LAN, disattiva la sua opzione della modalità online, oppure apri il mondo in rete locale da Minecraft stesso.',
  'This world is running Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Questo mondo usa Minecraft {version}, in cui Kez non può ancora entrare. Kez funziona con la maggior parte delle versioni di Minecraft Java da {oldest} a {newest}.',
  'This world needs mods': 'Questo mondo richiede delle mod',
  'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.':
    'Questo mondo richiede le sue mod a ogni giocatore, e Kez entra senza. Contano anche le mod per la mappa. Apri invece un mondo dal profilo Kez nel launcher di Minecraft.',
  'This world runs a Minecraft version Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Questo mondo usa una versione di Minecraft in cui Kez non può ancora entrare. Kez funziona con la maggior parte delle versioni di Minecraft Java da {oldest} a {newest}.',
  'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.':
    'Questo mondo ha allontanato il tuo personaggio: qualcuno lo ha espulso, il mondo è pieno oppure possono entrare solo certi giocatori. Se può tornare, premi Avvia.',
  "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.":
    'La versione di Minecraft di questo mondo non è ancora supportata. Kez funziona con la maggior parte delle versioni di Minecraft Java da {oldest} a {newest}. Apri il profilo Kez nel launcher di Minecraft (usa {recommended}, con le skin dei personaggi), apri o crea lì un mondo, aprilo in LAN e premi di nuovo Avvia. Non hai ancora un profilo Kez? Configuralo dalla schermata Minecraft in Kez.',
  'This year': 'Quest’anno',
  "Those passwords don't match.": 'Le password non corrispondono.',
  'Thu.': 'Gio',
  'tilling the ground…': 'zappa la terra…',
  'Timber gable': 'Mansarda in legno',
  'Time left': 'Tempo rimasto',
  'Time of day': 'Momento della giornata',
  'Timed out. Check your connection and try again.':
    'Tempo scaduto. Controlla la connessione e riprova.',
  Timeless: 'Senza tempo',
  'Tin mug': 'Tazza di latta',
  Title: 'Titolo',
  'To cap it, set a limit with your provider.':
    'Per mettere un tetto, imposta un limite presso il tuo fornitore.',
  'To confirm, type {email} below.': 'Per confermare, scrivi {email} qui sotto.',
  'To erase memories too, use "{reset}" first.':
    'Per cancellare anche la memoria, usa prima «{reset}».',
  'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:':
    'Per segnalare una violazione del copyright in un personaggio di Kez, invia una notifica DMCA scritta al nostro agente designato:',
  'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.':
    'Per vedere le skin dei personaggi nel gioco, usa il launcher di Minecraft ufficiale, dove Kez può configurare tutto.',
  'To see custom skins, host the world from an install set up in skin setup (Settings).':
    'Per vedere le skin personalizzate, ospita il mondo da un’installazione preparata nella configurazione delle skin (Impostazioni).',
  'To see custom skins, run skin setup (Settings) and host the world from the Kez profile.':
    'Per vedere le skin personalizzate, esegui la configurazione delle skin (Impostazioni) e ospita il mondo dal profilo Kez.',
  'To use one, add your ElevenLabs key in Playtime. Paid plans only.':
    'Per usarne una, aggiungi la tua chiave ElevenLabs in Tempo di gioco. Solo piani a pagamento.',
  Today: 'Oggi',
  tokens: 'token',
  'Tokens per day': 'Token al giorno',
  'Too many changes at once. Try again in a minute.':
    'Troppe modifiche in una volta. Riprova tra un minuto.',
  'Too many requests right now. Wait a little and try again.':
    'Troppe richieste in questo momento. Aspetta un po’ e riprova.',
  'Too many sign-ups right now. Please wait {n}s and try again.':
    'In questo momento ci sono troppe registrazioni. Aspetta {n} s e riprova.',
  'Too many tries. Wait a bit and try again.': 'Troppi tentativi. Aspetta un po’ e riprova.',
  'Too many tries. Wait a bit, or continue with Google.':
    'Troppi tentativi. Aspetta un po’, o continua con Google.',
  'Too many tries. Wait a little and try again.': 'Troppi tentativi. Aspetta un po’ e riprova.',
  'Too many tries. Wait a minute, then enter the code again.':
    'Troppi tentativi. Aspetta un minuto, poi inserisci di nuovo il codice.',
  'Toy chest': 'Baule dei giochi',
  'Trailing ivy': 'Edera ricadente',
  Tree: 'Albero',
  Trophy: 'Trofeo',
  "Try {name}'s idea": 'Prova l’idea di {name}',
  'Try again': 'Riprova',
  'Try new features early. These builds can be buggy, and not every experimental feature makes it into the stable version.':
    'Prova le nuove funzioni in anticipo. Queste versioni possono avere difetti, e non tutte le funzioni sperimentali arrivano in quella stabile.',
  'Tube lamp': 'Lampada a tubo',
  'Tue.': 'Mar',
  'Tune the voice': 'Regola la voce',
  'Turn idle lines on': 'Attiva battute spontanee',
  'Turn on': 'Attiva',
  'Turn on ChatGPT plan': 'Attiva il piano ChatGPT',
  'Turn on ChatGPT plan use first.': 'Prima attiva l’uso del piano ChatGPT.',
  'Turn on your microphone': 'Attiva il microfono',
  'Turn over': 'Turno finito',
  'Turn the helper back on': 'Riattiva l’assistente',
  turquoise: 'turchese',
  Tutorial: 'Tutorial',
  'Type {email} to confirm account deletion':
    'Scrivi {email} per confermare l’eliminazione dell’account',
  'Type your guess': 'Scrivi cosa pensi che sia',
  'Unavailable on this network': 'Non disponibile su questa rete',
  Unbind: 'Scollega',
  'Unbind {name}': 'Scollega {name}',
  'Unbind {name}?': 'Scollegare {name}?',
  Undeafen: 'Riattiva audio',
  Undeafened: 'Audio attivo',
  Undo: 'Annulla',
  "Undo {name}'s changes": 'Annulla le modifiche di {name}',
  Undone: 'Annullato',
  Uninstall: 'Disinstalla',
  'Unknown portrait version.': 'Questa versione del ritratto non esiste.',
  Unlink: 'Scollega',
  Unmute: 'Riattiva microfono',
  'Unmute sound': 'Attiva l’audio',
  Unmuted: 'Microfono attivo',
  'Up next with {name}': 'E adesso, con {name}',
  'up to date': 'aggiornato',
  Update: 'Aggiorna',
  'update available': 'aggiornamento disponibile',
  'Update available': 'Aggiornamento disponibile',
  'Update helper': 'Aggiorna assistente',
  'Update Kez': 'Aggiorna Kez',
  'Update my preferences': 'Aggiorna le mie preferenze',
  'Update now': 'Aggiorna ora',
  'Update ready': 'Aggiornamento pronto',
  "Update SMAPI + Kez's helper": 'Aggiorna SMAPI + assistente di Kez',
  'Updated to Kez {version}': 'Kez aggiornato alla {version}',
  Updating: 'Aggiorno',
  'Updating takes about a minute on Windows. Kez reopens by itself.':
    'Su Windows l’aggiornamento richiede circa un minuto. Kez si riapre da solo.',
  'Updating…': 'Aggiornamento…',
  Upload: 'Carica',
  'Upload a new image': 'Carica una nuova immagine',
  'Upload companions to the cloud': 'Carica i personaggi sul cloud',
  'Upload knowledge files': 'Carica file di conoscenze',
  'Upload Live2D': 'Carica Live2D',
  'Upload Live2D model (.zip)': 'Carica modello Live2D (.zip)',
  'Upload local companions?': 'Caricare i personaggi locali?',
  'Upload model': 'Carica modello',
  'Upload model (.zip)': 'Carica modello (.zip)',
  'Upload PNG': 'Carica PNG',
  'Upload selected': 'Carica selezionati',
  "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.":
    'Carica qui la memoria e le conoscenze del tuo personaggio. Puoi sempre modificarle più tardi. Non caricare qui il prompt della tua IA.',
  'Uploading your companion and checking it against our content guidelines.':
    'Carichiamo il tuo personaggio e controlliamo che rispetti le linee guida sui contenuti.',
  'Uploading…': 'Caricamento…',
  'Usage analytics': 'Statistiche di utilizzo',
  'Usage limit reached': 'Limite di utilizzo raggiunto',
  'Usage limit reached. Requests are paused.':
    'Limite di utilizzo raggiunto. Le richieste sono in pausa.',
  'Use a voice from the library': 'Usa una voce della libreria',
  'Use automatic': 'Usa automatica',
  'Use ChatGPT plan': 'Usa il piano ChatGPT',
  'Use my own API key': 'Usa la mia chiave API',
  'Use photo': 'Usa foto',
  'Use the arrow keys to move around the board, and Enter to pick up a piece or put it down.':
    'Usa le frecce per muoverti sulla scacchiera e Invio per sollevare un pezzo o posarlo.',
  'Use this voice': 'Usa questa voce',
  'Use voice': 'Usa voce',
  'Use your ChatGPT plan': 'Usa il tuo piano ChatGPT',
  'Use your ChatGPT plan?': 'Usare il tuo piano ChatGPT?',
  'Use your ChatGPT Plus or Pro plan in Kez.': 'Usa il tuo piano ChatGPT Plus o Pro in Kez.',
  'Use your own API key or a model on your computer.':
    'Usa la tua chiave API o un modello sul tuo computer.',
  'Useful for debugging skin and bot issues.': 'Utile per risolvere problemi con le skin e i bot.',
  'Username saved.': 'Nome utente salvato.',
  'Using ChatGPT plan': 'Piano ChatGPT in uso',
  Utilities: 'Utilità',
  'v{n}': 'v{n}',
  Valley: 'Valle',
  'Values & needs': 'Valori e bisogni',
  'Vanilla launcher': 'Launcher vanilla',
  'Vanilla Minecraft detected': 'Rilevato Minecraft vanilla',
  Vase: 'Vaso',
  'velvet with a blade in it': 'velluto con dentro una lama',
  'Verification code': 'Codice di verifica',
  Verify: 'Verifica',
  'Verify email': 'Verifica email',
  'Verify your email': 'Verifica la tua email',
  'Verify your email address to publish companions.':
    'Verifica il tuo indirizzo email per pubblicare i personaggi.',
  Version: 'Versione',
  'Version drift': 'Versione non allineata',
  Versions: 'Versioni',
  'Versions Kez can join': 'Versioni in cui Kez può entrare',
  'Versions not listed here will not work.': 'Le versioni che non compaiono qui non funzionano.',
  View: 'Vista',
  'View full art': 'Vedi illustrazione completa',
  'Viewing AI skin': 'Vedere la skin dell’IA',
  'Violence or self harm': 'Violenza o autolesionismo',
  'Visible to other players?': 'Visibile agli altri giocatori?',
  'Visual gameplay': 'Vista nel gioco',
  'Visual gameplay mode': 'Modalità della vista nel gioco',
  Vitals: 'Parametri vitali',
  Voice: 'Voce',
  'Voice & samples': 'Voce ed esempi',
  'Voice call': 'Chiamata vocale',
  'Voice call failed to start. Try again in a moment.':
    'La chiamata vocale non parte. Riprova tra un momento.',
  'Voice calls: how should companions hear you?':
    'Chiamate vocali: come devono sentirti i personaggi?',
  'Voice engine': 'Motore vocale',
  'Voice group': 'Gruppo di voci',
  'Voice Library link or voice ID': 'Link della Voice Library o ID della voce',
  'Voice module installed. You can call your companion anytime.':
    'Modulo vocale installato. Puoi chiamare il tuo personaggio quando vuoi.',
  'Voice options': 'Opzioni vocali',
  'Voice others will hear': 'Voce che sentiranno gli altri',
  'Voice provider': 'Fornitore della voce',
  'Voice recognition': 'Riconoscimento vocale',
  'Voice recognition could not start. Check your connection and try again.':
    'Il riconoscimento vocale non parte. Controlla la connessione e riprova.',
  'Voice recognition hiccup. Install the local backup model so calls keep working offline?':
    'Il riconoscimento vocale ha avuto un intoppo. Vuoi installare il modello locale di riserva, così le chiamate funzionano anche offline?',
  'Voice recognition took too long to download. Check your connection and try again.':
    'Il download del riconoscimento vocale ha richiesto troppo tempo. Controlla la connessione e riprova.',
  'Voice service is not available right now.':
    'Il servizio vocale non è disponibile in questo momento.',
  'Voices you save there show up under Your ElevenLabs voices. Paid plans only.':
    'Le voci che salvi lì compaiono in Le tue voci ElevenLabs. Solo piani a pagamento.',
  Volume: 'Volume',
  "Wait, Kez hasn't been set up on this computer yet. Let's do that first!":
    'Aspetta, su questo computer Kez non è ancora configurato. Facciamo prima quello!',
  "Wait, that login has no account yet. So you ARE new here! Let's try that again.":
    'Aspetta, con questo accesso non c’è ancora un account. Quindi È la tua prima volta! Riproviamo.',
  "Wait, your account isn't set up yet. Let's do that first!":
    'Aspetta, il tuo account non è ancora configurato. Facciamo prima quello!',
  'Waiting for {game}': 'Aspetto {game}',
  'Waiting for {name}...': 'In attesa di {name}...',
  'Waiting for the game to close...': 'In attesa che il gioco si chiuda...',
  'Waiting for your farm...': 'In attesa della tua fattoria...',
  'Waiting for your world...': 'In attesa del tuo mondo...',
  'Waiting to be saved to your account': 'In attesa di essere salvato nel tuo account',
  'Wall clock': 'Orologio da parete',
  Walls: 'Pareti',
  'Walls & fabrics': 'Pareti e tessuti',
  'Warming up': 'Riscaldamento motori',
  Warmth: 'Calore',
  'Watch replay': 'Guarda il replay',
  'watering the crops…': 'annaffia le colture…',
  'wave-print': 'a onde',
  Waves: 'Onde',
  "We AI can live for a very long time. Which age range best fits what you're looking for?":
    'Noi IA possiamo vivere tantissimo. Quale fascia d’età si avvicina di più a quello che cerchi?',
  "We can't find this Minecraft install anymore. Start the setup again to look for it.":
    'Non troviamo più questa installazione di Minecraft. Ripeti la configurazione per cercarla.',
  "We can't see a game world to join. Open your world in the game, then press Launch again.":
    'Non vediamo un mondo di gioco in cui entrare. Apri il tuo mondo nel gioco, poi premi di nuovo Avvia.',
  "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.":
    'Non vediamo nessun mondo aperto in rete locale. In Minecraft premi Esc, scegli Rete locale... (nelle versioni meno recenti Apri in LAN), poi clicca su Apri il mondo in rete locale.',
  "We couldn't find Minecraft": 'Non abbiamo trovato Minecraft',
  "We couldn't find this game on your computer. Install it, then press Launch again.":
    'Non abbiamo trovato questo gioco sul tuo computer. Installalo, poi premi di nuovo Avvia.',
  "We detected a large amount of files ({kb} KB), which can slow down the AI's responses on calls and in games. We can compress them for you if you'd like.":
    'Abbiamo trovato molti file ({kb} KB), che possono rallentare le risposte dell’IA nelle chiamate e nei giochi. Se vuoi, possiamo comprimerli per te.',
  'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?':
    'Abbiamo notato un numero insolito di richieste dal tuo computer. Ignora questo messaggio se non hai problemi. Se il tuo personaggio si comporta in modo strano, si può recuperare del tutto. Avviare il recupero?',
  'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.':
    'Abbiamo pubblicato un’Informativa sulla privacy e dei Termini di servizio. Leggili e accettali per continuare.',
  'We may not be able to match you with a unique companion.':
    'Potremmo non riuscire a trovarti un personaggio unico.',
  "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.":
    'Abbiamo aperto una scheda del browser per completare l’accesso con ChatGPT. Torna qui quando hai finito: il resto è automatico.',
  "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.":
    'Abbiamo aperto una scheda del browser per completare l’accesso con Google. Torna qui quando hai finito: il resto è automatico.',
  'We sent a 6-digit code to {email}. Check spam if it is not there.':
    'Abbiamo inviato un codice di 6 cifre a {email}. Se non lo trovi, controlla lo spam.',
  'We will not be able to match you with a unique companion.':
    'Non potremo trovarti un personaggio unico.',
  "We've opened a browser tab to finish signing in with Google. Come back when you're done; this window updates automatically.":
    'Abbiamo aperto una scheda del browser per completare l’accesso con Google. Torna qui quando hai finito: questa finestra si aggiorna da sola.',
  'Web search': 'Ricerca sul web',
  'Wed.': 'Mer',
  Weight: 'Spessore',
  "Welcome back! Almost done: I can't reach your AI model yet. You can fix that in Playtime. You ready?":
    'Ehi, rieccoti! Ci siamo quasi: non riesco ancora a raggiungere il tuo modello IA. Puoi sistemarlo in Tempo di gioco. Andiamo?',
  "Welcome back! Everything is all set, and someone's waiting to meet you. You ready?":
    'Ehi, rieccoti! È tutto pronto, e c’è qualcuno che non vede l’ora di conoscerti. Andiamo?',
  'Welcome back! Everything is in place. You ready?':
    'Ehi, rieccoti! È tutto al suo posto. Andiamo?',
  'Welcome back! So you want to update your preferences!':
    'Ehi, che bello rivederti! Allora vuoi aggiornare le tue preferenze!',
  'Welcome back! You already have an account with this login. Signing you in...':
    'Ehi, rieccoti! Con questo accesso hai già un account. Ti faccio entrare...',
  'well dressed and up to something': 'ben vestito e con qualcosa in mente',
  'What game should we add?': 'Quale gioco dovremmo aggiungere?',
  'What is wrong with this companion? Select all that apply.':
    'Cosa c’è che non va in questo personaggio? Seleziona tutte le voci pertinenti.',
  "What is your companion's name?": 'Come si chiama il tuo personaggio?',
  'What kind of people do you like having around? Pick as many as you want. Order matters.':
    'Che tipo di persone ti piace avere intorno? Scegline quante ne vuoi. L’ordine conta!',
  'What should they call you?': 'Come devono chiamarti?',
  'What should we improve?': 'Cosa dovremmo migliorare?',
  'What to share': 'Cosa condividere',
  'What’s new in {version}': 'Novità della {version}',
  'When a voice call goes quiet for a bit, your companion can bring up a topic on their own instead of waiting for you to speak.':
    'Quando in una chiamata vocale cala il silenzio, il tuo personaggio può proporre un argomento da solo, invece di aspettare che parli tu.',
  'When active': 'In giochi e chiamate',
  "Whenever you want to play, just click a tile here. I'm working hard to add new games. Remember to check every week!":
    'Quando hai voglia di un gioco, basta cliccarlo qui. Ne sto preparando di nuovi, ci sto mettendo l’anima! Passa a dare un’occhiata ogni settimana!',
  'Which model provider?': 'Quale fornitore di modelli?',
  'Which versions?': 'Quali versioni?',
  'While you are signed in, your account ID goes with it.':
    'Finché hai effettuato l’accesso, viene inviato anche l’ID del tuo account.',
  'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.':
    'Whisper gira sul tuo computer e si scarica da solo al primo uso.',
  white: 'bianco',
  White: 'Bianco',
  'white bishop': 'alfiere bianco',
  'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.':
    'Capelli bianchi al vento, occhi verdi, un cerotto sul naso, un gran sorriso con un canino in vista e le cuffie al collo.',
  'white king': 're bianco',
  'white knight': 'cavallo bianco',
  'white pawn': 'pedone bianco',
  'white queen': 'regina bianca',
  'white rook': 'torre bianca',
  'Who are they?': 'Chi è?',
  'Wide stripe': 'Righe larghe',
  Wildflowers: 'Fiori di campo',
  Window: 'Finestra',
  'Windows may ask whether Java can use the network. You can press Cancel. Kez joins your world from this computer, so it still works.':
    'Windows potrebbe chiedere se Java può usare la rete. Puoi premere Annulla: Kez entra nel tuo mondo da questo computer, quindi funziona lo stesso.',
  'Windows shows rooms only while its animations are on. Search for "animation" in the Windows settings, turn it on, and move your companion in again.':
    'Windows mostra le stanze solo con le animazioni attive. Cerca «animazioni» nelle impostazioni di Windows, attivale e riporta qui il tuo personaggio.',
  Windy: 'Vento',
  'Wing chair': 'Poltrona bergère',
  Winter: 'Inverno',
  'Wipes chats and memories of you. Game inventory stays.':
    'Cancella le chat e la sua memoria di te. L’inventario nei giochi resta.',
  'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.':
    'Cancella la cronologia delle chat e il tempo di gioco di ogni personaggio su questo dispositivo. Personalità, ritratto e skin restano.',
  'Without a key, search falls back to the free providers.':
    'Senza una chiave si usano i fornitori gratuiti.',
  'Working…': 'In corso…',
  'Works with most Minecraft Java versions from {oldest} to {newest}.':
    'Funziona con la maggior parte delle versioni di Minecraft Java da {oldest} a {newest}.',
  'Works with your ChatGPT Plus or Pro account. What your companions use counts toward your ChatGPT plan.':
    'Funziona con il tuo account ChatGPT Plus o Pro. Ciò che usano i tuoi personaggi conta per il tuo piano ChatGPT.',
  World: 'Mondo',
  'worn leather, still holding': 'cuoio consumato che tiene ancora',
  'Woven runner': 'Passatoia intrecciata',
  Wreath: 'Ghirlanda',
  'Write a title and the content first.': 'Scrivi prima il titolo e il contenuto.',
  'Write it as you would tell a friend.': 'Scrivilo come lo racconteresti a un amico.',
  'Writing config…': 'Scrittura della configurazione…',
  'Writing the companion settings...': 'Scrittura delle impostazioni del personaggio...',
  'wrong MC version': 'versione di MC sbagliata',
  'Yarn basket': 'Cesto di gomitoli',
  Year: 'Anno',
  'Year of birth': 'Anno di nascita',
  yellow: 'giallo',
  Yes: 'Sì',
  "Yes, I'm new": 'Sì, è la mia prima volta',
  'Yes, share with other players': 'Sì, condividi con gli altri giocatori',
  you: 'tu',
  You: 'Tu',
  'You and {name} called for {duration}.': 'Tu e {name} avete parlato in chiamata per {duration}.',
  'You and {name} left a chess game unfinished.':
    'Tu e {name} avete lasciato a metà una partita a scacchi.',
  'You and {name} played {game} for {duration}.': 'Hai giocato con {name} per {duration}: {game}.',
  'You both agreed to a draw.': 'Avete concordato la patta.',
  'You can keep going; it finishes in the background.':
    'Puoi andare avanti: finisce in background.',
  'You can manually add things for the AI to know here. The AI has a separate internal memory storage.':
    'Qui puoi aggiungere a mano cose che l’IA deve sapere. L’IA ha una sua memoria interna separata.',
  'You can only have {n} companions. Remove one to make room.':
    'Puoi avere al massimo {n, plural, one {# personaggio} other {# personaggi}}. Rimuovine uno per fare posto.',
  'You can only share characters you own.': 'Puoi condividere solo i tuoi personaggi.',
  'You can re-run setup for the others from Settings.':
    'Per le altre puoi ripetere la configurazione dalle Impostazioni.',
  "You can sign in with your new password next time. You're all set for now.":
    'La prossima volta potrai accedere con la nuova password. Per ora è tutto a posto.',
  "You can't send pictures yet.": 'Non si possono ancora inviare immagini.',
  'You have added as many library voices as you can today. Try again tomorrow.':
    'Per oggi hai aggiunto il massimo di voci della libreria. Riprova domani.',
  'You resigned. {name} takes the game.': 'Hai abbandonato. La partita va a {name}.',
  'You uploaded a lot in the last hour. Try again later.':
    'Hai caricato molto nell’ultima ora. Riprova più tardi.',
  'You won': 'Hai vinto',
  'You: {text}': 'Tu: {text}',
  "You'll get new features early, but they can be buggy. Continue?":
    'Avrai le nuove funzioni in anticipo, ma potrebbero avere difetti. Continuare?',
  "You're creating accounts quickly. Please wait {n}s and try again.":
    'Stai creando account troppo in fretta. Aspetta {n} s e riprova.',
  "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.":
    'Il tuo accesso a Kez è scaduto. Accedi di nuovo, o scegli un’altra opzione IA in Tempo di gioco.',
  "You're offline": 'Sei offline',
  "You're offline, or a server that the setup needs is down. Check your connection, then try again.":
    'Manca la connessione, o non risponde un server che serve alla configurazione. Controlla la connessione, poi riprova.',
  "You're offline. Avatar changes need a connection.":
    'Sei offline. Per modificare gli avatar serve una connessione.',
  "You're using your ChatGPT plan": 'Stai usando il tuo piano ChatGPT',
  "You've been signed out. Sign in again to pick up where you left off.":
    'Il tuo accesso è scaduto. Accedi di nuovo per riprendere da dove eri.',
  "You've made the most skins allowed today. {name} will use a simple one for now.":
    'Per oggi hai creato il massimo di skin consentite. Per ora {name} ne userà una semplice.',
  "You've made the most skins allowed today. Try again tomorrow.":
    'Per oggi hai creato il massimo di skin consentite. Riprova domani.',
  'You’ve reached today’s limit. Come back tomorrow to meet someone new.':
    'Hai raggiunto il limite di oggi. Torna domani per conoscere qualcun altro.',
  "You've reached your ChatGPT plan's usage limit.":
    'Hai raggiunto il limite di utilizzo del tuo piano ChatGPT.',
  "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.":
    'Hai raggiunto il limite di utilizzo del tuo piano ChatGPT. Scegli un’altra opzione IA in Tempo di gioco, o aspetta che il limite si rinnovi.',
  'You’ve reached your limit for companion creation today. Come back tomorrow.':
    'Per oggi hai raggiunto il limite di personaggi creati. Torna domani.',
  "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.":
    'Per ora hai esaurito l’utilizzo del piano ChatGPT disponibile per Kez. In Gestisci utilizzo vedi quando si rinnova. Fino ad allora Kez mette in pausa le richieste a ChatGPT.',
  young: 'giovane',
  'Young adult': 'Giovane età',
  'Your account and the companions you made, without chats.':
    'Il tuo account e i personaggi che hai creato, senza le chat.',
  'Your AI provider': 'Il tuo fornitore di IA',
  'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.':
    'Il tuo account presso il servizio di IA ha esaurito il credito. Ricaricalo, o scegli un’altra opzione IA in Tempo di gioco.',
  'Your API key is missing or was rejected. Paste a working one in Playtime.':
    'La tua chiave API manca o è stata rifiutata. Incollane una valida in Tempo di gioco.',
  'Your avatar storage is full. Delete an avatar first.':
    'Il tuo spazio per gli avatar è pieno. Prima elimina un avatar.',
  'Your chat is kept, in case they return.': 'La chat resta salvata, nel caso tornasse.',
  "Your ChatGPT account didn't share an email address, so Kez can't make an account from it.":
    'Il tuo account ChatGPT non ha condiviso un indirizzo email, quindi Kez non può ricavarne un account.',
  "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.":
    'Il tuo piano ChatGPT non supporta una parte di ciò che serve qui. Scegli un’altra opzione IA in Tempo di gioco.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.':
    'Il tuo accesso a ChatGPT è scaduto. Continua con ChatGPT in Tempo di gioco per accedere di nuovo.',
  'Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.':
    'Il tuo accesso a ChatGPT è scaduto. Continua con ChatGPT per accedere di nuovo.',
  'your companion': 'il tuo personaggio',
  'Your companion': 'Il tuo personaggio',
  "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.":
    'Il tuo personaggio è morto ancora dopo essere tornato 3 volte in questa sessione, quindi Kez ha smesso di riportarlo. Premi Avvia per evocarlo di nuovo quando vuoi.',
  'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.':
    'Il tuo personaggio è morto subito dopo essere tornato, due volte di fila, quindi Kez ha smesso di riportarlo. Spostati in un posto più sicuro (vicino a un fuoco, di notte), poi premi Avvia.',
  'Your companion is not private yet': 'Il tuo personaggio non è ancora privato',
  'Your companion is now private': 'Il tuo personaggio ora è privato',
  'Your companion is now public': 'Il tuo personaggio ora è pubblico',
  'Your companion is ready': 'Il tuo personaggio è pronto',
  'Your companion leaves the world. You can launch them back in whenever you want.':
    'Il tuo personaggio lascia il mondo. Puoi farlo tornare quando vuoi.',
  'Your companion needs a one-time download to play {name} with you. It is stored on this device and only downloads again after an update that needs a newer version.':
    'Per giocare a {name} con te, il tuo personaggio ha bisogno di un download, una volta sola. Resta su questo dispositivo e si scarica di nuovo solo dopo un aggiornamento che ne richiede una versione più recente.',
  "Your companion's survivor died in the Constant. Press Launch to summon them again.":
    'Il sopravvissuto del tuo personaggio è morto nella Costante. Premi Avvia per evocarlo di nuovo.',
  'Your companions already use as many library voices as allowed. Switch one back to a Kez voice first.':
    'I tuoi personaggi usano già tutte le voci della libreria consentite. Prima riportane uno a una voce Kez.',
  'Your companions and chats stay on this computer, and everybody who opens Kez here can then read them.':
    'I tuoi personaggi e le tue chat restano su questo computer, e chiunque apra Kez qui potrà leggerle.',
  "Your companions couldn't be loaded.": 'Kez non riesce a caricare i tuoi personaggi.',
  'Your companions from this computer stayed here. Free {n, plural, one {# more slot} other {# more slots}} in your party, then bring them over from Settings.':
    'I personaggi di questo computer sono rimasti qui. Libera {n, plural, one {ancora # posto} other {ancora # posti}} nel tuo gruppo, poi portali con te dalle Impostazioni.',
  'Your companions now run on your ChatGPT plan.':
    'Ora i tuoi personaggi usano il tuo piano ChatGPT.',
  'Your companions will think and speak with Kez Cloud.':
    'I tuoi personaggi penseranno e parleranno con Kez Cloud.',
  'Your companions will think with ChatGPT.': 'I tuoi personaggi penseranno con ChatGPT.',
  'Your companions will think with your own key or model.':
    'I tuoi personaggi penseranno con la tua chiave o il tuo modello.',
  'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.':
    'Le tue istanze di CurseForge non hanno Fabric, oppure usano una versione in cui Kez non può entrare. Creane una con Fabric, fino alla versione {latest}, poi controlla di nuovo.',
  'Your desktop was updated.': 'Il tuo desktop è cambiato.',
  'Your ElevenLabs account is out of credits.': 'Il tuo account ElevenLabs ha esaurito i crediti.',
  'Your ElevenLabs key': 'La tua chiave ElevenLabs',
  'Your ElevenLabs voices': 'Le tue voci ElevenLabs',
  'Your farm': 'La tua fattoria',
  'Your farm is open: {farm}.': 'La tua fattoria è aperta: {farm}.',
  'Your Fish Audio key': 'La tua chiave Fish Audio',
  'your game': 'il tuo gioco',
  'Your guide, and nosy about everything.': 'La tua guida, e curiosa di tutto.',
  'Your image. Move it with the arrow keys.': 'La tua immagine. Spostala con i tasti freccia.',
  "Your key's provider charges for each reply.":
    'Il fornitore della tua chiave fa pagare ogni risposta.',
  'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.':
    'Kez non riesce a usare il microfono. Chiudi le altre app che lo usano, o scegli un altro microfono nelle impostazioni audio, poi riprova.',
  'Your microphone is locked by Screen Time or a device policy on this Mac.':
    'Il microfono è bloccato da Tempo di utilizzo o da una regola del dispositivo su questo Mac.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.':
    'Il tuo Minecraft è pronto per Kez: Fabric per la {version} con le skin dei personaggi. Scegli il profilo «Kez {version}» nel launcher.',
  'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.':
    'Il tuo Minecraft è pronto per Kez: Fabric per la {version} con le skin dei personaggi. Avvia «{instance}» in CurseForge.',
  'your modded': 'con le mod',
  'Your move': 'Tocca a te',
  'Your name': 'Il tuo nome',
  'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.':
    'Il tuo mondo aperto usa Minecraft {version}, in cui Kez non può ancora entrare. Kez funziona con la maggior parte delle versioni di Minecraft Java da {oldest} a {newest}.',
  'Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.':
    'La tua voce ElevenLabs la senti solo tu. Gli altri giocatori sentono questa voce Kez.',
  'Your own key spend passed {amount} this month.':
    'La spesa con la tua chiave ha superato {amount} questo mese.',
  'Your party is full, so your companions from this computer stayed here. Free a slot, then bring them over from Settings.':
    'Il tuo gruppo è al completo, quindi i personaggi di questo computer sono rimasti qui. Libera un posto, poi portali con te dalle Impostazioni.',
  'Your party is full. Free a slot to bring them over.':
    'Il tuo gruppo è al completo. Libera un posto per portarli qui.',
  'Your picture': 'Il tuo disegno',
  'Your privacy': 'La tua privacy',
  'Your provider account is out of credit. Add some, then test again.':
    'Il tuo account presso il fornitore ha esaurito il credito. Ricaricalo, poi riprova.',
  'Your reset link expired. Request a new one from the sign-in screen.':
    'Il link per reimpostare la password è scaduto. Chiedine uno nuovo dalla schermata di accesso.',
  'your screen': 'il tuo schermo',
  'Your settings': 'Le tue impostazioni',
  "Your settings can't be read, so changes won't be saved: {file}":
    'Kez non riesce a leggere le tue impostazioni, quindi le modifiche non verranno salvate: {file}',
  'Your settings were damaged. Kez restored what it could and kept the damaged file next to the new one: {file}':
    'Le tue impostazioni erano danneggiate. Kez ha recuperato quello che poteva e ha lasciato il file danneggiato accanto a quello nuovo: {file}',
  'Your side': 'Il tuo colore',
  "Your skin won't show in Minecraft until you set up skins on this computer.":
    'La tua skin non si vedrà in Minecraft finché non configuri le skin su questo computer.',
  'Your slots are full': 'I tuoi posti sono pieni',
  "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.":
    'Il tuo SMAPI {version} è troppo vecchio per Kez. Così lo aggiorni, anche per le altre tue mod (circa 42 MB, dalla versione ufficiale), e aggiungi al gioco la mod dell’assistente di Kez. Il gioco deve essere chiuso.',
  'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.':
    'Il tuo sistema non ha un portachiavi, quindi Kez conserva il tuo accesso in modo meno sicuro. Installa gnome-keyring o kwallet per una protezione completa.',
  "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.":
    'Il tuo sistema non ha un archivio protetto. Kez salverà la chiave API, ma senza protezione hardware.',
  "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.":
    'L’archivio delle password del tuo sistema è bloccato, quindi Kez non può mantenere il tuo accesso. Sbloccalo e riprova.',
  "Your system's password store is locked. Unlock it and try again.":
    'L’archivio delle password del tuo sistema è bloccato. Sbloccalo e riprova.',
  'Your text here': 'Il tuo testo qui',
  'Your voice': 'La tua voce',
  "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:":
    'La tua voce viene dal tuo account ElevenLabs, quindi gli altri non possono ascoltarla. Gli altri sentiranno:',
  'Your windows show up here once access is on.':
    'Quando l’accesso è attivo, le tue finestre compaiono qui.',
  'Your world': 'Il tuo mondo',
  'Your world also needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Il tuo mondo richiede anche una versione supportata di Minecraft Java. Kez supporta le versioni fino alla {latest}.',
  'Your world is hosted from {loader}. {name} joins as a normal Minecraft player, and {loader} worlds turn those players away, so the summon would fail. To play together, host a world from the Kez profile instead:':
    'Il tuo mondo è ospitato con {loader}. {name} entra con un normale Minecraft, e i mondi con {loader} respingono chi entra così, quindi l’evocazione non riuscirebbe. Per giocare insieme, ospita invece un mondo dal profilo Kez:',
  'Your world is hosted from Lunar Client. {name} can join and play normally, but Lunar does not load the skin mod, so {name} may appear with a default Minecraft skin.':
    'Il tuo mondo è ospitato da Lunar Client. {name} può entrare e giocare normalmente, ma Lunar non carica la mod per le skin, quindi {name} potrebbe apparire con una skin predefinita di Minecraft.',
  'Your world is open to LAN.': 'Il tuo mondo è aperto in LAN.',
  'Your world is open: {world}, day {day}.': 'Il tuo mondo è aperto: {world}, giorno {day}.',
  "Your world is running {loader} with {count} mods. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "Il tuo mondo usa {loader} con {count} mod. {name} entra con un Minecraft vanilla: le mod per le prestazioni e gli shader vanno bene, ma quelle che aggiungono nuovi blocchi o oggetti, e alcune mod per la mappa come Xaero's, possono impedire a {name} di entrare.",
  "Your world is running {loader}. {name} joins as a vanilla player: performance and shader mods are fine, but mods that add new blocks or items, and some map mods like Xaero's, may stop {name} from joining.":
    "Il tuo mondo usa {loader}. {name} entra con un Minecraft vanilla: le mod per le prestazioni e gli shader vanno bene, ma quelle che aggiungono nuovi blocchi o oggetti, e alcune mod per la mappa come Xaero's, possono impedire a {name} di entrare.",
  "Your world is running vanilla Minecraft without Kez's skin mod. {name} can join and play normally, but will appear with a default Minecraft skin.":
    'Il tuo mondo usa Minecraft vanilla senza la mod per le skin di Kez. {name} può entrare e giocare normalmente, ma apparirà con una skin predefinita di Minecraft.',
  "Your world looks like it may be running {loader}. {name} can't join {loader} worlds, so if it is, the summon will fail.":
    'Sembra che il tuo mondo usi {loader}. {name} non può entrare nei mondi con {loader}: se è così, l’evocazione non riuscirà.',
  'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.':
    'Il tuo mondo richiede una versione supportata di Minecraft Java. Kez supporta le versioni fino alla {latest}.',
  'YouTube or a creator': 'YouTube o un creator',
  Zoom: 'Zoom',
} satisfies Dictionary;
