uniform vec4 wanted;
vec4 Paint(vec2 place) { return vec4(Depth(place) / wanted.r, -Normal(place).z, texture(picture, place).r, 1); }
