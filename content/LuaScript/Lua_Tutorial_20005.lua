-- Waves in the Silver Arcade.
return require("Tutorial.lua").advice(100006, {
  "They come in waves, like bad smells.",
  "Keep your troop together and your energy for the big ones.",
  "Hold your finger on the ground, and they stand fast there.",
})
