/** Words that can be drawn in black, and recognised without colour. */
export const WORD_BANK: readonly string[] = `
cat, dog, mouse, rabbit, horse, cow, pig, sheep, goat, duck, chicken, rooster, turkey, goose, swan,
owl, eagle, parrot, penguin, flamingo, ostrich, peacock, bat, bear, swordfish, panda, koala,
kangaroo, lion, tiger, zebra, giraffe, elephant, rhino, hippo, monkey, gorilla, camel, deer, moose,
fox, wolf, raccoon, squirrel, hedgehog, beaver, otter, skunk, sloth, mole, frog, snake, lizard,
crocodile, turtle, dinosaur, dragon, unicorn, fish, shark, whale, dolphin, octopus, jellyfish,
seahorse, starfish, crab, lobster, snail, worm, ant, bee, butterfly, ladybug, spider, scorpion,
caterpillar, dragonfly, seal, walrus,

tree, palm tree, pinecone, leaf, flower, rose, tulip, sunflower, daisy, cactus, mushroom, grass,
bush, clover, seaweed, bamboo, acorn, log, stump, root, sprout, forest, mountain, hill, volcano,
island, beach, river, waterfall, lake, cave, desert, cliff, rock, wave, iceberg, wheat, vine, nest,

sun, moon, star, cloud, rain, rainbow, snowflake, snowman, lightning, tornado, storm, wind, icicle,
comet, planet, saturn, earth, sunrise, puddle, igloo, shooting star, eclipse,

apple, banana, pear, kebab, lemon, cherry, grape, strawberry, pineapple, watermelon, radish, kiwi,
coconut, avocado, carrot, corn, potato, tomato, onion, garlic, broccoli, pumpkin, eggplant,
cucumber, pea pod, chili pepper, bread, toast, croissant, bagel, pretzel, sandwich, hamburger, hot
dog, pizza, taco, sushi, ramen, spaghetti, soup, salad, cheese, egg, dumpling, bacon, steak,
drumstick, french fries, popcorn, cookie, cupcake, cake, pie, donut, waffle, pancake, ice cream,
lollipop, candy cane, chocolate, honey, gingerbread, milkshake, coffee, teabag, juice box,
cocktail, peanut, olive,

house, door, window, roof, chimney, stairs, fence, gate, mailbox, doorbell, key, lock, chair,
armchair, rocking chair, table, desk, sofa, bed, cradle, pillow, hammock, lamp, light bulb, candle,
chandelier, fireplace, mirror, clock, alarm clock, bookshelf, drawer, wardrobe, hanger, rug,
curtain, vase, picture frame, bathtub, shower, toilet, sink, faucet, towel, toothbrush, toothpaste,
soap, trash can, broom, bucket, vacuum, ladder, swing,

fork, spoon, knife, chopsticks, plate, bowl, cup, mug, bottle, jar, teapot, kettle, frying pan,
pot, oven, fridge, toaster, blender, microwave, whisk, rolling pin, cutting board, ladle, apron,
corkscrew, can opener, grater, hammer, nail, screw, screwdriver, wrench, saw, drill, axe, shovel,
rake, wheelbarrow, pliers, paintbrush, tape, magnet, toolbox, flashlight, watering can, wheel,

shirt, dress, skirt, pants, shorts, sock, shoe, boot, sandal, slipper, high heels, hat, cap, top
hat, crown, helmet, scarf, glove, mitten, kimono, jacket, sweater, hoodie, vest, belt, tie, bow
tie, button, zipper, pocket, ring, necklace, earring, watch, glasses, purse, backpack, swimsuit,

car, taxi, bus, truck, fire truck, ambulance, police car, tractor, bulldozer, motorcycle, scooter,
bicycle, unicycle, skateboard, train, tram, gondola, airplane, helicopter, zeppelin, rocket,
spaceship, parachute, boat, sailboat, canoe, submarine, anchor, lighthouse, bridge, tunnel, road,
traffic light, stop sign, gas pump, suitcase, map, compass, passport, tent, campfire, sled, castle,
windmill, skyscraper, pyramid,

guitar, piano, violin, drum, trumpet, flute, harp, saxophone, accordion, banjo, tambourine,
triangle, xylophone, maraca, bell, whistle, microphone, headphones, speaker, radio, record, note,
pencil, pen, crayon, harmonica, ruler, scissors, glue, easel, palette, paint, statue, mask, puppet,

ball, basketball, baseball, bowling ball, golf, tennis racket, hockey stick, surfboard, snowboard,
skier, ice skate, roller skate, dumbbell, trampoline, medal, trophy, target, bow, boxing glove,
goal, volleyball, frisbee, jump rope, hula hoop, kite, balloon, yo-yo, dice, domino, puzzle, chess,
playing card, doll, teddy bear, robot, slide, seesaw, sandcastle, slingshot,

eye, ear, nose, mouth, tongue, tooth, eyebrow, face, beard, mustache, hair, ponytail, hand, finger,
thumb, fist, arm, footprint, leg, knee, foot, toe, heart, brain, bone, skull, skeleton, muscle,
baby, king, queen, knight, pirate, witch, wizard, ghost, vampire, mermaid, angel, clown, ninja,
astronaut, chef,

book, newspaper, envelope, stamp, typewriter, calendar, notebook, paper clip, thumbtack, stapler,
calculator, computer, laptop, keyboard, printer, phone, camera, television, remote, battery, plug,
dynamite, antenna, satellite, telescope, microscope, binoculars, magnifying glass, thermometer,
syringe, pill, bandage, crutch, wheelchair, umbrella, fan, basket, box, gift, ribbon, arrow, sword,
shield, cannon, bomb, rope, knot, chain, hook, fishing rod, net, cage, birdhouse, doghouse,
feather, beehive, piggy bank, coin, wallet, treasure chest, diamond, money, price tag, shopping
cart, barcode, flag, trap, boomerang, matchbox, ashtray, needle, thread, yarn, horseshoe, sewing
machine, safety pin, comb, hairbrush, hair dryer, lipstick, perfume, razor, sponge, hourglass,
abacus, globe, snow globe, music box, lantern, scarecrow, tombstone, coffin, cauldron, broomstick,
magic wand, crystal ball, playground, fountain, bench, streetlight, dustpan, spiderweb, fossil
`
  .split(',')
  .map((word) => word.trim().replace(/\s+/g, ' '));
