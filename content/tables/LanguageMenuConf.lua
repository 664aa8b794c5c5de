-- The languages by their numbers. Names of pictures that hold a text begin with the prefix, as "cn_title".
-- The third has texts of its own, but nobody can choose it.
return {
    { icon = "简", describe = "简体中文", prefix = "cn", isActive = 1 },
    { icon = "繁", describe = "繁體中文", prefix = "tw", isActive = 1 },
    { icon = "", describe = "", prefix = "hk", isActive = 0 },
    { icon = "A", describe = "English", prefix = "en", isActive = 1 },
}
