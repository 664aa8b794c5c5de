-- Pictures that are only known while the game runs.
Pictures = {}

-- Shows a picture on an image as soon as it is loaded. Until then there is none: no friend appears with another's face.
function Pictures.show(image, id)
    local sprite = LuaCallCS.getAssetsById(id)
    if sprite then
        image.Sprite = sprite
        return
    end

    image.Enabled = false
    LuaCallCS.loadResourceByIds(function()
        image.Sprite, image.Enabled = LuaCallCS.getAssetsById(id) or image.Sprite, true
    end, Pictures, Cover.NONE, 0, { id })
end

-- Shows the head of a hero, by its number, in a portrait. Who has none yet has the first one.
function Pictures.showHead(portrait, icon)
    Pictures.show(portrait:Child("head"):Get(CircleImage), tostring(Heroes.find(icon).id))
end
