-- All effects by their ids.
return {
}
