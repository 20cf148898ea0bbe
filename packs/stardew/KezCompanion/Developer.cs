using System;
using System.IO;
using System.Linq;
using StardewModdingAPI;
using StardewValley;
using StardewValley.Menus;

/// <summary>Messages for testing the mod in the real game. `DevCommands` enables them.</summary>
static class Developer
{
    static readonly string[] Frames = { "newFarm", "loadFarm", "devTime", "devSleep", "devDebris", "devAppearance", "devState" };

    public static bool Knows(string type) => Frames.Contains(type);

    /// <summary>Returns the text of the answer, and its other fields.</summary>
    public static object[] Obey(string type, Arguments frame, Companion her)
    {
        switch (type)
        {
            case "newFarm":
                BeginFarm(frame);
                return new object[] { "a new farm begins" };
            case "loadFarm":
                var slot = frame.Text("slot") ?? NewestSave();
                SaveGame.Load(slot);
                return new object[] { "loading " + slot };
            case "devTime":
                Game1.timeOfDay = frame.Number("time", 600, 600, 2600);
                return new object[] { "it is " + Game1.timeOfDay };
            case "devSleep":
                Game1.NewDay(0);
                return new object[] { "the host sleeps" };
            case "devDebris":
                var lying = her?.Place.debris.Select(one => (object)(one.item?.DisplayName ?? "something"));
                return new object[] { "", "debris", lying ?? new object[0] };
            case "devAppearance":
                return new object[] { "", "appearance", her == null ? null : Json.Record("requested", her.Look, "farmerLook", FarmerLook.IsDrawn,
                    "sprite", Json.Record("frame", her.Body.Sprite.CurrentFrame, "facing", her.Body.FacingDirection)) };
            default:
                return new object[] { "", "state", Json.Record("menu", Game1.activeClickableMenu?.GetType().Name, "mode", (int)Game1.gameMode,
                    "event", Game1.eventUp, "world", Context.IsWorldReady) };
        }
    }

    static string NewestSave() =>
        new DirectoryInfo(Constants.SavesPath).GetDirectories().OrderByDescending(folder => folder.LastWriteTimeUtc).First().Name;

    /// <summary>Starts a farm as the game does, but without the introduction.</summary>
    static void BeginFarm(Arguments frame)
    {
        var title = Game1.activeClickableMenu as TitleMenu;
        if (title == null) throw new InvalidOperationException("a farm begins at the title screen");
        TitleMenu.subMenu = new CharacterCustomization(CharacterCustomization.Source.NewGame);
        Game1.player.Name = frame.Text("farmer", "Dev");
        Game1.player.farmName.Value = frame.Text("farm", "Test");
        Game1.player.favoriteThing.Value = frame.Text("favoriteThing", "Tea");
        Game1.player.isCustomized.Value = true;
        title.createdNewCharacter(true);
    }
}
