import type { PeopleName } from './names';
import { cells } from './tables';

/**
 * Features of a town: "grand" has an opera and a cathedral, "canal" a lock and a road to the
 * border.
 */
export type Region =
  'sea' | 'salt' | 'river' | 'canal' | 'hills' | 'ski' | 'cold' | 'big' | 'grand' | 'tram';

/** A home in a real town: "Ines lives …". */
export interface Home {
  town: string;
  people: PeopleName;
  regions: string[];
  lives: string;
}

export const HOMES: Home[] = cells(`
Bergen | nordic | sea hills cold tram | in Bergen, in a wooden house with four umbrellas and one dry wall
Tromsø | nordic | sea hills cold ski | in Tromsø, where the neighbours draw the curtains against the sun at midnight
Aarhus | nordic | sea river | in Aarhus, above a bicycle shop that is also, on Thursdays, a bar
Gothenburg | nordic | sea river big cold canal grand tram | in Gothenburg, in two rooms in Majorna with a view of other people's boats
Malmö | nordic | sea big | in Malmö, over a falafel shop, and {smells} of it at weddings
Umeå | nordic | river cold | in Umeå, with a sauna that four households claim to have built
Tampere | finnish | river cold big canal tram | in Tampere, in an old cotton mill with windows two floors high
Rovaniemi | finnish | river cold hills ski | outside Rovaniemi, at the end of a road that the post gives up on in January
Turku | finnish | sea river | in Turku, on a houseboat that doesn't quite float
Hull | british | sea river canal | in Hull, in a terrace where everybody has a key to everybody
Leith | british | sea big | in Leith, four floors up, with a drying green and a standing argument about it
Swansea | british | sea hills | in Swansea, in a former chapel that keeps its echo
Sheffield | british | big river canal tram | in Sheffield, on a hill so steep that the ironing board stands on books
Whitby | british | sea | in Whitby, behind the smokehouse, with a cat that everybody feeds
Glasgow | british | river big canal grand | in Glasgow, in a tenement flat with a cupboard large enough for a lodger, who pays
Galway | irish | sea river | in Galway, over a pub, and {knows} every song from below
Cork | irish | river sea | in Cork, with two brothers, one bathroom and a rota that nobody signed
Belfast | irish | sea big | in Belfast, in a red-brick street where parcels are a community matter
Ghent | dutch | river big canal grand tram | in Ghent, over a night bakery, and {counts} the sleep in loaves
Rotterdam | dutch | sea river big canal tram | in Rotterdam, on the nineteenth floor, with a telescope and no curtains
Groningen | dutch | river canal | in Groningen, in a student house that {she} somehow {owns} now
Leipzig | german | big river canal grand tram | in Leipzig, in a flat with five-metre ceilings and one warm room
Hamburg | german | sea river big canal grand tram | in Hamburg, behind the fish market, where Sunday begins at five
Graz | german | river hills grand tram | in Graz, in a courtyard with one fig tree and many opinions about it
Innsbruck | german | hills cold river ski | in Innsbruck, where the kitchen window is entirely mountain
Bern | german | river hills grand tram | in Bern, and {goes} home by swimming, from June to September
Garmisch | german | hills cold ski | near Garmisch, in the back half of a farmhouse; the front half is a cow
Marseille | french | sea big grand tram | in Marseille, on a staircase that counts as a street and has its own feast day
Nantes | french | river sea big canal salt tram | in Nantes, beside the shipyard, with a garden in three bathtubs
Grenoble | french | hills cold river ski tram | in Grenoble, with skis in the bath and friends who ring from the bottom of cliffs
Lille | french | big grand | in Lille, next to {her} parents, divided by a wall that they knock on
Bilbao | spanish | river sea big grand tram | in Bilbao, over a sports bar, and {hears} every goal twice
Cádiz | spanish | sea salt | in Cádiz, on a roof, officially a laundry room
Granada | spanish | hills cold ski | in Granada, halfway up the Albaicín, where no taxi has ever been
Vigo | spanish | sea river | in Vigo, with a grandmother who is ninety-one and winning at cards
Porto | portuguese | river sea big grand tram | in Porto, in a house three metres wide and four floors high
Lisbon | portuguese | river sea big grand tram | in Lisbon, on the route of a tram that takes the washing along now and then
Funchal | portuguese | sea hills salt | in Funchal, where the banana trees come in by the window
Trieste | italian | sea big salt grand | in Trieste, above a closed cinema, and {ties} the balcony chairs down for the bora
Naples | italian | sea big grand | in Naples, on the fifth floor, and {does} the shopping with a basket and a rope
Palermo | italian | sea big salt grand | in Palermo, in a third of a palace, the third with the leak
Bolzano | italian | hills cold river ski | in Bolzano, in two languages, and {argues} in the one that has more verbs
Split | slavic | sea hills | in Split, inside the wall of a Roman palace, where a nail in the plaster needs a permit
Sarajevo | slavic | cold river big tram | in Sarajevo, up two hundred steps, so visitors are always sincere
Ljubljana | slavic | river hills grand | in Ljubljana, by the river, with a canoe instead of a car
Belgrade | slavic | river big tram | in Belgrade, on a raft on the Sava, with a neighbour who has a piano on his
Thessaloniki | greek | sea big grand | in Thessaloniki, in the upper town, with six cats that aren't {hers}
Chania | greek | sea hills salt | in Chania, over an uncle's taverna, and {pays} the rent in Saturdays
Istanbul | turkish | sea big grand tram | in Istanbul, on the Asian side, and {has} a regular seat on the 7.40 ferry
Izmir | turkish | sea big salt tram | in Izmir, with a balcony that holds six people and regularly holds eleven
Gdańsk | polish | sea river big canal grand tram | in Gdańsk, beside the shipyard cranes, which {she} {greets}
Kraków | polish | river big grand tram | in Kraków, over a piano school, on the floor for beginners
Zakopane | polish | hills cold ski | in Zakopane, in a wooden house that {her} grandfather built without a drawing, and one can tell
Lviv | ukrainian | big grand tram | in Lviv, in a yard where somebody always has coffee on, power or no power
Odesa | ukrainian | sea big grand tram | in Odesa, over a yard whose aunts know everything first
Vilnius | baltic | river cold big | in Vilnius, in a district that declared itself a republic on the first of April
Tartu | baltic | river cold canal | in Tartu, in a wooden house with a stove that has a name and moods
Budapest | danubian | river big grand tram | in Budapest, on an inner courtyard where secrets last a day
Cluj | danubian | hills cold river | in Cluj, with a plum tree that makes {them} popular each September
Tbilisi | caucasian | river big grand | in Tbilisi, behind a carved balcony held up by vines and optimism
Yerevan | caucasian | big grand | in Yerevan, with Ararat in one window and a car wash in the other
Beirut | arab | sea big | in Beirut, by a timetable of generators that {she knows} by heart
Alexandria | arab | sea big salt tram | in Alexandria, in a lift-less block with a view that makes up for it until the third floor
Tangier | arab | sea hills | in Tangier, with a roof from which one can see another continent drying its washing
Tunis | arab | sea big salt tram | in La Marsa near Tunis, at the last stop of the train, asleep at the one before
Isfahan | persian | river big | in Isfahan, near the bridge under which people go to sing because it sounds better
Accra | westAfrican | sea big salt | in Accra, behind a hair salon that doubles as a news agency
Lagos | westAfrican | sea big | in Lagos, in Yaba, forty minutes or four hours from everything
Dakar | westAfrican | sea big salt | in Dakar, in Ouakam, with cousins on every floor and a sheep on the roof
Saint-Louis | westAfrican | sea river salt | in Saint-Louis, on an island two streets wide
Kisumu | eastAfrican | hills | in Kisumu, by the lake, where a hippo has right of way
Zanzibar | eastAfrican | sea salt | in Zanzibar, behind a carved door that is worth more than the house
Addis Ababa | eastAfrican | big | in Addis Ababa, with a neighbour who roasts coffee under the window by way of an alarm
Durban | southAfrican | sea big | in Durban, with monkeys that know which day the fruit comes
Kochi | indian | sea river | in Kochi, a ferry ride from work, and {reads} the paper on the way there and the neighbour's on the way back
Mumbai | indian | sea big | in Mumbai, in one room with a sea view if you lean out and trust the railing
Darjeeling | indian | hills cold | in Darjeeling, next to the toy train, which goes past the window slower than the milkman
Lahore | pakistani | river big | in Lahore, on a roof with kites in every tree around it
Galle | lankan | sea salt | in Galle, inside the old fort, where the cricket ball goes into the sea about once a week
Hội An | vietnamese | sea river | in Hội An, and {carries} the furniture upstairs every October, when the river comes to stay
Chiang Mai | thai | hills river | in Chiang Mai, behind a temple whose dogs have adopted {them}
George Town | malay | sea | in George Town on Penang, over a shophouse where three grandmothers play mah-jong for real money
Yogyakarta | malay | big | in Yogyakarta, with a volcano that everybody speaks of as an uncle
Iloilo | filipino | sea river | in Iloilo, with a karaoke machine on either side
Kanazawa | japanese | sea cold | in Kanazawa, and {owns} a snow shovel, a spare one, and one for the neighbour's side
Osaka | japanese | sea river big | in Osaka, in a flat so small that guests come one after the other
Naha | japanese | sea salt | in Naha, with a wall that has survived forty typhoons and one cousin on a scooter
Sapporo | japanese | cold big ski tram | in Sapporo, where the way to the bus is a tunnel by February
Busan | korean | sea big | in Busan, on a hillside painted in every colour, behind the one grey door
Taipei | chinese | river big | in Taipei, over a night market, and {hasn't} cooked since 2015
Xiamen | chinese | sea big | in Xiamen, on a small island without cars and with too many pianos
Oaxaca | mexican | hills | in Oaxaca, in a yellow house where somebody is always rehearsing a trumpet
Veracruz | mexican | sea big salt | in Veracruz, with a hammock, a fan and a parrot that does the bus horn
Valparaíso | andean | sea big | in Valparaíso, by the upper stop of a funicular, and {is} late when it is
Medellín | andean | big tram | in Medellín, two cable cars above the town, where the evening comes up to be looked at
Montevideo | andean | river sea big grand | in Montevideo, with a thermos under one arm, also at home
Bariloche | andean | hills cold river ski | in Bariloche, by the lake, with a stove, a stack of wood and an opinion on stacking
Recife | brazilian | sea river big | in Recife, between two bridges, and {gives} directions by a third that is gone
Ouro Preto | brazilian | hills | in Ouro Preto, on a street where umbrellas are used as brakes
Port of Spain | caribbean | sea big | in Port of Spain, next to a steel band's yard, and {hums} all of it, except the tune
Santiago de Cuba | caribbean | sea hills | in Santiago de Cuba, with a domino table that is older than the house
Halifax | american | sea cold | in Halifax, with three old lobster traps that visitors keep tripping over
New Orleans | american | river big tram | in New Orleans, on a porch, mainly; the rest of the house is for storms
Duluth | american | river cold hills canal | in Duluth, where the ships hoot and half the street hoots back
Pittsburgh | american | river big canal | in Pittsburgh, on one of the streets that are really stairs
Montreal | american | river big cold canal | in Montreal, up an outside staircase that is a different sport every January
Tucson | american | big | in Tucson, with a saguaro in the yard that was there first
Dunedin | pacific | sea hills | in Dunedin, on the second-steepest street, which rankles
Hobart | british | sea hills | in Hobart, at the foot of the mountain, with a wombat under the floor that keeps office hours
Suva | pacific | sea | in Suva, within shouting distance of fourteen relatives, who shout
`).map(([town = '', people = '', regions = '', lives = '']) => ({
  town,
  people: people as PeopleName,
  regions: regions.split(' '),
  lives,
}));
