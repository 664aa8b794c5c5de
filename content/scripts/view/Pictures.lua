-- Pictures that are only known while the game runs.
Pictures = {}

-- What each image shall show: of two pictures the first may be loaded last.
local wanted = setmetatable({}, { __mode = "k" })

-- Shows a picture on an image as soon as it is loaded. Until then there is none: no friend appears with another's face.
function Pictures.show(image, id)
    image.Enabled, wanted[image] = false, id
    Load.all({ id }, Priority.DECORATION, Cover.NONE, function()
        if wanted[image] ~= id then return end
        image.Sprite, image.Enabled = LuaCallCS.getAssetsById(id) or image.Sprite, true
    end)
end

-- The picture of a hero's head, by its number. Who has none yet has the first one.
function Pictures.headOf(icon)
    return tostring(Heroes.find(icon).id)
end

-- Shows the head of a hero, by its number, in a portrait.
function Pictures.showHead(portrait, icon)
    Pictures.show(portrait:Child("head"):Get(CircleImage), Pictures.headOf(icon))
end

-- The picture of a hero down to the chest.
function Pictures.bustOf(hero)
    return "portraits/hero_" .. hero.race .. "_" .. hero.job .. "_bust"
end
