-- What is seen of each buff.
return {
}
