// A skin of mist, brightest where one looks along it. The colour's opacity says how far the ghost is lit up; unlit, its
// outline is left, so that its eyes don't float alone.
uniform vec4 haze;

void Paint(inout Skin skin) {
  vec3 eye = forward.w > .5 ? -forward.xyz : normalize(-vPoint);
  float edge = 1. - abs(dot(normalize(vNormal), eye)), rim = edge * edge, lit = skin.color.a;
  skin.color.a = mix(mix(.34, .85, rim), mix(.9, 1., rim), lit);
  skin.color.rgb = mix(skin.color.rgb, haze.rgb, haze.a);
  skin.glow += Linear(haze.rgb) * rim * mix(1.5, 4., lit);
}
