-- Pictures that are only known while the game runs.
Pictures = {}

-- Shows a picture on an image as soon as it is loaded.
function Pictures.show(image, id)
    local sprite = LuaCallCS.getAssetsById(id)
    if sprite then
        image.Sprite = sprite
        return
    end

    LuaCallCS.loadResourceByIds(function() image.Sprite = LuaCallCS.getAssetsById(id) end, Pictures, Cover.NONE, 0, { id })
end
