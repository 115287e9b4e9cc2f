// Shades the skin at a dog's waist on the side to which its trunk is bent.
uniform vec4 _FrontVector, _BackVector;  // from the waist to either end

void Paint(inout Skin skin) {
  vec3 inward = _FrontVector.xyz + _BackVector.xyz;  // nothing while the trunk is straight
  float side = dot(normalize(vNormal), inward), away = skin.point.x / .13;
  skin.color.a *= smoothstep(0., .3, side) * exp(-away * away);
}
