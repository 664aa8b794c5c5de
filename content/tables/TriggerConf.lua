-- What is seen when the server fires a trigger: rows by the trigger's id.
return {
}
