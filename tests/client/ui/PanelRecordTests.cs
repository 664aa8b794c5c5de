/*
 * Runs a Lua function against a panel built from an inline template. A write through a member that
 * is tied to a child by name must arrive at that child, and a read of a member the record lacks
 * must throw.
 */
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.Tests.UI;

public class PanelRecordTests
{
    [Fact]
    public void ScriptsFindTheWidgetsByName()
    {
        using var game = new ClientGame("""
            function fill(panel)
                local record = panel:Get(PanelBindle)
                record.name.Content = "Forge"
                return record.infoText and record.panelId
            end
            """);
        var panel = Template.Parse("technology.json", """
            {
              "at": "center", "TechnologyItemBindle": { "panelId": 12, "name": "label" },
              "children": [{ "name": "label", "TextMulti": {} }]
            }
            """).Create(game.Panels);

        var error = Assert.Throws<LuaException>(() => ClientGame.Ask("fill", panel));

        // The script wrote before its failing read, so the new text stands although the call
        // threw.
        Assert.Equal("Forge", panel.GetInChildren<Text>()!.Content);
        Assert.Contains("TechnologyItemBindle has no member 'infoText'", error.Message);
    }
}
