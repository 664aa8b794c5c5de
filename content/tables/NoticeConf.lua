-- The game's own news, the latest first: ids of texts.
return {
    { title = "news_welcome", text = "news_welcome_text" },
    { title = "news_languages", text = "news_languages_text" },
}
