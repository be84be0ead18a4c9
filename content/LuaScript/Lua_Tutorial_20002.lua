-- Buildings in Copper Hollow.
return require("Tutorial.lua").advice(100002, {
  "Two tents stand further up the road. As long as they stand, somebody keeps coming out of them.",
  "Tear them down first, then count heads.",
})
