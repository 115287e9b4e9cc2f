// Washes a thing in one colour, as strongly as that is opaque.
uniform vec4 tint;

void Paint(inout Skin skin) {
  skin.color.rgb = mix(skin.color.rgb, tint.rgb, tint.a);
}
