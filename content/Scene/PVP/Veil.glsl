// Dims whatever lies, as the camera sees it, over ground that the player cannot see.
uniform sampler2D _FOVTex;
uniform vec4 _Bound;   // the mask's corner, and its size in cells
uniform vec4 _Center;  // the player, and how far they see
uniform vec4 _Step;    // the size of a cell

const float kWaist = 0.7;

vec4 Shade() {
  vec2 ground = mix(eye.xz, place.xz, (eye.y - kWaist) / (eye.y - place.y));
  float seen = smoothstep(0.1, 0.6, texture(_FOVTex, (ground - _Bound.xy) / (_Bound.zw * _Step.xy)).r);
  seen *= 1.0 - smoothstep(_Center.w - 3.5, _Center.w - 0.5, distance(ground, _Center.xz));
  return vec4(colour.rgb, colour.a * (1.0 - seen));
}
