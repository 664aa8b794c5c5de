using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Content.Models.Heroes;

namespace Orveline.Content.Models.Scenery;

/// <summary>
/// Writes the two scenes of a match, with all the places on them that the game looks up: the board on its table, and the
/// stage of the bid round with the merchant and the camera's way in.
/// </summary>
internal static class SceneTemplates
{
    private const float Cell = (float)BoardPlaces.CellSize;

    // Rays must meet a cell just below the feet of the hero that stands on it.
    private const float CellDepth = 0.1f;
    private const float BelowFeet = 0.01f;

    // The stage stands there, far from the board; the way in has the camera's places in the world.
    private static readonly Vector3 _stagePlace = new(200, -14.18f, 0);
    private static readonly Vector3 _bidCamera = new(0, 13.5f, -40.5f);
    private const float BidCameraBow = 16.7f;
    private const float BidFieldOfView = 26;

    // Heroes on offer are larger than on the board.
    private const float OfferedScale = 1.62f / HeroMaker.Scale;

    private static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    public static void Make(string folder)
    {
        Save("board.json", Board());
        Save("bid_stage.json", BidStage());
        Save("bid_way_in.clip", WayIn());

        void Save(string name, JsonObject json) => File.WriteAllText(Path.Combine(folder, name), json.ToJsonString(Layout));
    }

    private static JsonObject Board() => new()
    {
        ["CopySceneBindler"] = new JsonObject
        {
            ["gridsContainer"] = "cells", ["roleLayer"] = "roleLayer", ["effectLayer"] = "effectLayer",
            ["waitGrids"] = new JsonArray([.. BoardPlaces.Bench.Select((_, i) => (JsonNode)$"bench/WaitGrid{i + 1}")]),
        },
        ["children"] = new JsonArray(
            Node("roleLayer"),
            Node("effectLayer"),
            Node("cells", BoardPlaces.Board.Select((place, i) => CellAt(place, $"Grid{i + 1}", i + 1))),
            Node("bench", BoardPlaces.Bench.Select((place, i) => CellAt(place, $"WaitGrid{i + 1}", BoardPlaces.Columns * BoardPlaces.Columns + i + 1))),
            // Avatars walk on the one, heroes are dragged over the other.
            Node("Plane", new Vector3(0, -2 * BelowFeet, 0), ("PlaneCollider", new JsonObject())),
            Node("MovePlane", Vector3.Zero, ("PlaneCollider", new JsonObject())),
            BoardCamera(),
            Light(new Vector3(-1, 0, 0.5f) * Cell, range: 10, shadowArea: 21),
            Scenery("board"),
            Scenery("table_match"),
            CandleLight()),
    };

    /// <summary>What moves of the candle on the table.</summary>
    private static JsonObject CandleLight()
    {
        var flame = TableMaker.MatchFlame;
        var light = Node("candle light", OnStage(flame.X, flame.Y, flame.Z));
        light["include"] = "match/candle_light.json";
        return light;
    }

    private static JsonObject BidStage()
    {
        var places = Enumerable.Range(0, StageMaker.Stands).Select(stand =>
        {
            var (x, y, z) = StageMaker.TopOfStand(stand);
            var place = Node($"role{stand}", OnStage(x, y, z), ("GridBindler", new JsonObject { ["index"] = stand }));
            place["scale"] = OfferedScale;
            return place;
        });
        var merchant = Node(
            "shangrenPos", [new JsonObject { ["name"] = "merchant", ["include"] = "avatars/merchant.json", ["ShangrenBindle"] = new JsonObject() }],
            OnStage(-4.9, 0.02, 1.3));
        var roles = Node("bidRoleLayer", places.Prepend(merchant));
        var end = Camera(_bidCamera, BidCameraBow, BidFieldOfView, _stagePlace);
        end["name"] = "cameraPos_End";
        return new JsonObject
        {
            ["children"] = new JsonArray(
                // The first of the two is where the camera begins.
                Camera(_bidCamera, BidCameraBow, BidFieldOfView, _stagePlace),
                Node("Scene_xuanxiutai", [end, Node("zhaixingtai 1", [Node("Bone083", [roles])])]),
                Light(Vector3.Zero, range: 12, shadowArea: 18),
                Scenery("bid_stage")),
        };
    }

    /// <summary>From below the middle of the curtain back to where all heroes are seen, slower and slower.</summary>
    private static JsonObject WayIn()
    {
        const int Steps = 30;
        const float Seconds = 1.6f;
        var start = new Vector3(-6, 7, -25);
        var keys = Enumerable.Range(0, Steps + 1).Select(step =>
        {
            var left = 1 - step / (float)Steps;
            return (Time: Seconds * step / Steps, Left: left * left * left);
        }).ToArray();
        return new JsonObject
        {
            ["seconds"] = Seconds,
            ["tracks"] = new JsonArray(
                Track("Position", rest => _stagePlace + Vector3.Lerp(_bidCamera, start, rest)),
                Track("Rotation", rest => new Vector3(float.Lerp(BidCameraBow, 8, rest), float.Lerp(0, 9, rest), 0))),
        };

        JsonObject Track(string property, Func<float, Vector3> at) => new()
        {
            ["property"] = property,
            ["keys"] = new JsonArray([.. keys.Select(key => (JsonNode)new JsonArray(Round(key.Time), Round(at(key.Left).X), Round(at(key.Left).Y), Round(at(key.Left).Z)))]),
        };
    }

    private static JsonObject CellAt((double X, double Z) place, string name, int index)
    {
        var box = new JsonObject { ["Center"] = Three(new(0, -BelowFeet - CellDepth / 2, 0)), ["Size"] = Three(new(Cell, CellDepth, Cell)) };
        return Node(name, new Vector3((float)place.X, 0, (float)place.Z), ("GridBindler", new JsonObject { ["index"] = index }), ("BoxCollider", box));
    }

    /// <summary>All of the table, and for a fight the board alone: it fills the room between the panels.</summary>
    private static JsonObject BoardCamera()
    {
        var camera = Camera(new Vector3(-1.45f, 56.25f, -61.1f), bow: 43, fieldOfView: 18);
        var setter = (JsonObject)camera["CameraPositionSetter"]!;
        (setter["fightPlace"], setter["fightFieldOfView"]) = (Three(new(-0.05f, 56.6f, -58.9f)), 13.3f);
        return camera;
    }

    private static JsonObject Camera(Vector3 place, float bow, float fieldOfView, Vector3 offset = default)
    {
        var camera = Node("camera", place, ("CameraPositionSetter", new JsonObject { ["fieldOfView"] = fieldOfView, ["iPadCameraPos"] = Three(place + offset) }));
        camera["rotation"] = Three(new(bow, 0, 0));
        return camera;
    }

    // From the upper left, over the player's shoulder.
    private static JsonObject Light(Vector3 place, float range, float shadowArea)
    {
        var light = Node("light", place, ("Light", new JsonObject { ["Range"] = range * Cell, ["ShadowArea"] = shadowArea * Cell }));
        light["rotation"] = Three(new(56.5f, 59, 0));
        return light;
    }

    private static JsonObject Scenery(string model) => new()
    {
        ["name"] = model, ["include"] = $"models/{model}.glb", ["scale"] = Cell,
        ["change"] = new JsonObject { ["body"] = new JsonObject { ["ModelRenderer"] = new JsonObject { ["IsScenery"] = true } } },
    };

    private static JsonObject Node(string name, Vector3 place = default, params (string Name, JsonObject Members)[] components)
    {
        var node = new JsonObject { ["name"] = name };
        if (place != Vector3.Zero) node["position"] = Three(place);
        foreach (var (component, members) in components) node[component] = members;
        return node;
    }

    private static JsonObject Node(string name, IEnumerable<JsonObject> children, Vector3 place = default)
    {
        var node = Node(name, place);
        node["children"] = new JsonArray([.. children]);
        return node;
    }

    /// <summary>Scenery is made with z towards the player; in the game it goes away from him.</summary>
    private static Vector3 OnStage(double x, double y, double z) => new Vector3((float)x, (float)y, -(float)z) * Cell;

    private static JsonArray Three(Vector3 value) => new(Round(value.X), Round(value.Y), Round(value.Z));

    private static double Round(float value) => Math.Round(value, 4);
}
