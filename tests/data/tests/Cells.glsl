uniform vec4 mark;
uniform sampler2D cells;
void Paint(inout Skin skin) { skin.color.rgb = mix(skin.color.rgb, mark.rgb, texture(cells, skin.place).r); }
